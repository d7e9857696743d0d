#include "engine/physics/physics.h"
#include "engine/scene/transform.h"
#include "game/basics/hooks/battle_layers.h"
#include "game/basics/tools/battle_math_utils.h"

namespace Korvastel::KX::Battle {

// A ray on the ground that ends where the shots it announces will end: at the next wall or obstacle.
class MarkRay : public Component {
public:
    float length = 1; // as drawn; units
    void OnLateFrame() override {
        auto* mark = transform().parent();
        if (!mark || mark->localScale().y <= 0) return;
        std::vector<CastHit> hits;
        Physics::Cast(transform().position().xy(), BattleMathUtils::GetDirection(transform().rotation()), 100, 0,
                      1u << BattleLayers::Obstacle() | 1u << BattleLayers::LevelBorder(), hits);
        if (!hits.empty()) transform().setLocalScale({1, hits[0].distance / length, 1});
    }
};

KORVASTEL_TYPE(MarkRay, "Korvastel.KX") { type.Field("length", &MarkRay::length); }

} // namespace Korvastel::KX::Battle
