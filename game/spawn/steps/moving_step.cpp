#include "engine/app/log.h"
#include "framework/content/database/item_reference.h"
#include "game/actors/actors/actor_utils.h"
#include "game/actors/components/moving.h"
#include "game/battle/spawn/spawn_request.h"

namespace Korvastel::KX::Battle {

class MovingComponentInitializer : public Component, public virtual IBattleCharacterInitializer {
public:
    DB::ItemReference<Stats::StatInfo> moveSpeedStatReference, rotationSpeedStatReference;
    void Init(CharacterSpawnProcess& process) override {
        constexpr float defaultRotationSpeed = 2880; // degrees per second
        auto& character = *process.characterController;
        auto* speed = character.stats().GetStat(moveSpeedStatReference.get());
        if (!speed) return Log::Warning("No Move stat");
        auto& moving = ActorUtils::AddRuntimeComponent<MovingRuntimeComponent>(character);
        moving.moveSpeedStat = speed;
        if (auto* rotation = character.stats().GetStat(rotationSpeedStatReference.get()))
            moving.rotationSpeedStat = rotation;
        else
            moving.rotationSpeedStat = std::shared_ptr<Stats::IStatValue>(Make<Stats::SimpleStatValue>(defaultRotationSpeed));
        moving.control = ActorUtils::GetRuntimeComponent<IMovementControl>(character);
        moving.Initialize();
        ActorUtils::AddRuntimeComponent<CharacterImpulseComponent>(character).Initialize();
    }
};

KORVASTEL_TYPE(MovingComponentInitializer, "Korvastel.KX") {
    type.Field("_moveSpeedStatReference", &MovingComponentInitializer::moveSpeedStatReference).NotNull();
    type.Field("_rotationSpeedStatReference", &MovingComponentInitializer::rotationSpeedStatReference);
}

} // namespace Korvastel::KX::Battle
