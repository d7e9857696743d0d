#pragma once
#include "engine/object/object.h"
#include <string>

namespace Korvastel::KX::Store {

// The store of the platform, where players pay with money. Found as an app component.
class IStoreBridge : public virtual Interface {
public:
    virtual bool isReady() const = 0;
    virtual std::string GetPriceTitle(const std::string& productId) const = 0; // "0,99 €"; empty when unknown
    virtual void Purchase(const std::string& productId) = 0; // what was bought comes in a transaction of its own
};

} // namespace Korvastel::KX::Store
