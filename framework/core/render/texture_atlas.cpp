#include "framework/core/render/texture_atlas.h"
#include "engine/graphics/render_texture.h"

namespace Korvastel::Render::Atlas {

void TextureAtlasUtils::InitAtlas(TextureAtlas& atlas, int iconWidth, int iconHeight, int atlasSize, std::string name) {
    assert(iconWidth > 0 && iconWidth <= atlasSize && iconHeight > 0 && iconHeight <= atlasSize);
    atlas.texture = Make<Texture>(atlasSize, atlasSize);
    atlas.texture->setName(std::move(name));
    atlas.iconWidth = iconWidth;
    atlas.iconHeight = iconHeight;
}

TextureSprite& TextureAtlasUtils::AddIconToAtlas(TextureAtlas& atlas, const Texture& icon, std::string name) {
    assert(RenderTexture::active() && !IsFullAtlas(atlas));
    int columns = atlas.texture->width() / atlas.iconWidth;
    int index = static_cast<int>(atlas.sprites.size());
    int x = index % columns * atlas.iconWidth, y = index / columns * atlas.iconHeight;
    Vector2 whole = atlas.texture->size();
    float space = static_cast<float>(atlas.spriteSpace);
    atlas.texture->Copy(*RenderTexture::active(), Rect({}, icon.size() - Vector2(space, space) * 2), x + atlas.spriteSpace, y + atlas.spriteSpace);
    Rect uvRect(static_cast<float>(x) / whole.x, static_cast<float>(y) / whole.y, icon.size().x / whole.x, icon.size().y / whole.y);
    return atlas.sprites.emplace_back(TextureSprite{std::move(name), uvRect});
}

bool TextureAtlasUtils::IsFullAtlas(const TextureAtlas& atlas) {
    int cells = (atlas.texture->height() / atlas.iconHeight) * (atlas.texture->width() / atlas.iconWidth);
    return static_cast<int>(atlas.sprites.size()) >= cells;
}

} // namespace Korvastel::Render::Atlas
