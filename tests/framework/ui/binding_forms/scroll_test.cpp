/*
 * Checks what moves a scroll view: position calculations, springs, focus, drags and touches, and
 * scrolling to a list's item. The fixture lays five pages of 100 side by side in a view of 100,
 * which leaves 400 to scroll, so one page is a step of 0.25. Touches are fed as input with frames
 * run after them, while some tests call the drag handlers directly. Inertia is off for the pages,
 * so they stay where a drag leaves them.
 */
#include "engine/device/input.h"
#include "engine/device/screen.h"
#include "framework/ui/binding_forms/binding/item_model.h"
#include "framework/ui/binding_forms/lists/gui_list.h"
#include "framework/ui/binding_forms/scroll/scroll_focus.h"
#include "framework/ui/binding_forms/scroll/scroll_spring.h"
#include "framework/ui/binding_forms/views/keyed_messages.h"
#include "tests/support/content.h"
#include "tests/support/scene_test.h"

namespace Korvastel::CanvasUI::Scroll {

using Test::AddItem;
using Test::Frames;

namespace {

// A view of 100 by 100 pixels on five pages side by side, each with a list of 300 in height.
class ScrollHelpers : public testing::Test {
protected:
    ScrollHelpers() {
        Screen::SetSize(100, 100);
        std::string pages;
        // The position is the page's middle, measured from the left edge of the content: 50 for
        // the first page and 450 for the last.
        for (int i = 0; i < 5; ++i)
            pages += Format(R"({0}{{"name":"page{1}","rect":{{"anchorMin":[0,0.5],"anchorMax":[0,0.5],"sizeDelta":[100,100],"position":[{2},0]}}}})", i ? "," : "", i, i * 100 + 50);
        _ui = &MakeObject(R"({"name":"ui","rect":{},"components":[{"class":"PointerDispatcher"},{"class":"Canvas","referenceSize":[0,0]}],"children":[
            {"name":"pages","rect":{"sizeDelta":[100,100]},"components":[{"class":"ScrollView","content":"./content","vertical":false,"inertia":false}],"children":[
                {"name":"content","rect":{"anchorMin":[0,0],"anchorMax":[0,1],"pivot":[0,0.5],"sizeDelta":[500,0]},"children":[)" + pages + R"(]}]}]})");
    }
    ScrollView& view() { return *_ui->GetBelow<ScrollView>(); }
    RectTransform& Page(int index) { return static_cast<RectTransform&>(view().content()->sceneObject().children()[static_cast<size_t>(index)]->transform()); }
    // On the first page, at its upper end.
    ScrollView& MakeList(bool inertia) {
        // Rows of 300 in a list of 100 leave 200 to scroll upright. The list lies inside the first
        // page, so both it and the pages can answer the same drag.
        auto& list = MakeObject(Format(R"({{"name":"list","rect":{{"sizeDelta":[100,100]}},"components":[{{"class":"ScrollView","content":"./rows","horizontal":false,"inertia":{0}}}],"children":[
            {{"name":"rows","rect":{{"anchorMin":[0,1],"anchorMax":[1,1],"pivot":[0.5,1],"sizeDelta":[0,300]}},"components":[
                {{"class":"Image"}},{{"class":"ThresholdScroll","treshold":[8,8],"scrollView":"../../list"}}]}}]}})", inertia ? "true" : "false"), &Page(0).sceneObject());
        list.Get<ScrollView>()->setNormalizedPosition({0, 1});
        return *list.Get<ScrollView>();
    }
    float position() { return view().normalizedPosition().x; }
    // From the middle of the screen.
    void Drag(Vector2 way) {
        Touch({50, 50}, Touch::Phase::Began);
        // Ten small moves instead of one jump, so that a threshold is crossed on the way: a drag
        // of (-40, 10) goes by (-4, 1) a step.
        for (int i = 1; i <= 10; ++i) Touch(Vector2(50, 50) + way * (static_cast<float>(i) / 10), Touch::Phase::Moved);
        Touch(Vector2(50, 50) + way, Touch::Phase::Ended);
    }
    SceneObject* _ui;
    void Touch(Vector2 position, Touch::Phase phase) {
        Input::FeedTouch(0, position, phase);
        Frames();
    }
};

} // namespace

