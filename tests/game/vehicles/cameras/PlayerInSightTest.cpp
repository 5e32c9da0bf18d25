/*
 * Stages the end of a run around a player who lies still and checks that the camera shows him in
 * spite of obstacles, a goal or the result page. The shared fixture places the player and his
 * camera, projects his position into the picture and tests the line from him to the eye. A test
 * calls Lie first, as the other helpers read the camera it creates, then sets a state and lets
 * time pass. The eye is distinct from the camera's own position, and several checks compare the
 * two.
 */
#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "game/core/flow/GameManager.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/economy/result/ResultScreenManager.h"
#include "game/level/goals/SceneTarget.h"
#include "game/vehicles/car/EnableAllColliders.h"
#include "tests/support/CameraRig.h"
#include "tests/support/Edition.h"
#include "tests/support/Screen.h"

using namespace engine;
using State = CameraMove::State;

namespace {

/// A player who lies still, and the gameplay camera above him.
struct RunEnd : testing::Test {
    void SetUp() override { PlayEdition(Edition01); }
    // Has to come before the other helpers, since camera is null until then. The finish target is
    // set to the player's own position, and a second call replaces the camera pointer for a
    // restarted world.
    void Lie(float x, float y, float z) {
        Body* body = Thing("Player").At(x, y, z).Dynamic().Weightless().Place()->Get<Body>();
        camera = PlaceCamera(body);
        camera->SetFinishTargetCameraPos(body->Position());
    }
    Vector3 Player() const { return camera->target->Position(); }
    Vector3 Eye() const { return camera->cam->EyePosition(); }
    // Seen means three things at once: in front of the lens, within the middle 60 percent of the
    // picture on both axes (0.2 to 0.8), and with nothing that Physics::Line hits between player
    // and eye.
    bool IsSeen() const {
        const Vector3 place = camera->cam->WorldToViewport(Player());
        const bool isInPicture = place.z > 0 && place.x > 0.2f && place.x < 0.8f && place.y > 0.2f && place.y < 0.8f;
        return isInPicture && !Physics::Line(Player(), Eye());
    }
    // Puts a 900 by 900 card on the result page and checks that the player appears in the strip
    // above it. Viewport height runs upwards, so a free share of 0.3 would give a lower limit of 1
    // - 0.3 = 0.7, and he must lie between 0.7 and 1.
    void ExpectHimAboveResultPage(float fieldOfView) {
        const Screen screen;
        GuiRectAnim* card = Element("Card", screen).Size(900, 900).With<GuiRectAnim>();
        auto* page = SceneObject::Create("Page")->Add<ResultScreenManager>();
        page->outcome.heroAnims = {card};
        Lie(0, 1, 0);
        camera->ForceCameraFOV(fieldOfView, true, 0);
        camera->SetState(State::finish);
        card->ShowImmediately();
        RunFor(4);
        const float low = 1 - page->FreeHeight();
        // Guards the test itself: if the card covered little, the player would pass without the
        // camera having made room for him.
        EXPECT_GT(low, 0.6f);
        const Vector3 place = camera->cam->WorldToViewport(Player());
        EXPECT_TRUE(place.z > 0 && place.y > low && place.y < 1) << place.y;
    }

