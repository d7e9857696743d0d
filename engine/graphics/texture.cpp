#include "engine/graphics/texture.h"

namespace Korvastel {

Texture::Texture(int width, int height, Color32 fill) { Resize(width, height, fill); }

const std::vector<Color32>& Texture::pixels() { return _pixels; }
std::vector<Color32>& Texture::Edit() {
    pixels();
    ++version;
    return _pixels;
}
void Texture::Resize(int width, int height, Color32 fill) {
    _width = Clamp(width, 0, Largest);
    _height = Clamp(height, 0, Largest);
    _pixels.assign(static_cast<size_t>(_width) * static_cast<size_t>(_height), fill);
    ++version;
}

Texture& Texture::White() {
    static auto white = Make<Texture>(1, 1, Color32(255, 255, 255));
    return *white;
}

Rect Sprite::uv() const {
    if (!texture || texture->width() == 0 || texture->height() == 0) return {0, 0, 1, 1};
    Vector2 whole = texture->size();
    return {rect.x / whole.x, rect.y / whole.y, rect.width / whole.x, rect.height / whole.y};
}

void Sprite::OnLoaded() {
    if (rect == Rect() && texture) rect = Rect({}, texture->size());
}

KORVASTEL_ENUM(Texture::Wrap, {"Clamp", Texture::Wrap::Clamp}, {"Repeat", Texture::Wrap::Repeat});
KORVASTEL_ENUM(Texture::Filter, {"Linear", Texture::Filter::Linear}, {"Nearest", Texture::Filter::Nearest});
KORVASTEL_TYPE(Texture, "Korvastel.Engine") {
    type.Property("width", &Texture::width);
    type.Property("height", &Texture::height);
}
KORVASTEL_TYPE(Sprite, "Korvastel.Engine") {
    type.Field("texture", &Sprite::texture);
    type.Field("rect", &Sprite::rect);
    type.Field("pivot", &Sprite::pivot);
    type.Field("pixelsPerUnit", &Sprite::pixelsPerUnit);
    type.Field("borderLow", &Sprite::borderLow);
    type.Field("borderHigh", &Sprite::borderHigh);
    type.Field("paddingLow", &Sprite::paddingLow);
    type.Field("paddingHigh", &Sprite::paddingHigh);
}

} // namespace Korvastel
