/*
 * Builds the vehicle up and takes it through its life. Init calls OnCreate, gathers wheels, lights
 * and colliders, subscribes to the gameplay events and leaves the component disabled. SelectCar
 * must follow, because GameplayStart and GameplayStop do nothing for a vehicle that is not
 * selected. At the start ReleaseBody undoes the hold that FindBody and Init put on the body, and
 * StartConstantForce presses it onto the ramp. SetParameters turns the tuning values into grip,
 * torque and boost.
 */
#include "game/vehicles/car/RearWheelDrive.h"

#include <algorithm>

#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/render/Renderer.h"
#include "engine/render/effects/ParticleSystem.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/economy/roster/NewCarCounterManager.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/level/math_gates/MathMultiplierController.h"
#include "game/level/slingshot/RampSlingshotController.h"
#include "game/level/volumes/StartingPlayerLocation.h"
#include "game/vehicles/damage/CarDamageController.h"
#include "game/vehicles/damage/RigidEventSender.h"
#include "game/vehicles/hud/BoostBar.h"
#include "game/vehicles/hud/DistanceManager.h"
#include "game/vehicles/hud/Speedometer.h"
#include "game/vehicles/steering/RigidMoveOnInput.h"
#include "game/vehicles/wheels/CarWheelsSteering.h"
#include "game/vehicles/wheels/EasySuspension.h"

using namespace engine;

namespace {

/// Editions whose vehicle keeps to its lane until it brakes.
constexpr EditionSet StraightLane{Edition00, Edition01, Edition03, Edition15, Edition32};

// Only emission is switched off; the systems themselves are not stopped, so setting the flag again
// is enough to resume.
void StopEmitting(const RearWheelDrive::Refs<ParticleSystem>& systems) {
    for (ParticleSystem* system : systems)
        if (system) system->emitting = false;
}

}  // namespace

void RearWheelDrive::OnCreate() {
    // Init calls this as well, so a second pass must not read the body again: the drag saved then
    // would be the holding drag.
    if (awaked) return;
    awaked = true;
    instance = this;
    carStopped = false;
    firstHitDone = false;
    trans = Host();
    // This edition gets no body here, which is why later steps check the edition or rigid before
    // using it.
    if (!ProjectTypeHelper::Is({Edition42})) FindBody();
    constForce = Get<ConstantForce>();
    if (!wheelSteerScript) wheelSteerScript = Get<CarWheelsSteering>();
    for (SceneObject* object : destroyObjects)
        if (object) object->SetActive(false);
}

/// A high drag holds the vehicle on the start spot until the run begins.
void RearWheelDrive::FindBody() {
    rigid = Get<Body>();
    // Both values are saved before 10 is written over them; ReleaseBody puts them back.
    dragToRestore = rigid->drag;
    angularDragToRestore = rigid->angularDrag;
    if (!ProjectTypeHelper::Is({Edition22})) rigid->drag = rigid->angularDrag = 10;
}

void RearWheelDrive::OnStart() {
    isSpeedometerAvailable = Speedometer::Instance() != nullptr;
}

