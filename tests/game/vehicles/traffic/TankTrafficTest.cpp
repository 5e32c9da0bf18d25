/*
 * Checks that groups of tanks, helicopters and planes appear at the right moment. The convoy
 * starts by itself, the helicopters need StartSequence and then sit out their start delay, and the
 * planes stay hidden and still until their trigger releases them.
 */
#include <gtest/gtest.h>

#include "game/vehicles/traffic/ConvoyController.h"
#include "game/vehicles/traffic/HelicoptersController.h"
#include "game/vehicles/traffic/PlanesTrigger.h"
#include "tests/support/Frames.h"

using namespace engine;

namespace {

// Members begin inactive, so whatever Shown counts later was switched on by the controller.
Refs<SceneObject> HiddenOnes(int count) {
    Refs<SceneObject> all;
    for (int i = 0; i < count; ++i) {
        all.push_back(SceneObject::Create("Member"));
        all.back()->SetActive(false);
    }
    return all;
}

int Shown(const Refs<SceneObject>& all) {
    return int(std::ranges::count_if(all, [](SceneObject* one) { return one->IsActive(); }));
}

}  // namespace

TEST(TankTraffic, ComesInOneAfterTheOther) {
    auto* convoy = SceneObject::Create("Convoy")->Add<Tanks::ConvoyController>();
    auto* flight = SceneObject::Create("Flight")->Add<Tanks::HelicoptersController>();
    convoy->animations = HiddenOnes(3);
    flight->animations = HiddenOnes(3);
    flight->startDelay = 1;
    RunFor(1.4);
    EXPECT_EQ(Shown(convoy->animations), 1);
    EXPECT_EQ(Shown(flight->animations), 0);  // waits for its call
    flight->StartSequence();
    RunFor(0.3);
    EXPECT_EQ(Shown(convoy->animations), 2);
    EXPECT_EQ(Shown(flight->animations), 0);
    // This is 0.3 + 0.78 = 1.08 s after the call, just past the start delay of 1 s, so the first
    // helicopter is out and the second is not.
    RunFor(0.78);
    EXPECT_EQ(Shown(flight->animations), 1);
    RunFor(1);
    EXPECT_EQ(Shown(convoy->animations), 3);
    EXPECT_EQ(Shown(flight->animations), 3);
}

TEST(TankTraffic, PlanesFlyOnceReleased) {
    SceneObject* object = SceneObject::Create("Plane");
    object->SetLocalAngles({0, 90, 0});
    auto* plane = object->Add<Tanks::PlaneController>();
    plane->planesParent = SceneObject::Create("Models", object);
    auto* trigger = SceneObject::Create("Trigger")->Add<Tanks::PlanesTrigger>();
    // The empty reference comes first, so the trigger has to get past it to reach the plane.
    trigger->planes = {{}, plane};  // one is gone
    RunFor(1);
    EXPECT_FALSE(plane->planesParent->IsActive());
    EXPECT_EQ(object->Position(), Vector3::Zero);
    trigger->Activate();
    RunFor(2);
    EXPECT_TRUE(plane->planesParent->IsActive());
    // A yaw of 90 degrees points forward along +x, and 20 m in 2 s is 10 m/s. The second spent
    // waiting adds nothing.
    EXPECT_NEAR(object->Position().x, 20, 0.01f);
}
