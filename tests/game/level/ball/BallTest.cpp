/*
 * Tests the balls a character kicks: which one is chosen, what follows that choice, and how a ball
 * sounds, comes to rest, passes thin volumes and bursts. PlaceBall makes a single ball, and Kicker
 * a character with a set of them. Much of the control goes through static events that the tests
 * raise themselves, such as the choice of a ball, the start of the jump and the end of the run.
 * The choice outlives its character, so a second Kicker in the same test starts from it.
 */
#include <gtest/gtest.h>

#include "engine/audio/Audio.h"
#include "engine/physics/Contact.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/effects/ParticleSystem.h"
#include "game/core/audio/AudioClipPlayer.h"
#include "game/core/flow/GameManager.h"
#include "game/core/ui/PreGameplayBoard.h"
#include "game/level/ball/BallSelection.h"
#include "game/level/ball/SelectedCharacterController.h"
#include "game/level/ball/UIBallActivator.h"
#include "game/vehicles/VehicleLayers.h"
#include "game/vehicles/car/VehicleEvents.h"
#include "tests/support/Bodies.h"
#include "tests/support/CameraRig.h"

using namespace engine;

namespace {

BallController* PlaceBall(const Vector3& place, SceneObject* parent = nullptr) {
    SceneObject* object = Thing("Ball", parent).At(place.x, place.y, place.z).Ball(0.5f).Dynamic().Place();
    object->layer = Layers::Number("Ragdoll0");
    auto* ball = object->Add<BallController>();
    // The mask holds the Default layer alone and is set before Initialize. The balls themselves
    // are on Ragdoll0 and so outside it.
    ball->collLayerMask = Layers::Mask({"Default"});
    ball->Initialize();
    return ball;
}

/// A character with three balls.
struct Kicker {
    RagdollController* character;
    BallSelection* selection;

    Kicker() {
        character = SceneObject::Create("Kicker")->Add<RagdollController>();
        SceneObject* set = SceneObject::Create("Balls", character->Host());
        selection = Placed<BallSelection>(set, [&](BallSelection& made) {
            // The balls are 3 m apart, so they do not touch each other. ballID equals the place in
            // the list, so the number in a choice event is also the index used by the tests.
            for (int i = 0; i < 3; ++i) {
                made.balls.emplace_back(PlaceBall({float(i) * 3, 10, 0}, set));
                made.balls[i]->ballID = i;
            }
        });
        // Gives the selection a frame before a test reads Shown().
        RunFrames(1);
    }
    // One mark per ball in list order: "--x" means that the third alone is active.
    std::string Shown() const {
        std::string shown;
        for (const BallController* ball : selection->balls) shown += ball->Host()->IsActive() ? "x" : "-";
        return shown;
    }
};

}  // namespace

TEST(Balls, TheChosenOneIsKicked) {
    const Kicker kicker;
    const CameraMove* camera = PlaceCamera(nullptr);
    const auto& balls = kicker.selection->balls;
    EXPECT_EQ(kicker.Shown(), "x--");
    // One event has to move the visible ball, the character's main body and the camera target
    // together, or the kick would act on a ball that is not shown.
    PreGameplayBoard::OnButtonDownEvent.Raise(2);
    EXPECT_EQ(kicker.Shown(), "--x");
    EXPECT_EQ(kicker.character->ragdollMainRigid, balls[2]->rigidBody);
    EXPECT_EQ(camera->target, balls[2]->Host());
    RagdollController::OnStartJumpEvent.Raise();
    EXPECT_TRUE(balls[2]->isBallJumped);
    EXPECT_FALSE(balls[0]->isBallJumped);

    EXPECT_EQ(Kicker().Shown(), "--x") << "it stays the chosen one on this level";
    // A different level index makes the remembered choice void, so the next character begins with
    // ball 0 again.
    BallSelection::lastLevelIndex = 7;
    EXPECT_EQ(Kicker().Shown(), "x--");
}

TEST(Balls, ScreensFollowTheChoice) {
    auto* view = SceneObject::Create("View")->Add<UIBallActivator>();
    view->listObjects = {SceneObject::Create("Football"), SceneObject::Create("Bomb")};
    auto* particles = view->Host()->Add<ParticleSystem>();
    view->shredderParticle = {particles};
    // Objects and gradients are both indexed by the ball's number. With two of each, number 2 is
    // out of range and leaves the view as it was.
    view->gradients = {Gradient(Color::White), Gradient(Color::Red)};
    BallController::OnChoosedBall.Raise(1);
    EXPECT_FALSE(view->listObjects[0]->IsActive());
    EXPECT_TRUE(view->listObjects[1]->IsActive());
    EXPECT_EQ(particles->startColor.Evaluate(0), Color::Red);
    BallController::OnChoosedBall.Raise(2);
    EXPECT_TRUE(view->listObjects[1]->IsActive()) << "nothing is known of that ball";
}

