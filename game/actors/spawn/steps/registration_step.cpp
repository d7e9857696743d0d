#include "framework/content/components/app_component_registry.h"
#include "framework/core/routines/component_routine_utils.h"
#include "game/actors/actors/actor_utils.h"
#include "game/actors/arena/collision_settings.h"
#include "game/actors/spawn/spawn_request.h"
#include "game/battle/dispatch.h"
#include "game/battle/session/battle_session.h"

namespace Korvastel::KX::Battle {

namespace {

// What an ordinary death means. It comes after everything else that dies with the character.
class BaseDeathHandler : public ActorComponent, public virtual IDeathHandler {
public:
    static constexpr int32_t Priority = 1000;
    void Death() override { HandleDeath(); }
protected:
    void HandleDeath() {
        character().MakeUnTargetable();
        ActorUtils::HandleActorDeathInRoom(character());
    }
    BattleCharacterController& character() const { return dynamic_cast<BattleCharacterController&>(actor()->object()); }
};

class PlayerDeathHandler final : public BaseDeathHandler {
public:
    void Death() override {
        constexpr float farewell = 2; // seconds
        HandleDeath();
        Utils::ComponentRoutineUtils::WaitTime(character(), farewell, {this, &PlayerDeathHandler::PlayerDeath});
    }
private:
    void PlayerDeath() {
        auto* session = AppComponents::AppComponentRegistry::Get<BattleSession>();
        if (!session) return;
        session->result->PlayerDeath();
        session->FinishSession();
    }
};

} // namespace

// The last step: what the template adds, what death means, and the news for the room.
class CharacterRegistration : public Component, public virtual IBattleCharacterInitializer {
public:
    void Init(CharacterSpawnProcess& process) override {
        auto& character = *process.characterController;
        if (process.category() == CharacterCategory::Pet) character.MakeUnTargetable();
        ActorUtils::AddRuntimeComponent<CharacterCollisionSettingsComponent>(character).UpdateSettings();
        std::vector<IActorModifier*> modifiers;
        character.sceneObject().GetAll(modifiers);
        GuardEach(modifiers, "Apply", [&](IActorModifier& modifier) { modifier.Apply(character); });
        if (process.isPlayer()) ActorUtils::AddRuntimeComponent<PlayerDeathHandler>(character, BaseDeathHandler::Priority);
        else ActorUtils::AddRuntimeComponent<BaseDeathHandler>(character, BaseDeathHandler::Priority);
        ActorUtils::HandleActorSpawnInRoom(character);
    }
};

KORVASTEL_TYPE(CharacterRegistration, "Korvastel.KX") {}

} // namespace Korvastel::KX::Battle
