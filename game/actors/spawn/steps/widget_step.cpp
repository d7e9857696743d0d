#include "game/actors/actors/actor_utils.h"
#include "game/actors/attachments/battle_attachments.h"
#include "game/actors/components/character_attack.h"
#include "game/actors/components/health.h"
#include "game/actors/components/notification.h"
#include "game/actors/components/target_marker.h"
#include "game/actors/spawn/spawn_request.h"
#include "game/battle/hud/battle_gui.h"

namespace Korvastel::KX::Battle {

// What the battle's screen shows of a character.
class CharacterWidgetInitializer : public Component, public virtual IBattleCharacterInitializer {
public:
    void Init(CharacterSpawnProcess& process) override {
        auto* gui = AppComponentRegistry::Get<BattleGUI>();
        if (!gui) return;
        auto& character = *process.characterController;
        auto* health = character.componentStorage().Get<HealthRuntimeComponent>();
        switch (process.category()) {
        case CharacterCategory::Player:
            if (health)
                gui->SetupPlayerHealthBar(character.transform(), *health, character.componentStorage().Get<CharacterAttackUpdater>());
            AddAttackTarget(character, *gui);
            AddSelfTarget(character, *gui);
            break;
        case CharacterCategory::Enemy:
            if (health) gui->SetupHealthBar(character.transform(), *health);
            [[fallthrough]];
        case CharacterCategory::Boss:
            if (health) gui->SetupTargetArrow(character.transform());
            break;
        case CharacterCategory::Pet:
            AddSelfTarget(character, *gui);
            break;
        }
        ActorUtils::AddRuntimeComponent<CharacterUINotificationComponent>(character, CharacterUINotificationComponent::Priority).battleGUI =
            gui;
    }
private:
    static void AddAttackTarget(BattleCharacterController& character, BattleGUI& gui) {
        Ref aim = character.componentStorage().Get<IAttackAimComponent>();
        if (!gui.attackTargetTemplate || !aim) return;
        ActorUtils::AddRuntimeComponent<CharacterTargetRenderComponent>(character).Initialize(
            *gui.attackTargetTemplate, [aim] { return aim->HasTarget(); }, [aim] { return aim->GetCurrentTarget(); });
    }
    static void AddSelfTarget(BattleCharacterController& character, BattleGUI& gui) {
        auto* attachments = AppComponentRegistry::Get<BattleAttachments>();
        if (!gui.selfTargetTemplate || !attachments) return;
        BattleAttachmentsUtils::Attach(*attachments, character, SceneObject::Copy(*gui.selfTargetTemplate).transform());
    }
};

KORVASTEL_TYPE(CharacterWidgetInitializer, "Korvastel.KX") {}

} // namespace Korvastel::KX::Battle
