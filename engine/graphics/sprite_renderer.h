#pragma once
#include "engine/graphics/renderer.h"

namespace Korvastel {

// A sprite that stands in the world, in the object's own xy plane.
class SpriteRenderer : public Renderer {
public:
    Ref<Sprite> sprite;
    Color color = Color::White();

    Bounds bounds() const override;
    Texture* texture() const override { return sprite ? sprite->texture : nullptr; }
    void Draw(DrawList& list, const DrawList::Look& look, size_t layer, const Camera& camera) override;
private:
    Rect LocalRect() const;
};

} // namespace Korvastel
