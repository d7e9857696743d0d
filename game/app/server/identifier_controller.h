#pragma once
#include "framework/content/components/base_app_component.h"

namespace Korvastel::KX::Server {

// Tells this installation from all others. Whoever knows the identifier gets the player's cloud copy, so logs don't show it.
class IdentifierController : public BaseAppComponent {
public:
    std::string key; // under which it is kept, apart from the player's data
    const std::string& id() const { return _id; }
    // Makes one on the first start.
    void Load();

    static std::string registeredId(); // of the registered controller; empty when there is none
private:
    std::string _id;
};

} // namespace Korvastel::KX::Server
