/*
 * Checks who is called, and in which order, when handlers are added, removed, destroyed or
 * failing. The handlers append their letters to one shared string, so a single comparison shows
 * both the calls and their order; the fixture clears that string before each test.
 */
#include <gmock/gmock.h>

#include "engine/core/Asset.h"
#include "engine/core/Event.h"
#include "engine/core/Journal.h"

using namespace engine;

namespace {

std::string heard;

struct Ear : Object {
    explicit Ear(std::string name) : name(std::move(name)) {}
    std::string name;
    void Hear(int) { heard += name; }
    void Fail(int) { throw std::runtime_error("deaf"); }
};
struct SharedEar {
    void Hear(int) { heard += "s"; }
};

class EventTest : public testing::Test {
protected:
    void SetUp() override { heard.clear(); }
    Event<int> event;
};

}  // namespace

TEST_F(EventTest, HandlersMayChangeTheListWhileItIsRaised) {
    Ear a("a"), b("b");
    auto doomed = std::make_unique<Ear>("x");
    auto shared = std::make_shared<SharedEar>();
    Event<int>::Token own = 0;
    // Captured by reference, because the token is known only after Subscribe has returned. The
    // first raise works through the handlers it began with: a is still called although removed, b
    // has to wait for the second raise.
    own = event.Subscribe([&](int) {
        heard += "!";
        event.Unsubscribe(own);
        event.Subscribe(&b, &Ear::Hear);
        event.Unsubscribe(&a, &Ear::Hear);
        doomed.reset();
        shared.reset();
    });
    event.Subscribe(&a, &Ear::Hear);
    event.Subscribe(doomed.get(), &Ear::Hear);
    event.Subscribe(shared, &SharedEar::Hear);
    event.Raise(1);
    EXPECT_EQ(heard, "!a") << "removed ones are still called, destroyed owners are not";
    event.Raise(1);
    EXPECT_EQ(heard, "!ab");
}

TEST_F(EventTest, SubscribedTwiceAndUnsubscribedOnceItIsCalledOnce) {
    Ear a("a"), b("b");
    event.Subscribe(&a, &Ear::Hear);
    event.Subscribe(&b, &Ear::Hear);
    event.Subscribe(&a, &Ear::Hear);
    // Of a, b, a the last goes, which leaves "ab"; removing the first would give "ba". The next
    // line names a handler that was not subscribed and changes nothing.
    event.Unsubscribe(&a, &Ear::Hear);
    event.Unsubscribe(&a, &Ear::Fail);
    event.Raise(1);
    EXPECT_EQ(heard, "ab") << "the last one added went";
}

TEST_F(EventTest, HandlersOfTheGoneDropOut) {
    Event<> event;
    struct Listener {
        void Hear() {}
    };
    // Each owner dies at the end of its statement, as the event does not keep it alive.
    for (int i = 0; i < 3; ++i) event.Subscribe(std::make_shared<Listener>(), &Listener::Hear);
    event.Unsubscribe(event.Subscribe([] {}));
    EXPECT_TRUE(event.IsEmpty());
}

TEST_F(EventTest, AFailingHandlerStopsOnlyRaiseOrThrow) {
    Ear a("a");
    event.Subscribe(&a, &Ear::Fail);
    event.Subscribe(&a, &Ear::Hear);
    // Raise writes the error to the journal and goes on to Hear. RaiseOrThrow passes the error on
    // and leaves Hear uncalled, so the text stays at one "a".
    event.Raise(1);
    EXPECT_EQ(heard, "a");
    EXPECT_TRUE(Journal::Has("deaf"));
    EXPECT_THROW(event.RaiseOrThrow(1), std::runtime_error);
    EXPECT_EQ(heard, "a");
}

TEST_F(EventTest, EventsCombineAsValues) {
    Ear a("a"), b("b");
    event.Subscribe(&a, &Ear::Hear);
    Event<int> sum = event;
    Event<int> other;
    other.Subscribe(&b, &Ear::Hear);
    sum.Add(other);
    // The sum is a copy and keeps its handlers: "ab" from the first raise, then "a" once those of
    // the other event are taken out.
    event.Clear();
    sum.Raise(1);
    sum.Remove(other);
    sum.Raise(1);
    EXPECT_EQ(heard, "aba");
}

TEST_F(EventTest, AHandlerIsAKeyThatNoLaterOwnerTakesOver) {
    std::map<Handler<int>, int> calls;
    alignas(Ear) std::byte place[sizeof(Ear)];
    for (int i = 0; i < 2; ++i) {
        // Both ears live at the same address one after the other. Two handlers made for one ear
        // are equal and share an entry, but the second ear needs its own, so comparing bare
        // addresses would give 1 instead of 2.
        Ear* ear = new (place) Ear("a");
        ++calls[Handler<int>(ear, &Ear::Hear)];
        ++calls[Handler<int>(ear, &Ear::Hear)];
        ear->~Ear();
    }
    EXPECT_EQ(calls.size(), 2u);
}
