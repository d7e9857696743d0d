#include "framework/content/database/item_reference.h"
#include "game/actors/actors/actor_utils.h"
#include "game/actors/components/character_attack.h"
#include "game/battle/spawn/spawn_request.h"

namespace Korvastel::KX::Battle {

class CharacterAttackInitializer : public Component, public virtual IBattleCharacterInitializer {
public:
    DB::DBItemReference attackStatReference, attackSpeedStatReference;
    void Init(CharacterSpawnProcess& process) override {
        auto& character = *process.characterController;
        auto& attack = ActorUtils::AddRuntimeComponent<CharacterAttackUpdater>(character);
        attack.attackStat = character.stats().GetStat(DBItemReferenceUtils::To<Stats::StatInfo>(attackStatReference));
        attack.attackSpeedStat = character.stats().GetStat(DBItemReferenceUtils::To<Stats::StatInfo>(attackSpeedStatReference));
        attack.Initialize();
        ActorUtils::AddRuntimeComponent<CharacterAttackAimComponent>(character);
    }
};

KORVASTEL_TYPE(CharacterAttackInitializer, "Korvastel.KX") {
    type.Field("_attackStatReference", &CharacterAttackInitializer::attackStatReference).NotNull().ItemType<Stats::StatInfo>();
    type.Field("_attackSpeedStatReference", &CharacterAttackInitializer::attackSpeedStatReference).NotNull().ItemType<Stats::StatInfo>();
}

} // namespace Korvastel::KX::Battle
