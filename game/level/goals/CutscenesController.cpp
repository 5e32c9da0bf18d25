/*
 * Runs the cutscene as one routine: it waits, swaps the gameplay camera for its own, prepares and
 * animates the figures, waits again and gives the view back. PlayCutscene keeps the routine's
 * handle, which IsPlaying reads and OnUpdate checks before it redraws the rope. Depending on the
 * flags, Initialize hangs a copy of the ragdoll from the spring or puts a copy of the vehicle's
 * figure at the anchor, and either way the player's own figures are hidden.
 */
#include "game/level/goals/CutscenesController.h"

#include "engine/animation/ClipPlayer.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/core/flow/GameManager.h"
#include "game/level/goals/CutscenesTarget.h"
#include "game/level/motion/LookAtTarget.h"
#include "game/services/bridge/RemoteValue.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/cameras/CameraMove.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

bool CutscenesController::IsAvailable() {
    // Without a director in the level the remote value is not asked for; when the value is not
    // set, cutscenes are on.
    return Ins && Utils::RemoteValue::GetParameter("GAME_CUTSCENES_ENABLED", true);
}

bool CutscenesController::IsAllowed() {
    return GameManager::win;
}

void CutscenesController::OnCreate() {
    Ins = this;
    ShowCamera(false);
    if (camera) lookAtTarget = camera->Get<LookAtTarget>();
    for (StatePlayer* figure : animationsToEnable)
        if (figure) figure->SetEnabled(false);
    if (useLine) lineRender = Get<Line>();
}

void CutscenesController::PlayCutscene() {
    play = StartRoutine(PlayCutsceneCoro(), "PlayCutsceneCoro");
}

Routine CutscenesController::PlayCutsceneCoro() {
    // The gameplay camera still shows during this wait, though IsPlaying already holds.
    co_await Seconds(delay);
    // Held across the second wait, so the camera that was turned off is the one turned on again.
    const Ref<Camera> gameplayCamera = CameraMove::Instance() ? CameraMove::Instance()->cam : nullptr;
    if (gameplayCamera) gameplayCamera->SetEnabled(false);
    Initialize();
    ShowCamera(true);
    for (StatePlayer* figure : animationsToEnable)
        if (figure) figure->SetEnabled(true);
    co_await Seconds(duration);
    if (!dontDisableCamera) ShowCamera(false);
    if (gameplayCamera) gameplayCamera->SetEnabled(true);
}

void CutscenesController::ShowCamera(bool on) const {
    if (camera) camera->Host()->SetActive(on);
}

void CutscenesController::Initialize() {
    if (useRagdoll && CutscenesTarget::Ins) HangRagdoll();
    const RagdollController* rider = RagdollController::Ins;
    if (lookAtCamera && lookAtTarget && rider && rider->ragdollMainRigid)
        lookAtTarget->customTarget = rider->ragdollMainRigid->Host();
    if (wavingAnimation) ShowWavingFigure();
}

/// Only the cutscene's own figures are seen.
static void HidePlayer() {
    if (const RagdollController* rider = RagdollController::Ins) {
        rider->Host()->SetActive(false);
        if (rider->ragdollObject) rider->ragdollObject->SetActive(false);
    }
    if (const RearWheelDrive* vehicle = CurrentVehicle(); vehicle && vehicle->happyEndingObject)
        vehicle->happyEndingObject->SetActive(false);
}

void CutscenesController::HangRagdoll() {
    // The copied object must have a CutscenesTarget on or below it, active or not, because the
    // pelvis and the anchor are taken from there.
    const Ref<CutscenesTarget> figure = Copy(CutscenesTarget::Ins->ragdoll)->Below<CutscenesTarget>(Inactive::Include);
    // The copy is placed before its bodies are released to physics.
    figure->pelvis->Host()->SetPosition(startRagdollPosition->Position());
    SceneObject* ragdoll = figure->ragdoll;
    const auto bodies = ragdoll->AllBelow<Body>();
    // Kinematic bodies do not react to forces, so this comes before the push below.
    for (Body* body : bodies) body->kinematic = false;
    ragdoll->SetParent(nullptr);
    ragdoll->SetActive(true);
    for (Body* body : bodies) body->AddForce(Vector3::Up);
    springJoint->connectedBody = figure->rigidAnchor;
    // A zero anchor attaches the spring at the origin of the joint's own object.
    springJoint->anchor = {};
    HidePlayer();
    // The rope now ends at the copy's anchor, whatever end the scene had set.
    endLine = figure->rigidAnchor->Host();
}

void CutscenesController::ShowWavingFigure() {
    const RearWheelDrive* vehicle = CurrentVehicle();
    if (!vehicle || !vehicle->happyEndingObject) return;
    // The copy is made and shown before HidePlayer switches off the original it came from.
    SceneObject* figure = Copy(vehicle->happyEndingObject, anchor);
    figure->SetActive(true);
    figure->SetLocalPosition({});
    figure->SetRotation(Quaternion::Look(Vector3::Back));
    if (auto* clips = figure->Below<ClipPlayer>()) clips->Queue("Anim");

    // A point two metres above the figure gives the gameplay camera something to follow, as its
    // usual target may be hidden when the view returns to it.
    SceneObject* cameraAnchor = SceneObject::Create("camera anchor", figure);
    cameraAnchor->SetPosition(figure->Position() + Vector3::Up * 2);
    if (auto* gameplayCamera = CameraMove::Instance()) gameplayCamera->target = cameraAnchor;
    // A target chosen in Initialize, the rider's main body, takes precedence over the waving
    // figure.
    if (lookAtTarget && !lookAtTarget->customTarget) lookAtTarget->customTarget = figure;
    HidePlayer();
}

void CutscenesController::OnUpdate() {
    // endLine may come from the scene or from HangRagdoll; until both ends exist the line keeps
    // its points.
    if (!play.IsRunning() || !lineRender || !startLine || !endLine) return;
    lineRender->points = {startLine->Position(), endLine->Position()};
}

DESCRIBE(CutscenesController, Component) {
    FIELDS(camera, dontDisableCamera, animationsToEnable, useRagdoll, springJoint, startRagdollPosition, duration,
           delay, useLine, startLine, endLine, lookAtCamera, wavingAnimation, anchor);
    OPERATIONS(PlayCutscene);
}
