/*
 * Checks the small helpers around a ragdoll: a guard against passing through thin things, pieces
 * that come loose, two ways of steering by touch, and the copying of a pose. They are driven from
 * outside, by moving bodies, raising OnBoneHit or feeding input, and frames are run where a helper
 * works over time. The touch tests leave a finger down between steps, so the order of presses and
 * releases matters.
 */
#include <gtest/gtest.h>

#include "engine/input/Input.h"
#include "game/characters/ragdoll/DontGoThroughThings.h"
#include "game/characters/ragdoll/InjuryScript.h"
#include "game/characters/ragdoll/RagdollElement.h"
#include "game/characters/ragdoll/RagdollHelper.h"
#include "game/characters/ragdoll/RagdollInputController.h"
#include "game/characters/ragdoll/RagdollRotationHandler.h"
#include "game/core/flow/GameManager.h"
#include "game/core/ui/BoardManager.h"
#include "tests/support/Bodies.h"
#include "tests/support/Frames.h"

using namespace engine;

TEST(RagdollTools, AGuardedBodyStopsBeforeWhatItJumpedOver) {
    // Counts entries, to show that a trigger the ball leaps over is still told about it.
    struct Gate : Component {
        int entered = 0;
        void OnTriggerEnter(Collider&) override { ++entered; }
    };
    DontGoThroughThings* guard;
    Body* ball = Thing("Ball").Ball(0.2f).Dynamic().Weightless().With(guard).Place()->Get<Body>();
    guard->skinWidth = 0.5f;
    guard->sendTriggerMessage = true;
    // The limb lies on the ball's path but is joined to it, so the guard must not stop there. A
    // spring and damper of zero keep the joint from pulling on either body.
    auto* joint = Thing("Limb").At(0, 0, 1).Ball(0.1f).Dynamic().Weightless().Place()->Add<SpringJoint>();
    joint->connectedBody = ball;
    joint->spring = joint->damper = 0;
    // Gives the guard a position to measure the coming leap from.
    RunFrames(2);
    Thing("Wall").At(0, 0, 3).Box(2, 2, 0.1f).Place();
    ball->SetPosition({0, 0, 5});
    RunFrames(1);
    // The ball stops where it touches the wall: half the wall's thickness and its own radius
    // before 3, at 2.75.
    EXPECT_NEAR(ball->Position().z, 3 - 0.05f - 0.2f, 0.01f);

    Gate* gate;
    Thing("Gate").At(4, 0, ball->Position().z).Box(0.1f, 2, 2).Trigger().With(gate);
    // The leap from 0 to 6 passes the gate at 4. A trigger is told once but does not hold the ball
    // back.
    ball->SetPosition(ball->Position() + Vector3(6, 0, 0));
    RunFrames(1);
    EXPECT_EQ(gate->entered, 1);
    EXPECT_NEAR(ball->Position().x, 6, 0.01f);

    ball->kinematic = true;  // sits on something that is put elsewhere
    ball->SetPosition({0, 0, 5});
    RunFrames(1);
    EXPECT_NEAR(ball->Position().z, 5, 0.01f);
}

TEST(RagdollTools, LoosePiecesFlyOffOnce) {
    Body* head = Thing("Head").Box(1, 1, 1).Dynamic().Weightless().Place()->Get<Body>();
    Body* hat = Thing("Hat", head->Host()).At(0, 2, 0).Box(1, 1, 1).Kinematic().Weightless().Place()->Get<Body>();
    auto* pieces = head->Host()->Add<RagdollElement>();
    pieces->mainRigid = head;
    pieces->detachElements = {hat};
    RunFrames(1);
    head->SetVelocity({0, 0, 10});
    InjuryScript::OnBoneHit.Raise();
    EXPECT_EQ(hat->Host()->Parent(), nullptr);
    EXPECT_EQ(hat->Position(), Vector3(0, 2, 0));
    // The hat takes between 70 and 100 percent of the head's speed of 10.
    EXPECT_GE(hat->Velocity().z, 7);
    EXPECT_LE(hat->Velocity().z, 10);
    // With the head at rest, a second throw would show as a loss of the hat's speed.
    head->SetVelocity({});
    InjuryScript::OnBoneHit.Raise();
    EXPECT_GE(hat->Velocity().z, 7);
}

