/*
 * Checks the zones and level settings that change a vehicle's speed: pads that throw it, a launch
 * on the first press, zones that brake it or cost power, and a limit set by the level. Most tests
 * let a car with a known speed drive into a volume and compare its velocity afterwards. Power and
 * speed limit are kept in static state, which has to follow the current level.
 */
#include <gtest/gtest.h>

#include "engine/render/MeshRenderer.h"
#include "engine/scene/Scenes.h"
#include "game/core/ui/PowerIndicator.h"
#include "game/vehicles/triggers/AddDragTrigger.h"
#include "game/vehicles/triggers/BoostScript.h"
#include "game/vehicles/triggers/SlowDownTrigger.h"
#include "game/vehicles/triggers/SpeedArrowsTrigger.h"
#include "game/vehicles/triggers/SpeedLimitPerLevel.h"
#include "game/vehicles/triggers/StartBoostForce.h"
#include "tests/support/Boards.h"
#include "tests/support/Edition.h"
#include "tests/support/PlayerCar.h"
#include "tests/support/SmallEconomy.h"

using namespace engine;

namespace {

class SpeedZones : public testing::Test {
protected:
    void SetUp() override { PlayEdition(Edition01); }
};

TEST_F(SpeedZones, PadThrowsTheVehicleItsWayOnce) {
    // The pad multiplies the speed by ten but gives no less than its minimum: 20 becomes 200,
    // while 1 would become 10 and is raised to 30.
    for (const auto& [speed, thrown] : {std::pair(20.0f, 200.0f), {1.0f, 30.0f}}) {
        auto* pad = Thing("Pad").At(0, 0, 2).Turned(0, 90, 0).Box(1, 1, 1).Trigger().Place()->Add<SpeedArrowsTrigger>();
        pad->minVelocityMagnitude = 30;
        PlayerCar car;
        car.body->SetVelocity({0, 0, speed});
        // The pad's near face is 2 - 0.5 = 1.5 m away. The time to get there depends on the speed,
        // and 0.1 s is added for the throw.
        RunFor(1.5 / speed + 0.1);
        EXPECT_NEAR(car.body->Velocity().x, thrown, 0.1f);
        // The pad is turned by 90 degrees, so the whole speed goes along x and nothing of the old
        // direction is left.
        EXPECT_NEAR(car.body->Velocity().z, 0, 0.1f);
        // Back on the same pad and at rest, the car must stay at rest, because the pad has already
        // been used.
        car.body->SetPosition(pad->Position());
        car.body->SetVelocity({});
        RunFrames(3);
        EXPECT_EQ(car.body->Velocity(), Vector3());
        Destroy(pad->Host());
        Destroy(car.body->Host());
        // Gives the destruction a frame to take effect before the next pass builds a new pad and
        // car in the same place.
        RunFrames(1);
    }
}

TEST_F(SpeedZones, PadLeavesAVehicleWhoseRunIsOver) {
    Thing("Pad").At(0, 0, 2).Box(1, 1, 1).Trigger().Place()->Add<SpeedArrowsTrigger>();
    PlayerCar car;
    // The car still crosses the pad, but an ended run must not get new speed.
    car.drive->isEnded = true;
    car.body->SetVelocity({0, 0, 5});
    RunFor(0.5);
    EXPECT_NEAR(car.body->Velocity().z, 5, 0.1f);
}

TEST_F(SpeedZones, LampsOfAPadLightUpOneByOne) {
    SceneObject* lamps[2];
    SceneObject* halo = SceneObject::Create("Halo");
    auto* off = Make<Material>();
    Placed<BoostScript>(SceneObject::Create("Pad"), [&](BoostScript& pad) {
        pad.defaultMat = off;
        for (SceneObject*& lamp : lamps)
            pad.renderers1.push_back((lamp = SceneObject::Create("Lamp"))->Add<MeshRenderer>());
        pad.halos1 = {halo};
    });
    std::string lit;
    for (double at : {0.15, 0.45, 0.75, 1.05, 1.35}) {
        // Running up to an absolute time keeps the five samples 0.3 s apart without adding up
        // rounding by whole frames.
        RunFor(at - Clock::Time());
        // A lamp counts as dark while it wears the default material, and the halo adds an
        // exclamation mark.
        for (SceneObject* lamp : lamps) lit += lamp->Get<Renderer>()->FirstMaterial() == off ? '-' : '*';
        lit += halo->IsActive() ? "! " : "  ";
    }
    // Read in steps of 0.3 s: all dark, the first lamp with the halo, both lamps for two samples,
    // then all dark again.
    EXPECT_EQ(lit, "--  *-! **! **! --  ");
}

TEST_F(SpeedZones, FirstPressOfTheRunShootsTheVehicleOff) {
    SmallEconomy().Open();
    const RearWheelDrive* car = SmallEconomy::Roster().CarScript();
    SceneObject::Create("Launch")->Add<StartBoostForce>();
    RunFrames(1);
    // Measures the speed gained along z by one short press, so earlier speed doesn't matter.
    const auto pressed = [&] {
        const float before = car->rigid->Velocity().z;
        Finger().Down().Up();
        return car->rigid->Velocity().z - before;
    };
    EXPECT_LT(pressed(), 1) << "in the menu";
    GameManager::Instance()->StartGameplay();
    // The press in the menu has not used up the launch. The first one in gameplay adds about 15
    // m/s and the next one nothing.
    EXPECT_NEAR(pressed(), 15, 1);
    EXPECT_LT(pressed(), 1);
}

TEST_F(SpeedZones, SlowDownZonesOfALevelShareThePower) {
    for (const int count : {4, 2}) {
        // Each pass has a level of its own, since the share of a zone depends on how many zones
        // its level holds. The power has to be back at 1 for the second pass, although the first
        // one ended at 0.1.
        const SceneRef level = Scenes::Create("Level");
        Scenes::SetActive(level);
        std::vector<SlowDownTrigger*> zones;
        PlayerCar car;
        for (int i = 0; i < count; ++i) {
            zones.push_back(Thing("Zone").At(0, 0, 10 + 5 * i).Box(4, 4, 1).Trigger().Place()->Add<SlowDownTrigger>());
            zones.back()->decreasePower = true;
        }
        RunFrames(1);
        for (SlowDownTrigger* zone : zones) zone->rwd = car.drive;
        EXPECT_EQ(PowerIndicator::power, 1);
        car.body->SetVelocity({0, 0, 20});
        // In 0.62 s at 20 m/s the car goes about 12.4 m. That takes it through the zone at 10, but
        // not to the next one at 15.
        RunFor(0.62);
        // One zone takes an equal share: 0.75 is left with four zones and 0.5 with two.
        EXPECT_FLOAT_EQ(PowerIndicator::power, 1 - 1.0f / count);
        EXPECT_NEAR(car.body->Velocity().z, 19, 0.01f);
        RunFor(2);
        // All shares together would leave 0, but the power stops at 0.1.
        EXPECT_FLOAT_EQ(PowerIndicator::power, 0.1f);
    }
}

TEST_F(SpeedZones, DragZoneHoldsALandedVehicleBack) {
    auto* zone = Thing("Zone").Box(10, 10, 10).Trigger().Place()->Add<AddDragTrigger>();
    zone->towardSpeed = 1;
    zone->targetDrag = 0.5f;
    zone->velocityToBreaking = 0;
    PlayerCar car;
    // The drag to restore equals the starting drag, so the last check can tell that the zone has
    // let go.
    car.body->drag = car.drive->dragToRestore = 0.1f;
    car.body->SetVelocity({0, 0, 10});
    RunFor(1);
    EXPECT_EQ(car.body->drag, 0.1f) << "before the take-off";
    car.drive->afterJump = true;
    RunFor(1);
    EXPECT_EQ(car.body->drag, 0.5f);
    // A flying boost ends the braking even though the jump flag is still set.
    car.drive->addFlyingBoost = true;
    RunFor(1);
    EXPECT_EQ(car.body->drag, 0.1f);
}

TEST_F(SpeedZones, LevelBoundsTheSpeedLimit) {
    EXPECT_EQ(SpeedLimitPerLevel::TryOverrideSpeedLimit(100), 100);
    const auto level = [](float multiplier, float min, float clamp) {
        return Placed<SpeedLimitPerLevel>(SceneObject::Create("Level"), [&](SpeedLimitPerLevel& limit) {
            limit.speedLimitMultiplier = multiplier;
            limit.useMinSpeedLimit = true;
            limit.minSpeedLimit = min;
            limit.clampedSpeedLimit = clamp;
        });
    };
    SpeedLimitPerLevel* first = level(0.5f, 60, -1);
    // Half of 100 is 50, which the minimum lifts to 60. The clamp of -1 sets no upper bound.
    EXPECT_EQ(SpeedLimitPerLevel::TryOverrideSpeedLimit(100), 60);
    level(1.5f, 0, 120);
    // The old level's limit goes after the new one has arrived and must not take the override with
    // it. The result is 100 * 1.5 = 150, cut to 120.
    Destroy(first);
    RunFrames(1);
    EXPECT_EQ(SpeedLimitPerLevel::TryOverrideSpeedLimit(100), 120) << "the new level's stays";
}

}  // namespace
