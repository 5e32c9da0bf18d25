/*
 * Turns a touch of the goal into a hit, a burst and perhaps a win. Trigger and contact callbacks
 * filter who came, by edition, and pass a body to HitTarget. That hides the goal, releases the
 * pieces, starts drawing the vehicle to its resting spot if there is one, and calls Win when the
 * vehicle accepts the win and the player is first. The flag hitted closes the goal after one hit
 * unless allowMultipleHits is set.
 */
#include "game/level/goals/SceneTarget.h"
#include "game/core/edition/ProjectTypeHelper.h"

#include "engine/physics/Contact.h"
#include "game/characters/ragdoll/RagdollSimpleController.h"
#include "game/characters/ragdoll/RagdollSoundController.h"
#include "game/characters/runner_race/CorvalloManager.h"
#include "game/core/flow/GameManager.h"
#include "game/core/picture/QualityManager.h"
#include "game/economy/scoring/PointsAddScript.h"
#include "game/level/PlayerTests.h"
#include "game/level/goals/FinishBrick.h"
#include "game/racing/track_race/GameplayAnimController.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/cameras/CameraMove.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/hud/DistanceManager.h"

using namespace engine;

static constexpr float LastLap = 0.75f;  ///< share of the road from which the goal counts for rivals

namespace {

/// Where simple ragdolls race for the goal.
Body* WinningRagdoll(const Collider& other) {
    const auto* ragdoll = other.Above<RagdollSimpleController>();
    return ragdoll && ragdoll->canTriggerWin ? ragdoll->mainRigid : nullptr;
}

/// 1 = first; 0 = no place yet.
int RacePlace() {
    // A runner race without a current runner gives 0 and so no win, while a level without a track
    // race gives 1, so that a plain hit wins.
    if (ProjectTypeHelper::Is(ProjectTypeHelper::RunnerRace)) {
        auto* race = CorvalloManager::Instance();
        const ThirdPersonController* runner = race ? race->CurrentPlayerController() : nullptr;
        return runner ? runner->CurrentPlaceIndex() : 0;
    }
    return GameplayAnimController::IsInstanceNotNull() ? GameplayAnimController::Instance()->CurrentPlaceIndex() : 1;
}

void TurnCameraToFinish(bool lookAtTarget) {
    auto* camera = CameraMove::Instance();
    if (!camera) return;
    camera->updatePos = false;
    camera->SetState(CameraMove::State::finish);
    if (lookAtTarget) camera->lookAtTarget = true;
}

/// Elsewhere the vehicle aims the camera itself.
void ShowWin() {
    static constexpr EditionSet LooksAtPlayer = ProjectTypeHelper::RacingGroup | EditionSet{Edition30, Edition33};
    if (ProjectTypeHelper::Is({Edition13}))
        TurnCameraToFinish(false);
    else if (ProjectTypeHelper::Is(LooksAtPlayer))
        TurnCameraToFinish(true);
}

}  // namespace

void SceneTarget::OnStart() {
    // The helpers' children move over before Collect runs, so that they are gathered with the
    // other pieces.
    if (shatterParent)
        for (const SceneObject* helper : shatterHelperParents)
            if (helper)
                for (SceneObject* piece : helper->Children()) piece->SetParent(shatterParent);
    rend = Get<Renderer>();
    for (Collider* collider : GetAll<Collider>()) colls.emplace_back(collider);
    go = Host();
    if (shatterParent) {
        pieces.Collect(*shatterParent);
        // Pieces that are visible from the start must be held in place until the hit; hidden ones
        // are simply switched off.
        if (dontDisableShatterParent)
            pieces.SetLoose(false);
        else
            shatterParent->SetActive(false);
    }
    if (rend)
        rend->SetEnabled(true);
    else
        go->SetActive(true);
}

// Who comes

void SceneTarget::OnTriggerEnter(Collider& other) {
    if (ProjectTypeHelper::Is(ProjectTypeHelper::RunnerRace)) {
        auto* runner = other.Above<ThirdPersonController>();
        if (!runner) return;
        runner->OnAnimStop(true);
        // Rivals stop at the goal as well, but only the player's runner sets off the hit.
        if (!runner->opponentAI) HitTarget(runner->Get<Body>());
        return;
    }
    if (hitted || IgnoreBrickOrCamera(other)) return;
    if (!ProjectTypeHelper::Is({Edition09})) return TakeHitOf(other);
    // In this edition the trigger accepts nothing but a ragdoll that may win, whereas a contact
    // falls back to TakeHitOf.
    if (Body* winner = WinningRagdoll(other)) HitTarget(winner);
}

