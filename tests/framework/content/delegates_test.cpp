#include "framework/content/delegates/event_delegate.h"
#include "framework/content/delegates/message_delegate.h"
#include "framework/content/delegates/property_delegate.h"
#include "tests/support/scene_test.h"

namespace Korvastel::Delegates {

namespace {

class Gauge : public Component {
public:
    float level() const { return _level; }
    void setLevel(float level) { _level = level; }
    bool isFull() const { return _level >= 1; }
    TimeSpan age() const { return TimeSpan::FromSeconds(5); }
    Color color = Color::White();
    Value anything;
    std::string calls;
    void Fill() { calls += "fill "; }
    int32_t Fill(int32_t amount) {
        calls += "fill" + std::to_string(amount) + ' ';
        return amount * 2;
    }
    static std::string Unit() { return "litre"; }
    Event<> emptied;
    Event<int32_t> filled;
    Event<int32_t, int32_t> moved;
private:
    float _level = 2.5f;
};
KORVASTEL_TYPE(Gauge, "Test") {
    type.Property("level", &Gauge::level, &Gauge::setLevel);
    type.Property("isFull", &Gauge::isFull);
    type.Property("age", &Gauge::age);
    type.Property("color", &Gauge::color);
    type.Property("anything", &Gauge::anything);
    type.Property("unit", &Gauge::Unit);
    type.Overload<void()>("Fill", &Gauge::Fill);
    type.Overload<int32_t(int32_t)>("Fill", &Gauge::Fill);
    type.Event("emptied", &Gauge::emptied);
    type.Event("filled", &Gauge::filled);
    type.Event("moved", &Gauge::moved);
}

// What a screen holds: names only.
class Screen : public Component {
public:
    PropertyDelegate level, unit;
    std::vector<MessageDelegate> messages;
    EventDelegate event;
    int received = 0;
    void Receive() { ++received; }
};
KORVASTEL_TYPE(Screen, "Test") {
    type.Field("_level", &Screen::level);
    type.Field("_unit", &Screen::unit);
    type.Field("_messages", &Screen::messages);
    type.Field("_event", &Screen::event);
}

class MemberPaths : public testing::Test {
protected:
    Gauge& gauge = SceneObject::Create("gauge").Add<Gauge>();
};

} // namespace

TEST_F(MemberPaths, AreAuthoredAsShortTextsAndFollowACopiedTemplate) {
    auto& root = MakeObject(R"({"name":"root","components":[{"class":"Gauge"},
        {"class":"Screen","level":".:Gauge.level","unit":"static Korvastel.Delegates.Gauge.unit","messages":[".:Gauge.Fill"],"event":".:Gauge.filled"}]})");
    auto& copy = SceneObject::Copy(root);
    auto& screen = *copy.Get<Screen>();
    PropertyDelegateUtils::Set<float>(screen.level, 0.5f);
    EXPECT_EQ(copy.Get<Gauge>()->level(), 0.5f);
    EXPECT_EQ(root.Get<Gauge>()->level(), 2.5f);
    EXPECT_EQ(PropertyDelegateUtils::Get<std::string>(screen.unit), "litre");
    MessageDelegateUtils::Invoke(screen.messages);
    EXPECT_EQ(copy.Get<Gauge>()->calls, "fill ");
}

TEST_F(MemberPaths, ConvertBetweenThePropertysKindAndTheAskedOne) {
    auto level = PropertyDelegate::Create(gauge, "level");
    EXPECT_EQ(PropertyDelegateUtils::Get<float>(level), 2.5f);
    EXPECT_THROW(level.GetValue<int32_t>(), InvalidConversion); // bound as a real
    ASSERT_TRUE(level.Initialize<int32_t>());
    EXPECT_EQ(level.GetValue<int32_t>(), 2);
    level.Initialize<bool>();
    level.SetValue(true);
    EXPECT_EQ(gauge.level(), 1);
    level.Initialize<std::string>();
    level.SetValue<std::string>("0.25");
    EXPECT_EQ(level.GetValue<std::string>(), "0.25");
    level.Initialize<Value>();
    level.SetValue(Value(3));
    EXPECT_EQ(level.GetValue<Value>(), Value(3.0f));

    auto color = PropertyDelegate::Create(gauge, "color");
    ASSERT_TRUE(color.Initialize<Vector2>());
    EXPECT_TRUE(color.canRead());
    EXPECT_THROW(color.GetValue<Vector2>(), InvalidConversion);
    auto anything = PropertyDelegate::Create(gauge, "anything");
    EXPECT_EQ(PropertyDelegateUtils::Get<Vector3>(anything), Vector3());
    gauge.anything = Vector3(1, 2, 3);
    EXPECT_EQ(anything.GetValue<Vector3>(), Vector3(1, 2, 3));
    auto isFull = PropertyDelegate::Create(gauge, "isFull");
    EXPECT_FALSE(PropertyDelegateUtils::SafeInitialize<bool>(isFull, true));
    EXPECT_THROW(isFull.SetValue(true), InvalidConversion);
}

TEST_F(MemberPaths, TellWhyTheyLeadNowhere) {
    Log::Capture log;
    PropertyDelegate path;
    EXPECT_FALSE(path.Initialize<float>());
    path.staticMember = true;
    path.typeFullName = "Nothing";
    EXPECT_FALSE(path.Initialize<float>());
    path = PropertyDelegate::Create(gauge, "");
    EXPECT_FALSE(path.Initialize<float>());
    path = PropertyDelegate::Create(gauge, "size");
    EXPECT_FALSE(path.Initialize<float>());
    EXPECT_FALSE(path.Initialize<float>(false));
    auto destroyed = PropertyDelegate::Create(gauge, "level");
    gauge.sceneObject().DestroyNow();
    EXPECT_FALSE(destroyed.Initialize<float>());
    EXPECT_EQ(log.text(), "No target\nUnknown type\nEmpty member name in Gauge\nCan't find member with name size in Gauge\nNo target\n");
    EXPECT_THROW(destroyed.GetValue<float>(), InvalidConversion);
}

TEST_F(MemberPaths, CallTheMethodWithAsManyParameters) {
    MessageDelegate fill;
    fill.target = &gauge;
    fill.methodName = "Fill";
    ASSERT_TRUE(fill.Initialize(true, 1));
    EXPECT_EQ(fill.Invoke("4"), Value(8));
    std::vector<MessageDelegate> messages(2, fill);
    messages[0].Clear();
    MessageDelegateUtils::Invoke(messages, Value(1));
    EXPECT_EQ(gauge.calls, "fill4 fill1 fill1 ");
    Log::Capture log;
    EXPECT_FALSE(fill.Initialize(true, 3));
    EXPECT_TRUE(fill.Invoke(1, 2, 3).isNone());
}

TEST_F(MemberPaths, SubscribeReceiversAlsoToEventsWithAnArgument) {
    auto& screen = gauge.sceneObject().Add<Screen>();
    screen.event.target = &gauge;
    for (const char* name : {"emptied", "filled"}) {
        screen.event.eventName = name;
        ASSERT_TRUE(screen.event.Initialize());
        screen.event.AddReceiver({&screen, &Screen::Receive});
        gauge.emptied();
        gauge.filled(5);
        screen.event.RemoveReceiver({&screen, &Screen::Receive});
        gauge.emptied();
        gauge.filled(5);
    }
    EXPECT_EQ(screen.received, 2);
    Log::Capture log;
    screen.event.eventName = "moved";
    EXPECT_FALSE(screen.event.Initialize());
    EXPECT_TRUE(log.Contains("Event moved in Gauge has too many arguments (2)"));
}

} // namespace Korvastel::Delegates
