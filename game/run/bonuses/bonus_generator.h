#pragma once
#include "framework/core/state/typed_proxy_storage.h"
#include "game/app/random/random_source.h"
#include "game/run/bonuses/bonus_items.h"

namespace Korvastel::KX::Battle {

struct BonusGeneratorProcess {
    std::shared_ptr<IRandomSource> randomSource;
    std::vector<std::shared_ptr<ISessionBonusItem>> bonusItems; // drawn so far
};

// Draws bonuses out of one class of generator items.
class ISessionBonusGeneratorItemController : public virtual Interface {
public:
    virtual bool IsAvailable(ISessionBonusGeneratorItem& item, const BonusGeneratorProcess& process) = 0;
    virtual void Apply(ISessionBonusGeneratorItem& item, BonusGeneratorProcess& process) = 0;
};

// Asks the one that is responsible for an item's class.
class TypedCompositeSessionBonusGeneratorItemController : public Object, public virtual ISessionBonusGeneratorItemController {
public:
    template<class Item> void AddController(std::shared_ptr<ISessionBonusGeneratorItemController> controller) { _controllers.Add<Item>(std::move(controller)); }
    bool IsAvailable(ISessionBonusGeneratorItem& item, const BonusGeneratorProcess& process) override;
    void Apply(ISessionBonusGeneratorItem& item, BonusGeneratorProcess& process) override;
private:
    Extended::TypedProxyStorage<ISessionBonusGeneratorItemController> _controllers;
};

// At most one bonus for each currency and stat, and one perk.
class BonusGenerator {
public:
    std::vector<std::shared_ptr<ISessionBonusGeneratorItem>> items;
    std::shared_ptr<ISessionBonusGeneratorItemController> generatorItemController = CreateDefaultController();
    void Generate(BonusGeneratorProcess& process, int32_t amount) const;
    static std::shared_ptr<ISessionBonusGeneratorItemController> CreateDefaultController();
};

} // namespace Korvastel::KX::Battle
