// What the UI does in a frame.
#include "engine/device/screen.h"
#include "engine/graphics/draw_list.h"
#include "engine/time/frame.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_picture.h"
#include "engine/ui/pointer_dispatcher.h"
#include "engine/ui/text.h"

namespace Korvastel {

static void ReadInput() {
    Canvas::FollowScreen();
    PointerDispatcher::ReadInput();
}
static const FrameHook input(FrameStage::Input, &ReadInput);

static void LayOut() {
    LayoutRebuilder::RebuildMarked();
    Graphic::RebuildMarked();
    Text::SetAgainWhereNeeded();
}
static const FrameHook layout(FrameStage::Layout, &LayOut);

// Letters are drawn for whole pixels from the upper left corner of their rectangle on.
static Matrix4 SnappedToPixels(const RectTransform& rect) {
    Matrix4 placement = rect.localToWorld();
    Vector2 corner = placement.Point({rect.rect().x, rect.rect().yMax()}).xy();
    placement.m[12] += std::round(corner.x) - corner.x;
    placement.m[13] += std::round(corner.y) - corner.y;
    return placement;
}
static void Draw(DrawList& list, const Camera* camera) {
    CanvasPicture picture(camera);
    auto add = [&](Graphic& graphic, const CanvasPicture::Context& context) {
        if (!(context.alpha > 0)) return;
        // Most of a long list lies outside of its mask.
        if (!camera && !picture.BoxAround(graphic.rectTransform(), graphic.meshBox()).Overlaps(context.clip.value_or(Rect({}, Screen::size())))) return;
        DrawList::Look look;
        look.material = graphic.material();
        look.texture = graphic.mainTexture();
        look.clip = context.clip;
        look.tint = graphic.tint * Color(1, 1, 1, context.alpha);
        bool snaps = !camera && Cast<Text>(graphic);
        list.Add(look, snaps ? SnappedToPixels(graphic.rectTransform()) : graphic.transform().localToWorld(), graphic.mesh().vertices(), graphic.mesh().triangles());
    };
    picture.Visit(std::ref(add));
}
static const DrawHook draw(&Draw);

} // namespace Korvastel
