/*
 * Checks how parts of a vehicle take hits, and how the speed of a clip follows the racer. A part
 * first uses up its hit count, then bends if a bend is set, and then breaks off. Part builds one
 * with a fixed count and hangs it on a vehicle that the parts of a test share. Direct calls of
 * DoHit take the place of collisions, except where a wall is put on the part.
 */
#include <gtest/gtest.h>

#include "game/racing/rider/PlayerVehiclePart.h"
#include "game/racing/rider/SingleAnimSpeedController.h"
#include "game/vehicles/VehicleLayers.h"
#include "tests/support/Bodies.h"
#include "tests/support/TrackRace.h"

using namespace engine;

namespace {
/// On a vehicle. Bears so many hits.
PlayerVehiclePart* Part(int hits, const std::function<void(PlayerVehiclePart&)>& settings = {}) {
    SceneObject* vehicle = FindObject("Vehicle");
    SceneObject* part = Thing("Part", vehicle ? vehicle : SceneObject::Create("Vehicle")).Box(1, 1, 1).Place();
    return Placed<PlayerVehiclePart>(part, [&](PlayerVehiclePart& one) {
        one.minMaxCollisionCounter = {hits, hits};
        if (settings) settings(one);
    });
}
bool IsOff(const PlayerVehiclePart* part) {
    // The parent is checked first, so the body is asked for only once the part has left the
    // vehicle.
    return !part->Host()->Parent() && !part->Get<Body>()->kinematic && !part->Get<Collider>()->isTrigger;
}
}  // namespace

TEST(VehiclePart, BearsHitsThenBendsThenBreaksOff) {
    // With a count of 1 the first hit just uses up the count, the second starts the bend and the
    // third breaks the part off. The fourth finds nothing left to break, so breaks stays 1.
    auto* part = Part(1, [](auto& one) {
        one.useRot = one.usePos = true;
        one.toRot = {0, 0, 30};
        one.toPos = {0, -1, 0};
    });
    int breaks = 0;
    part->OnDetachEvent.Subscribe([&] { ++breaks; });
    RunFrames(1);
    part->DoHit(false);
    RunFor(1);
    EXPECT_EQ(part->Host()->LocalPosition().y, 0);
    part->DoHit(false);
    RunFor(2);
    EXPECT_NEAR(part->Host()->LocalPosition().y, -1, 0.01f);
    EXPECT_NEAR(part->Host()->LocalAngles().z, 30, 0.1f);
    EXPECT_FALSE(IsOff(part));
    part->DoHit(false);
    part->DoHit(false);
    EXPECT_TRUE(IsOff(part));
    EXPECT_EQ(breaks, 1);
    EXPECT_GT(part->Get<Body>()->Velocity().y, 2.9f);
}

TEST(VehiclePart, IsHitOnlyByForeignSolidThings) {
    auto* part = Part(0);
    RunFrames(1);
    const auto hitBy = [&](const Thing& thing) { part->DoHit(thing.Place()->Get<Collider>(), false); };
    // These things stand 50 units away and reach the part just through DoHit. With a count of 0,
    // the first hit that is valid would break it off.
    hitBy(Thing("Volume").At(50, 0, 0).Box(1, 1, 1).Trigger());
    hitBy(Thing("Own").At(50, 0, 0).Box(1, 1, 1).Layer(VehicleLayers::CarLayerValue()));
    Thing ghost = Thing("Ghost").At(50, 0, 0).Box(1, 1, 1);
    ghost.Place()->tag = VehicleLayers::ignoreHitCarTag;
    hitBy(ghost);
    EXPECT_FALSE(IsOff(part));
    Thing("Wall").Box(1, 1, 1).Kinematic();
    RunFrames(5);
    EXPECT_TRUE(IsOff(part));
}

TEST(VehiclePart, HoldsOthersAndTakesThemAlong) {
    auto* later = Part(0);
    auto* companion = Part(5, [](auto& one) { one.useRot = true; });
    auto* first = Part(0, [&](auto& one) {
        one.enableAfterThis = {later};
        one.detachWithThis = {companion};
    });
    RunFrames(1);
    // A held part ignores the hit and doesn't save it up: once first is off, later still needs a
    // hit of its own. The companion goes at once, although it could bear five hits and has a bend
    // ahead of it.
    later->DoHit(false);
    EXPECT_FALSE(IsOff(later));
    first->DoHit(false);
    EXPECT_TRUE(IsOff(first));
    EXPECT_TRUE(IsOff(companion));
    EXPECT_FALSE(IsOff(later));
    later->DoHit(false);
    EXPECT_TRUE(IsOff(later));
}

TEST(ClipSpeed, FollowsTheRacer) {
    TrackRace race;
    auto* clips = SceneObject::Create("Rider", race.player->playerParent)->Add<ClipPlayer>();
    // The player must not start a clip by itself, so that RideFastLeft can come only from
    // playOnGameStart.
    clips->playOnActivate = false;
    clips->clips = {Make<AnimationClip>("RideLoop", 1.0f, WrapMode::Loop),
                    Make<AnimationClip>("RideFastLeft", 1.0f, WrapMode::Loop)};
    Placed<SingleAnimSpeedController>(clips->Host(), [&](auto& speed) {
        speed.anim = clips;
        speed.anims[2].playOnGameStart = true;
    });
    race.Start();
    RunFrames(10);
    EXPECT_TRUE(clips->IsPlaying("RideFastLeft"));
    EXPECT_NEAR(clips->State("RideLoop")->speed, race.player->gameplayAnimSpeed, 0.3f);
    RunFor(4);
    EXPECT_EQ(clips->State("RideLoop")->speed, 3);
    race.player->ChangeIncreaseSpeedTarget(0.1f, false, false);
    RunFor(4);
    EXPECT_NEAR(clips->State("RideLoop")->speed, 0.6f, 0.01f);
    race.player->OnAnimStop(false);
    EXPECT_EQ(clips->State("RideLoop")->speed, 0);
}