// Brings the vehicle to the start spot, ready but idle. It ends unselected and disabled, waiting
// for SelectCar and the start event.
void RearWheelDrive::Init(const NewCarCounterManager::CarSettings& settings) {
    // The body must be known before its mass and frozen axes are set below.
    OnCreate();
    RigidEventSender::AllowSendEvents = false;
    if (auto* levels = LevelSelectController::Instance()) canUseTurnOnInputForGameLoop = levels->TotalLoopCount() > 0;
    itsWideVehicle = settings.itsWideVehicle;
    if (carDamageController) carDamageController->Host()->SetActive(true);
    // Inactive parts are included, so renderers that are shown later are in the list too.
    const auto shown = AllBelow<Renderer>(Inactive::Include);
    renderers.assign(shown.begin(), shown.end());
    if (auto* game = GameManager::Instance()) {
        game->OnGameplayStart.Subscribe(this, &RearWheelDrive::GameplayStart);
        game->OnGameplayStop.Subscribe(this, &RearWheelDrive::GameplayStop);
    }
    haveMoreBoost = settings.CanAddMoreBoost();
    if (haveMoreBoost) moreBoostFactor = settings.addMoreBoostFactor;
    if (flyParticles) flyParticles->SetActive(false);

    performanceFlyBoostMultiplier = settings.speedMultiplier;
    if (!ProjectTypeHelper::Is({Edition42})) {
        // Height and pitch stay free, so the vehicle can settle on its wheels while it cannot roll
        // off the spot.
        if (ProjectTypeHelper::Is(StraightLane))
            rigid->frozen = Freeze::PositionX | Freeze::PositionZ | Freeze::RotationY | Freeze::RotationZ;
        // A custom weight counts only above 1: with 0 or 1 the usual weight is taken, with 1200
        // the mass is 1200.
        rigid->mass = settings.weightCustomForGame > 1 ? settings.weightCustomForGame : settings.weight;
        if (ragdollController) ragdollController->performanceFlyBoostMultiplier = performanceFlyBoostMultiplier;
    }

    PrepareParticles();
    PrepareWheels();
    PrepareBrakeLights();
    if (!ragdollController || !ragdollController->useCharacterManager) GrabAllColliders();
    // These bodies will hang below the object that dragging turns. Interpolation sets a body's
    // drawn pose by itself and would work against that turning.
    if (CanUseRotateOnInput())
        for (Body* body : AllBelow<Body>())
            if (body != rigid) body->interpolation = Interpolation::None;
    SetFlyingAnimation(true);
    // The first call also records the burning speeds, so it has to come before GameplayStart
    // switches the effect off at a higher speed.
    SetBurningAnimation(true);
    SetRidingParticles(true);
    if (happyEndingObject) {  // now, as below a start it would go with the level
        happyEndingObject->SetParent(nullptr);
        happyEndingObject->SetActive(false);
    }
    if (auto* spot = FindFirst<StartingPlayerLocation>()) spot->SetPlayerTransform(Host());
    isSelected = false;
    SetEnabled(false);
}

void RearWheelDrive::PrepareParticles() {
    // The colour is read before SetExhoustParticles below writes its own to these systems. With no
    // first system the field keeps its value.
    if (!exhoustParticles.empty() && exhoustParticles[0])
        exhoustParticlesColor = exhoustParticles[0]->startColor.colorMax;
    StopEmitting(boostParticles);
    StopEmitting(boostParticlesOnVehicle);
    boostParticlesColor = Color::Grey;
    // Zero gives full transparency at the lowest rate, so no exhaust is seen before the start.
    SetExhoustParticles(0);
    if (boostBar) boostBar->BarFillAmount(1);
}

/// A wheel's object holds its dust and its visible wheel, in this order.
void RearWheelDrive::PrepareWheels() {
    const auto simulated = AllBelow<Wheel>();
    wheels.assign(simulated.begin(), simulated.end());
    // One wheel with fewer than two children turns this off for all of them, since Child(0) and
    // Child(1) are read below without a check. No wheels also means false.
    useWheelTrans = !wheels.empty() &&
                    std::ranges::all_of(wheels, [](const Wheel* wheel) { return wheel->Host()->ChildCount() > 1; });
    for (Wheel* wheel : wheels) {
        SceneObject* object = wheel->Host();
        if (!forceBraking) wheel->brakeTorque = brakin ? BrakeTorque() : 0;
        if (useWheelTrans) {
            ParticleSystem* dust = object->Child(0)->Get<ParticleSystem>();
            if (dust) dust->emitting = false;
            // A wheel whose name is on the ignore list is still added, but with false for its
            // marks.
            tyreMarks.AddWheel(*wheel, dust, std::ranges::count(ignoreSkidMarksOnWheels, object->name.Text()) == 0);
            // Each wheel adds one entry, so wheelsTrans and wheels share their indexes.
            wheelsTrans.push_back(object->Child(1));
            wheelsTrans.back()->SetLocalPose({}, {});
        } else {
            for (ParticleSystem* particles : object->AllBelow<ParticleSystem>()) particles->emitting = false;
        }
    }
    if (ProjectTypeHelper::Is(OnFootGroup)) return;
    easySuspension = Get<EasySuspension>();
    if (!easySuspension) return;
    // The suspension's own values are kept as defaults, read here before the run can change them.
    defaultDampingRatio = easySuspension->dampingRatio;
    defaultNaturalFrequency = easySuspension->naturalFrequency;
}

void RearWheelDrive::PrepareBrakeLights() {
    if (stopMatRend) {
        myStopMat = stopMatRend->OwnMaterial(stopMatIndex);
        // The unlit colour is whatever the first light's material has; the lit one is red. The
        // second light has no colours of its own, and SetBrakeMatColor gives both the same.
        if (myStopMat) stopMatColorOff = myStopMat->GetColor("_Color");
        stopMatColorOn = Color::Red;
    }
    if (stopMatRend2) myStopMat2 = stopMatRend2->OwnMaterial(stopMatIndex);
}

