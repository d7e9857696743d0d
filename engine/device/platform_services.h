#pragma once
#include <memory>

namespace Korvastel {

class IPlatformStore;
class IPlatformAds;

// What phones offer beside the device itself. Each is none where nobody provides it, and the game then hides what needs it. Whoever
// brings the game to a platform sets them before the first scene is loaded.
struct PlatformServices {
    std::shared_ptr<IPlatformStore> store;
    std::shared_ptr<IPlatformAds> ads;
    static PlatformServices& current();
};

} // namespace Korvastel