void SceneTarget::OnContactEnter(const Contact& contact) {
    if (hitted || IgnoreBrickOrCamera(*contact.other)) return;
    Body* winner = ProjectTypeHelper::Is({Edition09}) ? WinningRagdoll(*contact.other) : nullptr;
    if (winner)
        HitTarget(winner);
    else
        TakeHitOf(*contact.other);
}

// True means the touch is to be dropped. The pair is then ignored for each of the goal's
// colliders, so that the same object does not report again or push against them.
bool SceneTarget::IgnoreBrickOrCamera(Collider& other) {
    if (!FinishBrick::IsBrickOrCamera(*other.Host())) return false;
    for (Collider* own : colls)
        if (own) Collider::IgnorePair(&other, own);
    return true;
}

void SceneTarget::TakeHitOf(const Collider& other) {
    if (GameplayAnimController::IsInstanceNotNull()) {
        // The goal stands there as soon as the player begins the last lap; who follows still has it before him.
        auto* racer = other.Above<BaseAnimController>();
        // A rival at 0.6 of the road passes without being stopped, one at 0.8 is stopped; the
        // player is stopped at any point.
        if (racer && (racer->itsPlayer() || racer->CurrentNormalizedTime > LastLap)) racer->OnAnimStop(true);
    }
    // Parts of a ragdoll that are not recognised as the player's body still count through their
    // sound controller. If neither yields a body, there is no hit.
    Body* body = PlayerBodyOf(other);
    if (!body)
        if (const auto* part = other.Above<RagdollSoundController>()) body = part->Get<Body>();
    if (body) HitTarget(body);
}

// The hit

void SceneTarget::ForceHitTarget() {
    const RearWheelDrive* vehicle = CurrentVehicle();
    if (vehicle && vehicle->rigid) HitTarget(vehicle->rigid);
}

void SceneTarget::HitTarget(Body* hitRigid) {
    if (hitted) return;
    // Hide comes first because it sets hitted: whatever the later steps and event listeners set
    // off, a second call returns at once, unless several hits are allowed.
    Hide();
    Shatter();
    if (vehicleTargetPos) StartRoutine(VehicleTargetCor(), "VehicleTargetCor");
    if (RearWheelDrive* vehicle = CurrentVehicle(); vehicle && vehicle->SceneWin()) {
        // SceneWin has to agree before the place is even looked at. Those who come later get the
        // finish camera only if setFinishCamAlways is set, and no win events.
        if (RacePlace() == 1)
            Win(hitRigid ? hitRigid->Host() : nullptr);
        else if (setFinishCamAlways)
            TurnCameraToFinish(true);
    }
    // Done for every accepted hit, won or not.
    ClearUpVelocity(hitRigid);
}

void SceneTarget::Hide() {
    // With a renderer only the picture goes and the object stays active; without one the whole
    // object is switched off, unless that is forbidden.
    if (rend)
        rend->SetEnabled(false);
    else if (!dontDisableGameobject)
        Host()->SetActive(false);
    // With several hits allowed, the flag and the colliders stay as they are, so the next touch
    // counts again.
    if (allowMultipleHits) return;
    hitted = true;
    for (Collider* collider : colls)
        if (collider) collider->SetEnabled(false);
}

void SceneTarget::Shatter() const {
    if (!shatterParent || (disableShutterIfLQ && !QualityManager::HqEnabled())) return;
    // Taken out of its parent first, so that pieces that hang below the goal do not stay hidden
    // with it after Hide.
    shatterParent->SetParent(nullptr);
    shatterParent->SetActive(true);
    if (!ProjectTypeHelper::Is({Edition09})) pieces.SetLoose(true);
}

