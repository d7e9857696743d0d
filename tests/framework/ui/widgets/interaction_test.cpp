/*
 * Plays pointer events to buttons and swipes and checks what they do to scale, target graphic and
 * switch state. The button tests build plain scene objects and read the components directly, while
 * the gesture tests use the binding fixture, whose Text and Call work on the component in placed.
 * Animated values are read only after enough frames have run.
 */
#include "engine/time/clock.h"
#include "engine/ui/pointer_events.h"
#include "engine/ui/selectable.h"
#include "framework/core/scene/hierarchy_utils.h"
#include "tests/framework/ui/binding_forms/inputs.h"

namespace Korvastel::Extended::UI {

using Test::Frames;

TEST(Interaction, AButtonGivesWayAlsoWhilePaused) {
    auto& button = MakeObject(R"({"name":"button","rect":{},"components":[{"class":"ButtonScale","duration":0.2,"defaultScale":[1.2,1.2]}]})");
    auto scale = [&] { return button.transform().localScale().x; };
    // With a time scale of 0 scaled time stands still, so the scale below can change only if the
    // animation runs on unscaled time.
    Time::setScale(0);
    EXPECT_FLOAT_EQ(scale(), 1.2f);
    SendPointerEvent(button, &IPointerDownHandler::OnPointerDown, {});
    Frames(5);
    // Midway between 1.2 and 0.95. Ten more frames go past the end of the 0.2 seconds, and the
    // value must stop at 0.95.
    EXPECT_NEAR(scale(), 1.075f, 0.001f);
    Frames(10);
    EXPECT_FLOAT_EQ(scale(), 0.95f);
    // The pointer is over the button when it is released, so it settles at 1.05 and not at its
    // default of 1.2.
    SendPointerEvent(button, &IPointerEnterHandler::OnPointerEnter, {});
    SendPointerEvent(button, &IPointerUpHandler::OnPointerUp, {});
    Frames(15);
    EXPECT_FLOAT_EQ(scale(), 1.05f);
    SendPointerEvent(button, &IPointerExitHandler::OnPointerExit, {});
    // Switched off before a frame could bring the scale back. Once on again, the button must still
    // end at its default and not stay at 1.05.
    button.SetActive(false);
    button.SetActive(true);
    Frames(15);
    EXPECT_FLOAT_EQ(scale(), 1.2f);
}

TEST(Interaction, AButtonShowsItsStateOnWhatLiesBelowItsRoot) {
    auto& button = MakeObject(R"({"name":"button","rect":{},"components":[{"class":"Button"},{"class":"ButtonTargetGraphicApplier","sourceRoot":"./Root"}],
        "children":[{"name":"Root","rect":{}}]})");
    auto& root = *button.FindChild("Root");
    const char* content = R"({"name":"shown","rect":{},"components":[{"class":"Image"},{"class":"ButtonTargetGraphic"}]})";
    // Root was empty when the button was made, so the graphic has to be found when it is added
    // later.
    auto& shown = MakeObject(content, &root);
    EXPECT_EQ(button.Get<Button>()->targetGraphic(), shown.Get<Graphic>());
    button.Get<Button>()->setInteractable(false);
    shown.SetActive(false);
    EXPECT_FALSE(button.Get<Button>()->targetGraphic());
    EXPECT_EQ(shown.Get<Graphic>()->tint, Color::White()); // for whoever shows it next
    auto& moved = MakeObject(content);
    moved.SetParent(&root);
    // The graphic was made outside and then moved below the root, so the change is announced
    // before the button is asked.
    Korvastel::Utils::HierarchyUtils::SendHierarchyChange(root);
    EXPECT_EQ(button.Get<Button>()->targetGraphic(), moved.Get<Graphic>());
}

class Gestures : public Korvastel::Binding::BoundToInputs {};

TEST_F(Gestures, AQuickDragToTheSideCalls) {
    // By default a drag to the left counts, even of a single unit, unless it is too steep: 100 up
    // on 300 is accepted, 250 is not. The distance must be more than minDistance, so exactly 20
    // fails. A maxDuration of -1 rules out even a drag that takes no time.
    struct { const char* settings; Vector2 path; bool calls; } cases[] = {
        {"", {-300, 100}, true}, {"", {-300, 250}, false}, {"", {-1, 0}, true}, {"", {300, 0}, false}, {R"(,"direction":"Right")", {300, 0}, true},
        {R"(,"minDistance":20)", {-20, 0}, false}, {R"(,"maxDuration":-1)", {-300, 0}, false}};
    for (auto& [settings, path, calls] : cases) {
        Place(R"({"class":"SimpleSwitcher"},{"class":"SimpleSwipe","swipeMessages":[".:SimpleSwitcher.Switch"])" + std::string(settings) + "}");
        PointerEvent event;
        event.pressPosition = {500, 500};
        event.position = event.pressPosition + path;
        SendPointerEvent(placed->sceneObject(), &IBeginDragHandler::OnBeginDrag, event); // within one frame
        SendPointerEvent(placed->sceneObject(), &IEndDragHandler::OnEndDrag, event);
        // Text reads from placed, so it is pointed at the component that holds currentState.
        placed = placed->sceneObject().components()[2].get();
        EXPECT_EQ(Text("currentState") == "True", calls) << settings << path.x;
    }
}

TEST_F(Gestures, ASwitchFallsBackToItsDefault) {
    Place(R"({"class":"SimpleSwitcher","defaultState":true})");
    Call("Activate"); // stored, although it looked the same before
    Call("Activate");
    EXPECT_EQ(Changes(), 1);
    Call("Switch");
    EXPECT_EQ(Text("currentState"), "False");
    Call("ResetState");
    EXPECT_EQ(Text("currentState"), "True");
    // The value is True again, as it was after Activate, but now it comes from defaultState;
    // hasState tells the two apart.
    EXPECT_EQ(Text("hasState"), "False");
    EXPECT_EQ(Changes(), 2);
}

} // namespace Korvastel::Extended::UI
