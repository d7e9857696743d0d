#include "framework/content/factory/json_table.h"
#include "game/actors/pets/pets.h"
#include "game/actors/stats/stat_sources.h"
#include "game/actors/stats/stat_utils.h"
#include "game/battle/session/battle_start_params.h"

namespace Korvastel::KX::Battle {

namespace {

// Somebody goes along with the player.
class PetBattleStartParamsModifier final : public Object, public virtual IBattleStartParamsModifier {
public:
    CharacterInfo* petInfo = nullptr;
    void Apply(BattleStartParams& battleStartParams) override {
        auto pet = Make<Characters::CompleteCharacter>(petInfo);
        Stats::CharacterStatSource source(*pet);
        Stats::StatUtils::AddSource(pet->statContainer(), source);
        auto initializer = Make<ConstantPetBattleInitializer>();
        initializer->characterSetup = pet;
        battleStartParams.AddComponent(initializer, 0);
    }
};

KORVASTEL_JSON(PetBattleStartParamsModifier) { json.Key("characterInfo", &PetBattleStartParamsModifier::petInfo).Needed(); }

} // namespace
} // namespace Korvastel::KX::Battle
