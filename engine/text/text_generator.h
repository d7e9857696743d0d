#pragma once
#include "engine/graphics/mesh.h"
#include "engine/text/font.h"

namespace Korvastel {

class TextLayout;

enum class TextAnchor { UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft, LowerCenter, LowerRight };

struct TextSettings {
    Font* font = nullptr; // none is the default one
    float size = 24;      // of the letters, in whole pixels
    FontStyle style = FontStyle::Normal;
    Color color = Color::White();
    TextAnchor anchor = TextAnchor::UpperLeft;
    Vector2 extents;      // of the rectangle that the text is set into, in pixels
    Vector2 pivot;        // of that rectangle; positions are relative to it
    float lineSpacing = 1;
    bool wraps = true;       // at the rectangle's width
    bool cutsHeight = false; // lines below the rectangle are left out
    bool richText = true;    // <b> <i> <size=N> <color=#RRGGBB[AA]>, in any letter case
    float tagScale = 1;      // pixels for each of the N above
    bool fitsSize = false;   // the largest size from `smallest` to `size` at which all of it fits
    float smallest = 10;
    bool rightToLeft = false; // as a whole, whatever its first letter is

    bool operator==(const TextSettings&) const = default;
};

// Sets a text into a rectangle. It comes as it is stored: one with letters from right to left is joined, and each of its lines put into
// visual order, without its tags. Characters and lines are told in that order.
class TextGenerator {
public:
    struct Line {
        int startCharacter; // in code points of the text without tags
        float top;          // relative to the pivot
        float height;
    };
    struct Character {
        float x;     // of its left edge, relative to the pivot
        float width;
    };
    // Does nothing when text and settings are those of the last time.
    void Generate(std::string_view text, const TextSettings& settings);
    void Invalidate() { _atlasVersion = 0; }

    // Four for each character that is no white space: upper left, upper right, lower right, lower left.
    const std::vector<Vertex>& vertices() const { return _vertices; }
    const std::vector<Line>& lines() const { return _lines; } // from the top down
    // One for each character of the text without tags, white space included, and one for the place behind the last.
    const std::vector<Character>& characters() const { return _characters; }
    int characterCount() const { return static_cast<int>(_characters.size()); }
    Vector2 size() const { return _size; } // of what was set
    bool rightToLeft() const { return _rightToLeft; } // it begins at the right, with the last character

    static float PreferredWidth(std::string_view text, const TextSettings& settings);  // on lines as long as they like
    static float PreferredHeight(std::string_view text, const TextSettings& settings); // at the width of the extents
private:
    void Place(const TextLayout& layout, int size);

    uint32_t _atlasVersion = 0; // for which it was set; 0 is none
    std::string _text;
    TextSettings _settings;
    std::vector<Vertex> _vertices;
    std::vector<Line> _lines;
    std::vector<Character> _characters;
    Vector2 _size;
    bool _rightToLeft = false;
};

} // namespace Korvastel
