#include "engine/ui/text.h"
#include "engine/scene/scenes.h"
#include "engine/ui/canvas.h"

namespace Korvastel {

void Text::SetAgainWhereNeeded() {
    static uint32_t known = 0;
    if (std::exchange(known, Font::atlasVersion()) == Font::atlasVersion()) return;
    for (auto* text : Scenes::FindAll<Text>()) text->MarkVerticesDirty();
    RebuildMarked();
}

void Text::setText(const std::string& text) {
    if (text == _text) return;
    _text = text;
    MarkAllDirty();
}
void Text::setFont(Font* font) {
    if (font == _font.get()) return;
    _font = font;
    MarkAllDirty();
}

float Text::pixelsPerUnit() const {
    auto* above = canvas();
    return above ? above->pixelsPerUnit() : 1;
}
TextSettings Text::GenerationSettings(Vector2 size) const {
    float scale = pixelsPerUnit();
    TextSettings settings;
    settings.font = _font.get();
    settings.size = std::round(_fontSize * scale);
    settings.style = _style;
    settings.color = color();
    settings.anchor = _alignment;
    settings.extents = size * scale;
    settings.pivot = rectTransform().pivot();
    settings.lineSpacing = _lineSpacing;
    settings.wraps = _wraps;
    settings.cutsHeight = _cutsHeight;
    settings.richText = _richText;
    settings.tagScale = scale;
    settings.fitsSize = _fitsSize;
    settings.smallest = std::round(_smallest * scale);
    return settings;
}
const TextGenerator& Text::Generate() {
    _generator.Generate(drawnText(), GenerationSettings(rectTransform().size()));
    return _generator;
}

void Text::CalculateHorizontalInput() { _preferred.x = TextGenerator::PreferredWidth(drawnText(), GenerationSettings({})) / pixelsPerUnit(); }
void Text::CalculateVerticalInput() { _preferred.y = TextGenerator::PreferredHeight(drawnText(), GenerationSettings({rectTransform().size().x, 0})) / pixelsPerUnit(); }

void Text::OnPopulateMesh(UIMesh& mesh) {
    auto& vertices = Generate().vertices();
    float scale = 1 / pixelsPerUnit();
    for (size_t i = 0; i + 3 < vertices.size(); i += 4) {
        Vertex corners[4];
        std::copy_n(vertices.begin() + static_cast<std::ptrdiff_t>(i), 4, corners);
        for (auto& corner : corners) corner.position *= scale;
        mesh.AddQuad(corners);
    }
}

KORVASTEL_TYPE(Text, "Korvastel.Engine") {
    type.Field("text", &Text::_text);
    type.Field("font", &Text::_font);
    type.Field("fontSize", &Text::_fontSize);
    type.Field("style", &Text::_style);
    type.Field("alignment", &Text::_alignment);
    type.Field("lineSpacing", &Text::_lineSpacing);
    type.Field("wraps", &Text::_wraps);
    type.Field("cutsHeight", &Text::_cutsHeight);
    type.Field("richText", &Text::_richText);
    type.Field("fitsSize", &Text::_fitsSize);
    type.Field("smallest", &Text::_smallest);
    type.Property("text", &Text::text, &Text::setText);
    type.Property("font", &Text::font, &Text::setFont);
    type.Property("fontSize", &Text::fontSize, &Text::setFontSize);
    type.Property("alignment", &Text::alignment, &Text::setAlignment);
}

} // namespace Korvastel
