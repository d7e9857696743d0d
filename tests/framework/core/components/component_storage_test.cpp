#include "framework/core/components/component_storage.h"
#include <gtest/gtest.h>

namespace Korvastel::Components {

class INamed : public virtual Interface {
public:
    virtual char name() const = 0;
};
class Part : public Object, public virtual INamed {
public:
    explicit Part(char name) : _name(name) { ++alive; }
    ~Part() override { --alive; }
    char name() const override { return _name; }
    static inline int alive = 0;
private:
    char _name;
};
class Wheel : public Part {
public:
    using Part::Part;
};

class Storage : public testing::Test {
protected:
    std::string Names(const ComponentStorage& of) {
        std::string names;
        for (auto& component : of.components()) names += component ? static_cast<Part&>(*component).name() : '-';
        return names;
    }
    std::string Invoked(const std::function<void(INamed&)>& act = {}) {
        std::string names;
        ComponentStorageUtils::InvokeComponents<INamed>(storage, [&](INamed& part) {
            names += part.name();
            if (act) act(part);
        });
        return names;
    }
    ComponentStorage storage;
    std::shared_ptr<Part> a = Make<Part>('a'), b = Make<Part>('b'), c = Make<Wheel>('c'), d = Make<Part>('d');
};

TEST_F(Storage, KeepsItsComponentsByPriority) {
    auto view = storage.components();
    EXPECT_FALSE(storage.Remove(a.get()));
    storage.Add(a);
    storage.Add(b, 1);
    storage.Add(c);
    storage.Add(d, -1);
    EXPECT_EQ(Names(storage), "dacb");
    EXPECT_EQ(Invoked(), "dacb");
    storage.Add(std::shared_ptr<INamed>(a), 5);
    storage.Add(std::shared_ptr<Part>(), 2);
    EXPECT_EQ(Names(storage), "dacb-a");
    EXPECT_EQ(view.size(), 6u); // follows
    EXPECT_TRUE(storage.Remove(static_cast<INamed*>(a.get())));
    EXPECT_EQ(Names(storage), "dcb-a");
    EXPECT_TRUE(storage.Remove(nullptr));
    EXPECT_FALSE(storage.Remove(nullptr));
    EXPECT_EQ(Invoked(), "dcba");
    storage.Clear();
    EXPECT_EQ(Invoked() + Names(storage), "");
    storage.Add(b);
    EXPECT_EQ(view[0], b);
}

TEST_F(Storage, FindsTheFirstOfAType) {
    storage.Add(a, 2);
    EXPECT_EQ(storage.Get<Wheel>(), nullptr);
    EXPECT_THROW(storage.Need<Wheel>(), std::logic_error);
    storage.Add(c, 1);
    EXPECT_EQ(storage.Get<Wheel>(), c.get());
    EXPECT_EQ(storage.Get<INamed>(), c.get());
    EXPECT_EQ(storage.Get(typeid(INamed)), c.get());
    EXPECT_EQ(storage.Get(typeid(Storage)), nullptr);
    storage.Remove(c.get());
    EXPECT_EQ(storage.Get<INamed>(), a.get());
    EXPECT_EQ(storage.Get<Wheel>(), nullptr);
}

TEST_F(Storage, InvokesWhatItHeldWhenTheCallBegan) {
    storage.Add(a);
    storage.Add(std::exchange(b, nullptr));
    std::string nested;
    auto names = Invoked([&](INamed& part) {
        if (part.name() == 'b') return;
        storage.Clear(); // b lives on until it was called
        storage.Add(c);
        nested = Invoked();
    });
    EXPECT_EQ(names, "ab");
    EXPECT_EQ(nested, "c");
    EXPECT_EQ(Part::alive, 3);
    EXPECT_THROW(Invoked([](INamed&) { throw std::runtime_error("bad content"); }), std::runtime_error);
    EXPECT_EQ(Invoked(), "c");
}

TEST_F(Storage, SurvivesItsOwnEndDuringACall) {
    auto owner = std::make_unique<ComponentStorage>();
    owner->Add(std::exchange(a, nullptr));
    owner->Add(std::exchange(b, nullptr));
    std::string names;
    ComponentStorageUtils::InvokeComponents<INamed>(*owner, [&](INamed& part) {
        owner.reset();
        names += part.name();
    });
    EXPECT_EQ(names, "ab");
    EXPECT_EQ(Part::alive, 2);
}

class Farewell : public Part {
public:
    explicit Farewell(ComponentStorage& home) : Part('f'), _home(home) {}
    ~Farewell() override { found = _home.GetComponents<INamed>().size(); }
    static inline size_t found = 9;
private:
    ComponentStorage& _home;
};

TEST_F(Storage, AnswersItsPartsUntilItsOwnEnd) {
    auto home = std::make_unique<ComponentStorage>();
    home->Add(a);
    home->Add(Make<Farewell>(*home));
    EXPECT_EQ(home->GetComponents<INamed>().size(), 2u);
    home.reset();
    EXPECT_EQ(Farewell::found, 0u);
}

TEST_F(Storage, CopiesItsEntriesToAnother) {
    ComponentStorage other;
    other.Add(a, 1);
    storage.Add(b, 1);
    storage.Add(c);
    storage.InsertComponentsTo(other);
    EXPECT_EQ(Names(other), "cab");
    EXPECT_EQ(Names(storage), "cb");
}

} // namespace Korvastel::Components
