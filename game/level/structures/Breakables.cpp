/*
 * Lets scenery give way when something runs into it: bodies held kinematic are let loose, a flat
 * brick changes layer, a panel bends, and a building gets a room placed inside it. The wall, the
 * brick and the panel each keep a flag, and the building switches off its shape, so that further
 * hits do nothing. The rooms come from a buffer that hands each one out once.
 */
#include "engine/math/Random.h"
#include "engine/physics2d/Contact2D.h"
#include "game/core/effects/ParticleController.h"
#include "game/core/flow/GameManager.h"
#include "game/core/utils/Extensions.h"
#include "game/economy/wallet/CarParameterManager.h"
#include "game/level/PlayerTests.h"
#include "game/level/props/AffectOnKinematicRigids.h"
#include "game/level/structures/BuildingFloorsController.h"
#include "game/level/structures/OctagonBlendshapeHole.h"
#include "game/level/structures/WagonPart.h"
#include "game/level/structures/WallBrick2D.h"
#include "game/level/structures/WallController.h"
#include "game/level/volumes/SlowMotionCamera.h"

using namespace engine;

// A wall

void WallController::OnCreate() {
    if (executeInAwake) Init();
}

void WallController::OnStart() {
    if (!executeInAwake) Init();
}

void WallController::Init() {
    // With both forms set, the bodies come from the shutter form, which stays hidden until the
    // hit; otherwise those below the wall itself are used.
    const bool hasTwoForms = noShutterParent && shutterParent;
    const SceneObject& holder = hasTwoForms ? *shutterParent : *Host();
    // Init is also exposed as an operation, so a repeated call must not list the bodies twice.
    wallRigids.clear();
    // Inactive objects count too, since the shutter form may already be hidden at this point.
    for (Body* body : holder.AllBelow<Body>(Inactive::Include)) wallRigids.emplace_back(body);
    if (hasTwoForms) ShowBodies(false);
    coll = Get<Collider>();
    if (coll) coll->isTrigger = true;
}

void WallController::ShowBodies(bool on) {
    if (noShutterParent) noShutterParent->SetActive(!on);
    if (shutterParent) shutterParent->SetActive(on);
}

void WallController::OnTriggerEnter(Collider& other) {
    if (wasTriggered || !other.Get<AffectOnKinematicRigids>()) return;
    wasTriggered = true;
    if (coll) coll->SetEnabled(false);
    // The forms are swapped before the bodies are let loose, so the pieces that start to move are
    // already the visible ones. With firstHit switched off in the fields, no swap takes place.
    if (firstHit) ShowBodies(true);
    firstHit = false;
    OnTriggerEnterEvent.Raise();
    for (Body* body : wallRigids)
        if (body) LetLoose(*body);
}

// Each body draws its own factors, which spreads the pieces: at a vehicle speed of 20 and factors
// from 0.5 to 1, one may leave at 10 and another at 18. Without addVehicleVelocity the body is
// just freed.
void WallController::LetLoose(Body& body) const {
    body.kinematic = false;
    if (!addVehicleVelocity) return;
    body.SetVelocity(RearWheelDrive::Velocity() * Extensions::Random(velocityFactorMinMax));
    body.SetSpin(RearWheelDrive::AngularVelocity() * Extensions::Random(velocityAngularFactorMinMax));
}

// A part of a wagon

void WagonPart::OnStart() {
    if (auto* shape = Get<Collider>()) shape->isTrigger = true;
}

void WagonPart::OnTriggerEnter(Collider& other) {
    if (other.isTrigger) return;
    auto* shape = Get<Collider>();
    // What overlaps the part outside gameplay must not knock it off, so with firstTriggerEnter set
    // that pair is ignored from then on.
    if (firstTriggerEnter && !GameManager::inGameplay) return Collider::IgnorePair(shape, &other);
    if (shape) shape->isTrigger = false;
    if (auto* body = Get<Body>()) body->kinematic = false;
    // Without a parent the part no longer moves along with the wagon.
    Host()->SetParent(nullptr);
}

// A flat brick

void WallBrick2D::OnContactEnter2D(const Contact2D& contact) {
    const int layer = contact.other->Host()->layer;
    // Only cars and their parts count, so bricks that touch each other start nothing. The flag
    // keeps further contacts from starting a second timer.
    if (wasTriggered || (layer != Layers::Number("car2D") && layer != Layers::Number("carPart2D"))) return;
    wasTriggered = true;
    CallAfter(Random::Shared().Range(1.0f, 2.5f), &WallBrick2D::DoTrigger);
}

void WallBrick2D::DoTrigger() {
    Host()->layer = Layers::Number("ignoreCarCollisions");
}

// A panel

