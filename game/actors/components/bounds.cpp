#include "game/actors/components/bounds.h"
#include "framework/core/render/render_utils.h"

namespace Korvastel::KX::Battle {

void ActorBoundsComponent::Calculate() {
    _bounds = Render::RenderUtils::CalculateBounds(root ? *root : actor()->sceneObject());
    _bounds.center -= actor()->transform().position();
}

} // namespace Korvastel::KX::Battle
