#include "game/actors/spawn/spawn_request.h"
#include "game/actors/stats/stat_utils.h"

namespace Korvastel::KX::Battle {

// What he has when he comes. Later changes of the set-up don't reach him.
class CharacterStatInitializer : public Component, public virtual IBattleCharacterInitializer {
public:
    void Init(CharacterSpawnProcess& process) override {
        auto& stats = process.characterController->stats();
        stats.Clear();
        Stats::StatUtils::CopyCurrentStatsTo(process.characterSetup().statContainer(), stats);
    }
};

KORVASTEL_TYPE(CharacterStatInitializer, "Korvastel.KX") {}

} // namespace Korvastel::KX::Battle
