// What the UI does in a frame.
#include "engine/time/frame.h"
#include "engine/ui/canvas.h"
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

} // namespace Korvastel
