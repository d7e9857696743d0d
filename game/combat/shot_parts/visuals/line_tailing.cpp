#include "engine/graphics/line_renderer.h"
#include "engine/graphics/material.h"

namespace Korvastel::KX::Battle {

// Repeats a line's texture along its length instead of stretching it.
class LineRenderMaterialTailing : public Component {
public:
    Ref<LineRenderer> lineRenderer;
    std::string textureName = Material::MainTexture;
    Vector2 baseTiling{1, 1}, speed; // repetitions, and additional ones per unit of length
    void OnLateFrame() override {
        auto* material = lineRenderer ? lineRenderer->OwnMaterial() : nullptr;
        if (!material) return;
        float length = 0;
        auto& points = lineRenderer->positions;
        for (size_t i = 1; i < points.size(); ++i) length += (points[i] - points[i - 1]).xy().magnitude();
        auto slot = material->GetTexture(textureName);
        slot.scale = baseTiling + speed * length;
        material->SetTexture(textureName, slot);
    }
};

KORVASTEL_TYPE(LineRenderMaterialTailing, "Korvastel.KX") {
    type.Field("_lineRenderer", &LineRenderMaterialTailing::lineRenderer);
    type.Field("_textureName", &LineRenderMaterialTailing::textureName);
    type.Field("_baseTiling", &LineRenderMaterialTailing::baseTiling);
    type.Field("_speed", &LineRenderMaterialTailing::speed);
}

} // namespace Korvastel::KX::Battle
