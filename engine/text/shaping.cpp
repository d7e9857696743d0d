#include "engine/text/shaping.h"
#include "engine/app/log.h"
#include "engine/value/utf8.h"
#include <fribidi/fribidi.h>

namespace Korvastel::Shaping {

static_assert(sizeof(FriBidiChar) == sizeof(char32_t));
static FriBidiChar* Codes(std::u32string& text) { return reinterpret_cast<FriBidiChar*>(text.data()); }

static bool IsDiacritic(char32_t c) { return fribidi_get_bidi_type(c) == FRIBIDI_TYPE_NSM; }

bool HasRightToLeft(std::string_view text) {
    constexpr char32_t firstRightToLeft = 0x590, directionMark = 0x200F;
    constexpr FriBidiCharType letter = FRIBIDI_MASK_LETTER | FRIBIDI_MASK_RTL; // the library's own question for both asks only for one
    for (size_t at = 0; at < text.size();) {
        char32_t c = Utf8::Next(text, at);
        if (c >= firstRightToLeft && c != directionMark && (fribidi_get_bidi_type(c) & letter) == letter) return true;
    }
    return false;
}

std::string ForDrawing(std::string_view text, Digits digits) {
    std::u32string letters = Utf8::Decode(text);
    std::vector<Diacritic> diacritics;
    RemoveDiacritics(letters, diacritics);
    JoinLetters(letters, digits);
    RestoreDiacritics(letters, diacritics);
    ToVisualOrder(letters);
    return Utf8::Encode(letters);
}

void RemoveDiacritics(std::u32string& text, std::vector<Diacritic>& removed) {
    removed.clear();
    size_t kept = 0;
    for (size_t i = 0; i < text.size(); ++i) {
        if (IsDiacritic(text[i])) removed.push_back({i, text[i]});
        else text[kept++] = text[i];
    }
    text.resize(kept);
}

void RestoreDiacritics(std::u32string& text, const std::vector<Diacritic>& removed) {
    size_t from = text.size(), to = from + removed.size();
    text.resize(to);
    for (size_t next = removed.size(); next > 0;) {
        --to;
        if (removed[next - 1].index >= to) text[to] = removed[--next].mark;
        else text[to] = text[--from];
    }
}

void JoinLetters(std::u32string& text, Digits digits) {
    if (text.empty()) return;
    auto length = static_cast<FriBidiStrIndex>(text.size());
    std::vector<FriBidiCharType> types(text.size());
    std::vector<FriBidiArabicProp> joins(text.size());
    std::vector<FriBidiLevel> levels(text.size(), 1); // Arabic letters run from right to left wherever they stand
    fribidi_get_bidi_types(Codes(text), length, types.data());
    fribidi_get_joining_types(Codes(text), length, joins.data());
    fribidi_join_arabic(types.data(), length, levels.data(), joins.data());
    fribidi_shape_arabic(FRIBIDI_FLAGS_ARABIC, levels.data(), length, joins.data(), Codes(text));
    // The filler is left in the place of lam, but marks that return between the two must follow the ligature.
    for (size_t i = 0; i + 1 < text.size(); ++i)
        if (text[i] == FRIBIDI_CHAR_FILL) {
            std::swap(text[i], text[i + 1]);
            ++i;
        }
    if (digits != Digits::Kept)
        for (char32_t& c : text)
            if (c >= U'0' && c <= U'9') c += (digits == Digits::Persian ? U'۰' : U'٠') - U'0';
}

static void AppendVisual(std::u32string line, std::u32string& visual) {
    if (line.empty()) return;
    auto length = static_cast<FriBidiStrIndex>(line.size());
    std::vector<FriBidiCharType> types(line.size());
    std::vector<FriBidiBracketType> brackets(line.size());
    std::vector<FriBidiLevel> levels(line.size());
    FriBidiParType direction = FRIBIDI_PAR_RTL;
    fribidi_get_bidi_types(Codes(line), length, types.data());
    fribidi_get_bracket_types(Codes(line), length, types.data(), brackets.data());
    bool known = fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), length, &direction, levels.data());
    fribidi_shape_mirroring(levels.data(), length, Codes(line));
    // Marks stay behind their letters.
    known =
        known && fribidi_reorder_line(FRIBIDI_FLAG_REORDER_NSM, types.data(), length, 0, direction, levels.data(), Codes(line), nullptr);
    if (!known) Log::Error("There is no memory to order a text from right to left.");
    for (char32_t c : line) {
        if (c == FRIBIDI_CHAR_FILL) continue;
        size_t at = visual.size();
        constexpr char32_t shadda = 0x651; // stands nearest to the letter, but is often stored behind the vowel
        while (c == shadda && at > 0 && IsDiacritic(visual[at - 1])) --at;
        visual.insert(at, 1, c);
    }
}

void ToVisualOrder(std::u32string& text) {
    std::u32string visual;
    visual.reserve(text.size());
    for (size_t end = text.size();;) {
        size_t before = end > 0 ? text.rfind(U'\n', end - 1) : std::u32string::npos;
        size_t start = before == std::u32string::npos ? 0 : before + 1;
        AppendVisual(text.substr(start, end - start), visual);
        if (start == 0) break;
        visual += U'\n';
        end = before;
    }
    text = std::move(visual);
}

} // namespace Korvastel::Shaping
