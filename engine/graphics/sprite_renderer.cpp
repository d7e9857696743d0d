#include "engine/graphics/sprite_renderer.h"

namespace Korvastel {

Rect SpriteRenderer::LocalRect() const {
    if (!sprite || !(sprite->pixelsPerUnit > 0)) return {};
    Vector2 size = sprite->size() / sprite->pixelsPerUnit;
    return {-Scale(size, sprite->pivot), size};
}

Bounds SpriteRenderer::bounds() const {
    Rect rect = LocalRect();
    auto& world = transform().localToWorld();
    Vector3 right = world.Direction({rect.width / 2, 0, 0}), up = world.Direction({0, rect.height / 2, 0});
    return {world.Point(rect.center()),
            {std::abs(right.x) + std::abs(up.x), std::abs(right.y) + std::abs(up.y), std::abs(right.z) + std::abs(up.z)}};
}

void SpriteRenderer::Draw(DrawList& list, const DrawList::Look& look, size_t, const Camera&) {
    if (!sprite) return;
    Rect rect = LocalRect(), uv = sprite->uv();
    const Vertex corners[] = {{{rect.x, rect.y}, uv.min(), color},
                              {{rect.x, rect.yMax()}, {uv.x, uv.yMax()}, color},
                              {{rect.xMax(), rect.yMax()}, uv.max(), color},
                              {{rect.xMax(), rect.y}, {uv.xMax(), uv.y}, color}};
    static constexpr uint32_t triangles[] = {0, 1, 2, 0, 2, 3};
    list.Add(look, transform().localToWorld(), corners, triangles);
}

KORVASTEL_TYPE(SpriteRenderer, "Korvastel.Engine") {
    type.Field("sprite", &SpriteRenderer::sprite);
    type.Field("color", &SpriteRenderer::color);
    type.Property("sprite", &SpriteRenderer::sprite);
    type.Property("color", &SpriteRenderer::color);
}

} // namespace Korvastel
