#include "game/actors/components/bounds.h"
#include "framework/core/debugging/gizmos_utils.h"
#include "framework/core/render/render_utils.h"

namespace Korvastel::KX::Battle {

void ActorBoundsComponent::Calculate() {
    _bounds = Render::RenderUtils::CalculateBounds(root ? *root : actor()->sceneObject());
    _bounds.center -= actor()->transform().position();
}

void ActorBoundsComponent::OnDrawGizmos(bool isSelected) {
    Bounds box{_bounds.center + actor()->transform().position(), _bounds.extents};
    Extended::GizmosUtils::DrawWireBox(box, Color(1, 1, 1, isSelected ? 0.8f : 0.15f));
}

} // namespace Korvastel::KX::Battle
