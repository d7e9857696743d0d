#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// Text from right to left is stored in the order of reading, with one code for all forms of a letter. Drawing needs the forms in
// which letters join (`Join`), and each line in the order in which they stand, the leftmost first (`Directions`). Lines are broken
// between the two: what is read first stands on the first line, whichever way it runs.
namespace Korvastel::Shaping {

enum class Digits { Kept, Arabic, Persian };

// Whether it holds letters that are read from right to left.
bool HasRightToLeft(std::string_view text);

// Whether the first letter is such a one. Then the text as a whole runs from right to left.
bool BeginsRightToLeft(std::string_view text);

// Each letter in the form that joins its neighbours, still in the order of reading. It takes these steps:
void Join(std::u32string& text, Digits digits);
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

// Which way each character of a joined text runs. Numbers and words from left to right stay readable.
class Directions {
public:
    // Also turns the text's brackets.
    void Find(std::u32string& text, bool rightToLeft);
    // Odd for what runs from right to left.
    int level(size_t index) const { return _levels[index]; }
    // The indexes from `start` up to `end` as they stand on a line of their own, from the left.
    std::vector<int> OrderLine(size_t start, size_t end) const;
private:
    std::vector<uint32_t> _types;
    std::vector<int8_t> _levels;
    bool _rightToLeft = false;
};

} // namespace Korvastel::Shaping
