/*
 * Turns the smoothed velocities into a slide and a tilt and shows them on the rider. LeanIntoBends
 * leads: it works out the slide, updates the slide effects, then poses a node or a pair of clips,
 * and turns to the tilt only while no slide side is shown. Factors above 0 lean right, below 0
 * left, and up to Upright they count as none. slideSide and tiltSide remember the side on show, so
 * that the clip player, disabled while posed by hand, is set going again afterwards.
 */
#include "game/racing/rider/PlayerAnimController.h"
#include "engine/input/Input.h"
#include "game/racing/track_race/GameplayAnimController.h"

using namespace engine;

static constexpr float Upright = 0.005f;  ///< leans up to here are none
// Degrees per second above which the racer and the vehicle on it spin rather than follow a bend.
static constexpr float gameplayAngularMinMax = 55, playerAngularMinMax = 165;
static constexpr float FastestSpin = 8000;

/// A curve for one side that serves both.
static float BothSides(const Curve& curve, float value) {
    // Mirrors the curve, which is only read at 0 and above: if it gives 0.4 at 2, then -2 gives
    // -0.4.
    return value > 0 ? curve.Evaluate(value) : -curve.Evaluate(-value);
}

/// Leans grow and shrink at rates of their own; without a target they fade.
static float Approach(float previous, float target, float increaseSpeed, float decreaseSpeed, float seconds) {
    // With decreaseSpeed 4 and 0.02 s the share is 0.12, so 0.5 fades to 0.44. The clamp stops a
    // long frame from swinging it past upright.
    if (std::abs(target) <= Upright) return previous * (1 - Clamp01(seconds * decreaseSpeed * 1.5f));
    const float lean = Clamp(target, -1.0f, 1.0f);
    // Crossing to the other side counts as growing: from 0.3 toward -0.5 the increase rate applies
    // at once, whereas from 0.6 toward 0.2 it is the decrease rate.
    const bool grows = lean > 0 ? lean >= previous : lean <= previous;
    return Lerp(previous, lean, seconds * (grows ? increaseSpeed : decreaseSpeed));
}

float PlayerAnimController::ApproachSlide(float previous, float target, float multiplier) const {
    return Approach(previous, target, sliding.rideSlideIncreaseSpeed, sliding.rideSlideDecreaseSpeed,
                    DeltaTime() * multiplier);
}

/// False when the rider can't slide, or spins too fast to tell.
bool PlayerAnimController::CalculateRideSlideFactor(bool forceDoZero) {
    if (!HasSlideClips() && !TurnsSlideNode()) return false;
    // Fading still returns true, so that LeanIntoBends goes on posing until the rider is upright
    // instead of freezing in the last lean.
    if (forceDoZero || isInGameJumpActive || (sliding.useSlideOnlyOnInput && !Input::Pointer().held)) {
        const float multiplier = forceDoZero ? 1.33f : 1;
        rideSlideFactor = ApproachSlide(rideSlideFactor, 0, multiplier);
        rideSlideFactorSum = ApproachSlide(rideSlideFactorSum, 0, multiplier);
        return true;
    }
    const float racerTurn = gameplayAngularVelocity.y, ownTurn = playerAngularVelocity.y;
    const bool racerSpins = !sliding.useSlideFactorBasedOnRotCurve && std::abs(racerTurn) > gameplayAngularMinMax;
    const bool riderSpins = std::abs(ownTurn) > playerAngularMinMax;

    // For the player a spin pushes the slide all the way against the turn: at 60 degrees per
    // second, past the limit of 55, the target is -1. A factor whose own turn isn't a spin is left
    // as it was in this frame.
    if (!itsOpponent() && !sliding.useSlideFactorBasedOnRotCurve && (racerSpins || riderSpins)) {
        if (racerSpins) rideSlideFactor = ApproachSlide(rideSlideFactor, -Sign(racerTurn), 1.33f);
        if (riderSpins) {
            // Runs from 0 at 165 to 1 at 8000 degrees per second, about 0.5 at 4080; the curve
            // makes it a pace for the approach.
            const float share = (std::abs(ownTurn) - playerAngularMinMax) / (FastestSpin - playerAngularMinMax);
            rideSlideFactorSum =
                ApproachSlide(rideSlideFactorSum, -Sign(ownTurn), sliding.minMaxFixCurve.Evaluate(share));
        }
        return true;
    }
    // Reached with both true only by opponents, since the player has returned above.
    if (racerSpins && riderSpins) return false;
    // While the racer spins, its last slide is held and serves as the base for the rider's sum.
    const float slide = racerSpins ? rideSlideFactor : SlideTarget();
    if (!riderSpins)
        rideSlideFactorSum = ApproachSlide(
            rideSlideFactorSum, slide + BothSides(sliding.rideSlideByVel, ownTurn / sliding.playerToGameplayFactor));
    if (!racerSpins) rideSlideFactor = ApproachSlide(rideSlideFactor, slide);
    return true;
}

