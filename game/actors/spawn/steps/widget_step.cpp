#include "framework/content/components/app_component_registry.h"
#include "game/actors/actors/actor_utils.h"
#include "game/actors/components/health.h"
#include "game/actors/spawn/spawn_request.h"
#include "game/battle/hud/battle_gui.h"

namespace Korvastel::KX::Battle {

namespace {

// Shows what happens to a character, and takes his bar away with him.
class CharacterUINotificationComponent final : public ActorComponent,
                                               public virtual IDamageReceiver,
                                               public virtual IDeathHandler,
                                               public virtual IDestroyable {
public:
    static constexpr int32_t Priority = 1000; // when all others have shaped the damage
    Ref<Forms::GUIForm> bar;
    void HandleDamage(IncomingDamageData& damage) override {
        auto* gui = damage.ignore() ? nullptr : AppComponents::AppComponentRegistry::Get<BattleGUI>();
        if (gui) gui->ShowDamage(actor()->transform().position(), damage.totalDamage(), damage.isCritical);
    }
    void Death() override { CloseBar(); }
    void OnDestroy() override { CloseBar(); }
private:
    void CloseBar() {
        if (auto form = std::exchange(bar, nullptr)) form->Close();
    }
};

} // namespace

class CharacterWidgetInitializer : public Component, public virtual IBattleCharacterInitializer {
public:
    void Init(CharacterSpawnProcess& process) override {
        auto& character = *process.characterController;
        auto* gui = AppComponents::AppComponentRegistry::Get<BattleGUI>();
        auto* health = character.componentStorage().Get<HealthRuntimeComponent>();
        if (!gui || !health) return;
        auto& notification =
            ActorUtils::AddRuntimeComponent<CharacterUINotificationComponent>(character, CharacterUINotificationComponent::Priority);
        if (process.isPlayer()) notification.bar = gui->SetupPlayerHealthBar(character.transform(), *health);
        else if (process.category() == CharacterCategory::Enemy) notification.bar = gui->SetupHealthBar(character.transform(), *health);
    }
};

KORVASTEL_TYPE(CharacterWidgetInitializer, "Korvastel.KX") {}

} // namespace Korvastel::KX::Battle
