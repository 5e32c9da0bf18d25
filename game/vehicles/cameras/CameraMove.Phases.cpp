// What each phase of a run sets: the view that the camera eases to, and how fast it and the rig follow.
#include "game/vehicles/cameras/CameraMove.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/GameManager.h"

using namespace engine;

// Turn takes a quarter of this times the frame time as its share: at 60 frames a second, about
// 0.13 of the remaining angle per frame.
static constexpr float FlightTurnSpeed = 32;

void CameraMove::SetState(State state) {
    // After a win only the finish can be entered, so a late jump or landing does not take its view
    // away.
    if (GameManager::win && state != State::finish) return;
    // Must be set before the phase is entered: SetRestingView and SetShake read it.
    cameraState = state;
    switch (state) {
        case State::start:
            return EnterStart();
        case State::downhill:
            return EnterDownhill();
        case State::beforeJump:
            SetView(90);
            return SetSpeeds(2, 1, 1);
        case State::jump:
            return EnterJump();
        case State::flying:
            return EnterFlying();
        case State::landing:
            return EnterLanding();
        case State::finish:
            return EnterFinish();
        case State::startLiveOps:
            SetView(90);
            return SetSpeeds(16, 2, 6);
        case State::closeToTarget:
            EndFovInput();
            SetView(60);
            SetSpeeds(4, 1, 1);
            return DropCustomTarget();
        case State::afterClick:
            // Other editions keep the view and speeds of the phase before.
            if (ProjectTypeHelper::Is({Edition00})) SetSpeeds(16, 4, 4);
    }
}

bool CameraMove::IsWide() {
    auto* roster = NewCarCounterManager::Instance();
    // Without a roster the vehicle counts as not wide.
    return roster && roster->ItsWideVehicle();
}

bool CameraMove::IsWideOrLiveOps() {
    return GameManager::liveOps || IsWide();
}

bool CameraMove::IsNarrowEdition16() {
    return ProjectTypeHelper::Is({Edition16}) && !IsWide();
}

// None of these is in degrees per second. They are multiplied by the frame time and give the share
// of the remaining way, so movement is quick at first and then slows.
void CameraMove::SetSpeeds(float turn, float view, float offset) {
    speed = turn;
    speedFieldOfViewChange = view;
    camLocalPosSpeed = offset;
}

void CameraMove::EndFovInput() {
    // Has to come before the phase sets its view, since stopping the input routine puts the
    // default view back.
    if (useFovOnInput) StopAndRevertFovInput();
}

void CameraMove::DropCustomTarget() {
    if (disableCustomTargetOnFinish) useCustomLookAtTarget = false;
}

/// At the start and at the finish.
void CameraMove::SetRestingView() {
    static constexpr EditionSet SeesFigures{Edition20, Edition21, Edition23, Edition25,
                                            Edition28, Edition29, Edition36};
    static constexpr EditionSet SeesFiguresFromAfar =
        ProjectTypeHelper::DeliveryGroup | EditionSet{Edition24, Edition27, Edition31};
    const bool isFinish = cameraState == State::finish;
    // These are defaults that some branches below replace, so they must come first.
    if (IsWideOrLiveOps() || ProjectTypeHelper::Is({Edition16}))
        SetSpeeds(16, 4, 4);
    else
        SetSpeeds(4, 1, 1);

    // The first match decides, so the order counts for an edition that is in several groups. One
    // that matches nothing keeps the view it had.
    if (ProjectTypeHelper::Is(ProjectTypeHelper::FlyingGroup | ProjectTypeHelper::PlaneGroup)) {
        SetView(110);
    } else if (ProjectTypeHelper::IsRacingGroup()) {
        SetView(isFinish ? 85 : 100);
    } else if (ProjectTypeHelper::Is({Edition00})) {
        SetView(isFinish ? 70 : 90);
        isFinish ? SetSpeeds(2, 0.5f, 4) : SetSpeeds(16, 2, 6);
    } else if (IsNarrowEdition16()) {
        SetView(55);
    } else if (ProjectTypeHelper::Is(SeesFigures)) {
        SetView(80);
    } else if (ProjectTypeHelper::Is(SeesFiguresFromAfar)) {
        SetView(15);
        speedFieldOfViewChange = 0.5f;
    }
}

void CameraMove::EnterStart() {
    SetRestingView();
    // From the next frame on, this routine decides the view during gameplay, in place of the
    // resting view.
    if (useFovOnInput) StartRoutine(SetFovOnInput(), "SetFovOnInput");
}