    CameraMove* camera = nullptr;
};

// Before the win the eye is exactly at the camera's position. After it the eye moves closer, but
// must stay within 1 degree of the camera's direction as seen from the player.
TEST_F(RunEnd, TheEyeKeepsTheCamerasSideWhileNothingIsInTheWay) {
    Lie(0, 1, 0);
    camera->SetState(State::jump);
    RunFor(2);
    const Vector3 place = camera->cam->Position();
    EXPECT_EQ(Eye(), place);
    GameManager::win = true;
    RunFor(3);
    EXPECT_LT(AngleBetween(Eye() - Player(), camera->cam->Position() - Player()), 1);
    EXPECT_LT((Eye() - Player()).Length(), (place - Player()).Length());
}

// The load counts as part of the camera's subject while flying and has to be gone from it one
// frame after the win.
TEST_F(RunEnd, WhatTheVehicleCarriedStaysInThePictureUntilTheRunIsOver) {
    Lie(0, 1, 0);
    SceneObject* load = SceneObject::Create("Load");
    load->Add<EnableAllColliders>();
    const auto isLoad = [&](const auto& part) { return part == load; };
    // Looks through the subject's parts anew at each call, so the same check serves before and
    // after the win.
    const auto isKept = [&] { return std::ranges::any_of(camera->cam->subject.parts, isLoad); };
    camera->SetState(State::flying);
    RunFrames(1);
    EXPECT_TRUE(isKept());
    GameManager::win = true;
    RunFrames(1);
    EXPECT_FALSE(isKept());
}

// Each obstacle gets a restarted world, so no roof is left over when the wall is tried. The
// restart also calls for a new edition, ground, player and camera, in the same order as the first
// time.
TEST_F(RunEnd, ThePlayerIsSeenWhateverStandsAroundHim) {
    const struct {
        const char* name;
        Vector3 at, size;
    } things[] = {
        {"a roof", {0, 6, 0}, {8, 1, 8}}, {"a wall", {0, 6, -5}, {30, 14, 1}}, {"a crate", {0, 14, -8}, {8, 8, 8}}};
    for (const auto& thing : things) {
        SCOPED_TRACE(thing.name);
        World::Restart();
        PlayEdition(Edition01);
        Ground();
        Thing(thing.name).At(thing.at.x, thing.at.y, thing.at.z).Box(thing.size.x, thing.size.y, thing.size.z).Place();
        Lie(0, 1, 0);
        camera->SetState(State::finish);
        RunFor(3);
        EXPECT_TRUE(IsSeen()) << Eye().x << " " << Eye().y << " " << Eye().z;
    }
}

// The goal lies 30 ahead of the player or 30 past him. In both cases the eye has to choose a side
// from which the player is in front and the goal behind him.
TEST_F(RunEnd, TheGoalStandsBehindThePlayerAlsoWhenHeIsThrough) {
    for (const float ahead : {30.0f, -30.0f}) {
        SCOPED_TRACE(ahead);
        World::Restart();
        PlayEdition(Edition01);
        SceneObject* goal = Thing("Goal").At(4, 3, ahead).Box(10, 6, 1).Trigger().Place();
        goal->Add<SceneTarget>();
        Lie(0, 1, 0);
        camera->SetState(State::finish);
        RunFor(4);
        EXPECT_TRUE(IsSeen());
        const Vector3 place = camera->cam->WorldToViewport(goal->Position());
        // The depth of the goal must exceed the distance from eye to player, which places it
        // farther away than he is.
        EXPECT_GT(place.z, (Eye() - Player()).Length());
        EXPECT_TRUE(place.x > 0 && place.x < 1 && place.y > 0 && place.y < 1) << place.x << " " << place.y;
    }
}

TEST_F(RunEnd, ThePlayerIsSeenAboveTheResultPage) {
    ExpectHimAboveResultPage(60);
}

TEST_F(RunEnd, APlayerInAPitIsSeenAboveTheResultPageToo) {
    // Each pass adds one wall across x and one across z, so after -2 and 2 the player is enclosed
    // on four sides.
    for (const float side : {-2.0f, 2.0f}) {
        Thing("Wall").At(side, 1, 0).Box(1, 3, 5).Place();
        Thing("Wall").At(0, 1, side).Box(5, 3, 1).Place();
    }
    ExpectHimAboveResultPage(100);  // so wide a view looks into it from straight above
}

// The player is moved about 58 away in one step, the length of (30, 50) on the ground. The picture
// must not roll while it swings round, and a second later he has to be in view again.
TEST_F(RunEnd, ThePictureFollowsWhoRollsOnFromTheGoal) {
    Lie(0, 1, 0);
    camera->SetState(State::finish);
    RunFor(1);
    camera->targetRigid->SetPosition({30, 1, 50});
    RunFrames(5);
    // A right vector without a vertical part means that the eye has no roll, checked here while it
    // is still catching up.
    EXPECT_NEAR((camera->cam->EyeRotation() * Vector3::Right).y, 0, 0.01f) << "the horizon is level";
    RunFor(1);
    EXPECT_TRUE(IsSeen());
    // Being in view isn't enough: the eye must also have come within 20, so it can't merely have
    // turned towards him from afar.
    EXPECT_LT((Eye() - Player()).Length(), 20);
}

}  // namespace
