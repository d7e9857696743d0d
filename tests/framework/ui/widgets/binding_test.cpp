#include "engine/ui/image.h"
#include "framework/ui/binding_forms/effects/effect.h"
#include "tests/framework/ui/binding_forms/inputs.h"

namespace Korvastel::Binding {

class WidgetSources : public BoundToInputs {};

TEST_F(WidgetSources, ACounterCountsBetweenItsBounds) {
    Place(R"({"class":"SimpleCounter","enabled":false,"minProperty":".:Inputs.a","currentProperty":".:Inputs.b","maxProperty":".:Inputs.c","repeat":true})");
    inputs->Set(0, 4, 5);
    placed->setEnabled(true);
    Changes();
    Call("Increment");
    EXPECT_EQ(Text("current"), "5");
    EXPECT_EQ(Text("canIncrement"), "False");
    Call("Increment");
    EXPECT_EQ(Text("current"), "0");
    Call("Decrement");
    Set("current", 99);
    EXPECT_EQ(Text("current"), "5");
    EXPECT_EQ(Changes(), 3); // setting the bound again tells nobody
    EXPECT_EQ(ToText(inputs->b), "4");
    inputs->Set(0, 9, 5);
    EXPECT_EQ(Text("current"), "9"); // what is bound is taken as it is
}

TEST_F(WidgetSources, NumbersRunFromOneToTheOther) {
    struct { const char* source; float time; const char *value, *unclamped; } cases[] = {
        {R"("class":"DataSourceLerpInt","from":0,"to":10)", 0.35f, "3", "3"},
        {R"("class":"DataSourceLerpInt","from":0,"to":10)", 1.5f, "10", "15"},
        {R"("class":"DataSourceLerpInt","from":10,"to":0)", 0.35f, "6", "6"},
        {R"("class":"DataSourceLerpFloat","from":1,"to":2)", -0.5f, "1", "0.5"},
    };
    for (auto& [source, time, value, unclamped] : cases) {
        Place(Format("{{{0}}}", source));
        Set("time", time);
        Set("time", time);
        EXPECT_EQ(Changes(), 2);
        EXPECT_EQ(Text("value"), value) << source;
        EXPECT_EQ(Text("valueUnclamped"), unclamped) << source;
    }
}

TEST_F(WidgetSources, ARectangleGoesBeyondItsEnds) {
    auto& object = MakeObject(R"({"name":"x","rect":{},"components":[{"class":"RawImage"},
        {"class":"GUIEffectRectProperty","propertyDelegate":".:RawImage.uvRect","from":[0,0,100,1],"to":[1,0,200,1],"curve":[[0,0,1],[2,2,1]]}]})");
    auto* effect = object.Get<Effects::GUIEffect>();
    effect->setProgressUnclamped(1.5f);
    EXPECT_EQ(object.Get<RawImage>()->uvRect(), Rect(1.5f, 0, 250, 1));
}

} // namespace Korvastel::Binding
