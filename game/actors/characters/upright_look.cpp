#include "engine/scene/scene_object.h"
#include "game/battle/math/battle_math_utils.h"

namespace Korvastel::KX::Battle {

// What is seen of something that turns in the plane: it stays upright toward the viewer, whatever way the thing itself faces. A figure
// only turns its head that way, and never so far that its face is lost.
class UprightLook : public Component {
public:
    Ref<Transform> turn; // of a figure; may be none
    float most = 60; // degrees to either side

    void OnSwitchOn() override { Settle(); }
    void OnLateFrame() override { Settle(); }
private:
    void Settle() {
        auto* body = transform().parent();
        if (!body) return;
        Vector2 facing = BattleMathUtils::GetDirection(body->rotation());
        transform().setLocalRotation(body->rotation().inverse());
        if (turn) turn->setLocalEuler({0, -most * facing.x, 0});
    }
};

KORVASTEL_TYPE(UprightLook, "Korvastel.KX") {
    type.Field("turn", &UprightLook::turn);
    type.Field("most", &UprightLook::most);
}

} // namespace Korvastel::KX::Battle
