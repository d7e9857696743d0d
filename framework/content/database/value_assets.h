#pragma once
#include "engine/graphics/texture.h"

// Content assets of one value, so that items can have pictures and colours under keys, and share them.
namespace Korvastel::CanvasUI {

class ColorInfo : public Asset {
public:
    Color color = Color::White();
};

class GUISpriteInfo : public Asset {
public:
    Sprite* sprite = nullptr;
};

class TextureInfo : public Asset {
public:
    Texture* texture = nullptr;
};

} // namespace Korvastel::CanvasUI
