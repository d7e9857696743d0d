#pragma once
#include "framework/core/state/typed_proxy_storage.h"
#include "game/basics/tools/random_source.h"
#include "game/battle/balance/bonus_items.h"

namespace Korvastel::KX::Battle {

struct BonusGeneratorProcess {
    std::shared_ptr<IRandomSource> randomSource;
    std::vector<std::shared_ptr<ISessionBonusItem>> bonusItems; // drawn so far
};

class ISessionBonusGeneratorItemController;

// At most one bonus for each currency and stat, and one perk.
class BonusGenerator {
public:
    BonusGenerator();
    std::vector<std::shared_ptr<ISessionBonusGeneratorItem>> items;
    void Generate(BonusGeneratorProcess& process, int32_t amount);
private:
    Extended::TypedProxyStorage<ISessionBonusGeneratorItemController> _controllers;
};

} // namespace Korvastel::KX::Battle
