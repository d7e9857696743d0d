#include "game/spawn/steps/player_modifiers.h"
#include "game/run/perks/perk_manager.h"

namespace Korvastel::KX::Battle {

namespace {
class PerkModifierAdapter final : public Object, public virtual IActorModifier {
public:
    explicit PerkModifierAdapter(std::shared_ptr<Perks::IPerkInfo> perkInfo) : _perkInfo(std::move(perkInfo)) {}
    void Apply(IBattleActor& actor) override {
        auto* manager = AppComponentRegistry::Get<Perks::PerkManager>();
        if (!manager) return;
        manager->Apply(*_perkInfo, actor);
        manager->perkList().Take(*_perkInfo);
    }
private:
    std::shared_ptr<Perks::IPerkInfo> _perkInfo;
};
} // namespace

void BattlePlayerModifierInitializer::Add(std::shared_ptr<Perks::IPerkInfo> perkInfo) {
    Add(Make<PerkModifierAdapter>(std::move(perkInfo)));
}

} // namespace Korvastel::KX::Battle
