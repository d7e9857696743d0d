#pragma once
#include "framework/content/localisation/db_text.h"

// Text from right to left, made ready for drawing: its letters are joined. They stay in the order of reading, since only who breaks the
// lines can order them.
namespace Korvastel::RTL {

enum class TagResolveMode { None, Remove, Fix };

// Takes rich-text tags out of a text and puts them back at the places where they stood.
class RichTextFixer {
public:
    static constexpr char32_t TagStart = '<', TagEnd = '>';
    // From each "<" through the next ">", or through the end of the text.
    static void RemoveTags(std::u32string& buffer);
    static void RestoreTags(std::u32string& buffer);
    static void Clear() { _tags.clear(); }
private:
    struct TagCharacter {
        size_t position; // in the text with its tags
        char32_t code;
    };
    static inline std::vector<TagCharacter> _tags;
};

class RtlFixer {
public:
    static void FixRtl(std::string_view input, std::u32string& output, bool farsi, TagResolveMode tagResolveMode, bool preserveNumbers);
};

// Converts one text after the other, and tells whether the last one runs from right to left.
class RtlHelper {
public:
    bool reverse = true;
    bool force = false; // also a text without such letters
    bool farsi = true;
    bool preserveNumbers = true;
    TagResolveMode tagResolveMode = TagResolveMode::Fix;

    const std::string& text() const { return _text; }
    bool hasRtl() const { return _isRtlText || _isForcedRtl; }
    void UpdateText(const std::string& originalText) { _text = UpdateTextInternal(originalText); }
    bool NeedUpdate() const { return !_isRtlText && force != _isForcedRtl; }
private:
    std::string UpdateTextInternal(const std::string& text);
    std::string GetFixedText(const std::string& input);
    bool _isRtlText = false, _isForcedRtl = false;
    std::string _text;
    std::u32string _finalText;
};

class RtlUtils {
public:
    static bool NeedForceRtl() { return NeedForceRtl(DB::DBText::currentLanguage()); }
    static bool NeedForceRtl(const DB::LanguageInfo* language) { return language && language->isRtl; }
};

} // namespace Korvastel::RTL
