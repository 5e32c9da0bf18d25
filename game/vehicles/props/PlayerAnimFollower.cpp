/*
 * Turns the vehicle's z into a share of the way between two markers and sets the clip's time from
 * it in each frame. OnCreate subscribes to the vehicle events, whose handlers pass them on to this
 * scene's wiring, and SelectedCar starts the clip and the updates. Each update first checks for
 * braking or a spent boost, then adjusts the shift, then places the clip, and switches itself off
 * once the share reaches 1.
 */
#include "game/vehicles/props/PlayerAnimFollower.h"

#include "game/core/ui/AnimatedObject.h"
#include "game/vehicles/ShareOf.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void PlayerAnimFollower::OnCreate() {
    if (!anim) anim = Get<ClipPlayer>();
    if (anim) {
        anim->playOnActivate = false;
        anim->Play(animName);
        anim->Stop(animName);
    }
    // Without a clip player and both markers there is no way to measure, so the component removes
    // itself before it subscribes to anything.
    if (!anim || !startPosZ || !endPosZ) {
        SetEnabled(false);
        Destroy(this);
        return;
    }
    VehicleEvents::OnParametersSetEvent.Subscribe(this, &PlayerAnimFollower::OnParametersSetEvent);
    VehicleEvents::OnCarJumpEvent.Subscribe(this, &PlayerAnimFollower::OnCarJumpEvent);
    VehicleEvents::OnFirstCollisionEvent.Subscribe(this, &PlayerAnimFollower::OnFirstCollisionEvent);
    VehicleEvents::OnStartGameEvent.Subscribe(this, &PlayerAnimFollower::OnStartVehicleEvent);
    VehicleEvents::OnDoEndGameEvent.Subscribe(this, &PlayerAnimFollower::OnStopVehicleEvent);
}

/// Off until there is a vehicle; a level chosen in the menu finds one.
void PlayerAnimFollower::OnStart() {
    SetEnabled(false);
    VehicleFollower::OnStart();
}

void PlayerAnimFollower::SelectedCar(const NewCarCounterManager::CarSettings& settings) {
    VehicleFollower::SelectedCar(settings);
    if (!anim->IsPlaying(animName)) anim->Play(animName);
    SetEnabled(true);
}

void PlayerAnimFollower::OnStartVehicleEvent() {
    for (AnimatedObject* tween : additionalAnims)
        if (tween) tween->Enable();
    OnAnimStartEvent.Raise();
    vehicleEvents.OnStartGame(false);
}

void PlayerAnimFollower::OnUpdate() {
    if (!rwd) return;
    const float z = rwd->Position().z;
    if (rwd->braking || rwd->boostTimeNormalized() <= 0) NoticeEnd(z);
    ShiftWithSpeed();
    MoveClip(z);
    // Must stay after NoticeEnd, which needs the z of the frame before to work out the last pace.
    lastVehicleZ = z;
    if (animFactor < 1) return;
    StopAdditionalAnims();
    OnAnimEndEvent.Raise();
    SetEnabled(false);
}

void PlayerAnimFollower::NoticeEnd(float z) {
    if (!useAnimAfterEnd) {
        StopAdditionalAnims();
        SetEnabled(false);
    } else if (!isAnimAfterEnd) {
        // Only the first call stores the pace: from z 10 to 10.5 it is 0.5 metres per frame, and
        // it stays so.
        isAnimAfterEnd = true;
        lastVehiclePosFactor = z - lastVehicleZ;
    }
}

void PlayerAnimFollower::ShiftWithSpeed() {
    if (isAnimAfterEnd) {
        // Comes on top of the vehicle's own z, so the clip goes on even when the vehicle stands
        // still.
        currentDelta += lastVehiclePosFactor;
        return;
    }
    if (!useDelta || !rwd->afterJump) return;
    const float speed = rwd->rigid->Velocity().Length();
    // Changes within 0.05 count as steady, and the initial -1 means there is no earlier speed to
    // compare. A drop from 20 to 19 adds 0.35 metres by default, up to deltaRange.
    if (lastVehicleSpeed > 0 && speed > lastVehicleSpeed + 0.05f)
        currentDelta = std::max(currentDelta - deltaDecreaseFactor, 0.0f);
    else if (lastVehicleSpeed > 0 && speed < lastVehicleSpeed - 0.05f)
        currentDelta = std::min(currentDelta + deltaIncreaseFactor, deltaRange);
    lastVehicleSpeed = speed;
}

void PlayerAnimFollower::MoveClip(float z) {
    const float start = startPosZ->Position().z, length = endPosZ->Position().z - start;
    const float way = z + currentDelta + constPosShiftDelta - start;
    animFactor = ShareOf(way, length, animFactor);
    // While the share is below the furthest one reached, animEndFactor is left alone and the clip
    // holds its place. minAnimFactor starts at the lowest float, so the first frame passes.
    if (preventToRevers && animFactor < minAnimFactor) {
        animFactor = minAnimFactor;
    } else {
        minAnimFactor = animFactor;
        animEndFactor = ShareOf(way + animPosShift.Evaluate(animFactor), length, animEndFactor);
    }
    if (ClipState* clip = anim->State(animName)) clip->SetNormalizedTime(animEndFactor);
}

void PlayerAnimFollower::StopAdditionalAnims() {
    for (AnimatedObject* tween : additionalAnims)
        if (tween) tween->Disable();
}

DESCRIBE(PlayerAnimFollower, Component) {
    FIELDS(anim, animName, startPosZ, endPosZ, preventToRevers, animPosShift, constPosShiftDelta, useDelta, deltaRange,
           deltaIncreaseFactor, deltaDecreaseFactor, useAnimAfterEnd, additionalAnims, OnAnimStartEvent, OnAnimEndEvent,
           vehicleEvents);
}
