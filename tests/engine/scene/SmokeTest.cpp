/*
 * Drives one component by hand through creation, start, updates and a chain of waits, then copies
 * and destroys it. Callbacks and routine steps add words to `story`, so one string shows their
 * whole order.
 */
#include <gtest/gtest.h>

#include "engine/core/Clock.h"
#include "engine/core/Loop.h"
#include "engine/core/World.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneEvent.h"
#include "engine/scene/Scenes.h"

using namespace engine;

namespace {
// In the unnamed namespace, so it does not clash with the global `story` of the tellers.
std::string story;
struct Waiter : Component {
    int seed = 7;
    Ref<SceneObject> friendObject;
    SceneEvent<float> onLift;
    void OnCreate() override { story += "create "; }
    void OnStart() override {
        story += "start ";
        StartRoutine(Run(5), "Run");
    }
    void OnUpdate() override { story += "update "; }
    Routine Run(int x) {
        co_await NextFrame();
        story += "next" + std::to_string(x) + " ";
        co_await Seconds(0.05);
        story += "late ";
        int r = co_await Task<int>(Work());
        story += std::to_string(r);
        co_await Inner();
        story += "end";
    }
    Routine Inner() {
        co_await EndOfFrame();
        story += "inner ";
    }
    Task<int> Work() {
        co_await Delay(10);
        co_return 7;
    }
    void Show(float) {}
};
DESCRIBE(Waiter, engine::Component) {
    FIELDS(seed, friendObject, onLift);
    OPERATIONS(Show);
}
}  // namespace

TEST(Scene, RunsAComponent) {
    auto* object = SceneObject::Create("A");
    auto* waiter = object->Add<Waiter>();
    waiter->friendObject = object;
    for (int i = 0; i < 12; ++i) Loop::Step(0.02);
    // Routines go on after the updates. "next5" comes in frame 2; the 0.05 s are over in the third
    // frame after it, as two frames make just 0.04. The task's 7 follows a frame later, and the
    // end-of-frame wait ends within that same frame.
    EXPECT_EQ(story, "create start update update next5 update update update late update 7inner endupdate update update update update update ");
    Waiter* twin = Copy(waiter);
    // A reference to the component's own object leads to the copy's object in the copy.
    EXPECT_EQ(twin->friendObject, twin->Host());
    EXPECT_EQ(twin->Host()->name.Text(), "A(Clone)");
    EXPECT_EQ(FindAll<Waiter>().size(), 2u);
    Destroy(object);
    Ref<Waiter> ref = waiter;
    // Destroy takes effect in the next step, so the reference still holds here.
    EXPECT_TRUE(bool(ref));
    Loop::Step(0.02);
    EXPECT_FALSE(bool(ref));
}
