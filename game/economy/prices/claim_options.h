#pragma once
#include "game/economy/prices/price_controller.h"

// Ways to take something home: for nothing, or more of it for a price.
namespace Korvastel::KX::Economy::ClaimOptions {

template<class Options> typename Options::value_type FindFree(const Options& options) {
    for (auto& option : options)
        if (option && Cast<FreePrice>(option->price.get())) return option;
    return nullptr;
}
// The first one that costs something and that the player can pay, else the last. An advertisement stands before a currency: where there is
// none to watch, the currency takes its place.
template<class Options> typename Options::value_type FindBonus(const Options& options) {
    auto* prices = AppComponentRegistry::Get<IPriceController>();
    typename Options::value_type found = nullptr;
    for (auto& option : options) {
        if (!option || Cast<FreePrice>(option->price.get())) continue;
        found = option;
        if (prices && prices->CanAfford(option->price.get())) break;
    }
    return found;
}

} // namespace Korvastel::KX::Economy::ClaimOptions
