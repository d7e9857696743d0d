#include "engine/object/event.h"
#include <gtest/gtest.h>

namespace Korvastel {

namespace {
struct Listener : Object {
    int heard = 0, sum = 0;
    void Hear() { ++heard; }
    void Add(int number) { sum += number; }
};
} // namespace

TEST(Ref, TellsNeverSetFromDestroyedAndReadsWhatSomebodyKeeps) {
    Ref<Listener> reference;
    EXPECT_FALSE(reference.isAssigned());
    auto listener = Make<Listener>();
    reference = listener;
    EXPECT_EQ(reference.get(), listener.get());
    listener.reset();
    EXPECT_FALSE(reference);
    EXPECT_TRUE(reference.isAssigned());
    EXPECT_EQ(reference.last(), nullptr);
}

TEST(Event, CallsTheListAsItStoodWhenTheRaiseBegan) {
    Event<> event;
    auto first = Make<Listener>(), second = Make<Listener>(), late = Make<Listener>();
    event.Add([&] {
        event.Remove({second.get(), &Listener::Hear});
        event.Add({late.get(), &Listener::Hear});
    });
    event.Add({first.get(), &Listener::Hear});
    event.Add({first.get(), &Listener::Hear}); // twice: called twice, removed one at a time
    event.Add({second.get(), &Listener::Hear});
    event();
    EXPECT_EQ(first->heard, 2);
    EXPECT_EQ(second->heard, 1);
    EXPECT_EQ(late->heard, 0);
    event.Remove({first.get(), &Listener::Hear});
    event();
    EXPECT_EQ(first->heard, 3);
    EXPECT_EQ(second->heard, 1);
    EXPECT_EQ(late->heard, 1);
}

TEST(Event, SkipsDestroyedHandlersAndSurvivesItsOwner) {
    auto event = std::make_unique<Event<int>>();
    auto gone = Make<Listener>(), stays = Make<Listener>();
    event->Add([&](int) {
        gone.reset();
        event.reset();
    });
    event->Add({gone.get(), &Listener::Add});
    event->Add({stays.get(), &Listener::Add});
    event->Add(Callback<int>::Ignoring({stays.get(), &Listener::Hear}));
    (*event)(5);
    EXPECT_EQ(stays->sum, 5);
    EXPECT_EQ(stays->heard, 1);
}

TEST(Event, RemovesAnAdaptedHandlerByItsReceiver) {
    Event<int> event;
    auto listener = Make<Listener>();
    event.Add(Callback<int>::Ignoring({listener.get(), &Listener::Hear}));
    event.Remove(Callback<int>::Ignoring({listener.get(), &Listener::Hear}));
    event(1);
    EXPECT_EQ(listener->heard, 0);
}

TEST(Event, LetsExceptionsThrough) {
    Event<> event;
    event.Add([] { throw std::runtime_error("bad content"); });
    EXPECT_THROW(event(), std::runtime_error);
}

TEST(EngineCall, KeepsAnObjectThatDropsItsLastOwner) {
    struct Suicidal : Object {
        std::shared_ptr<Suicidal>* owner = nullptr;
        int value = 7;
        int Go() {
            owner->reset();
            return value; // still in memory
        }
    };
    auto object = Make<Suicidal>();
    object->owner = &object;
    Ref<Suicidal> reference = object;
    {
        EngineCall open;
        EXPECT_EQ(reference->Go(), 7);
    }
    EXPECT_EQ(reference.last(), nullptr);
}

} // namespace Korvastel
