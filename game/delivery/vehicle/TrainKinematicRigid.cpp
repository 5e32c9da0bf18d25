/*
 * Turns a unit that is struck into loose pieces. Until then the pieces are kinematic and move with
 * the unit. A trigger or contact goes through Touched to EnableRigid, which checks the conditions,
 * takes the unit out of its vehicle's control, frees the pieces and then disables this component,
 * so that later hits do nothing. The unit can also be hidden once it is out of sight or has fallen
 * too far.
 */
#include "game/delivery/vehicle/TrainKinematicRigid.h"

#include "engine/math/Random.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"
#include "engine/render/MeshRenderer.h"
#include "game/core/flow/GameManager.h"
#include "game/delivery/vehicle/RailcarController.h"
#include "game/delivery/vehicle/TrainCollisionListener.h"
#include "game/delivery/vehicle/TrainContainer.h"
#include "game/level/props/AffectOnKinematicRigids.h"
#include "game/vehicles/VehicleLayers.h"
#include "game/vehicles/hud/DisableToggles.h"

using namespace engine;

void TrainKinematicRigid::OnCreate() {
    myRailcar = Get<RailcarController>();
    // The body stands below the unit and is touched by itself.
    if (myRailcar && myRailcar->chassis.railwayMeshTransform)
        myRailcar->chassis.railwayMeshTransform->GetOrAdd<TrainCollisionListener>();
}

void TrainKinematicRigid::OnStart() {
    const std::vector<Body*> pieces = AllBelow<Body>();
    const std::vector<Collider*> shapes = AllBelow<Collider>();
    rigids.assign(pieces.begin(), pieces.end());
    colls.assign(shapes.begin(), shapes.end());
    // Forces don't move a kinematic body, so the pieces hold together until ReleasePieces.
    for (Body* piece : pieces) piece->kinematic = true;
}

void TrainKinematicRigid::OnTriggerEnter(Collider& other) {
    Touched(*other.Host());
}

void TrainKinematicRigid::OnContactEnter(const Contact& contact) {
    Touched(*contact.other->Host());
}

void TrainKinematicRigid::Touched(SceneObject& other) {
    // Whatever lacks the component and isn't on the car layer, such as the ground, breaks nothing.
    if (other.Get<AffectOnKinematicRigids>() || other.layer == VehicleLayers::CarLayerValue())
        EnableRigid(other.Position());
}

void TrainKinematicRigid::EnableRigid(const Vector3&) {
    if (!IsEnabled() || (activeOnlyInGameplay && !GameManager::wasInGameplay)) return;
    // Rolled anew at each hit, as a failed roll leaves the component enabled: at 0.3 about 3 hits
    // in 10 break the unit.
    if (useProbabilityEnableRigid && Random::Shared().Value() > probabilityEnableRigid) return;
    // Checked before LeaveVehicle, so a unit without pieces stays under its vehicle's control.
    if (rigids.empty()) return;
    LeaveVehicle();
    if (addAffectOnKinematicRigidOnCollision) LetPiecesBreakOthers();
    ReleasePieces();
    if (disableOnBecameInvisible) HideWhenOutOfSight();
    // The flag keeps it to one watch if the component is enabled and struck again meanwhile.
    if (checkPosYAfterEnabled && !checkingFall) StartRoutine(CheckFall());
    TriggerEnterEvent.Raise();
    SetEnabled(false);
}

void TrainKinematicRigid::LeaveVehicle() {
    if (!myRailcar) return;
    myRailcar->SetEnabled(false);
    myRailcar->lean.rotateBodyAtAcceleration = false;  // else the vehicle would go on holding the body in its place
}

void TrainKinematicRigid::LetPiecesBreakOthers() {
    // One roll decides for all pieces together.
    if (Random::Shared().Range(0, 100) >= addAffectOnKinematicProbability) return;
    for (Body* piece : rigids)
        if (piece) piece->Host()->GetOrAdd<AffectOnKinematicRigids>();
}

void TrainKinematicRigid::ReleasePieces() {
    const TrainContainer* vehicle = myRailcar ? myRailcar->tc.Get() : nullptr;
    // At half throttle and the default factor the pieces get 0.5 * 15 = 7.5 metres per second;
    // without a vehicle they just drop.
    const float speed = addForwardVelocity && vehicle ? vehicle->throttle * forwardVelocityFactor : 0;
    for (Collider* shape : colls)
        if (shape) shape->isTrigger = false;
    for (Body* piece : rigids) {
        if (!piece) continue;
        piece->kinematic = false;
        // Pieces that hung on one another now all hang directly on the unit. The unit's own body
        // is left out, as an object can't be its own parent.
        if (piece->Host() != Host()) piece->Host()->SetParent(Host());
        // VelocityChange leaves mass out, so heavy and light pieces start equally fast.
        piece->AddForce(Host()->Forward() * speed, ForceMode::VelocityChange);
    }
}

void TrainKinematicRigid::HideWhenOutOfSight() {
    if (!myRailcar) return;
    const MeshRenderer* mesh = myRailcar->chassis.overridedMesh;
    SceneObject* body =
        mesh ? mesh->Host() : myRailcar->chassis.railwayMeshTransform.Get();  // only what is drawn is seen
    // Replaces whatever was listed there before.
    if (body) body->GetOrAdd<DisableObjectOnInvisible>()->objectsToDisable = {Host()};
}

Routine TrainKinematicRigid::CheckFall() {
    checkingFall = true;
    // Waits before the first look, so the unit goes up to one interval after it has passed the
    // threshold.
    do co_await Seconds(checkInterval);
    while (Position().y >= fallThreshold);
    // Cleared before the object goes inactive, so that a unit shown again can be watched again.
    checkingFall = false;
    Host()->SetActive(false);
}

DESCRIBE(TrainKinematicRigid, Component) {
    FIELDS(activeOnlyInGameplay, customParent, addForwardVelocity, forwardVelocityFactor,
           addAffectOnKinematicRigidOnCollision, addAffectOnKinematicProbability, TriggerEnterEvent,
           useProbabilityEnableRigid, probabilityEnableRigid, disableOnBecameInvisible, checkPosYAfterEnabled,
           fallThreshold, checkInterval);
}