void RearWheelDrive::SelectCar() {
    // A second pass would wrap the parts in another InputRotation object.
    if (isSelected) return;
    isSelected = true;
    Host()->SetActive(true);
    tyreMarks.FindGround(skidmarkWidth, skidmarkDeltaPosX);
    inputRotationTrans = CanUseRotateOnInput() ? MakeInputRotation() : Host();
    sound.Idle();
}

/// Everything that belongs to the vehicle hangs below one object, which dragging turns without the body.
SceneObject* RearWheelDrive::MakeInputRotation() {
    // The children are listed before the new object is created below the same host. Otherwise it
    // would be in the list and be made its own parent.
    const auto parts = Host()->Children();
    SceneObject* turned = SceneObject::Create("InputRotation", Host());
    turned->layer = CarLayerValue();
    for (SceneObject* part : parts) part->SetParent(turned);
    return turned;
}

// Lets the held vehicle go. The managers are fetched even for an unselected vehicle, which then
// stops before anything else changes.
void RearWheelDrive::GameplayStart() {
    distanceManager = DistanceManager::Instance();
    boostBar = BoostBar::Instance();
    if (!isSelected) return;
    SetBurningAnimation(false);
    if (auto* roster = NewCarCounterManager::Instance(); roster && roster->autoPlayAndBoost) forceInput = true;
    // A free slingshot takes the vehicle over and the start ends here: the body is still held and
    // the component disabled. Once carOnSlingshot is set, a further call passes this check and
    // starts the run.
    if (auto* slingshot = FindFirst<RampSlingshotController>(); slingshot && !slingshot->carOnSlingshot) {
        slingshot->carOnSlingshot = this;
        return;
    }
    if (auto* tuning = CarParameterManager::Instance()) {
        Clock::SetTimeScale(tuning->GetStartTimeScale());
        speedLimitValue = tuning->currentParameters.speedLimit;
    }
    if (boostBar) boostBar->BarFillAmount(1);
    ReleaseBody();
    sound.Start();
    SetEnabled(true);
    StartConstantForce();
    if (!ProjectTypeHelper::Is(ProjectTypeHelper::RagdollGroup | EditionSet{Edition17})) {
        if (ragdollController)
            ragdollController->StartDriving();
        else if (carDamageController)
            carDamageController->DisableColliders();
    }
    // Must follow ReleaseBody, as until then the start drag and the frozen axes still hold the
    // body.
    if (ProjectTypeHelper::Is(OnFootGroup)) Jump();
    // Remembered before the next line can replace it, so that the original centre is still known
    // after a crash.
    if (rigid && useOriginCenterOfMassAfterCrash) myOriginCenterOfMass = rigid->CentreOfMass();
    if (UsesCustomCenterOfMass()) rigid->centreOfMass = myCenterOfMassBeforeJump;
    if (brakeLightsObject) brakeLightsObject->SetActive(false);
    for (AnimatedObject* animation : startAnimations)
        if (animation) animation->Enable();
    OnCarStartEvent.Raise();
    additionalEvents.OnStartGame(true);
}

/// The body may move again, mostly straight ahead.
void RearWheelDrive::ReleaseBody() {
    const bool hasGates = MathMultiplierController::Instance() != nullptr;
    // Both positions start at the pointer, so the first movement is measured from here and not
    // from an old place.
    if (hasGates) startMousePosX = lastMousePosX = Input::Pointer().position.x;
    if (!rigid) return;
    // With free steering the locks are lifted, except for roll in one edition. Outside both
    // branches the frozen axes stay as they were.
    if (RigidMoveOnInput::CanMove) {
        rigid->frozen = ProjectTypeHelper::Is({Edition33}) ? Freeze::RotationZ : Freeze::None;
    } else if (ProjectTypeHelper::Is(StraightLane)) {
        if (!itsElectricCar && !flyingAnimation) PlaySfx(SfxManager::ClipType::engineStart);
        // Gates need sideways movement, so x stays free when there are any; otherwise the vehicle
        // is held in its lane. Forward movement is free either way.
        rigid->frozen = Freeze::RotationY | Freeze::RotationZ | (hasGates ? Freeze::None : Freeze::PositionX);
    }
    rigid->drag = dragToRestore;
    rigid->angularDrag = angularDragToRestore;
    // A zero vector puts the centre of mass at the body's own origin.
    if (ProjectTypeHelper::Is({Edition13, Edition19, Edition30})) rigid->centreOfMass = Vector3();
}

