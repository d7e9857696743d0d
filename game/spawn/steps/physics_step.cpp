#include "engine/app/log.h"
#include "engine/scene/layers.h"
#include "game/basics/tools/battle_math_utils.h"
#include "game/battle/spawn/spawn_request.h"

namespace Korvastel::KX::Battle {

class CharacterPhysicsInitializer : public Component, public virtual IBattleCharacterInitializer {
public:
    LayerMask characterLayer{0};
    void Init(CharacterSpawnProcess& process) override {
        int layer = BattleMathUtils::GetLayerIndexFromMask(characterLayer.bits);
        if (layer < 0) return Log::Warning("Unknown layer in mask");
        process.characterController->sceneObject().setLayer(layer);
    }
};

KORVASTEL_TYPE(CharacterPhysicsInitializer, "Korvastel.KX") { type.Field("_characterLayer", &CharacterPhysicsInitializer::characterLayer); }

} // namespace Korvastel::KX::Battle
