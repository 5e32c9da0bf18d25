// How the phases on the ground are framed: before the start, downhill and close to a target.
#include "game/vehicles/cameras/CameraMove.h"
#include "engine/input/Input.h"
#include "game/core/ui/BoardManager.h"
#include "game/core/ui/QuestionPopup.h"
#include "game/economy/offers/FortuneWheelPopup.h"
#include "game/economy/offers/MysteryBoxPanel.h"
#include "game/economy/result/ResultScreenLoopNotif.h"
#include "game/level/math_gates/MathMultiplierController.h"
#include "game/racing/track_race/GameplayAnimController.h"

using namespace engine;

// The drag is read first because the angles below add inputRotateAdd in the same frame. Edition00
// leaves before OffsetAtStart, so neither ZoomOut nor the custom start rotation reaches it. That
// custom rotation is absolute: it leaves out the player's heading and the drag.
void CameraMove::FrameStart() {
    TurnByDrag();
    if (ProjectTypeHelper::Is({Edition00})) {
        targetCamTransLocalPosition = additionalDeltaVectorLiveOps;
        currentRotationEuler = Lerp(currentRotationEuler, rotationEulerLiveOps, Clock::FrameTime());
        targetRotation = target->Rotation() * Quaternion::Euler(currentRotationEuler + inputRotateAdd);
        return;
    }
    OffsetAtStart();
    if (useCustomStartCameraRotation) {
        targetRotation = Quaternion::Euler(customStartCameraRotationEuler);
        return;
    }
    currentRotationEuler = RotationAtSpeed();
    const Vector3 angles = target->Angles();
    const Quaternion base = rotationZeroZ ? Quaternion::Euler(angles.x, angles.y, 0) : target->Rotation();
    targetRotation = base * Quaternion::Euler(Tilt() + inputRotateAdd);
}

// An edition in RigOffset only gets a goal for its offset, without ZoomOut. Others outside the
// racing group ease there with the frame time as share, so a 0.02 s frame closes 2% of the gap.
// The remaining racing ones need a GameplayAnimController; while there is none, nothing is moved
// here.
void CameraMove::OffsetAtStart() {
    const Vector3 offset = GetDeltaVector1();
    if (ProjectTypeHelper::Is(RigOffset)) {
        targetCamTransLocalPosition = offset;
    } else if (!ProjectTypeHelper::IsRacingGroup()) {
        EaseOffset(offset * ZoomOut, Clock::FrameTime());
    } else if (const auto* race = GameplayAnimController::Instance()) {
        const Vector3 place = race->GetPositionForCamera(offset * ZoomOut + customDeltaVector);
        camTrans->SetPosition(Lerp(camTrans->Position(), place, Clock::FrameTime()));
    }
}

bool CameraMove::CanTurnByDrag() const {
    using Board = BoardManager::Board;
    const auto* boards = BoardManager::Instance();
    return rotateOnInput && !BlockRotateInput && boards &&
           (boards->CurrentBoardIs(Board::playMenu) || boards->CurrentBoardIs(Board::liveOps_playMenu)) && !IsCovered();
}

bool CameraMove::IsCovered() {
    return QuestionPopup::IsShowed || MysteryBoxPanel::IsShowed || FortuneWheelPopup::IsShowed ||
           ResultScreenLoopNotif::IsShowed;
}

void CameraMove::TurnByDrag() {
    if (!CanTurnByDrag()) return;
    const PrimaryPointer pointer = Input::Pointer();
    // A press moves the reference point to the finger, so the first step is zero and the view
    // doesn't leap from where the last drag ended.
    if (pointer.down) lastMouseViewportPos = pointer.viewport;
    if (!pointer.held) return;
    const Vector2 turn = (pointer.viewport - lastMouseViewportPos) * rotateInputSpeed;
    // The limits are named after the drag's axis, not the rotation's: a sideways drag turns the
    // yaw in y, within rotateMinMaxX. With the default speed of 100, a tenth of the screen's width
    // adds 10 degrees.
    inputRotateAdd.y = Clamp(inputRotateAdd.y + turn.x, rotateMinMaxX.x, rotateMinMaxX.y);
    if (rotateOnInputUpDown) inputRotateAdd.x = Clamp(inputRotateAdd.x - turn.y, rotateMinMaxY.x, rotateMinMaxY.y);
    // Advancing the reference in each held frame discards what the clamp cut off, so a drag back
    // turns the view at once.
    lastMouseViewportPos = pointer.viewport;
}

void CameraMove::FrameDownhill() {
    const Vector3 offset = Lerp(deltaVector0, GetDeltaVector1(), SpeedShare());
    if (ProjectTypeHelper::Is(RigOffset))
        targetCamTransLocalPosition = offset;
    else
        camTrans->SetLocalPosition(offset);
    // The angles must be set before either aim, which makes its goal from currentRotationEuler.
    currentRotationEuler = RotationAtSpeed();
    MathMultiplierController::IsInstanceNotNull() ? AimInWorld() : AimAlongTarget();
}

void CameraMove::FrameAfterClick() {
    targetCamTransLocalPosition = GetDeltaVector1();
    currentRotationEuler = RotationAtSpeed();
    AimAlongTarget();
}

void CameraMove::FrameLiveOps() {
    targetCamTransLocalPosition = additionalDeltaVectorLiveOps;
    currentRotationEuler = Lerp(currentRotationEuler, rotationEulerLiveOps, Clock::FrameTime());
    AimFromTarget();
}

void CameraMove::FrameCloseToTarget() {
    static constexpr EditionSet KeepsView{Edition00, Edition01, Edition02, Edition03, Edition05, Edition07,
                                          Edition08, Edition09, Edition10, Edition13, Edition15, Edition16,
                                          Edition18, Edition19, Edition22, Edition26, Edition32};
    // This blends from the angles of the last frame, so the turn builds up over the frames; at a
    // share of 0 the angles stay as they are.
    currentRotationEuler = Lerp(currentRotationEuler, rotationEulerCloseToTarget, SpeedShare());
    if (ProjectTypeHelper::Is(KeepsView)) {
        targetCamTransLocalPosition = additionalDeltaVectorCloseToTarget;
    } else {
        currentTargetPosition = target->Position();
        // SetView writes both the goal and the phase's default field of view, so code that goes
        // back to the default gets 50 too.
        SetView(50);
    }
    AimInWorld();
}
