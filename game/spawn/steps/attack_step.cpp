#include "framework/content/database/item_reference.h"
#include "game/actors/actors/actor_utils.h"
#include "game/actors/components/character_attack.h"
#include "game/battle/spawn/spawn_request.h"

namespace Korvastel::KX::Battle {

class CharacterAttackInitializer : public Component, public virtual IBattleCharacterInitializer {
public:
    DB::ItemReference<Stats::StatInfo> attackStatReference, attackSpeedStatReference;
    void Init(CharacterSpawnProcess& process) override {
        auto& character = *process.characterController;
        auto& attack = ActorUtils::AddRuntimeComponent<CharacterAttackUpdater>(character);
        attack.attackStat = character.stats().GetStat(attackStatReference.get());
        attack.attackSpeedStat = character.stats().GetStat(attackSpeedStatReference.get());
        attack.Initialize();
        ActorUtils::AddRuntimeComponent<CharacterAttackAimComponent>(character);
    }
};

KORVASTEL_TYPE(CharacterAttackInitializer, "Korvastel.KX") {
    type.Field("_attackStatReference", &CharacterAttackInitializer::attackStatReference).NotNull();
    type.Field("_attackSpeedStatReference", &CharacterAttackInitializer::attackSpeedStatReference).NotNull();
}

} // namespace Korvastel::KX::Battle