void CameraMove::EnterDownhill() {
    const bool isEdition16 = ProjectTypeHelper::Is({Edition16});
    if (ProjectTypeHelper::Is({Edition00}))
        SetSpeeds(8, 2, 1);
    else if (isEdition16)
        SetSpeeds(8 * 0.25f, 2, 1);
    else if (IsWideOrLiveOps())
        SetSpeeds(8, 2, 1);
    else
        SetSpeeds(4, 0.75f, 1);
    SetView(IsNarrowEdition16() ? 60 : 120);
}

/// The jump and the flight begin alike.
void CameraMove::LeaveGround() {
    EndFovInput();
    // UpdatePosMethod then follows with SmoothDamp. Nothing in the later phases here switches the
    // lerp on again.
    if (disableUseLerpOnJump) useLerpUpdatePosMethod = false;
}

void CameraMove::EnterJump() {
    LeaveGround();
    // Only the first take-off is kept. FollowFlightProgress measures the way to the level's end
    // from it, and a second jump would set that share back.
    if (!isJumpPos && target) {
        isJumpPos = true;
        jumpPos = target->Position();
    }
    if (setCameraSmoothTimeOnJump) cameraMoveSmoothTime = cameraMoveSmoothTimeOnJump;
    // These groups keep their view and turning speed; only the take-off place, the input and the
    // way of following have changed.
    if (ProjectTypeHelper::Is(ProjectTypeHelper::RagdollGroup | ProjectTypeHelper::RacingGroup)) return;

    currentTargetRotationIncrementDelta = 20;
    camLocalPosSpeed = 1;
    if (ProjectTypeHelper::Is({Edition04, Edition06})) {
        SetView(120);
        // SteerPitch eases from this angle, so the flight begins at the base pitch and not at one
        // left from before.
        flyingXAngle = flyingAndLandingTargetRotationEuler.x;
        flyingZAngle = 0;
    } else if (ProjectTypeHelper::Is({Edition30})) {
        SetView(120);
        camLocalPosSpeed = 2;
    } else {
        SetView(GameManager::liveOps ? 140 : IsNarrowEdition16() ? 50 : 100);
    }
    // Raises the turning speed gradually, so the camera does not swing round at the moment of
    // take-off.
    StartRoutine(AnimSpeed(FlightTurnSpeed), "AnimSpeed");
}

void CameraMove::EnterFlying() {
    static constexpr EditionSet SeesLess = ProjectTypeHelper::RacingGroup | EditionSet{Edition11, Edition17, Edition33};
    static constexpr EditionSet SeesMore{Edition00, Edition12, Edition14, Edition15,
                                         Edition18, Edition22, Edition26, Edition32};
    LeaveGround();
    if (ProjectTypeHelper::IsRagdollGroup()) return;

    if (ProjectTypeHelper::Is(SeesLess))
        SetView(90);
    else if (ProjectTypeHelper::Is(SeesMore))
        SetView(100);
    else
        SetView(IsNarrowEdition16() ? 70 : 140);
    // Widens slowly: from 100 to 140 the view gains about 16 degrees in the first second.
    speedFieldOfViewChange = 0.5f;
    // Gives the circle its full rate again, however much the jump has used up.
    currentTargetRotationIncrementDelta = 20;
    StartRoutine(AnimSpeed(FlightTurnSpeed), "AnimSpeed");
}

void CameraMove::EnterLanding() {
    EndFovInput();
    SetSpeeds(8, 1, 1);
    if (ProjectTypeHelper::IsPlaneGroup()) {
        // Changes the base angle that FrameFlight copies each frame, so it holds beyond this call.
        flyingAndLandingTargetRotationEuler.x = -60;
        SetView(60);
    } else if (ProjectTypeHelper::Is(ProjectTypeHelper::FlyingGroup | ProjectTypeHelper::RagdollGroup)) {
        SetView(95);
    } else if (ProjectTypeHelper::IsRacingGroup()) {
        SetView(45);
        // Replaces the speeds set above. An offset speed of 0.01 nearly holds the camera at its
        // place on the rig.
        SetSpeeds(4, 1, 0.01f);
    } else {
        SetView(60);
    }
    DropCustomTarget();
}

void CameraMove::EnterFinish() {
    // Still in the ground: the exit that would start the recovery is ignored from now on. A
    // running recovery is stopped first, so that two do not ease the same angle.
    if (triggerCount > 0) {
        StopRoutine("ResetTriggerRotate");
        StartRoutine(ResetTriggerRotate(), "ResetTriggerRotate");
    }
    // As the phase is already the finish, this only clears the flag and leaves the rotation alone.
    SetShake(false);
    EndFovInput();
    SetRestingView();
    DropCustomTarget();
}
