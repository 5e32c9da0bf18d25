/*
 * Turns finger input into a sideways target, moves the vehicle towards it and turns its nose. Each
 * update reads the input, sets the target, follows it, measures speeds, turns, remembers the
 * positions and reports the result to listeners. The order matters, because several steps compare
 * with the values remembered in the frame before. Updates run only between the start of a run and
 * its end or a jump. A band change runs beside them as a routine and alters the range and speed
 * they use.
 */
#include "game/racing/steering/TransformMoveOnInput.h"

#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/ui/UiInput.h"
#include "game/level/RunStart.h"
#include "game/racing/track_race/GameplayAnimController.h"
#include "game/racing/track_race/ReviveController.h"
#include "game/vehicles/ShareOf.h"
#include "game/vehicles/triggers/JumpTrigger.h"

using namespace engine;

// The routine's name, by which a newer change or SetBand stops the one that runs.
static constexpr const char* BandChange = "LerpByTargetDistance";

void TransformMoveOnInput::OnCreate() {
    ReviveController::RevivePlayerMaxX = moveRangeMinMax;
    AtRunStart(this, &TransformMoveOnInput::GameplayStart);
    AtRunEnd(this, &TransformMoveOnInput::Stop);
    JumpTrigger::OnJumpEvent.Subscribe(this, &TransformMoveOnInput::Stop);
    BaseAnimController::OnGameplayEndPositionReadyStaticEvent.Subscribe(this, &TransformMoveOnInput::Stop);
}

void TransformMoveOnInput::OnStart() {
    OnInitEvent.Raise(this);
    Stop();
}

void TransformMoveOnInput::OnDestroy() {
    CanMove = false;
}

void TransformMoveOnInput::GameplayStart() {
    if (const auto* race = GameplayAnimController::Instance()) {
        const float factor = race->GetSteeringFactor();
        // This scales the settings themselves, not copies of them.
        for (float* speed : {&moveSpeed, &moveSpeedViewport, &rotateSpeed, &rotateRestoreSpeed}) *speed *= factor;
    }
    // Without this the first frame would count all movement since the last remembered position as
    // its own.
    Remember();
    isEnabled = true;
    SetEnabled(true);
    // A finger that is down already sends no new press, so the drag begins here, wherever the
    // finger lies.
    if (Input::Pointer().held) InputDown(true);
}

void TransformMoveOnInput::Stop() {
    isEnabled = false;
    SetEnabled(false);
}

void TransformMoveOnInput::OnUpdate() {
    if (!ReadInput()) return;
    if (isMoveAvailable()) {
        SetTarget();
        Follow();
    }
    // Measured after the move but before Remember replaces the old positions. Follow therefore
    // works with the speed of the frame before.
    MeasureSpeeds();
    if (isRotateAvailable()) Turn();
    Remember();
    Tell();
}

// Input

bool TransformMoveOnInput::IsPointerOverUiElement() {
    return UiInput::Current() && UiInput::IsPointerOver();
}

Vector2 TransformMoveOnInput::MousePos() {
    return Input::Pointer().position;
}

Vector2 TransformMoveOnInput::MouseViewportPos() const {
    const Vector2 share = MousePos() / Device::facts.screenSize;
    float x = Clamp01(share.x);
    // With 0.7 the used part runs from 0.15 to 0.85 of the width, so a finger at 0.325 counts as
    // 0.25.
    if (useViewportPercentage < 0.999f)
        x = InverseLerp(0.5f - useViewportPercentage / 2, 0.5f + useViewportPercentage / 2, x);
    return {x, Clamp01(share.y)};
}

void TransformMoveOnInput::InputDown(bool ignoreCheckPointerDown) {
    if (wasInputDown || (!ignoreCheckPointerDown && IsPointerOverUiElement())) return;
    wasInputDown = true;
    lastMousePosX = MousePos().x;
}

