#include "engine/types/type_builder.h"
#include "engine/value/json.h"
#include <gtest/gtest.h>

namespace Korvastel::TypesTest {

class IChangeable : public virtual Interface {
public:
    virtual Event<int>& changed() = 0;
};
class IProgress : public virtual IChangeable {
public:
    virtual float progress() const = 0;
};

struct Wave {
    int count = 1;
    std::vector<float> delays;
};
enum class Mode { Calm, Wild };

class Service : public Object, public virtual IChangeable {
public:
    Event<int>& changed() override { return _changed; }
private:
    Event<int> _changed;
};

class Spawner : public Service, public virtual IProgress {
public:
    float progress() const override { return _progress; }
    void setProgress(float progress) { _progress = progress; }
    const std::string& title() const { return name; }
    Spawner& self() const { return const_cast<Spawner&>(*this); }
    std::string Restart(int wave, float after) { return name + std::to_string(wave) + ToText(after); }
    std::string Restart(int wave) { return name + std::to_string(wave); }
    static int Count() { return 3; }
    void Meet(IProgress& other) { _progress = other.progress(); }

    std::string name = "s";
    Mode mode = Mode::Calm;
    std::vector<Wave> waves;
    Event<> cleared;
private:
    float _progress = 0.5f;
};

KORVASTEL_ENUM(Mode, {"Calm", Mode::Calm}, {"Wild", Mode::Wild});
KORVASTEL_TYPE(IChangeable, "Test") { type.Event("changed", &IChangeable::changed); }
KORVASTEL_TYPE(Wave, "Test") {
    type.Field("count", &Wave::count);
    type.Field("delays", &Wave::delays);
}
KORVASTEL_TYPE(Spawner, "Test") {
    type.Field("mode", &Spawner::mode);
    type.Field("waves", &Spawner::waves);
    type.Property("progress", &Spawner::progress, &Spawner::setProgress);
    type.Property("title", &Spawner::title);
    type.Property("name", &Spawner::name);
    type.Property("self", &Spawner::self);
    type.Property("count", &Spawner::Count);
    type.Overload<std::string(int, float)>("Restart", &Spawner::Restart);
    type.Overload<std::string(int)>("Restart", &Spawner::Restart);
    type.Method("Meet", &Spawner::Meet);
    type.Event("cleared", &Spawner::cleared);
}

TEST(Types, AreFoundByEachFormOfTheirName) {
    auto* type = Types::Of<Spawner>();
    ASSERT_TRUE(type);
    EXPECT_EQ(type->storedName(), "Korvastel.TypesTest.Spawner,Test");
    for (const char* name : {"Korvastel.TypesTest.Spawner,Test", "Korvastel.TypesTest.Spawner, Test, Version=1", "Korvastel.TypesTest.Spawner", "Spawner"})
        EXPECT_EQ(Types::Find(name), type) << name;
    for (const char* name : {"", "Korvastel.TypesTest.Spawner,Other", "spawner"}) EXPECT_EQ(Types::Find(name), nullptr) << name;
    EXPECT_TRUE(Types::CanConvert(typeid(Spawner), typeid(IChangeable)));
    EXPECT_TRUE(Types::CanConvert(typeid(Spawner), typeid(Service))); // has no entry
    EXPECT_FALSE(Types::CanConvert(typeid(IChangeable), typeid(Spawner)));
}

TEST(Cast, ReachesClassesAndInterfacesFromAnyPointer) {
    auto spawner = Make<Spawner>();
    IProgress* progress = spawner.get();
    EXPECT_EQ(Cast<IChangeable>(*spawner), static_cast<IChangeable*>(spawner.get()));
    EXPECT_EQ(Cast<Spawner>(progress), spawner.get());
    EXPECT_EQ(Cast<IProgress>(*Make<Service>()), nullptr);
}

class IMarked : public virtual Interface {};

class Early : public Object, public virtual IProgress {
public:
    Early() : seen(Cast<IProgress>(*this)) {}
    Event<int>& changed() override { return _changed; }
    float progress() const override { return 0; }
    IProgress* seen;
private:
    Event<int> _changed;
};
class Late : public Early, public virtual IMarked {
public:
    int64_t more[4] = {};
};

TEST(Cast, IsRightWhileABaseClassIsConstructed) {
    auto early = Make<Early>();
    auto late = Make<Late>(); // its interfaces lie elsewhere
    EXPECT_EQ(early->seen, static_cast<IProgress*>(early.get()));
    EXPECT_EQ(late->seen, static_cast<IProgress*>(late.get()));
}

class ILeft : public IMarked {};
class IRight : public IMarked {};
class Twice : public Object, public virtual ILeft, public virtual IRight {};

TEST(Cast, TellsOfAnInterfaceThatIsInheritedInTwoWays) {
    Log::Capture log;
    EXPECT_EQ(Cast<IMarked>(*Make<Twice>()), nullptr);
    EXPECT_TRUE(log.Contains("Korvastel.TypesTest.Twice inherits Korvastel.TypesTest.IMarked in two ways")) << log.text();
}

TEST(Types, MembersAreReachedByName) {
    auto spawner = Make<Spawner>();
    auto* type = Types::Of(*spawner);
    type->FindProperty("progress")->Set(spawner.get(), "0.25");
    EXPECT_EQ(type->FindProperty("progress")->Get(spawner.get()), Value(0.25f));
    EXPECT_EQ(type->FindProperty("title")->set, nullptr);
    type->FindProperty("name")->Set(spawner.get(), 5);
    EXPECT_EQ(type->FindProperty("title")->Get(spawner.get()), Value("5"));
    EXPECT_EQ(type->FindProperty("self")->Get(spawner.get()).object(), spawner.get());
    EXPECT_EQ(type->FindProperty("count")->Get(nullptr), Value(3));

    EXPECT_EQ(type->FindMethod("Restart", 2)->Call(spawner.get(), std::vector<Value>{2.0f, 1}), Value("521"));
    EXPECT_EQ(type->FindMethod("Restart", 1)->Call(spawner.get(), std::vector<Value>{"2"}), Value("52"));
    EXPECT_EQ(type->FindMethod("Restart", 0), nullptr);
    auto other = Make<Spawner>();
    type->FindMethod("Meet", 1)->Call(spawner.get(), std::vector<Value>{other});
    EXPECT_EQ(spawner->progress(), 0.5f);
    EXPECT_THROW(type->FindMethod("Meet", 1)->Call(spawner.get(), std::vector<Value>{Value()}), InvalidConversion);

    int heard = 0; // an event of an interface, found through the class
    Callback<> handler = [&] { ++heard; };
    auto* event = type->FindEvent("changed");
    event->add(spawner.get(), event->event, handler);
    spawner->changed()(1);
    event->remove(spawner.get(), event->event, handler);
    spawner->changed()(1);
    EXPECT_EQ(heard, 1);
}

TEST(Conversion, FollowsItsTable) {
    const std::pair<Value, int> numbers[] = {{2.5f, 2}, {3.5, 4}, {-2.5f, -2}, {2.6f, 3}, {true, 1}, {" 42 ", 42}, {"+7", 7}, {Value(), 0}};
    for (auto& [value, number] : numbers) EXPECT_EQ(FromValue<int>(value), number) << ToText(value);
    EXPECT_TRUE(FromValue<bool>(Value(" TRUE ")));
    EXPECT_TRUE(FromValue<bool>(Value(NAN)));
    EXPECT_EQ(FromValue<float>(Value("1,234.5e1")), 12345.0f);
    EXPECT_EQ(FromValue<std::string>(Value(1e10f)), "1E+10");
    EXPECT_EQ(FromValue<Color>(Value()), Color());
    EXPECT_THROW(FromValue<int>(Value(3.0e9f)), OverflowError);
    EXPECT_THROW(FromValue<int>(Value("99999999999")), OverflowError);
    EXPECT_THROW(FromValue<int>(Value("4 2")), FormatError);
    EXPECT_THROW(FromValue<bool>(Value("yes")), FormatError);
    EXPECT_THROW(FromValue<Vector2>(Value(7)), InvalidConversion);
    EXPECT_THROW(FromValue<std::string>(Value(Color::White())), InvalidConversion);
}

struct Collecting final : FieldReader {
    std::string mistakes;
    void* Resolve(const std::string&, const std::type_info&, void* (*)(Object&)) override { return nullptr; }
    void Report(const std::string& mistake) override { mistakes += path() + ": " + mistake + "\n"; }
};

TEST(Fields, AreReadWithEveryMistakeNamed) {
    auto spawner = Make<Spawner>();
    Value json;
    ASSERT_TRUE(Json::Read(R"({"mode":"Wild","waves":[{"count":3,"delays":[1,2.5]},{"count":1.5,"size":1},7],"speed":1})", json));
    Collecting reader;
    ReadFields(*Types::Of<Spawner>(), static_cast<Object*>(spawner.get()), *json.hash(), reader);
    EXPECT_EQ(spawner->mode, Mode::Wild);
    ASSERT_EQ(spawner->waves.size(), 3u);
    EXPECT_EQ(spawner->waves[0].count, 3);
    EXPECT_EQ(spawner->waves[0].delays, (std::vector<float>{1, 2.5f}));
    EXPECT_EQ(reader.mistakes, "waves[1].count: expected a whole number, found a number (1.5)\n"
                               "waves[1].size: unknown field of Wave\n"
                               "waves[2]: expected an object with fields, found a whole number (7)\n"
                               "speed: unknown field of Spawner\n");
}

// An author who picks a wrong one is told which there are.
TEST(Fields, WithChoicesKnowTheirNames) {
    for (auto* type : Types::All())
        for (auto& field : type->fields) {
            const FieldKind* kind = field.kind;
            while (kind->element) kind = kind->element;
            if (kind->name != std::string_view("a name of a choice")) continue;
            Collecting reader;
            int64_t unused = 0;
            kind->read(&unused, Value("?"), reader);
            EXPECT_FALSE(reader.mistakes.ends_with("none of: \n")) << type->name << "." << field.name;
        }
}

} // namespace Korvastel::TypesTest
