/*
 * Turns offsets into world places and angles, measures how the racer and its vehicle move, and
 * uses the results to correct the speed in bends and to point the vehicle along its way.
 * Velocities come from comparing the poses of two frames. In OnLateUpdate the vehicle turns first,
 * bends then use the velocities of the frame before, and measuring comes last because it
 * overwrites the remembered pose that the turning reads.
 */
#include "engine/core/Clock.h"
#include "game/racing/track_race/GameplayAnimController.h"

using namespace engine;

static constexpr float MeasureShare = 0.75f;  ///< of a new measurement, whatever the frame time
static constexpr float SettleSpeed = 7;       ///< of the bank, and of everything in a jump

// Places

Vector3 BaseAnimController::AddLocalPosToTrans(const SceneObject& object, const Vector3& addLocalPos) const {
    // A clip that moves the object backwards needs a half turn about the up axis, so right flips
    // along with forward: (1, 2, 3) becomes (-1, 2, -3).
    const float ahead = forwardIsBack ? -1 : 1;
    return object.Position() + object.DirectionToWorld(addLocalPos * Vector3(ahead, 1, ahead));
}

Vector3 BaseAnimController::AddLocalRotToTrans(const SceneObject& object, const Vector3& addLocalRot) const {
    return (object.Rotation() * Quaternion::Euler(addLocalRot)).Angles();
}

Vector3 BaseAnimController::GetCurrentPlayerLocalPos() const {
    return playerObject ? playerObject->LocalPosition() * playerParent->LocalScale() : Vector3();
}

Vector3 BaseAnimController::GetCurrentPlayerPos(const Vector3& addLocalPos, bool forCamera) const {
    const auto* race = GameplayAnimController::Instance();
    // The camera's place is taken from the road at the racer's progress, with the vehicle's own
    // offset in its holder added. Without a race it falls back to the holder's axes.
    if (forCamera && race)
        return race->GetAnimationPosition(CurrentNormalizedTime, addLocalPos + GetCurrentPlayerLocalPos(), false, true);
    return GetCurrentPlayerPos() + playerParent->DirectionToWorld(addLocalPos);
}

Vector3 BaseAnimController::GetCurrentPlayerRot(const Vector3& addLocalRot) const {
    return AddLocalRotToTrans(Vehicle(), addLocalRot);
}

Vector3 BaseAnimController::GetCurrentGameplayPos(const Vector3& addLocalPos, bool forCamera) const {
    const auto* race = GameplayAnimController::Instance();
    if (forCamera && race) return race->GetAnimationPosition(CurrentNormalizedTime, addLocalPos, false, true);
    return AddLocalPosToTrans(*Host(), addLocalPos);
}

Vector3 BaseAnimController::GetCurrentGameplayRot(const Vector3& addLocalRot) const {
    return AddLocalRotToTrans(*Host(), addLocalRot);
}

Vector3 BaseAnimController::MiniMapPosition() const {
    const Vector3 place = Host()->LocalPosition();
    return {place.x, 0, place.z};
}

Vector3 BaseAnimController::ConvertCurrentPlayerPosToForce(const Vector3& vector) const {
    if (playerObject) return playerObject->DirectionToWorld(vector);
    // AddLocalPosToTrans adds the object's position, so taking it off again leaves the bare
    // direction.
    return AddLocalPosToTrans(*Host(), vector) - Position();
}

// Measuring

BaseAnimController::Pose BaseAnimController::PoseOf(const SceneObject& object) {
    return {object.Position(), object.LocalRotation()};
}

void BaseAnimController::RememberPoses() {
    if (playerObject) playerBefore = PoseOf(*playerObject);
    gameplayBefore = PoseOf(*Host());
}

void BaseAnimController::MeasurePitch() {
    const Vector3 forward = playerParent->Forward();
    const Vector3 level = Normalized(Vector3(forward.x, 0, forward.z));
    PlayerDownUpWorldAngle = SignedAngle(level, forward, playerParent->Right());
}

void BaseAnimController::MeasureVelocities() {
    if (playerObject)
        Measure(*playerObject, playerBefore, 1, {PlayerVelocity, PlayerLocalVelocity, PlayerAngularVelocity});
    Measure(*Host(), gameplayBefore, forwardIsBack ? -1 : 1,
            {GameplayVelocity, GameplayLocalVelocity, GameplayAngularVelocity});
}

void BaseAnimController::Measure(const SceneObject& object, Pose& before, float ahead, Motion motion) {
    // The lower bound keeps the divisions below finite when the frame time is zero.
    const float seconds = std::max(Clock::FrameTime(), 0.0001f);
    const Pose now = PoseOf(object);
    // Each frame closes three quarters of the gap: from 0 toward a steady 20 the value goes to 15,
    // then 18.75.
    const auto blend = [](Vector3& value, const Vector3& measured) { value += (measured - value) * MeasureShare; };
    const auto toLocal = [&](const Vector3& vector) {
        return object.DirectionToLocal(vector) * Vector3(ahead, 1, ahead);
    };

    blend(motion.velocity, (now.position - before.position) / seconds);
    // Starts from the velocity already smoothed above and smooths it again, so the local value
    // lags a little more.
    blend(motion.localVelocity, toLocal(motion.velocity));
    Vector3 axis;
    float degrees = 0;
    (now.localRotation * before.localRotation.Inverse()).ToAxisAngle(axis, degrees);
    // A turn of 2 degrees within 0.02 seconds counts as 100 degrees per second.
    blend(motion.angularVelocity, toLocal(axis * (degrees / seconds)));
    before = now;
}