TEST_F(ScrollHelpers, KnowThePositionThatShowsAnElement) {
    constexpr Vector2 middle{0.5f, 0.5f};
    auto show = [&](const RectTransform& page) { return ScrollUtils::CalculateNormalizedPosition(view(), page, middle, middle); };
    EXPECT_EQ(ScrollUtils::CalculateContentOffset(view(), Page(1), {1, 1}), Vector2(200, 100));
    // The page's middle lies at 150 and that of the view at 50, so 100 of 400 are to be scrolled.
    // Nothing can scroll upright, which gives 0 for y.
    EXPECT_EQ(show(Page(1)), Vector2(0.25f, 0));
    // -40 of 400 would be -0.1; it is held at 0 unless movement is Unrestricted.
    EXPECT_EQ(ScrollUtils::CalculateNormalizedPosition(view(), {-40, 0}, {0, 0}), Vector2(0, 0));
    view().movement = ScrollView::Movement::Unrestricted;
    EXPECT_EQ(ScrollUtils::CalculateNormalizedPosition(view(), {-40, 0}, {0, 0}), Vector2(-0.1f, 0));
    view().setNormalizedPosition(show(Page(3)));
    EXPECT_EQ(ScrollUtils::GetClosestContentItem(view()), &Page(3));
    Page(3).sceneObject().SetActive(false);
    EXPECT_EQ(ScrollUtils::GetClosestContentItem(view()), &Page(2)); // of two as near the first
    // Page() goes through content(), so the reference has to be taken before the content is
    // removed.
    auto& page = Page(1);
    view().setContent(nullptr);
    EXPECT_EQ(show(page), Vector2());
}

TEST_F(ScrollHelpers, ASpringStopsNearItsTargetOrWhenThePlayerDrags) {
    ScrollSpring::StandardScrollTo(view(), {1, 0}, false);
    auto& spring = *view().sceneObject().Get<ScrollSpring>();
    Frames(5);
    EXPECT_NEAR(position(), 0.55f, 0.01f);
    Frames(50);
    EXPECT_FALSE(spring.enabled());
    // The spring switches itself off near the target and does not jump onto it, so the end value
    // stays just short of 1.
    EXPECT_GT(position(), 0.95f);
    EXPECT_LT(position(), 1);

    ScrollSpring::StandardScrollTo(view(), {0, 0}, false);
    SendPointerEvent(view().sceneObject(), &IBeginDragHandler::OnBeginDrag, {});
    EXPECT_FALSE(spring.enabled());
    ScrollSpring::StandardScrollTo(view(), {0, 0}, false);
    view().sceneObject().Add<ScrollReset>().ToCenter();
    Frames(2);
    EXPECT_FLOAT_EQ(position(), 0.5f);

    view().content()->SetSize(0, 60); // all of it in view
    ScrollSpring::StandardScrollTo(view(), {1, 0}, false);
    Frames();
    EXPECT_FALSE(spring.enabled());
}

TEST_F(ScrollHelpers, AFocusLeavesAViewAloneThatWasPulledBeyondItsEnds) {
    auto& object = MakeObject(R"({"name":"focus","components":[{"class":"ScrollFocus","disableAfterBorders":true}]})", &view().sceneObject());
    auto& focus = *object.Get<ScrollFocus>();
    focus.scrollView = &view();
    view().movement = ScrollView::Movement::Unrestricted;
    view().setNormalizedPosition({-0.1f, 0});
    // Time enough for a focus to start pulling the view to a page, yet it must stay at -0.1. An
    // explicit target still moves it, at once and without a frame.
    Frames(5);
    EXPECT_FLOAT_EQ(position(), -0.1f);
    focus.SetFocusTarget(&Page(1), true);
    EXPECT_FLOAT_EQ(position(), 0.25f);
}

