/*
 * Checks a ramp sling from finger to shot by feeding touch events and reading the car's place, the
 * release clip and the speed. RampSling builds the scene and starts the run in its constructor.
 * After that a test calls Pull, which presses and drags, and LetGo, which lifts the finger, in
 * that order. The car's rigid body is where the results show.
 */
#include <gtest/gtest.h>

#include "engine/animation/ClipPlayer.h"
#include "engine/input/Input.h"
#include "game/level/slingshot/RampSlingshotController.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "tests/support/Boards.h"
#include "tests/support/SmallEconomy.h"

using namespace engine;

namespace {

/// A run whose vehicle stands in a sling.
struct RampSling {
    RampSlingshotController* sling;
    ClipPlayer* anim;
    RearWheelDrive* car;

    explicit RampSling(bool aiming) {
        SmallEconomy().Open();
        SceneObject* object = SceneObject::Create("Sling");
        anim = object->Add<ClipPlayer>();
        for (const char* clip : {"Pull", "Release25", "Release50", "Release75", "Release100"})
            anim->clips.emplace_back(Make<AnimationClip>(clip, 1));
        sling = Placed<RampSlingshotController>(object, [&](RampSlingshotController& one) {
            one.enableAiming = aiming;
            one.aimingParent = SceneObject::Create("Aim");
            one.slingshotHandleTrans = SceneObject::Create("Handle");
        });
        RunFrames(1);
        car = SmallEconomy::Roster().CarScript();
        // Constant force, gravity and drag would all change the speed between the shot and the
        // check, which allows an error of 0.01.
        car->ignoreConstantForce = true;
        car->rigid->useGravity = false;
        car->rigid->drag = 0;
        GameManager::Instance()->StartGameplay();
    }

    /// A finger that pressed at the height of 1000 pixels pulls down until the sling has that power.
    void Pull(float percent, float aside = 0) const {
        Input::Feed(InputEvent::Press(0, {500, 1000}));
        RunFrames(1);
        const float firstPull = 0.075f * 1920;
        // 144 pixels are taken up before the power begins, then 6.6 pixels make one percent. For
        // 50 percent the finger ends at 1000 + 144 - 330 = 814.
        Input::Feed(InputEvent::Move(0, {500 - aside, 1000 + firstPull - 6.6f * percent}));
        RunFor(2);
    }
    void LetGo() const {
        Input::Feed(InputEvent::Release(0));
        RunFrames(1);
    }
};

}  // namespace

TEST(RampSlingshot, APowerHasItsReleaseAndItsSpeed) {
    // The values sit on both sides of the borders: 25 still belongs to the lower clip and 26 to
    // the next one.
    const std::pair<int, const char*> cases[] = {{25, "Release25"}, {26, "Release50"}, {50, "Release50"},
                                                 {51, "Release75"}, {75, "Release75"}, {76, "Release100"}};
    for (const auto& [power, clip] : cases) {
        const RampSling run(true);
        run.Pull(float(power));
        EXPECT_NEAR(run.car->Position().z, -3.8f * float(power) / 100, 0.02f);
        run.LetGo();
        EXPECT_TRUE(run.anim->IsPlaying(clip)) << power;
        // One percent gives 0.15 of speed, so 76 must leave with 11.4.
        EXPECT_NEAR(run.car->rigid->Velocity().z, float(power) * 0.15f, 0.01f);
        EXPECT_FALSE(run.sling->SlingshotEnabled());
    }
}

// Here the release does not shoot at once: half a second later the shot comes with the clip and
// speed of 100 percent, though the finger stopped at 60.
TEST(RampSlingshot, WithoutAimingItStretchesOnToFullPower) {
    const RampSling run(false);
    run.Pull(60);
    run.LetGo();
    EXPECT_TRUE(run.sling->SlingshotEnabled());
    RunFor(0.5);
    EXPECT_TRUE(run.anim->IsPlaying("Release100"));
    EXPECT_NEAR(run.car->rigid->Velocity().z, 15, 0.01f);
}

TEST(RampSlingshot, AimsToEitherSideWithinItsLimit) {
    const RampSling run(true);
    run.Pull(60, 400);
    // 400 pixels to the left turn it by 8 degrees, which is 0.02 for a pixel.
    EXPECT_NEAR(run.sling->aimingParent->Angles().y, 8, 0.01f);
    // 2500 pixels to the right would make 50 degrees; the limit holds it at 25, read as 335.
    Input::Feed(InputEvent::Move(0, {3000, 700}));
    RunFrames(1);
    EXPECT_NEAR(run.sling->aimingParent->Angles().y, 360 - 25, 0.01f);
}

TEST(RampSlingshot, AFingerThatWasDownBeforeTheRunShootsNothing) {
    const RampSling run(true);
    // No press came before this release, so the sling has to stay ready for a real pull.
    run.LetGo();
    EXPECT_TRUE(run.sling->SlingshotEnabled());
    run.Pull(100);
    run.LetGo();
    EXPECT_NEAR(run.car->rigid->Velocity().z, 15, 0.01f);
}
