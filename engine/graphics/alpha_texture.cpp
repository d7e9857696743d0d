#include "engine/graphics/alpha_texture.h"

namespace Korvastel {

std::vector<uint8_t>& AlphaTexture::EditAlpha(int firstRow, int rowCount) {
    _pixels = {};
    editedStart = std::min(editedStart, firstRow);
    editedEnd = std::max(editedEnd, std::min(firstRow + rowCount, _height));
    return _alpha;
}
const std::vector<Color32>& AlphaTexture::pixels() {
    if (_pixels.empty())
        for (uint8_t alpha : _alpha) _pixels.push_back({255, 255, 255, alpha});
    return _pixels;
}
void AlphaTexture::Resize(int width, int height, Color32 fill) {
    Texture::Resize(0, 0);
    _width = Clamp(width, 0, Largest);
    _height = Clamp(height, 0, Largest);
    _alpha.assign(static_cast<size_t>(_width) * static_cast<size_t>(_height), fill.a);
    EditAlpha();
}

} // namespace Korvastel
