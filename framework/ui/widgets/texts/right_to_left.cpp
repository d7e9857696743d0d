#include "framework/ui/widgets/texts/right_to_left.h"
#include "engine/text/shaping.h"
#include "engine/value/utf8.h"

namespace Korvastel::RTL {

void RichTextFixer::RemoveTags(std::u32string& buffer) {
    size_t removed = 0;
    for (size_t at = buffer.find(TagStart); at != std::u32string::npos; at = buffer.find(TagStart, at)) {
        size_t end = std::min(buffer.find(TagEnd, at), buffer.size() - 1) + 1;
        for (size_t i = at; i < end; ++i) _tags.push_back({removed + i, buffer[i]});
        buffer.erase(at, end - at);
        removed += end - at;
    }
}
void RichTextFixer::RestoreTags(std::u32string& buffer) {
    for (auto& tag : _tags) buffer.insert(std::min(tag.position, buffer.size()), 1, tag.code);
    Clear();
}

void RtlFixer::FixRtl(std::string_view input, std::u32string& output, bool farsi, TagResolveMode tagResolveMode, bool preserveNumbers) {
    output = Utf8::Decode(input);
    if (tagResolveMode != TagResolveMode::None) RichTextFixer::RemoveTags(output);
    Shaping::Join(output, preserveNumbers ? Shaping::Digits::Kept : farsi ? Shaping::Digits::Persian : Shaping::Digits::Arabic);
    if (tagResolveMode == TagResolveMode::Fix) RichTextFixer::RestoreTags(output);
    RichTextFixer::Clear();
}

std::string RtlHelper::UpdateTextInternal(const std::string& text) {
    if (text.empty()) return text;
    _isRtlText = Shaping::HasRightToLeft(text);
    _isForcedRtl = force;
    return hasRtl() ? GetFixedText(text) : text;
}
std::string RtlHelper::GetFixedText(const std::string& input) {
    RtlFixer::FixRtl(input, _finalText, farsi, tagResolveMode, preserveNumbers);
    if (reverse) std::reverse(_finalText.begin(), _finalText.end());
    return Utf8::Encode(_finalText);
}

KORVASTEL_ENUM(TagResolveMode, {"None", TagResolveMode::None}, {"Remove", TagResolveMode::Remove}, {"Fix", TagResolveMode::Fix});

} // namespace Korvastel::RTL
