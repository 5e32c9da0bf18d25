/*
 * The run's start unlocks the slingshot. From then on each frame reads the pointer first and, once
 * it has pressed, turns the pull into a power from 0 to 1 that places the clip, the vehicle and
 * the aim. Shoot locks everything again, hands the power to the vehicle and leaves a routine that
 * keeps it ahead of the handle.
 */
#include "game/level/slingshot/RampSlingshotController.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/core/Clock.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/physics/Body.h"
#include "game/level/RunStart.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void RampSlingshotController::OnStart() {
    anim = Get<ClipPlayer>();
    AtRunStart(this, &RampSlingshotController::Enable);
}

void RampSlingshotController::OnUpdate() {
    if (!slingshotEnabled || !carOnSlingshot) return;
    ReadInput();
    if (pointerDown) StretchBand();
}

// Input

void RampSlingshotController::ReadInput() {
    const PrimaryPointer pointer = Input::Pointer();
    // Judged by the power of the frame before, since the band is stretched after the input is
    // read.
    const bool isFull = slingshotPercentagePower > 99;
    if (autoStretch) {
        if (isFull) Shoot();
    } else if (pointer.down && !pointerDown) {
        Press(pointer.position);
        if (autoAnimOnDown) StretchByItself(pointer.position);
    } else if (pointer.up && pointerDown) {
        // With aiming, letting go shoots at whatever power there is; without it, the band first
        // stretches to full by itself. pointerDown stays set meanwhile, which keeps StretchBand
        // running.
        enableAiming || isFull ? Shoot() : StretchByItself(pointer.position);
    }
}

void RampSlingshotController::Press(Vector2 finger) {
    pointerDown = true;
    mouseDownPos = finger;
    // The full pull is two thirds of the way from the finger to the lower edge: a press at 600
    // pixels needs 396. The least value of 1 keeps the later division sound.
    slingshotMaxPullDistance = std::max(0.66f * finger.y, 1.0f);
    mouseDownPosAnim1 = 0.075f * Device::facts.screenSize.y;
    carPos0 = carPos1 = carOnSlingshot->Position();
    carPos1.z -= deltaMove;
}

void RampSlingshotController::StretchByItself(Vector2 finger) {
    autoStretch = true;
    autoStretchPosY = finger.y;
}

// The band

void RampSlingshotController::StretchBand() {
    mouseDownPosAnim = Lerp(mouseDownPosAnim, mouseDownPosAnim1, Clock::FrameTime() * 8);
    const Vector2 finger = Input::Pointer().position;
    float pull = mouseDownPosAnim + mouseDownPos.y, aim = 0;
    if (autoStretch) {
        autoStretchDelta += 3333 * Clock::FrameTime();
        // Goes on from the height where the finger let go, so the band doesn't jump, and adds 3333
        // pixels a second.
        pull += autoStretchDelta - autoStretchPosY;
    } else {
        pull -= finger.y;
        if (enableAiming)
            aim = Clamp((mouseDownPos.x - finger.x) * aimingMultiplier, -slingshotMaxAimAngle, slingshotMaxAimAngle);
    }
    const float power = Clamp01(pull / slingshotMaxPullDistance);
    slingshotPercentagePower = RoundToInt(power * 100);
    anim->Play();
    // The clip is set to the pose that fits the pull: a power of 0.4 shows it at 40 percent.
    if (ClipState* clip = anim->State(pullAnimName)) clip->SetNormalizedTime(power);
    carOnSlingshot->SetPosition(Lerp(carPos0, carPos1, power));
    if (enableAiming && aimingParent) aimingParent->SetAngles({0, aim, 0});
}

// The shot

std::string RampSlingshotController::ReleaseClip() const {
    const int power = slingshotPercentagePower;
    // Rounds up to the next quarter: 25 gives "25", 26 gives "50" and 76 gives "100".
    return releaseAnimName + (power < 26 ? "25" : power <= 50 ? "50" : power <= 75 ? "75" : "100");
}

void RampSlingshotController::Shoot() {
    const std::string clip = ReleaseClip();
    if (ClipState* release = anim->State(clip)) release->speed = 0.333f;
    anim->Play(clip);
    slingshotEnabled = pointerDown = false;
    carOnSlingshot->SlingshotShoot(slingshotPercentagePower);
    // The gap to the handle at the moment of the shot is what the routine defends.
    StartRoutine(FixCarPosCor(carOnSlingshot->rigid->Position().z - slingshotHandleTrans->Position().z));
    SetEnabled(false);
}

/// Keeps the vehicle before the handle, which may be faster at first.
Routine RampSlingshotController::FixCarPosCor(float targetDeltaZ) {
    const double end = Clock::Time() + 2;
    for (bool isOver = false; !isOver; co_await NextFrame()) {
        isOver = Clock::Time() >= end;
        Body& vehicle = *carOnSlingshot->rigid;
        Vector3 place = vehicle.Position();
        const float least = slingshotHandleTrans->Position().z + targetDeltaZ;
        if (place.z >= least) continue;
        // Catches up 5 metres a frame, and the last pass sets the exact limit. With the handle at
        // 10 and a gap of 2, a vehicle at 9 goes to 14, or to 12 at the end.
        place.z = isOver ? least : place.z + 5;
        vehicle.SetPosition(place);
    }
}

DESCRIBE(RampSlingshotController, Component) {
    FIELDS(enableAiming, aimingParent, slingshotMaxAimAngle, aimingMultiplier, slingshotHandleTrans, carOnSlingshot,
           deltaMove, pullAnimName, releaseAnimName, autoAnimOnDown);
}
