#include "engine/ui/canvas.h"
#include "engine/ui/text.h"

namespace Korvastel::KX::Battle {

// On a text over somebody who may stand at the side of the picture: it moves aside until all of its words are seen.
class WholeWords : public UIComponent {
public:
    void OnLateFrame() override {
        constexpr float margin = 12; // canvas units
        auto* text = sceneObject().Get<Text>();
        auto* canvas = sceneObject().GetAbove<Canvas>();
        auto* place = rectTransform().parentRect();
        if (!text || !canvas || !place) return;
        auto& picture = dynamic_cast<RectTransform&>(canvas->transform());
        float room = picture.size().x * 0.5f - text->Generate().size().x / text->pixelsPerUnit() * 0.5f - margin;
        float middle = picture.ToLocal(place->position()).x - picture.rect().center().x;
        float seen = room > 0 ? Clamp(middle, -room, room) : 0;
        rectTransform().setAnchoredPosition({seen - middle, rectTransform().anchoredPosition().y});
    }
};

KORVASTEL_TYPE(WholeWords, "Korvastel.KX") {}

} // namespace Korvastel::KX::Battle