// Bends

/// Toward the centre of a bend the way is shorter, so the clip has to play faster at the same speed.
float BaseAnimController::LateralTarget() const {
    const float turn = GameplayAngularVelocity.y * ToRadians;
    const float speed = GameplayVelocity.Length();
    // On a nearly straight road or at a standstill the radius would be huge or meaningless, so
    // nothing is corrected.
    if (std::abs(turn) <= 0.01f || speed <= 0.1f) return 1;
    const float radius = speed / std::abs(turn);
    // Positive when the vehicle is on the side that the road turns to, negative on the outer side.
    const float inward = playerObject->LocalPosition().x * Sign(turn);
    const float ownRadius = radius - inward * lateralCompFactor;
    // At speed 30 and 0.5 radians per second the radius is 60. Two metres inward with a factor of
    // 3.5 leave 53, so the clip plays about 1.13 times as fast.
    return ownRadius > 0.1f ? Clamp(radius / ownRadius, 0.5f, lateralCompMaxMultiplier) : 1;
}

void BaseAnimController::UpdateLateralSpeedCompensation() {
    const bool isCompensated = useLateralSpeedCompensation && playerObject && isPlayingAnim && !isInPitStopSpot;
    const float target = isCompensated ? LateralTarget() : 1;
    // An exponential approach doesn't quite arrive, so the last bit is snapped. Returning here
    // also leaves the change flag alone, which lets the speed settle.
    if (std::abs(target - LateralSpeedMultiplier) <= 0.001f) {
        LateralSpeedMultiplier = target;
        return;
    }
    float rate = (lateralCompUpLerpSpeed + lateralCompDownLerpSpeed) / 2;
    if (isCompensated) rate = target > LateralSpeedMultiplier ? lateralCompUpLerpSpeed : lateralCompDownLerpSpeed;
    LateralSpeedMultiplier += (target - LateralSpeedMultiplier) * ExpDecayFactor(rate);
    // The multiplier is part of the target speed, so ApproachTargetSpeed has to run again.
    isGameplaySpeedChanging = true;
}

// Turning the vehicle

void BaseAnimController::UpdatePlayerRotation() {
    if (!playerObject || !canRotateToDirection || IsDestroyed()) return;
    const auto straighten = [&](float speed) {
        playerObject->SetLocalRotation(
            Slerp(playerObject->LocalRotation(), Quaternion::Identity, ExpDecayFactor(speed)));
    };
    // In a jump the vehicle lines up with its holder instead of following its way.
    if (isInGameJumpActive) return straighten(SettleSpeed);

    // Measured against the pose of the last frame, so it has to be read before MeasureVelocities
    // replaces that pose.
    Vector3 way = playerObject->Position() - playerBefore.position;
    if (lockRotationX) way.y = 0;
    if (lockRotationY) way.x = 0;
    if (lockRotationZ) way.z = 0;
    if (way.Length() > tresholdPosToSetRot) {
        playerObject->SetRotation(
            Slerp(playerObject->Rotation(), RotationAlong(way), ExpDecayFactor(targetRotLerpSpeed)));
    } else {
        // Lets the stored lean fade while the vehicle hardly moves, so that the next turn doesn't
        // begin with an old one.
        currentSignedAngle -= currentSignedAngle * ExpDecayFactor(SettleSpeed);
        straighten(targetRotLerpSpeed);
    }
}

Quaternion BaseAnimController::RotationAlong(const Vector3& way) {
    const Vector3 up = playerParent->Up();
    const Vector3 facing = playerObject->Forward();
    // Both directions are laid flat first, so climbing or falling doesn't count as turning.
    const float off = SignedAngle({facing.x, 0, facing.z}, {way.x, 0, way.z}, Vector3::Up);
    if (rotateUseAxisZ) {
        // A way 25 degrees off counts as 10 with the default limit, which a multiplier of -1 turns
        // into a bank of -10 degrees once the smoothing has caught up.
        const float counted = Clamp(off, -rotateMaxAxisZ, rotateMaxAxisZ);
        currentSignedAngle += (counted - currentSignedAngle) * ExpDecayFactor(SettleSpeed);
        return Quaternion::Look(way, Quaternion::AxisAngle(way, rotateMultiplierAxisZ * currentSignedAngle) * up);
    }
    // Reached only without the lean, which has returned above. The limit is taken from the present
    // facing, so it bounds the target of each step and not the whole turn.
    if (clampInAxisY) {
        Vector3 direction = Quaternion::AxisAngle(up, Clamp(off, -rotateMaxAxisY, rotateMaxAxisY)) * facing;
        direction.y = way.y;
        return Quaternion::Look(direction, up);
    }
    return Quaternion::Look(way, up);
}
