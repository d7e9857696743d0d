#pragma once
#include <string>
#include <string_view>
#include <vector>

// Text from right to left is stored in the order of reading, with one code for all forms of a letter. Drawing needs the forms in
// which letters join, in the order in which they stand, the leftmost first. `ForDrawing` does all of it; the steps are for those who
// do something of their own between them. They work on code points.
namespace Korvastel::Shaping {

enum class Digits { Kept, Arabic, Persian };

// Whether it holds letters that are read from right to left.
bool HasRightToLeft(std::string_view text);

// Joined, in visual order. The lines come last one first: draw them with TextSettings::rightToLeft.
std::string ForDrawing(std::string_view text, Digits digits = Digits::Kept);

// 1. Without the marks above and below letters, since those would keep lam and alef apart.
struct Diacritic {
    size_t index; // in the text with them
    char32_t mark;
};
void RemoveDiacritics(std::u32string& text, std::vector<Diacritic>& removed);
// 2. Each letter in the form that joins its neighbours. Lam and alef become one; a filler behind them keeps all places as they were.
void JoinLetters(std::u32string& text, Digits digits);
// 3.
void RestoreDiacritics(std::u32string& text, const std::vector<Diacritic>& removed);
// 4. Also takes out the fillers, and turns brackets. Numbers and words from left to right stay readable.
void ToVisualOrder(std::u32string& text);

} // namespace Korvastel::Shaping
