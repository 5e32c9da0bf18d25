/*
 * Follows the player with a smoothed camera once the start screens are gone. OnStart launches
 * TakeOver, which keeps this component off, lets CameraMove start and then disables it, waits for
 * the logo and the prompts, and loads the start phase. From then on each late update reads the
 * phase from the disabled CameraMove, takes over that phase's offset, adds the drag, and moves and
 * aims the object.
 */
#include "game/vehicles/cameras/CameraMoveSimple.h"

#include "engine/input/Input.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/characters/ragdoll/RagdollSimpleController.h"
#include "game/core/flow/GameManager.h"
#include "game/core/ui/BoardManager.h"
#include "game/core/ui/StartLogoController.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/cameras/PlayerInSight.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void CameraMoveSimple::OnStart() {
    StartRoutine(TakeOver());
}

static bool IsPromptShown() {
    const auto* boards = BoardManager::Instance();
    return boards && (boards->CurrentBoardIs(BoardManager::Board::offlineEarnings) ||
                      boards->CurrentBoardIs(BoardManager::Board::rateMe));
}

Routine CameraMoveSimple::TakeOver() {
    SetEnabled(false);
    cam = Below<Camera>();
    legacyCameraMove = Get<CameraMove>();
    // Smoothing starts from where the object stands, so there is no jump when following begins.
    currentCameraPosition = Position();
    currentCameraDelta = awakeParameters.cameraDelta;
    co_await NextFrame();
    legacyCameraMove->SetEnabled(false);  // it has started, so it knows its phase
    while (StartLogoController::IsShowed) co_await NextFrame();
    co_await RealSeconds(0.2);
    co_await NextFrame();
    while (IsPromptShown()) co_await NextFrame();
    co_await RealSeconds(0.2);
    Initialize();
    // Forced, because currentCameraState is start from the beginning: without it UpdateState would
    // return early and the start offset would not be loaded.
    UpdateState(CameraMove::State::start, true);
    SetEnabled(true);
}

void CameraMoveSimple::Initialize() {
    InitTargetTrans();
    childTrans = Host()->Child(0);
    CentreCamera();
}

void CameraMoveSimple::CentreCamera() {
    // The offset is held by this object's own position, so a local pose left on the child would
    // add to it.
    if (childTrans) childTrans->SetLocalPose({}, {});
}

// Without a vehicle targetTrans stays null and OnLateUpdate tries again in the next frame.
// Otherwise the first piece that can trigger the win is preferred, then the ragdoll's main body,
// then the vehicle itself.
void CameraMoveSimple::InitTargetTrans() {
    const RearWheelDrive* vehicle = CurrentVehicle();
    if (!vehicle) return;
    const auto pieces = vehicle->AllBelow<RagdollSimpleController>();
    const auto winner = std::ranges::find_if(pieces, &RagdollSimpleController::canTriggerWin);
    if (winner != pieces.end())
        targetTrans = (*winner)->mainRigid->Host();
    else if (vehicle->ragdollController)
        targetTrans = vehicle->ragdollController->ragdollMainRigid->Host();
    else
        targetTrans = vehicle->Host();
}

const CameraMoveSimple::StateParaameters* CameraMoveSimple::ParametersOf(CameraMove::State state) const {
    switch (state) {
        case CameraMove::State::start:
            return &startParameters;
        case CameraMove::State::downhill:
            return &downhillParameters;
        case CameraMove::State::jump:
            return &jumpParameters;
        case CameraMove::State::flying:
            return &flyingParameters;
        case CameraMove::State::landing:
            return &landingParameters;
        case CameraMove::State::finish:
            return &finishParameters;
        case CameraMove::State::closeToTarget:
            return &closeToTargetParameters;
        default:
            // beforeJump, startLiveOps and afterClick end here; UpdateState then keeps the
            // previous offset and speed.
            return nullptr;
    }
}

void CameraMoveSimple::UpdateState(CameraMove::State state, bool force) {
    if (state == currentCameraState && !force) return;
    currentCameraState = state;
    if (const StateParaameters* parameters = ParametersOf(state)) {
        currentCameraDelta = parameters->cameraDelta;
        positionLerpSpeed = parameters->positionLerpSpeed;
    }
    CentreCamera();
}

void CameraMoveSimple::OnLateUpdate() {
    if (!targetTrans) return InitTargetTrans();
    UpdateState(legacyCameraMove->cameraState, false);
    Drag();
    const float frameTime = Clock::FrameTime();
    // Following has two stages: SmoothDamp moves an inner point that knows nothing of the drag,
    // then the object eases towards that point plus the drag. At the default speed of 4, a 0.02 s
    // frame closes 8% of the second gap.
    currentCameraPosition = SmoothDamp(currentCameraPosition, targetTrans->Position() + currentCameraDelta,
                                       currentVelocityRef, currentCameraMoveSmoothTime, frameTime);
    SetPosition(Lerp(Position(), currentCameraPosition + currentInputRotateAdd, positionLerpSpeed * frameTime));
    // Aimed after the move; done earlier, it would point from the last frame's position.
    Host()->LookAt(targetTrans->Position());
    if (cam) Host()->GetOrAdd<PlayerInSight>()->Look(*cam, *targetTrans, currentCameraState);
}

/// After the take-off the player may look around; the camera stays where it was dragged.
void CameraMoveSimple::Drag() {
    const RearWheelDrive* vehicle = CurrentVehicle();
    if (!GameManager::inGameplay || !vehicle || !vehicle->afterJump) return;
    if (CameraMove::IsCovered()) return;
    const PrimaryPointer pointer = Input::Pointer();
    // Before the first pass lastMousePos holds no real touch, so a finger already held would be
    // measured from a point it never touched.
    if (pointer.down || fixFitstTouch) {
        fixFitstTouch = false;
        lastMousePos = pointer.position;
    }
    if (!pointer.held) return;
    const Vector2 way = (pointer.position - lastMousePos) * rotateInputSpeed;
    // Both axes are metres in the world: from 0 and at the default speed of 1, a drag of 8 pixels
    // to the right stops at the limit of 5.
    inputRotateAdd.x = Clamp(inputRotateAdd.x + way.x, rotateMinMaxX.x, rotateMinMaxX.y);
    inputRotateAdd.y = Clamp(inputRotateAdd.y - way.y, rotateMinMaxY.x, rotateMinMaxY.y);
    lastMousePos = pointer.position;
    // Easing runs only while the finger is held, so after release the part applied so far remains.
    currentInputRotateAdd = Lerp(currentInputRotateAdd, inputRotateAdd, 4 * Clock::FrameTime());
}

DESCRIBE(CameraMoveSimple::StateParaameters) {
    FIELDS(cameraDelta, cameraMoveSmoothTime, positionLerpSpeed);
}
// The positionLerpSpeed set here lasts only until TakeOver forces the start phase, which puts that
// phase's own value in its place.
DESCRIBE(CameraMoveSimple, Component) {
    FIELDS(awakeParameters, startParameters, downhillParameters, jumpParameters, flyingParameters, landingParameters,
           finishParameters, closeToTargetParameters, currentCameraMoveSmoothTime, positionLerpSpeed, rotateInputSpeed,
           rotateMinMaxX, rotateMinMaxY);
}