/// False while a finger is down that doesn't steer: nothing moves then, from its press on.
bool TransformMoveOnInput::ReadInput() {
    const PrimaryPointer pointer = Input::Pointer();
    // Inside an area presses and releases are passed over, so the drag that SetInCustomArea began
    // lasts without a finger.
    if (!customArea) {
        if (pointer.up) InputUp();
        // With no finger down the update still runs, so the vehicle glides on to its last target
        // and its nose comes back.
        if (!pointer.held) return true;
        if (pointer.down) InputDown(false);
    }
    constexpr float ScreenTop = 0.9f;  // where the buttons are
    if (!wasInputDown || (useViewport && !customArea && MouseViewportPos().y > ScreenTop)) return false;
    // Scaled to a screen 1080 wide, so a drag has the same effect on all resolutions: 54 pixels on
    // a width of 540 count as 108.
    currentMouseFixedDeltaX = (MousePos().x - lastMousePosX) * 1080 / Device::facts.screenSize.x;
    return true;
}

void TransformMoveOnInput::SetTarget() {
    // In an area the target is worked out again even without a finger, so it stays within a range
    // that is getting narrower.
    if (!Input::Pointer().held && !customArea) return;
    if (useViewport) {
        // With a range of 5, a finger at 0.25 of the used width aims at -2.5 metres.
        moveTarget = LerpFree(-moveRangeMinMax, moveRangeMinMax, MouseViewportPos().x);
    } else {
        const float way =
            DeltaTime() * currentMouseFixedDeltaX * GetMoveMultiplier() * 0.4f * globalMoveSpeedMultiplier;
        // A drag shifts the target bit by bit. With the default curve it has no effect up to 5
        // m/s, where the move multiplier is 0.
        moveTarget = Clamp(moveTarget + way, -moveRangeMinMax, moveRangeMinMax);
    }
}

// Movement

void TransformMoveOnInput::Follow() {
    const float x = Host()->LocalPosition().x;
    // Cleared first, so that Turn sees no movement when the vehicle is within 5 mm of its target
    // and the method returns early.
    positionFixedDelta = 0;
    if (canRotate && !customArea && std::fabs(x - moveTarget) <= 0.005f) return;
    const float next = NextPosition(x);
    Host()->SetLocalPosition({next, 0, 0});
    positionFixedDelta = next - lastLocalPosition.x;
}

float TransformMoveOnInput::NextPosition(float x) const {
    const float rate = (useViewport ? moveSpeedViewport : moveSpeed) * externalMoveSpeedFactor * levelMoveSpeedFactor *
                       GetSpeedMultiplier();
    const float step = DeltaTime() * rate * globalMoveSpeedMultiplier;
    if (useMoveTowards) return MoveToward(x, moveTarget, step * moveTowardsSpeedFactor);
    // The step is a share of the remaining way, so the glide slows down near the target. A rate of
    // 5 over 0.02 seconds covers a tenth of it; a power of 2 makes that a hundredth.
    return Lerp(x, moveTarget, std::fabs(movePowFactor - 1) > 0.01f ? std::pow(step, movePowFactor) : step);
}

void TransformMoveOnInput::MeasureSpeeds() {
    lastSpeed = ShareOf(Distance(Position(), lastPosition), DeltaTime(), lastSpeed);
    lastLocalSpeed = ShareOf(Distance(Host()->LocalPosition(), lastLocalPosition), DeltaTime(), lastLocalSpeed);
}

/// The nose follows the movement and comes back by itself.
void TransformMoveOnInput::Turn() {
    const float time = DeltaTime(), multiplier = GetSpeedMultiplier() * globalRotSpeedMultiplier;
    if (std::fabs(positionFixedDelta) > 0.01f) {
        // Moving 0.02 metres in a frame of 0.02 seconds, with a factor of 5 and a multiplier of 1,
        // adds 0.72 degrees. Moves of up to a centimetre add nothing.
        const float turn = time * positionFixedDelta * 360 * rotateFactor * GetRotMultiplier();
        rotateTarget = Clamp(rotateTarget + turn, -rotateRangeMinMin, rotateRangeMinMin);
    }
    // Runs in every turning frame, also during a move, so the nose settles where the added turn
    // and this pull balance.
    rotateTarget = Lerp(rotateTarget, 0, time * rotateRestoreSpeed * multiplier);

    const Quaternion rotation = Host()->LocalRotation();
    const Vector3 angles = rotation.Angles();
    const float roll = useAxisZ ? rotateTarget * multiplierAxisZ : angles.z;
    // Tiny differences are left alone, so the rotation isn't written again in every frame.
    if (AngleBetween(rotation, Quaternion::Euler(angles.x, rotateTarget, roll)) > 0.05f)
        Host()->SetLocalRotation(
            Blend(rotation, Quaternion::Euler(0, rotateTarget, roll), time * rotateSpeed * multiplier));
}