float PlayerAnimController::SlideTarget() const {
    const float turn = gameplayAngularVelocity.y;
    if (!sliding.useSlideFactorBasedOnRotCurve) return BothSides(sliding.rideSlideByVel, turn);
    const auto* race = GameplayAnimController::Instance();
    const float bend = race ? race->GetCurveRotation(gameplayAnim->CurrentNormalizedTimeIgnoredStartTime) : 0;
    // The bend gives the side and the turn rate only the strength, hence the absolute value.
    // Without a race the bend is 0 and the slide fades.
    return bend * sliding.rideSlideByVel.Evaluate(std::abs(turn)) * sliding.slideFactorRotCurveMultiplier;
}

void PlayerAnimController::CalculateRideTiltFactor() {
    rideTiltFactor = Approach(rideTiltFactor, BothSides(tilting.rideTiltByVel, playerLocalVelocty.x),
                              tilting.rideTiltIncreaseSpeed, tilting.rideTiltDecreaseSpeed, DeltaTime());
}

// The pose

void PlayerAnimController::LeanIntoBends() {
    if (CalculateRideSlideFactor(!gameplayAnim->isPlayingAnim)) {
        // Needs the slide worked out just before; called earlier it would show the last frame's.
        SetSlideParticlesAndSound(false);
        if (IsJumpClipPlaying()) return;
        if (TurnsSlideNode()) {
            RideLoopAnim();  // starts it
            return TurnSlideNode();
        }
        const float slide = CurrentSlideFactor();
        PoseSide(slideSide, slide, sliding.rideSlideLeftAnim, sliding.rideSlideRightAnim, sliding.useSlideWithBlend);
        for (FollowObject& limb : followObjects) limb.UpdateFollow(slide);
    }
    // Slide and tilt pose the same clip player, so the tilt waits until PoseSide has set slideSide
    // back to 0.
    if (slideSide != 0 || !Has(tilting.rideTiltLeftAnim) || !Has(tilting.rideTiltRightAnim)) return;
    CalculateRideTiltFactor();
    if (!IsJumpClipPlaying())
        PoseSide(tiltSide, rideTiltFactor, tilting.rideTiltLeftAnim, tilting.rideTiltRightAnim, false);
}

void PlayerAnimController::TurnSlideNode() const {
    // A factor of 0.5 with an angle of 30 rolls the node to -15 degrees.
    const Quaternion goal = Quaternion::Euler(0, 0, -sliding.slideFactorRotTransAngle * rideSlideFactor);
    sliding.slideFactorRotTrans->SetLocalRotation(
        Slerp(sliding.slideFactorRotTrans->LocalRotation(), goal, DeltaTime() * 8));
}

/// While a side is shown the clip player stands still and is posed by hand; whoever lets it run again ends that.
void PlayerAnimController::PoseSide(int& side, float factor, const std::string& left, const std::string& right,
                                    bool blends) {
    // Has to come first: it may fade to another loop and so enable the clip player, which the test
    // below notices and then sets up the pose again.
    const std::string loop = RideLoopAnim();
    const int now = factor > Upright ? 1 : factor < -Upright ? -1 : 0;
    if (now != 0) {
        const std::string& over = now > 0 ? right : left;
        if (std::exchange(side, now) != now || playerAnim->IsEnabled()) {
            playerAnim->Play(loop);
            playerAnim->Blend(over);
            playerAnim->SetEnabled(false);
        }
        return LayOver(loop, over, std::abs(factor));
    }
    // Runs once when a lean ends. The weights of both sides are cleared, or the lean would remain
    // mixed into the loop.
    if (std::exchange(side, 0) != 0) {
        playerAnim->SetEnabled(true);
        playerAnim->State(left)->SetWeight(0);
        playerAnim->State(right)->SetWeight(0);
        blends ? playerAnim->Blend(loop) : playerAnim->CrossFade(loop);
    }
    if (ClipState* riding = playerAnim->State(loop)) riding->SetWeight(1);
}

