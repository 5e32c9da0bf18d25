/*
 * Tests small components that play clips or move props: figures that a hit turns into free bodies,
 * a walking sheep, clips tied to the run, a shaking object and calls passed upwards. Figure makes
 * its subject at the origin, and a Ball or PlayerCar comes at it from z = -3. Run events are
 * raised by hand on SilentGame, so the test decides when the run starts and stops.
 */
#include <gtest/gtest.h>

#include "game/level/animation/AnimCustomEvents.h"
#include "game/level/animation/AnimationController.h"
#include "game/level/animation/AnimationPlayer.h"
#include "game/level/animation/ShakeAnimation.h"
#include "game/level/animation/Sheep.h"
#include "game/level/animation/SimpleAnimationPlayer.h"
#include "game/level/props/AffectOnKinematicRigids.h"
#include "tests/support/Edition.h"
#include "tests/support/Frames.h"
#include "tests/support/PlayerCar.h"
#include "tests/support/SilentGame.h"

using namespace engine;

namespace {

class Figures : public testing::Test {
protected:
    void SetUp() override { PlayEdition(Edition01); }

    static ClipPlayer* Clips(SceneObject* object, WrapMode wrap = WrapMode::Once) {
        auto* player = object->Add<ClipPlayer>();
        player->playOnActivate = false;
        for (const char* name : {"Anim", "Walk", "Graze"})
            player->clips.push_back(Make<AnimationClip>(name, 1.0f, wrap));
        return player;
    }
    /// A body at the origin, with clips.
    template <class T>
    static T* Figure(WrapMode wrap = WrapMode::Once) {
        // Body and clips go on before T, which fills its anim, rigid and coll itself: the tests
        // read them without setting them.
        SceneObject* object = Thing("Figure").Box(1, 1, 1).Dynamic(50).Weightless().Place();
        Clips(object, wrap);
        return object->Add<T>();
    }
    // With a radius of 0.5 the ball has 2 m to go to the face of the figure's box, so at 10 m/s it
    // hits after 0.2 s. AffectOnKinematicRigids is what lets it free the figure.
    static SceneObject* Ball(float speed, bool isReleaser = true) {
        SceneObject* ball = Thing("Ball").At(0, 0, -3).Ball(0.5f).Dynamic(100).Weightless().Place();
        if (isReleaser) ball->Add<AffectOnKinematicRigids>();
        ball->Get<Body>()->SetVelocity({0, 0, speed});
        return ball;
    }
};

TEST_F(Figures, VehicleMakesAPlayerOfClipsAFreeBody) {
    auto* figure = Figure<AnimationPlayer>();
    figure->collisionWithCarLayer = figure->doLoop = true;
    figure->animationsNames = {"Graze"};
    figure->velocityMultiplier = 0.5f;
    figure->delatAtStart = {0.5f, 0.5f};
    // The delay of 0.5 s and one clip of 1 s are over by now, so a clip still playing shows that
    // doLoop started it again.
    RunFor(2);
    EXPECT_TRUE(figure->anim->IsPlaying("Graze")) << "again and again";
    Ball(10, false);
    RunFor(1);
    EXPECT_TRUE(figure->rigid->kinematic);

    PlayerCar car({0, 0, -3});
    car.body->SetVelocity({0, 0, 10});
    RunFor(0.3);
    EXPECT_FALSE(figure->rigid->kinematic);
    EXPECT_FALSE(figure->coll->isTrigger);
    // The multiplier of 0.5 passes on half of the car's 10 m/s.
    EXPECT_GE(figure->rigid->Velocity().z, 5);
    RunFor(1);
    EXPECT_FALSE(figure->anim->IsPlaying());
}

TEST_F(Figures, OneHitWhileItWaitsStaysFree) {
    auto* figure = Figure<AnimationPlayer>();
    figure->delatAtStart = {1, 1};
    // The hit falls within the wait of 1 s. When the wait ends, the figure must neither play nor
    // turn kinematic again.
    Ball(10);
    RunFor(2);
    EXPECT_FALSE(figure->rigid->kinematic);
    EXPECT_FALSE(figure->anim->IsPlaying());
}

TEST_F(Figures, SheepWalksAsItsBodyMovesAndIsStruckByTouch) {
    auto* sheep = Figure<Sheep>();
    sheep->useMoveAnim = true;
    sheep->moveAnimName = "Walk";
    sheep->moveAnimSpeedFactor = 2;
    sheep->animationsNames = {"Graze"};
    int struck = 0;
    sheep->OnTrigger.Subscribe([&struck] { ++struck; });
    // Without drag the body keeps its 0.4 m/s, so the clip speed can be checked closely: 0.4 * 2 =
    // 0.8.
    sheep->Get<Body>()->drag = 0;
    RunFor(1.5);
    sheep->rigid->SetVelocity({0, 0, 0.4f});
    RunFor(2.5);
    EXPECT_TRUE(sheep->anim->IsPlaying("Walk"));
    EXPECT_NEAR(sheep->anim->State("Walk")->speed, 0.8f, 0.01f);
    // The sheep has gone about 1 m, which leaves the ball some 3 m to catch up at nearly 20 m/s,
    // well within 0.5 s.
    Ball(20);
    RunFor(0.5);
    EXPECT_GE(struck, 1);
    EXPECT_FALSE(sheep->anim->IsPlaying());
}

TEST_F(Figures, RunClipFollowsTheFirstOne) {
    auto* game = SilentGame();
    SceneObject* object = SceneObject::Create("Prop");
    ClipPlayer* clips = Clips(object);
    auto* prop = object->Add<AnimationController>();
    prop->firstAnimation = "Anim";
    prop->animatonOnGameplay = "Walk";
    prop->animSpeedByVelocity = true;
    prop->minAnimSpeed = 0.5f;
    prop->maxAnimSpeed = 1.5f;
    prop->targetRigidbody = Thing("Wind").Dynamic().Weightless().Place()->Get<Body>();
    // Half of 1 m/s gives the middle of the speed range: 0.5 + (1.5 - 0.5) * 0.5 = 1.
    prop->targetRigidbody->SetVelocity({0.5f, 0, 0});
    RunFrames(3);
    // The beginning of the run does not cut the first clip short. Walk takes over when that clip
    // ends, and the component then removes itself.
    game->OnGameplayStart.Raise();
    RunFor(0.5);
    EXPECT_TRUE(clips->IsPlaying("Anim"));
    EXPECT_EQ(clips->State("Anim")->speed, 1) << "half the way to 1 m/s";
    RunFor(0.6);
    EXPECT_TRUE(clips->IsPlaying("Walk"));
    EXPECT_EQ(object->Get<AnimationController>(), nullptr);
}

TEST_F(Figures, ClipRunsDownInRealTimeAtTheEndOfTheRun) {
    auto* game = SilentGame();
    SceneObject* object = SceneObject::Create("Fan");
    ClipPlayer* clips = Clips(object, WrapMode::Loop);
    auto* fan = object->Add<SimpleAnimationPlayer>();
    fan->animName = "Walk";
    fan->animSpeed = 2;
    fan->animNormalizeTime = 0.5f;
    fan->stopOnGameplayEnd = true;
    RunFrames(1);
    EXPECT_FALSE(clips->IsPlaying());
    clips->Play("Walk");
    EXPECT_NEAR(clips->State("Walk")->NormalizedTime(), 0.5f, 0.001f);
    // At a tenth of game time, a slowdown in game time would hardly show. In real time the speed
    // drops from 2 to 1 in the first second, and the clip has stopped soon after the next.
    Clock::SetTimeScale(0.1f);
    game->OnGameplayStop.Raise();
    RunFor(1);
    EXPECT_NEAR(clips->State("Walk")->speed, 1, 0.03f);
    RunFor(1.1);
    EXPECT_FALSE(clips->IsPlaying());
}

TEST_F(Figures, ShakesWithinItsAngles) {
    auto* shake = SceneObject::Create("Engine")->Add<ShakeAnimation>();
    shake->angleNoiseFactor = 2;
    float most = 0;
    for (int i = 0; i < 100; ++i) {
        RunFrames(1);
        const float angle = AngleBetween(shake->Rotation(), Quaternion::Identity);
        // Turns of 2 degrees on each of three axes make about 2 * sqrt(3) = 3.46, just within this
        // limit.
        EXPECT_LT(angle, 3.5f);
        most = std::max(most, angle);
    }
    // Without a lower bound, an object that stands still would pass.
    EXPECT_GT(most, 0.5f);
}

TEST_F(Figures, ClipCallsReachTheSceneAndTheObjectsAbove) {
    SceneObject* above = SceneObject::Create("Above");
    auto* relay = SceneObject::Create("Relay", above)->Add<AnimCustomEvents>();
    auto* upper = above->Add<AnimCustomEvents>();
    int calls = 0;
    upper->OnAnimEvent2.Subscribe([&calls] { ++calls; });
    relay->SendMessageUpwards();
    EXPECT_EQ(calls, 0);
    // The method is found by its name as text, so renaming it needs the same change here.
    relay->SendMessageUpwardsMethod = "FireAnimEvent2";
    relay->SendMessageUpwards();
    EXPECT_EQ(calls, 1);
}

}  // namespace