TEST(Balls, ACharacterBringsHisOwnToEachLevel) {
    auto* character = SceneObject::Create("Striker")->Add<RagdollController>();
    SceneObject* set = SceneObject::Create("Balls", character->Host());
    // Hidden at first, so that finding the set active later shows that the controller switched it
    // on.
    set->SetActive(false);
    auto* balls = set->Add<BallSelection>();
    balls->balls = {PlaceBall({}, set)};
    Placed<SelectedCharacterController>(character->Host(), [&](SelectedCharacterController& own) {
        own.settings = {{"Header", 0.8f, balls}};
    });
    EXPECT_TRUE(set->IsActive());
    EXPECT_EQ(character->onTapAnimation, "Header");
    EXPECT_FLOAT_EQ(character->kickDelay, 0.8f);
    EXPECT_EQ(character->ragdollMainRigid, balls->balls[0]->rigidBody);
}

TEST(Balls, BouncesSoundButNotTooOften) {
    GameManager::inGameplay = true;
    BallController* ball = PlaceBall({0, 1, 0});
    ball->bounceAudio = ball->Host()->Add<AudioClipPlayer>();
    ball->bounceAudio->audioClips.resize(1);
    ball->bounceAudio->audioClips[0].clip = Make<AudioClip>("Bounce", 0.1f);
    auto* ground = Ground()->Get<Collider>();
    // The ball's lower edge is 0.5 m up, so it lands after about 0.3 s. Any small bounces in the
    // rest of the second add no sound.
    RunFor(1);
    const size_t first = Audio::Played().size();
    EXPECT_EQ(first, 1u);
    const auto touch = [&] {
        // The contact is handed over directly, so its moment does not depend on the physics.
        ball->OnContactEnter({ball->Get<Collider>(), ground, nullptr, {}, {}, {}});
        RunFrames(1);
    };
    touch();
    EXPECT_EQ(Audio::Played().size(), first + 1);
    RunFor(0.2);
    touch();
    EXPECT_EQ(Audio::Played().size(), first + 1) << "too soon";
    RunFor(0.12);
    // Enough time has passed for a new sound, so it is the tag that keeps this touch silent.
    ground->Host()->tag = VehicleLayers::ignoreHitCarTag;
    touch();
    EXPECT_EQ(Audio::Played().size(), first + 1);
    ground->Host()->tag = "";
    touch();
    // 0.38 is the time since the last sound: 0.2 + 0.12 s and the three frames run by touch, at
    // 0.02 s each. The pitch comes to about 1.437, so quick contacts sound higher, and the silent
    // ones in between have not restarted the time.
    EXPECT_NEAR(Audio::Played().back().pitch, 1.5f - 0.5f * 0.38f / 3, 0.002f);
}

TEST(Balls, ComesToRestOnTheGround) {
    GameManager::inGameplay = true;
    const BallController* ball = PlaceBall({0, 0.5f, 0});
    // Cleared so that the 1.3 found later must have been set by the ball.
    ball->rigidBody->angularDrag = 0;
    Ground();
    // Drag comes in late: there is none after 1.9 s, and both kinds are at 1.3 by 6.9 s.
    RunFor(1.9);
    EXPECT_FLOAT_EQ(ball->rigidBody->drag, 0);
    RunFor(5);
    EXPECT_FLOAT_EQ(ball->rigidBody->drag, 1.3f);
    EXPECT_FLOAT_EQ(ball->rigidBody->angularDrag, 1.3f);
}

TEST(Balls, AFastOneMissesNoThinVolume) {
    BallController* ball = PlaceBall({});
    int entered = 0;
    struct Gate : Component {
        int* count = nullptr;
        void OnTriggerEnter(Collider&) override { ++*count; }
    };
    // At 200 m/s a step of 0.02 s covers 4 m, far more than the gate's 0.01 m, so checking for
    // overlap at each step could miss it. The ball has to enter it, and exactly once.
    Thing("Gate").At(0, 0, 11).Box(10, 10, 0.01f).Trigger().Place()->Add<Gate>()->count = &entered;
    ball->OnStartJump();
    RunFrames(2);
    ball->rigidBody->SetVelocity({0, 0, 200});
    RunFrames(10);
    EXPECT_EQ(entered, 1);
}

TEST(Balls, BurstAtTheEndOfTheRun) {
    BallController* ball = PlaceBall({0, 5, 0});
    ball->Host()->Add<MeshRenderer>();
    ball->useShattered = true;
    SceneObject* piece = Thing("Piece", ball->Host()).Ball(0.1f).Dynamic().Place();
    piece->SetActive(false);
    ball->shatteredVersion = {piece->Get<Body>()};
    RunFrames(1);
    ball->Host()->SetActive(false);
    VehicleEvents::OnDoEndGameEvent.Raise();
    EXPECT_EQ(piece->Parent(), ball->Host()) << "another ball was chosen";
    ball->Host()->SetActive(true);
    VehicleEvents::OnDoEndGameEvent.Raise();
    EXPECT_FALSE(ball->Get<MeshRenderer>()->IsEnabled());
    EXPECT_TRUE(ball->rigidBody->kinematic);
    EXPECT_TRUE(piece->IsActive());
    // The pieces leave the ball's hierarchy, so they fly on their own while the ball stays behind,
    // kinematic and no longer drawn.
    EXPECT_EQ(piece->Parent(), nullptr);
    RunFrames(1);
    EXPECT_GT(piece->Get<Body>()->Velocity().Length(), 0.1f);
}