/// Newtons; less where things weigh less.
static float PressOnRamp() {
    static constexpr struct {
        EditionSet editions;
        float usual, light;
    } table[]{{{Edition09, Edition12, Edition22, Edition26}, 15000, 9000},
              {{Edition14, Edition15, Edition32}, 9000, 9000},
              {{Edition18}, 5000, 2500},
              {{Edition30}, 20000, 12500}};
    // Usual gravity of -9.81 is not above -9 and takes the usual column; -5 counts as light.
    const bool isLight = Physics::gravity.y > -9;
    // The first row that holds the edition decides: Edition18 gets 5000, or 2500 under light
    // gravity. Editions in no row fall through to the values below.
    for (const auto& row : table)
        if (ProjectTypeHelper::Is(row.editions)) return isLight ? row.light : row.usual;
    return isLight ? 6000 : 10000;
}

/// Presses the vehicle down on the ramp, as if it were heavier.
void RearWheelDrive::StartConstantForce() {
    if (climbingGame || ProjectTypeHelper::Is(OnFootGroup)) {
        // These editions want no press, but the force stays in place while turning or moving on
        // input is in use.
        if (constForce && !CanUseTurnOnInput() && !RigidMoveOnInput::CanMove) Destroy(constForce);
        return;
    }
    if (ignoreConstantForce) return;
    // A force already on the object keeps its own settings; only one added here gets the value
    // from the table.
    if (!constForce) {
        constForce = Host()->Add<ConstantForce>();
        // A relative force turns with the vehicle and pushes it into a sloping ramp, while
        // Edition30 is pushed straight down in the world.
        Vector3& force = ProjectTypeHelper::Is({Edition30}) ? constForce->force : constForce->relativeForce;
        force.y = -PressOnRamp();
    }
    constForce->SetEnabled(true);
}

void RearWheelDrive::GameplayStop() {
    // The selection is kept, so a later start event can set the same vehicle going again.
    if (!isSelected) return;
    sound.StopEngine();
    SetEnabled(false);
    OnCarStopEvent.Raise();
}

void RearWheelDrive::SetParameters(const CarParameterManager::CarParameters& parameters) {
    static constexpr EditionSet SpeedForce{Edition04, Edition06};
    if (ragdollController && !ProjectTypeHelper::Is(SpeedForce)) ragdollController->SetParametersAnim();
    for (Wheel* wheel : wheels) {
        if (!wheel) continue;
        wheel->forwardGrip.peakSlip = parameters.frictionSlip;
        wheel->forwardGrip.peak = parameters.frictionValue;
        maxTorque = parameters.torque;
    }
    // Boost speed built up under the old parameters is dropped.
    boostVelocity = 0;
    if (ProjectTypeHelper::Is(SpeedForce))
        targetAccelerationBoost = parameters.speedAcceleratioForce;
    else if (ProjectTypeHelper::Is(Bikes))
        targetAccelerationBoost = parameters.accelerationBoost;
    else
        targetAccelerationBoost = parameters.accelerationBoost * performanceAccelerationMultiplier;

    auto* levels = LevelSelectController::Instance();
    // Level and performance factors multiply, and a missing level controller counts as 1. With 1.2
    // and 1.5 the share is 1.8, so a flying boost of 10 and a boostMultiplier of 2 give 36.
    const float share =
        (levels ? levels->CurrentLevelSettings().BoostMultiplierPerLevel() : 1) * performanceFlyBoostMultiplier;
    targetFlyBoost = share * parameters.flyingBoost * boostMultiplier;
    targetFlyingBoostTime = share * parameters.flyingBoostTime * boostTimeMultiplier;
    // Extra boost lengthens the time but not the strength: 5 seconds and a factor of 1.5 give 7.5.
    if (haveMoreBoost) targetFlyingBoostTime *= moreBoostFactor;
    // The remaining time is filled up to the new target, whatever had been used before.
    currentFlyingBoostTime = targetFlyingBoostTime;
    additionalEvents.OnParametersSet(true);
}

void RearWheelDrive::OnDestroy() {
    if (isSelected) {
        isSelected = false;
        // The engine is silenced here only if it plays its custom pitch from the start, and only
        // for a selected vehicle.
        if (useCustomPitchValues && playCustomPitchEngineAtStart) sound.StopEngine();
    }
    // Objects that do not hang below the vehicle would outlive it, so those listed here are
    // destroyed along with it.
    for (SceneObject* object : destroyWithVehicle)
        if (object) Destroy(object);
}