void OctagonBlendshapeHole::OnStart() {
    mySkinedMesh = Get<FigureRenderer>();
    // Sorts the shapes into the sensing one and the solid one; if there are several of a kind, the
    // last one found is kept.
    for (Collider* shape : GetAll<Collider>()) (shape->isTrigger ? trigger : colider) = shape;
    if (colider) colider->SetEnabled(false);
}

void OctagonBlendshapeHole::OnTriggerEnter(Collider& other) {
    if (onlyOnce) return;
    const auto* upgrades = CarParameterManager::Instance();
    // A hit is weak only when both the engine and the tires are at upgrade index 0. Without a
    // parameter manager it counts as strong.
    lowPower = upgrades && upgrades->engineUpgradeIndexPerLevel() == 0 && upgrades->tiresUpgradeIndexPerLevel() == 0;
    const RearWheelDrive* vehicle = VehicleOf(other);
    // A vehicle counts only while its ragdoll is not enabled; a ragdoll that arrives by itself is
    // accepted by the tests on the next line.
    const bool isRidden = vehicle && (!vehicle->ragdollController || !vehicle->ragdollController->ragdollEnabled);
    if (isRidden || other.Above<RagdollController>() || other.Above<RagdollSoundController>()) SetBlend();
}

void OctagonBlendshapeHole::SetBlend() {
    onlyOnce = true;
    // A weak hit turns the solid shape on, so the panel now blocks the way; a strong one turns the
    // trigger off and leaves the way open.
    if (Collider* shape = lowPower ? colider : trigger) shape->SetEnabled(lowPower);
    if (mySkinedMesh) {
        // A weak hit only dents the panel, with a weight between 18 and 26, while a strong one
        // drives both shapes to 100.
        mySkinedMesh->SetShapeWeight(0, lowPower ? Random::Shared().Range(18.0f, 26.0f) : 100);
        if (!lowPower) mySkinedMesh->SetShapeWeight(1, 100);
    }
    (lowPower ? soundHitLowPower : soundHitHighPower).Play();
}

// A building

void BuildingFloorsController::OnTriggerEnter(Collider& other) {
    const RearWheelDrive* vehicle = VehicleOf(other);
    if (!vehicle) return;
    // Switched off first, so that the next part of the same vehicle doesn't use up another room.
    if (auto* shape = Get<Collider>()) shape->SetEnabled(false);
    ShowInside();
    if (auto* particles = ParticleController::Instance(); particles && vehicle->rigid)
        particles->ShowParticle(vehicle->rigid->Position() + vehicle->Host()->Forward() * 2,
                                ParticleController::Type::explosionWall);
}

void BuildingFloorsController::ShowInside() {
    auto* buffer = BuildingsInsideBuffer::Instance();
    SceneObject* inside = buffer ? buffer->GetInside(myBuildingType) : nullptr;
    // With no room left, the camera stays off as well; the particles are still shown by the
    // caller.
    if (!inside) return;
    if (auto* camera = SlowMotionCamera::Instance()) camera->EnableSlowMotionCamera(Host(), 5);
    inside->SetPose(Position(), Rotation());
    inside->SetActive(true);
}

SceneObject* BuildingsInsideBuffer::GetInside(BuildingType buildingType) {
    // A negative value turns into a huge one here, so the single comparison below rejects it too.
    const size_t type = size_t(buildingType);
    return type < insidesBuffer.size() ? insidesBuffer[type].GetPrefabTransform() : nullptr;
}

SceneObject* BuildingsInsideBuffer::InsideBuffer::GetPrefabTransform() {
    // The index only goes up: with three rooms, the fourth call returns null. An empty entry also
    // uses up its turn.
    return bufferIndex < int(insidePrefabTrans.size()) ? insidePrefabTrans[bufferIndex++].Get() : nullptr;
}

ENUM(BuildingType, blok, house, LENGTH);

DESCRIBE(WallController, Component) {
    FIELDS(executeInAwake, noShutterParent, shutterParent, firstHit, addVehicleVelocity, velocityFactorMinMax,
           velocityAngularFactorMinMax, OnTriggerEnterEvent);
    OPERATIONS(Init);
}
DESCRIBE(WagonPart, Component) {
    FIELDS(firstTriggerEnter);
}
DESCRIBE(WallBrick2D, Component) {
    OPERATIONS(DoTrigger);
}
DESCRIBE(OctagonBlendshapeHole, Component) {
    FIELDS(soundHitLowPower, soundHitHighPower);
    OPERATIONS(SetBlend);
}
DESCRIBE(BuildingFloorsController, Component) {
    FIELDS(myBuildingType);
}
DESCRIBE(BuildingsInsideBuffer::InsideBuffer) {
    FIELDS(insidePrefabTrans);
}
DESCRIBE(BuildingsInsideBuffer, Component) {
    FIELDS(insidesBuffer);
}