TEST_F(ScrollHelpers, WhatMovesAViewEndsWhenItsScreenIsClosed) {
    auto& focus = MakeObject(R"({"name":"focus","components":[{"class":"ScrollFocus"}]})", &view().sceneObject());
    // No OnEndDrag follows, so switching the screen off has to end this drag as well as the
    // spring.
    focus.Get<ScrollFocus>()->OnBeginDrag({});
    ScrollSpring::StandardScrollTo(view(), {1, 0}, false);
    Frames();
    float left = position();
    for (bool open : {false, true}) _ui->SetActive(open);
    Frames(5);
    EXPECT_EQ(position(), left);
    EXPECT_FALSE(focus.Get<ScrollFocus>()->isScrolling());
}

TEST_F(ScrollHelpers, ADragAcrossAListTurnsThePage) {
    auto& rows = MakeList(false);
    // x passes the threshold of 8 at the third move (12) and y not before the ninth (9), so the
    // pages take the drag and the rows stay. The pixels before the threshold count too: 40 / 400 =
    // 0.1.
    Drag({-40, 10});
    EXPECT_FLOAT_EQ(position(), 0.1f);
    EXPECT_FLOAT_EQ(rows.normalizedPosition().y, 1);
    // Now y leads: the rows move by 40 of 200, from 1 to 0.8.
    Drag({10, 40});
    EXPECT_FLOAT_EQ(position(), 0.1f);
    EXPECT_FLOAT_EQ(rows.normalizedPosition().y, 0.8f);
    Drag({5, 5});
    EXPECT_FLOAT_EQ(rows.normalizedPosition().y, 0.8f);
}

TEST_F(ScrollHelpers, ATouchStopsARollingList) {
    auto& rows = MakeList(true);
    Drag({0, 30});
    float released = rows.normalizedPosition().y;
    Frames(2);
    float rolling = rows.normalizedPosition().y;
    EXPECT_LT(rolling, released);
    Touch({50, 50}, Touch::Phase::Began); // and rests
    // Read again because Touch runs a frame itself, in which the list may still have moved.
    rolling = rows.normalizedPosition().y;
    Frames(5);
    EXPECT_EQ(rows.normalizedPosition().y, rolling);
}

TEST(ScrollToListElement, BringsTheFormOfAnItemIntoView) {
    AddItem("Tab", R"({"class":"GUIFormInfo"})");
    Resources::AddFile("Tab@Template.template.json", R"({"name":"tab","rect":{"sizeDelta":[100,100]}})");
    auto& strip = MakeObject(R"({"name":"strip","rect":{"sizeDelta":[100,100]},"components":[{"class":"ScrollView","content":"./tabs","vertical":false},{"class":"ItemModel"},
        {"class":"ScrollToListElement","lists":["./tabs"],"elementProperty":".:ItemModel.item"},
        {"class":"UIEventListener","callback":[".:ScrollToListElement.ScrollToElementImmediate"]}],"children":[
            {"name":"tabs","rect":{"anchorMin":[0,0],"anchorMax":[0,1],"pivot":[0,0.5]},"components":[{"class":"HorizontalLayoutGroup"},{"class":"ContentSizeFitter","width":"Preferred"},
                {"class":"GUIListUILayoutGroup"},{"class":"SimpleFormInfoListItemProvider","formReference":"Tab"}]}]})");
    strip.GetBelow<Forms::Lists::GUIList>()->SetItems({"a", "b", "c", "d", "e"}); // their places come with the layout
    auto showItem = [&](const char* item) {
        strip.Get<Binding::ItemModel>()->SetItem(item);
        strip.Get<Extended::Buttons::UIEventListener>()->Send();
    };
    // d is the fourth of five forms of 100, so its middle lies at 350; 350 - 50 = 300 of 400 gives
    // 0.75. The test runs no frame after SetItems, so the scroll cannot count on one to have done
    // the layout.
    showItem("d");
    EXPECT_FLOAT_EQ(strip.Get<ScrollView>()->normalizedPosition().x, 0.75f);
    Log::Capture log;
    showItem("x");
    EXPECT_EQ(log.text(), "No list item\n");
}

} // namespace Korvastel::CanvasUI::Scroll
