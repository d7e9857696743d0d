#include "engine/graphics/renderer.h"
#include "engine/graphics/drawing.h"

namespace Korvastel {

Renderer::Renderer() : _materials{Korvastel::Share(Material::Default())} {}

void Renderer::OnSwitchOn() { Drawing::renderers.Add(*this); }
void Renderer::OnSwitchOff() { Drawing::renderers.Remove(*this); }

Material* Renderer::OwnMaterial(size_t index) {
    if (index >= _materials.size()) return nullptr;
    auto& material = _materials[index];
    if (!material || material->owner != creationOrder()) {
        material = (material ? *material : Material::Default()).Copy();
        material->owner = creationOrder();
    }
    return material.get();
}
Material& Renderer::MaterialOf(size_t layer) const {
    auto* material = _materials.empty() ? nullptr : _materials[std::min(layer, _materials.size() - 1)].get();
    return material ? *material : Material::Default();
}

void Renderer::SetFloat(std::string_view name, float value) {
    if (!_values) _values = Make<Material>();
    _values->SetFloat(name, value);
}
void Renderer::SetColor(std::string_view name, const Color& color) {
    if (!_values) _values = Make<Material>();
    _values->SetColor(name, color);
}

KORVASTEL_TYPE(Renderer, "Korvastel.Engine") {
    type.Field("sortingOrder", &Renderer::sortingOrder);
    type.Field("materials", &Renderer::_materials);
    type.Property("sortingOrder", &Renderer::sortingOrder);
}

} // namespace Korvastel
