#include "engine/ui/graphic.h"
#include "engine/scene/guard.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"

namespace Korvastel {

static std::vector<Ref<Graphic>> outdated;

void Graphic::setColor(const Color& color) {
    if (color == _color) return;
    _color = color;
    MarkVerticesDirty();
}
Texture* Graphic::mainTexture() {
    Texture* texture = _material ? _material->GetTexture().texture : nullptr;
    return texture ? texture : &Texture::White();
}

void Graphic::MarkVerticesDirty() {
    if (isOn() && !std::exchange(_verticesDirty, true)) outdated.emplace_back(this);
}
void Graphic::MarkLayoutDirty() {
    if (isOn()) LayoutRebuilder::MarkForRebuild(rectTransform());
}
void Graphic::MarkAllDirty() {
    MarkVerticesDirty();
    MarkLayoutDirty();
}
void Graphic::RebuildMesh() {
    _verticesDirty = false;
    _mesh.Clear();
    OnPopulateMesh(_mesh);
    auto& components = sceneObject().components();
    for (size_t i = 0; i < components.size(); ++i)
        if (auto* effect = components[i]->isOn() ? Cast<IMeshEffect>(*components[i]) : nullptr) effect->ModifyMesh(_mesh);
    bool isSeen = std::ranges::any_of(_mesh.vertices(), [](auto& vertex) { return vertex.color.a > 0; });
    if (!isSeen) _mesh.Clear(); // it is only there to be touched
    _meshBox = _mesh.box();
}
void Graphic::RebuildMarked() {
    static std::vector<Ref<Graphic>> graphics;
    std::swap(graphics, outdated); // anything marked meanwhile waits for the next frame
    for (auto& graphic : graphics)
        if (graphic && graphic->_verticesDirty) {
            if (graphic->isOn()) Guard(graphic.get(), "mesh", [&] { graphic->RebuildMesh(); });
            else graphic->_verticesDirty = false;
        }
    graphics.clear();
}
void Graphic::OnPopulateMesh(UIMesh& mesh) { mesh.AddQuad(rectTransform().rect(), {0, 0, 1, 1}, _color); }

Canvas* Graphic::canvas() const { return sceneObject().GetAbove<Canvas>(Search::All); }
float Graphic::inheritedAlpha() const { return CanvasGroup::AlphaOf(sceneObject()); }

KORVASTEL_TYPE(Graphic, "Korvastel.Engine") {
    type.Field("color", &Graphic::_color);
    type.Field("material", &Graphic::_material);
    type.Field("raycastTarget", &Graphic::_raycastTarget);
    type.Property("color", &Graphic::color, &Graphic::setColor);
    type.Property("material", &Graphic::material, &Graphic::setMaterial);
    type.Property("raycastTarget", &Graphic::raycastTarget, &Graphic::setRaycastTarget);
}

} // namespace Korvastel
