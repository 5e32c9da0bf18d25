/*
 * Checks AnimatedObject, which lays curves over the place, size, alpha and state of its host, and
 * two components that steer it: one by the current board, one by how long the player has been
 * idle. Most tests use a coin that starts at x = 1 and gains 5 m each second for 2 s, so the
 * expected places follow from the time that has run. Checks in the middle of a move allow for a
 * few frames, while the two ends, 1 and 11, must be met precisely.
 */
#include <gmock/gmock.h>

#include "engine/core/Clock.h"
#include "engine/physics/Body.h"
#include "engine/ui/UiGroup.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/core/ui/AnimatedObjectStateEnabler.h"
#include "game/core/ui/IncreasePositionMultiplier.h"
#include "tests/support/Boards.h"
#include "tests/support/Bodies.h"

using namespace engine;
using Board = BoardManager::Board;

namespace {

/// Moves 10 m to the right in 2 s from (1, 0, 0).
AnimatedObject* Tween(SceneObject* parent = nullptr) {
    SceneObject* object = SceneObject::Create("Coin", parent);
    // Set before the tween is created, as the curve is added to this place: the pass ends at 1 +
    // 10 = 11.
    object->SetLocalPosition({1, 0, 0});
    return Placed<AnimatedObject>(object, [](AnimatedObject& tween) {
        tween.usePosition = true;
        tween.xPositionCurveAdd = Curve::Linear(0, 0, 2, 10);
    });
}

float X(const AnimatedObject* tween) {
    return tween->Host()->LocalPosition().x;
}

}  // namespace

TEST(AnimatedObject, PlaysForwardAndBackward) {
    AnimatedObject* tween = Tween();
    int ends = 0, reverseEnds = 0;
    tween->OnAnimationEndEvent.Subscribe([&] { ++ends; });
    tween->OnAnimationRevertEndEvent.Subscribe([&] { ++reverseEnds; });
    tween->Enable();
    RunFor(1);
    EXPECT_NEAR(X(tween), 6, 0.2);
    // From about 6 the coin goes back at the same pace: 0.5 s later it is near 6 - 2.5 = 3.5, and
    // another second takes it to its start at 1.
    tween->Enable(true);  // turns round without a jump
    RunFrames(1);
    EXPECT_NEAR(X(tween), 6, 0.3);
    RunFor(0.5);
    EXPECT_NEAR(X(tween), 3.5, 0.4);
    RunFor(1);
    EXPECT_FLOAT_EQ(X(tween), 1);
    tween->Enable();
    RunFor(3);
    EXPECT_FLOAT_EQ(X(tween), 11);
    EXPECT_FALSE(tween->isAnimating);
    // Forward was started twice, but the first pass was turned round before its end and doesn't
    // count.
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(reverseEnds, 1);

    // The time wraps at the length of the curve: 2.5 s is one pass of 2 s plus 0.5 s. The start
    // position then lies at 1 + 0.5 * 5 = 3.5.
    tween->SetDeltaStartTime(2.5f);
    EXPECT_FLOAT_EQ(tween->DeltaStartTime(), 0.5f);
    tween->SetStartPosition();
    EXPECT_FLOAT_EQ(X(tween), 3.5f);
}

TEST(AnimatedObject, LoopsUntilItIsToldToStop) {
    AnimatedObject* tween = Tween();
    // Makes a further Enable harmless while the tween plays. The second pass is 1 s old at the
    // check, so x is 6; a restart at 2.5 s would have left it near 3.5.
    tween->startOnlyWhenNotPlaying = true;
    tween->EnableLoop();
    tween->Enable();
    RunFor(2.5);
    tween->Enable();  // goes on
    RunFor(0.5);
    EXPECT_NEAR(X(tween), 6, 0.4);
    // Doesn't stop the tween at once. The pass that is under way runs to its end, and the coin
    // stays there.
    tween->DisableLoop();
    RunFor(2);
    EXPECT_FLOAT_EQ(X(tween), 11);
}

TEST(AnimatedObject, TakesGameTimeUnlessTold) {
    AnimatedObject *game = Tween(), *real = Tween();
    real->useIndependentTime = true;
    Clock::SetTimeScale(0);
    // One frame passes under the new time scale before either tween is started.
    RunFrames(1);
    game->Enable();
    real->Enable();
    RunFor(1);
    EXPECT_FLOAT_EQ(X(game), 1);
    EXPECT_NEAR(X(real), 6, 0.3);
}