void PlayerAnimController::LayOver(const std::string& loop, const std::string& over, float weight) const {
    if (ClipState* riding = playerAnim->State(loop); riding && riding->Length() > 0) {
        riding->SetWeight(1 - weight);
        // The disabled player no longer moves time on, so the loop is advanced here and wrapped:
        // 1.19 plus 0.02 in a clip of 1.2 s gives 0.01.
        riding->SetTime(Repeat(riding->Time() + DeltaTime() * riding->speed, riding->Length()));
    }
    ClipState* leaning = playerAnim->State(over);
    leaning->SetWeight(weight);
    // The weight also picks the moment in the clip, so half a lean shows its middle pose at half
    // strength.
    leaning->SetNormalizedTime(weight);
    playerAnim->Sample();
}

// Limbs and nodes

void PlayerAnimController::InitFollowObjects() {
    for (FollowObject& limb : followObjects) limb.Init();
}

void PlayerAnimController::FollowObject::Init() {
    // Keeps the rest pose once, before the limb has been moved; a second call would take a bent
    // pose for it. Until this succeeds, UpdateFollow does nothing.
    if (isInited || !follower || (!onlyWhenZero && !(rightTargetTrans && leftTargetTrans))) return;
    followerDefLocPos = follower->LocalPosition();
    followerDefLocRot = follower->LocalRotation();
    isInited = true;
}

void PlayerAnimController::FollowObject::UpdateFollow(float rightFactor) {
    if (!isInited || !follower) return;
    const bool isAtRest = std::abs(rightFactor) <= Upright;
    if (onlyWhenZero) {
        if (isAtRest) EaseToRest();
    } else if (!isAtRest) {
        const bool isRight = rightFactor > 0;
        const SceneObject* target = isRight ? rightTargetTrans : leftTargetTrans;
        if (target) GoToward(*target, (isRight ? rightTargetCurve : leftTargetCurve).Evaluate(std::abs(rightFactor)));
    } else if (isFollowing) {
        follower->SetLocalPose(followerDefLocPos, followerDefLocRot);
    }
    isFollowing = !isAtRest;
}

void PlayerAnimController::FollowObject::GoToward(const SceneObject& target, float share) const {
    // Starts from the rest pose, not the present one, so the share doesn't add up over frames.
    // Local poses are mixed, so limb and target need the same parent space.
    follower->SetLocalPose(Lerp(followerDefLocPos, target.LocalPosition(), share),
                           Blend(followerDefLocRot, target.LocalRotation(), share));
}

void PlayerAnimController::FollowObject::EaseToRest() const {
    const bool isAway = Distance(follower->LocalPosition(), followerDefLocPos) > 0.001f;
    // Within 0.001 of its place the limb takes the rest pose whole, which ends an approach that
    // would otherwise only get nearer.
    const float share = isAway ? Clock::SmoothFrameTime() * onlyWhenZeroSpeed : 1;
    follower->SetLocalPose(Lerp(follower->LocalPosition(), followerDefLocPos, share),
                           Blend(follower->LocalRotation(), followerDefLocRot, share));
}

/// To (-180, 180].
static float Signed(float angle) {
    return angle > 180 ? angle - 360 : angle;
}

void PlayerAnimController::AdditionalRotateTransformParams::RotateToDirection(const SceneObject* parent,
                                                                              const SceneObject* moverTrans) {
    if (!transform || !parent) return;
    const float step = Clock::SmoothFrameTime() * rotateSpeed;
    const Quaternion offset = Quaternion::Euler(rotationOffset);
    if (copyMoverRotation) {
        if (!moverTrans) return;
        const Vector3 angles = moverTrans->LocalAngles();
        // Angles are made signed before scaling: 350 times 0.5 would be 175, but -10 times 0.5 is
        // the wanted -5.
        const Vector3 copied = Vector3(Signed(angles.x), Signed(angles.y), Signed(angles.z)) * moverRotationMultiplier;
        transform->SetLocalRotation(TurnToward(transform->LocalRotation(), Quaternion::Euler(copied) * offset, step));
        return;
    }
    const Vector3 now = parent->Position();
    if (!lastPos) lastPos = now;
    const Vector3 way = now - *lastPos;
    // Also catches the first call, where way is zero and gives no direction to look in.
    if (way.Length() < 0.05f) return;  // slow movement adds up
    lastPos = now;
    const Quaternion goal = Quaternion::Look(inverseDirection ? -way : way, parent->Up()) * offset;
    transform->SetRotation(TurnToward(transform->Rotation(), goal, step));
}