void SceneTarget::Win(SceneObject* winner) {
    if (auto* game = GameManager::Instance()) game->SetAttemptsPerLevel(0);
    // A hit without a body shows the points at the goal itself.
    if (auto* prize = Get<PointsAddScript>())  // whichever part of the player came first
        prize->AddPoints(winner ? winner->Position() : Position());
    // Set before the events, so listeners already find the run won. They are called in a fixed
    // order: the goal's own event, then, after camera and extra object, the static one, and
    // OnHitEvent at the end.
    GameManager::win = true;
    auto* counter = ProjectTypeHelper::Is({Edition25}) ? DistanceManager::Instance() : nullptr;
    if (counter) counter->SetDistance(100, -1);  // per cent: the run was booked a moment before
    sceneWinEvent.Raise(winner);
    ShowWin();
    if (objectToEnableAfterSceneWin) objectToEnableAfterSceneWin->SetActive(true);
    sceneWinEventStaticEvent.Raise(winner);
    OnHitEvent.Raise();
}

void SceneTarget::ClearUpVelocity(Body* rigid) const {
    // The factor works on each axis: the default of 0.5, 0, 0.5 turns a velocity of 4, -6, 20 into
    // 2, 0, 10.
    if (clampRigidVelocity && rigid) rigid->SetVelocity(rigid->Velocity() * clampVelocityFactor);
}

// The way to the resting spot

Routine SceneTarget::VehicleTargetCor() {
    // Held as a Ref because the vehicle may vanish while the routine waits; it is tested again
    // after each wait.
    const Ref<RearWheelDrive> vehicle = CurrentVehicle();
    // Only one routine may draw the vehicle at a time, which matters when several hits are
    // allowed.
    if (isVehicleTargetCor || !vehicle) co_return;
    isVehicleTargetCor = true;
    if (reparentVehicleAtStart) vehicle->Host()->SetParent(vehicleTargetPos);
    // Taken from the speed at the start, so the growth below has an end: from 5 it climbs to about
    // 12.5.
    const float topSpeed = vehicleTargetSpeed * 2.5f;
    while (vehicle && vehicleTargetPos) {
        const Vector3 spot = vehicleTargetPos->Position(), place = vehicle->rigid->Position();
        const Vector3 next = Lerp(place, spot, Clock::FrameTime() * vehicleTargetSpeed);
        if (vehicleTargetSpeed < topSpeed) vehicleTargetSpeed += Clock::StepTime();
        // The vehicle keeps its own height, so it can still fall or roll over ground while it is
        // drawn.
        vehicle->rigid->MoveTo({next.x, place.y, next.z});
        co_await EndOfFrame();
        if (!vehicle || !vehicleTargetPos) break;
        // The spot's height is put in for the vehicle's, so with an unmoved spot only the way
        // along the ground counts: 0.2 off in both x and z is about 0.28 and has arrived.
        if (Distance(Vector3(next.x, spot.y, next.z), vehicleTargetPos->Position()) < 0.35f) {
            EndVehicleTarget(*vehicle);
            co_return;
        }
    }
    // Reached only when the vehicle or the spot is gone; the flag is freed, but OnTargetEndEvent
    // stays silent.
    isVehicleTargetCor = false;
}

// Settles the vehicle by the chosen options before the event is raised, so listeners find it at
// rest in its final state and isVehicleTargetCor already cleared.
void SceneTarget::EndVehicleTarget(RearWheelDrive& vehicle) {
    if (reparentVehicleAtEnd) vehicle.Host()->SetParent(vehicleTargetPos);
    if (enableKinematicAtEnd) vehicle.rigid->kinematic = true;
    if (freezeRigidAtEnd) vehicle.rigid->frozen = Freeze::PositionX | Freeze::PositionZ;
    isVehicleTargetCor = false;
    OnTargetEndEvent.Raise();
}

DESCRIBE(SceneTarget, Component) {
    FIELDS(overrideEndPos, shatterParent, shatterHelperParents, dontDisableShatterParent, disableShutterIfLQ,
           dontDisableGameobject, allowMultipleHits, clampRigidVelocity, clampVelocityFactor,
           objectToEnableAfterSceneWin, OnHitEvent, setFinishCamAlways, vehicleTargetPos, vehicleTargetSpeed,
           reparentVehicleAtStart, reparentVehicleAtEnd, enableKinematicAtEnd, freezeRigidAtEnd, OnTargetEndEvent);
    OPERATIONS(ForceHitTarget);
}
