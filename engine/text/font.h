#pragma once
#include "engine/content/asset.h"

namespace Korvastel {

class Texture;

// A typeface from the package (.ttf, .otf), with the glyphs drawn so far in one texture. Characters that it lacks come from the
// package's other fonts.
class Font : public Asset {
public:
    static Font& Default();
    virtual Texture& atlas() = 0;
};

} // namespace Korvastel