void TransformMoveOnInput::Remember() {
    lastMousePosX = MousePos().x;
    lastPosition = Position();
    lastLocalPosition = Host()->LocalPosition();
}

void TransformMoveOnInput::Tell() const {
    // Remember has run by now, so the last local position is the present one. A target of 2.5
    // metres in a range of 5 is sent as 0.5. Where the vehicle may not rotate, the third value is
    // this frame's sideways movement in metres instead of a share.
    OnTargetAndCurrentAndRotateFactorsEvent.Raise(
        ShareOf(moveTarget, moveRangeMinMax, 0), ShareOf(lastLocalPosition.x, moveRangeMinMax, 0),
        canRotate ? ShareOf(rotateTarget, rotateRangeMinMin, 0) : positionFixedDelta);
}

// Areas

void TransformMoveOnInput::SetInCustomArea(bool on) {
    customArea = on;
    // Entering starts a drag even without a finger. On leaving, a finger still held keeps
    // steering; otherwise the drag ends.
    if (on)
        InputDown(true);
    else if (!Input::Pointer().held)
        InputUp();
}

void TransformMoveOnInput::SetBand(Band band) {
    // A change still running would overwrite the new band in the next frame.
    StopRoutine(BandChange);
    moveRangeMinMax = band.moveRangeMinMax;
    globalMoveSpeedMultiplier = band.speedMultiplier;
    SetInCustomArea(false);
}

void TransformMoveOnInput::ChangeBand(Band to, SceneObject* mover, float way, bool staysInArea) {
    StopRoutine(BandChange);
    StartRoutine(LerpByTargetDistance(to, mover, way, staysInArea), BandChange);
}

Routine TransformMoveOnInput::LerpByTargetDistance(Band to, Ref<SceneObject> mover, float way, bool staysInArea) {
    // Skips the loop for a tiny or zero distance, which also keeps the division by it from being
    // reached.
    const bool isAtOnce = way <= 0.001f;
    SetInCustomArea(true);
    // Read when the change begins, so one that replaces another goes on from the values reached so
    // far. From a range of 5 to one of 2 over 2 metres, it stands at 3.5 after 1 metre.
    const Band from = CurrentBand();
    const Vector3 start = mover->Position();
    for (float driven = 0; driven < way && !isAtOnce;) {
        moveRangeMinMax = Lerp(from.moveRangeMinMax, to.moveRangeMinMax, driven / way);
        globalMoveSpeedMultiplier = Lerp(from.speedMultiplier, to.speedMultiplier, driven / way);
        // The straight distance from the starting point, not the length of the path driven.
        driven = Distance(start, mover->Position());
        co_await EndOfFrame();
    }
    moveRangeMinMax = to.moveRangeMinMax;
    globalMoveSpeedMultiplier = to.speedMultiplier;
    // The area status lasts a few frames longer after a sudden change, so the target is fitted to
    // the new range and followed without a finger.
    const int framesToSettle = isAtOnce ? 3 : 1;
    for (int frame = 0; frame < framesToSettle; ++frame) co_await NextFrame();
    if (isAtOnce || !staysInArea) SetInCustomArea(false);
}

DESCRIBE(TransformMoveOnInput, Component) {
    FIELDS(useViewport, useViewportPercentage, moveRangeMinMax, moveSpeed, moveSpeedViewport, globalMoveSpeedMultiplier,
           movePowFactor, useMoveTowards, moveTowardsSpeedFactor, moveUseLocalSpeed, moveByVelocity,
           multipierByVelocity, multipierByVelocityMultiplier, canRotate, rotUseLocalSpeed, rotByVelocity, rotateFactor,
           rotateRangeMinMin, rotateSpeed, rotateRestoreSpeed, globalRotSpeedMultiplier, useAxisZ, multiplierAxisZ);
}
