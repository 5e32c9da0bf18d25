/*
 * Puts a vehicle into trigger volumes and checks what each does to time, motion, parts of the
 * scene or subscribers. The Volumes fixture sets the edition before each test, and Volume places
 * the component under test on a box from z 5 to z 15. Tests either drive the car in or set it at z
 * 10, and z 50 serves as outside. Several of them also check the way back: time scale, collider
 * and static flags must not stay changed.
 */
#include <gtest/gtest.h>

#include "game/core/flow/GameManager.h"
#include "game/level/volumes/SlowMotionTrigger.h"
#include "game/level/volumes/SpikesTrigger.h"
#include "game/level/volumes/TrampolineTrigger.h"
#include "game/level/volumes/TriggerActivateParticleAndAddForce.h"
#include "game/level/volumes/TriggerChangeRigidbody.h"
#include "game/level/volumes/TriggerEvent.h"
#include "game/level/volumes/TriggerPhysics.h"
#include "tests/support/Edition.h"
#include "tests/support/Frames.h"
#include "tests/support/PlayerCar.h"

using namespace engine;

namespace {

class Volumes : public testing::Test {
protected:
    void SetUp() override { PlayEdition(Edition01); }

    /// 10 m long, from z 5 on.
    template <class T>
    static T* Volume() {
        return Thing("Volume").At(0, 0, 10).Box(4, 4, 10).Trigger().Place()->Add<T>();
    }
};

TEST_F(Volumes, SlowMotionGivesTheTimeBack) {
    Volume<SlowMotionTrigger>();
    PlayerCar car;
    // Up to 8 m in 0.4 s, enough to get past the near edge at z 5.
    car.body->SetVelocity({0, 0, 20});
    RunFor(0.4);
    EXPECT_FLOAT_EQ(Clock::TimeScale(), 0.2f);
    RunFor(0.5);
    EXPECT_FLOAT_EQ(Clock::TimeScale(), 0.2f) << "as long as it is inside";
    car.body->SetPosition({0, 0, 50});
    RunFor(0.4);
    EXPECT_FLOAT_EQ(Clock::TimeScale(), 1);

    // With the run already won, the same entry must leave the time scale alone.
    GameManager::win = true;
    car.body->SetPosition({0, 0, 10});
    RunFor(0.4);
    EXPECT_FLOAT_EQ(Clock::TimeScale(), 1) << "the level is decided";
}

TEST_F(Volumes, TimedSlowMotionLastsItsTimeWhateverTheVehicleDoes) {
    auto* zone = Volume<SlowMotionTrigger>();
    zone->useSlowMotionWithDuration = true;
    zone->slowMotionDuration = 1;
    zone->initMinTimeScale = 0.5f;
    PlayerCar car({0, 0, 10});
    RunFrames(3);
    // The car is out after three frames, 0.06 s. The scale still holds at 0.86 s and is back at
    // 1.36 s, so the set duration of 1 s decides, not the stay.
    car.body->SetPosition({0, 0, 50});
    RunFor(0.8);
    EXPECT_FLOAT_EQ(Clock::TimeScale(), 0.5f);
    RunFor(0.5);
    EXPECT_FLOAT_EQ(Clock::TimeScale(), 1);
}

TEST_F(Volumes, TrampolineThrowsTheVehicleBack) {
    auto* trampoline = Thing("Trampoline").Box(4, 0.2f, 4).Trigger().Place()->Add<TrampolineTrigger>();
    PlayerCar car({0, 1.5f, 0});
    car.body->SetVelocity({0, -10, 0});
    RunFor(0.3);
    EXPECT_NEAR(car.body->Velocity().y, 18, 0.01f);
    EXPECT_NEAR(car.body->Velocity().z, 1, 0.01f);
    // The collider is off for a while after a throw, so the same contact cannot throw again; 1 s
    // later it is back.
    EXPECT_FALSE(trampoline->collider->IsEnabled());
    RunFor(1);
    EXPECT_TRUE(trampoline->collider->IsEnabled());
}

TEST_F(Volumes, SolidTrampolineThrowsOnceHoweverManyShapesComeIn) {
    auto* trampoline = Thing("Trampoline").Box(4, 0.2f, 4).Trigger().Place()->Add<TrampolineTrigger>();
    trampoline->setColliderCollision = true;
    PlayerCar car({0, 1.2f, 0});
    // A second shape on the same body enters the trigger as well. One throw raises the spin from 2
    // to 4, and a second one would change it again.
    Thing("Hull", car.body->Host()).Box(1, 1, 1);
    car.body->SetVelocity({0, -20, 0});
    car.body->SetSpin({0, 2, 0});
    // Without drag the throw alone changes the spin.
    car.body->angularDrag = 0;
    RunFor(0.06);
    EXPECT_NEAR(car.body->Spin().y, 4, 0.1f);
}

TEST_F(Volumes, SpikesHoldWhoeverStaysAndLetTheOthersGo) {
    auto* spikes = Volume<SpikesTrigger>();
    PlayerCar car({0, 0, 10});
    // Turned on by hand, as otherwise finding it off below would tell nothing about the spikes.
    car.body->useGravity = true;
    car.body->SetVelocity({0, 0, 5});
    RunFrames(2);
    EXPECT_TRUE(SpikesTrigger::IsOnSpikes);
    EXPECT_FALSE(car.body->useGravity);
    // Both sides go while they touch, so no ordinary exit can be counted on to clear the static
    // flag.
    Destroy(spikes->Host());
    Destroy(car.body->Host());
    RunFrames(1);
    EXPECT_FALSE(SpikesTrigger::IsOnSpikes) << "nothing holds it in the next level";

    spikes = Volume<SpikesTrigger>();
    // A long delay keeps the end of the run out of the few frames checked here.
    spikes->gameEndDelay = 100;
    PlayerCar second({0, 0, 10});
    RunFrames(3);
    EXPECT_TRUE(second.body->kinematic);
    EXPECT_EQ(second.body->Host()->Parent(), spikes->Host());
}

TEST_F(Volumes, SpikesThatMoveOnStillEndTheRun) {
    auto* spikes = Volume<SpikesTrigger>();
    spikes->gameEndDelay = 100;
    // The car stays behind when the spikes move on, and losing contact this way must not undo the
    // hit.
    spikes->reparentVehicle = false;
    PlayerCar car({0, 0, 10});
    RunFrames(3);
    spikes->SetPosition({0, 0, 100});
    RunFrames(3);
    EXPECT_TRUE(spikes->isOnTrigger);
}

TEST_F(Volumes, ExplosionShowsItsPartsOneAfterTheOther) {
    auto* volume = Volume<TriggerActivateParticleAndAddForce>();
    // The stone starts kinematic and, at x 20, far outside the volume, so the speed it gains comes
    // from the list of bodies.
    Body* stone = Thing("Stone").At(20, 0, 10).Box(1, 1, 1).Kinematic().Place()->Get<Body>();
    volume->rigidsToAddForce = {stone};
    for (const char* name : {"Flash", "Smoke"}) {
        volume->particlesToEnabled.emplace_back(SceneObject::Create(name)->Add<ParticleSystem>());
        volume->particlesToEnabled.back()->Host()->SetActive(false);
    }
    // With both values at 0.5 the wait is known: the first part shows at once, the second between
    // the two checks.
    volume->particleInterval = {0.5f, 0.5f};
    PlayerCar car({0, 0, 10});
    RunFrames(2);
    EXPECT_GT(stone->Velocity().Length(), 0);
    EXPECT_TRUE(volume->particlesToEnabled[0]->Host()->IsActive());
    EXPECT_FALSE(volume->particlesToEnabled[1]->Host()->IsActive());
    RunFor(0.6);
    EXPECT_TRUE(volume->particlesToEnabled[1]->Host()->IsActive());
}

TEST_F(Volumes, BodiesAreGuidedByAxis) {
    auto* zone = Volume<TriggerChangeRigidbody>();
    zone->layerMask = LayerMask::All;
    zone->clampVelocity = true;
    // Only x and z take part. Their length is the root of 12 * 12 + 5 * 5, which is 13, and it
    // drops to 10, while the fall of -30 is neither counted nor changed.
    zone->clampedDirections = {1, 0, 1};
    zone->clampVelocitySpeed = 50;
    PlayerCar car({0, 0, 10});
    car.body->SetVelocity({12, -30, 5});
    RunFrames(3);
    const Vector3 velocity = car.body->Velocity();
    EXPECT_NEAR(Vector2(velocity.x, velocity.z).Length(), 10, 0.01f);
    EXPECT_NEAR(velocity.y, -30, 0.01f);

    zone->clampVelocity = false;
    zone->useTargetVelocity = true;
    zone->targetVelocity = Thing("Point").At(0, 0, 100).Place();
    // Fast enough to finish the turn in two frames. The point lies straight ahead in z, so all of
    // the speed of 5 moves from x to z.
    zone->changeVelSpeed = 1000;
    car.body->SetPosition({0, 0, 8});
    car.body->SetVelocity({5, 0, 0});
    RunFrames(2);
    EXPECT_NEAR(car.body->Velocity().z, 5, 0.01f) << "the speed stays";
}

struct Counter : Component {
    int now = 0, later = 0;
    void Now() { ++now; }
    void Later() { ++later; }
};

TEST_F(Volumes, EventComesAtOnceAndOnceLater) {
    auto* volume = Volume<TriggerEvent>();
    volume->layerMask = LayerMask{1u << RearWheelDrive::CarLayerValue()};
    volume->onlyOnce = false;
    auto* counter = SceneObject::Create("Counter")->Add<Counter>();
    volume->OnTriggerEnterEvent.Subscribe(counter, &Counter::Now);
    volume->OnTriggerEnterEventWithDelay.Subscribe(counter, &Counter::Later);
    // Lies in the volume from the start but on another layer. Without the mask it would be counted
    // too; weightless, it does not fall out.
    Thing("Stone").At(0, 0, 10).Box(1, 1, 1).Dynamic().Weightless();
    PlayerCar car({0, 0, 10});
    RunFor(0.5);
    car.body->SetPosition({0, 0, 50});
    RunFrames(2);
    car.body->SetPosition({0, 0, 10});
    RunFor(1.5);
    EXPECT_EQ(counter->now, 2);
    // The first entry's wait is still running when the car comes back after about half a second.
    // It is replaced, so two entries give one late call.
    EXPECT_EQ(counter->later, 1) << "the second entry begins anew";
}

}  // namespace