TEST(AnimatedObject, MovesEverythingItIsMadeFor) {
    const Screen screen;
    Element element = Element("Card", screen).Size(100, 60);
    SceneObject *on = Element("On", element), *off = Element("Off", element), *follower = SceneObject::Create("Twin");
    auto* tween = Placed<AnimatedObject>(element, [&](AnimatedObject& card) {
        card.useRotation = card.useScale = card.useSizeDelta = card.useAlpha = card.useObjectState = true;
        card.rotationCurveAdd = Curve::Linear(0, 0, 2, 90);
        card.rotationCurveMultiplier = 2;
        // Applies on top of the separate multipliers. The rotation ends at 90 * 2 * 0.5 = 90, and
        // the scale at 0.5.
        card.globalCurveMultiplier = 0.5f;
        card.useScaleZ = card.useSizeDeltaY = false;
        card.useOppositeAlpha = true;
        card.stateObject = on;
        card.stateObjectOpposite = off;
        card.additionalNodes = {follower};
    });
    EXPECT_FALSE(on->IsActive());
    tween->SetEndPosition();
    const SceneObject* card = element;
    EXPECT_NEAR(card->LocalAngles().z, 90, 0.01);
    EXPECT_EQ(card->LocalScale(), Vector3(0.5f, 0.5f, 1));
    // The curve's value takes the place of the width rather than multiplying it, so 100 becomes
    // 0.5 and not 50. The height keeps its 60, as the Y axis is switched off.
    EXPECT_EQ(element.Rect()->Size(), Vector2(0.5f, 60));
    EXPECT_NEAR(card->Get<UiGroup>()->alpha, 0, 0.001);
    EXPECT_TRUE(on->IsActive());
    EXPECT_FALSE(off->IsActive());
    // The twin isn't a child of the card, so it can have this scale only through additionalNodes.
    EXPECT_EQ(follower->LocalScale(), card->LocalScale());
}

TEST(AnimatedObject, BlowsThingsUpOnceForEachPass) {
    // The crate is held in two ways, as a kinematic body and by its parent. The explosion has to
    // undo both before the body can fly, and since the crate lies at x = 1 from the bomb, it is
    // pushed to the right.
    SceneObject* crate = Thing("Crate", SceneObject::Create("Shelf")).At(1, 0, 0).Box(1, 1, 1).Kinematic().Place();
    auto* tween = Placed<AnimatedObject>(SceneObject::Create("Bomb"), [&](AnimatedObject& bomb) {
        bomb.useExplosionState = true;
        bomb.explosionPositionObject = bomb.Host();
        bomb.explosionThrowObjects = {crate->Get<Body>()};
        bomb.explosionForce = 100;
    });
    tween->Enable();
    RunFor(0.4);
    EXPECT_TRUE(crate->Get<Body>()->kinematic);
    RunFor(0.2);
    EXPECT_EQ(crate->Parent(), nullptr);
    const float speed = crate->Get<Body>()->Velocity().x;
    EXPECT_GT(speed, 0.5f);
    RunFor(1);
    // One second later the speed is still the same, so the force came once. Applied in every
    // frame, it would have kept speeding the crate up.
    EXPECT_NEAR(crate->Get<Body>()->Velocity().x, speed, 0.1);
}

TEST(AnimatedObjectStateEnabler, PlaysOnItsBoardsOnly) {
    const Boards boards({Board::playMenu, Board::settings});
    AnimatedObject* tween = Tween();
    // Keeps the tween from ending by itself, so only the enabler can stop it.
    tween->loop = true;
    auto* enabler = Placed<AnimatedObjectStateEnabler>(SceneObject::Create("Hints"), [&](auto& all) {
        all.enableOnBoards = {Board::playMenu};
        all.anims = {tween};
        all.disableDelay = 1;
        all.disableAnim = true;
    });
    boards.manager->ShowBoard(Board::playMenu);
    EXPECT_TRUE(tween->isAnimating);
    boards.manager->ShowBoard(Board::settings);
    RunFor(0.5);
    EXPECT_TRUE(tween->isAnimating);
    boards.manager->ShowBoard(Board::playMenu);  // does not take back the pending stop
    // Together with the 0.5 s before, this makes 1.1 s since the menu was left, just past the
    // delay of 1 s.
    RunFor(0.6);
    EXPECT_FALSE(tween->isAnimating);
    EXPECT_EQ(enabler->isEnabledState, 0);
}

TEST(IncreasePositionMultiplier, GrowsWhileThePlayerIsIdle) {
    AnimatedObject* tween = Tween();
    tween->Host()->Add<IncreasePositionMultiplier>();
    // The multiplier has to stay at 1 for at least this long without a touch. Three seconds later
    // it has passed 1.8, and with a finger down it falls below 1.2 within three more.
    RunFor(4.9);
    EXPECT_FLOAT_EQ(tween->PositionCurveMultiplier(), 1);
    RunFor(3);
    EXPECT_GT(tween->PositionCurveMultiplier(), 1.8f);
    Finger().At(500, 500).Down();
    RunFor(3);
    EXPECT_LT(tween->PositionCurveMultiplier(), 1.2f);
}