TEST(RagdollTools, ALimbBendsForATime) {
    GameManager::inGameplay = true;
    SceneObject* arm = Thing("Arm").Kinematic().Place();
    arm->Get<Body>()->interpolation = Interpolation::Interpolate;
    auto* joint = arm->Add<CharacterJoint>();
    joint->projection = true;
    arm->Add<RagdollInputController>()->inputTargetRotation = {0, 0, 60};
    // While a limb bends, its joint must not be projected back into place and its body is not
    // interpolated. Both settings return when the bending ends.
    const auto isFree = [&] { return arm->Get<Body>()->interpolation == Interpolation::None && !joint->projection; };
    for (const double hold : {0.3, 1.0}) {
        Input::Feed(InputEvent::Press(0, {100, 100}));
        RunFor(0.3);
        EXPECT_TRUE(isFree());
        RunFor(hold - 0.3);
        // The bending has a time limit: after 0.3 seconds the limb is still free, but after a full
        // second it is set again although the finger is still down.
        EXPECT_EQ(isFree(), hold < 0.75);
        Input::Feed(InputEvent::Release(0));
        RunFrames(2);
        EXPECT_FALSE(isFree());
    }
    EXPECT_NEAR(arm->LocalAngles().z, 60, 1);
    Clock::SetTimeScale(0.05f);
    // In slow motion 0.9 seconds of holding do not use up the time, so here it is the release that
    // ends the bending.
    for (const bool isHeld : {true, false}) {
        Input::Feed(isHeld ? InputEvent::Press(0, {100, 100}) : InputEvent::Release(0));
        RunFor(0.9);
        EXPECT_EQ(isFree(), isHeld);
    }
}

TEST(RagdollTools, AHeldFigureIsAStar) {
    SceneObject* root = SceneObject::Create("Figure");
    // Stays inactive until the handler has its parts and colliders and the finger is down, so it
    // wakes up in the middle of a touch.
    root->SetActive(false);
    Body* hip = Thing("Hip", root).Box(1, 1, 1).Dynamic(15).Weightless().Place()->Get<Body>();
    Body* arm = Thing("Arm", root).At(3, 0, 0).Box(1, 1, 1).Kinematic().Weightless().Place()->Get<Body>();
    auto* handler = root->Add<RagdollRotationHandler>();
    handler->pelvis = hip;
    handler->ragdollParts = {{.tran = hip->Host(), .rigid = hip}, {.tran = arm->Host(), .rigid = arm}};
    handler->ragdollParts[1].transStar.localPosition = {0, 5, 0};
    handler->rollupCollider = SceneObject::Create("Rolled", root);
    handler->starCollider = SceneObject::Create("Star", root);
    Input::Feed(InputEvent::Press(0, {100, 100}));
    RunFrames(1);  // the finger is there first
    root->SetActive(true);
    RunFor(0.4);
    // While held, the figure collides as a whole: the star collider replaces those of the parts,
    // and the arm moves to its place in the star.
    EXPECT_FALSE(arm->Host()->IsActive() || hip->Get<Collider>()->IsEnabled());
    EXPECT_TRUE(handler->starCollider->IsActive());
    EXPECT_NEAR(arm->Host()->LocalPosition().y, 5, 0.1f);
    Input::Feed(InputEvent::Release(0));
    RunFrames(2);
    EXPECT_TRUE(arm->Host()->IsActive() && hip->Get<Collider>()->IsEnabled());
    // The arm began as kinematic, yet after the release it must move freely like the rest, and the
    // hip must have its mass of 15 back.
    EXPECT_FALSE(arm->kinematic || handler->starCollider->IsActive());
    EXPECT_EQ(hip->mass, 15);

    SceneObject::Create("Boards")->Add<BoardManager>()->currentBoard = BoardManager::Board::resultPage;
    Input::Feed(InputEvent::Press(0, {100, 100}));
    RunFrames(2);
    EXPECT_TRUE(arm->Host()->IsActive()) << "that finger is for the page";
}

TEST(RagdollTools, ARagdollTakesThePoseButForEffectsAndHiddenParts) {
    // The extra objects are made before the hip and so shift its place among the children. The
    // pose arrives correctly only if the helper leaves them out when it matches the two figures.
    const auto figure = [](const char* hidden, const char* effect) {
        SceneObject* root = SceneObject::Create("Figure");
        if (hidden) SceneObject::Create(hidden, root)->SetActive(false);
        if (effect) SceneObject::Create("Dust", SceneObject::Create(effect, root));
        SceneObject::Create("Head", SceneObject::Create("Hip", root));
        return root;
    };
    auto* helper = SceneObject::Create("Helper")->Add<RagdollHelper>();
    helper->animTransform = figure("Hat", "Sweat CFXM");
    helper->rigidTransform = figure(nullptr, nullptr);
    // Just the animated figure is moved, so the other head can reach this position by copying
    // alone.
    helper->animTransform->Find("Hip/Head")->SetPosition({1, 2, 3});
    helper->SetRigidRagdoll();
    EXPECT_EQ(helper->rigidTransform->Find("Hip/Head")->Position(), Vector3(1, 2, 3));
}
