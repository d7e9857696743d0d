#pragma once
#include "framework/ui/binding_forms/scroll/scroll_focus.h"
#include "framework/ui/binding_forms/tabs/tab_selection.h"

namespace Korvastel::Tabs {

// Stands beside the focus of a scroll view that shows tabs as forms of a list: the selected tab moves to the middle, and the tab that
// is moved there gets selected.
class TabSelectionFocus : public Component {
public:
    Ref<SceneObject> tabSelectionSource;
    bool updateFocusItemOnScroll = false; // during a drag already

    void SetFocusOnSelected() { FocusOnSelected(false); }
    void SetFocusOnSelectedImmediate() { FocusOnSelected(true); }
    void OnCreate() override;
    void OnSwitchOn() override;
    void OnFrame() override;
private:
    void FocusOnSelected(bool immediate);
    Ref<CanvasUI::Scroll::ScrollFocus> _scrollFocus;
    Ref<ITabSelection> _tabSelection;
    Ref<RectTransform> _currentTransform; // of the tab in focus
    bool _wasDragged = false;
};

} // namespace Korvastel::Tabs
