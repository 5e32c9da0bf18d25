/*
 * Sets a unit up, watches the way ahead of it and lists its fields for the engine. Init measures
 * the body and the axle distance, puts the unit on its path behind the previous one, and then
 * attaches lights, towbar and door sound. Units must be initialised from the front backwards,
 * since each reads the length, anchor points and path copies of the one before it. While driving,
 * UpdateRaycastForward turns what its ray hits into orders for the container: brake, enter a stop
 * or carry on.
 */
#include "game/delivery/vehicle/RailcarController.h"

#include <algorithm>

#include "engine/animation/ClipPlayer.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Log.h"
#include "engine/math/Random.h"
#include "engine/physics/Physics.h"
#include "engine/render/FigureRenderer.h"
#include "engine/render/Mesh.h"
#include "engine/render/Text3D.h"
#include "game/delivery/DeliveryEditions.h"
#include "game/delivery/plane/PlaneFlight.h"
#include "game/delivery/plane/PlaneParts.h"
#include "game/delivery/plane/PlaneThrottleButton.h"
#include "game/delivery/road/RoadTriggers.h"
#include "game/delivery/stops/TrainStopTrigger.h"
#include "game/delivery/vehicle/TrainContainer.h"
#include "game/delivery/vehicle/VehicleSway.h"
#include "game/level/scenery/WheelPositionAdjuster.h"

using namespace engine;

static constexpr EditionSet WithCarLights{Edition39, Edition48};

void RailcarController::Init(TrainContainer* _tc, int mySiblingIndex, bool _useRaycast) {
    StartTurningAnimation();
    for (SceneObject* passenger : seats.passengersObjects)
        if (passenger) passenger->SetActive(false);
    // Taken before any bump or hop moves the body, as SteerAside adds those to this height.
    defaultBodyLocalPosY = chassis.railwayMeshTransform->LocalPosition().y;
    railcarLengthInMeters = CalculateMeshLength() + chassis.lengthModificatorInMeters;
    FindWheels();
    useRaycast = _useRaycast;
    DisableAnimationsObjects(true);
    tc = _tc;
    // Has to be drawn before KeepDistanceToPrevious, which adds it to the gap.
    if (tc->addSpacingBetweenRailcars)
        additionalSpaceToPrevRailcar = Random::Shared().Range(tc->minSpaceLength, tc->maxSpaceLength);

    // Measured on the model itself; the rear path copy is later moved until it lies this far
    // behind the front one.
    onPath.initialDistanceBetweenAnchorPoints =
        Distance(chassis.railwayAnchorPoints.at(0)->Position(), chassis.railwayAnchorPoints.at(1)->Position());
    CopyPath();
    // The first unit leaves its front copy at the time that CopyPath gave it; the others move
    // theirs back behind the previous unit. Either way the front time is settled before the rear
    // search starts from it.
    if (mySiblingIndex > 0) {
        KeepDistanceToPrevious();
        UpdateAnimation0_PointStartPosition();
        if (isAWheelVehicle && prevRailcar->IsLocomotive() && chassis.disableFrontWheelsIfIsFirstTrailerAfterLocomotive)
            HideFrontAxle();
    }
    UpdateAnimation1_PointStartPosition();
    isFirstRailcar = mySiblingIndex == 0;
    if (isAWheelVehicle && !isAPlaneVehicle && !isABoatVehicle)
        for (SceneObject* wheel : chassis.railwayAnchorPoints[0]->Children()) frontWheelsParents.push_back(wheel);

    UpdateRailcarPositionAndRotation();
    if (sounds.automaticallyAddAudioSources) InitAudioSources();
    if (tc->MAIN_TRAIN && ProjectTypeHelper::Is(WithCarLights)) FindCarLights();
    HangTowbarOnPrevious();
    if (ServedOncePerStop()) PrepareBus();
}

// The copies hang beside the template, not under this unit, so they wouldn't go with it.
void RailcarController::OnDestroy() {
    for (SceneObject* path : onPath.animationPoints)
        if (path) Destroy(path);
}

void RailcarController::StartTurningAnimation() {
    if (!wheelMotion.turningAnimation) return;
    turningAnimationState = wheelMotion.turningAnimation->State(wheelMotion.turningAnimationClipName);
    if (!turningAnimationState) return;
    // The clip is played but stands still at speed 0, so its pose depends on the time it is given.
    // The clamp holds the end pose if that time goes past the end.
    turningAnimationState->wrap = WrapMode::ClampForever;
    wheelMotion.turningAnimation->Play(wheelMotion.turningAnimationClipName);
    turningAnimationState->speed = 0;
    turningAnimationState->SetWeight(1);
}

void RailcarController::FindWheels() {
    rotateWheelAnim = wheelMotion.overridedWheelAnim ? wheelMotion.overridedWheelAnim.Get() : Get<ClipPlayer>();
    if (rotateWheelAnim) rotateWheelAnimState = rotateWheelAnim->State("Anim");
    // With a clip that turns the wheels, the list below stays empty. Without one, two steering
    // parts with a wheel each in front and two wheels behind give a list of four.
    if (rotateWheelAnimState) return;
    for (size_t i = 0; i < chassis.railwayAnchorPoints.size(); ++i)
        for (SceneObject* child : chassis.railwayAnchorPoints[i]->Children()) {
            // The front wheels hang on parts that steer.
            const std::vector<SceneObject*> wheels = i == 0 ? child->Children() : std::vector{child};
            wheelsToRotateManually.insert(wheelsToRotateManually.end(), wheels.begin(), wheels.end());
        }
}

// Turns the unit for a moment and then back: at 90 degrees, world bounds would give its width
// along z. Without a renderer the length is 0.
float RailcarController::CalculateMeshLength() {
    const Quaternion rotation = Rotation();
    SetRotation(Quaternion::Identity);  // measured along the world's axes
    const MeshRenderer* body =
        chassis.overridedMesh ? chassis.overridedMesh.Get() : chassis.railwayMeshTransform->Get<MeshRenderer>();
    float length = 0;
    // These bounds are in the mesh's own units, so the scale is applied: 10 long at 1.2 makes 12.
    // A figure without a mesh is measured by its world bounds.
    if (const auto* figure = dynamic_cast<const FigureRenderer*>(body); figure && figure->mesh)
        length = figure->mesh->Bounds().Size().z * figure->Host()->WorldScale().z;
    else if (body)
        length = body->WorldBounds().Size().z;
    SetRotation(rotation);
    if (DEBUG) Log::Error("[Dunmir]CalculateMeshLength ::: length = " + std::to_string(length));
    return length;
}

// Signed: positive ahead of the unit's origin, negative behind it.
float RailcarController::AnchorOffset(size_t anchor) const {
    return chassis.railwayAnchorPoints.at(anchor)->LocalPosition().z * Host()->LocalScale().z;
}

// Adds the space between the units to the overhang on both sides. A previous unit of 10 m with its
// rear axle at -3 gives 2, this one of 8 m with its front axle at 2.5 gives 1.5, and with a space
// of 0.5 the axles are 4 m apart. This takes the origin of each unit to be the middle of its
// length.
void RailcarController::KeepDistanceToPrevious() {
    onPath.animationPoints_PrevToCurrent_optimalDistance =
        additionalSpaceToPrevRailcar +
        (prevRailcar->railcarLengthInMeters / 2 - std::fabs(prevRailcar->AnchorOffset(1))) +
        std::fabs(railcarLengthInMeters / 2 - AnchorOffset(0));
}

// The anchor point is hidden but stays in the list, as its path copy still places the unit. The
// flag makes TurnTrailerAxles leave its rotation alone.
void RailcarController::HideFrontAxle() {
    disableFirstAnchorObject = true;
    chassis.railwayAnchorPoints[0]->SetActive(false);
    if (towbar.wheelVehicleTowbar) towbar.wheelVehicleTowbar->SetActive(false);
    if (auto* adjuster = Get<WheelPositionAdjuster>()) adjuster->SetEnabled(true);
}

void RailcarController::FindCarLights() {
    SceneObject* lights = Host()->Find("CarLights");
    if (!lights) lights = Host()->FindBelow("CarLights");
    if (!lights) return;
    SceneObject *right = lights->Find("R"), *left = lights->Find("L");
    // Indicators are taken as a pair: if one side is missing, neither is set here.
    if (right && left) {
        carLights.right = right;
        carLights.left = left;
    }
    carLights.stop = lights->Find("STOP");
    carLights.reverse = lights->Find("REVERSE");
    for (SceneObject* light :
         {carLights.right.Get(), carLights.left.Get(), carLights.stop.Get(), carLights.reverse.Get()})
        if (light) light->SetActive(false);
    // The lights follow the part that bends, or else the body with its leaning, rather than the
    // unit's root.
    lights->SetParent(chassis.busBendTransform ? chassis.busBendTransform : chassis.railwayMeshTransform);
}

void RailcarController::HangTowbarOnPrevious() {
    if (!prevRailcar || !towbar.wheelVehicleTowbar || !towbar.wheelVehicleTowbarBlendshapeObject) return;
    prevRailcarTowbarJoint = prevRailcar->towbar.parentForNextRailcarTowbarBlendshapeObject;
    if (!prevRailcarTowbarJoint) return;
    // From here on the object is a child of the previous unit and moves with it. Without a joint
    // there it stays on this unit.
    towbar.wheelVehicleTowbarBlendshapeObject->SetParent(prevRailcarTowbarJoint);
    towbar.wheelVehicleTowbarBlendshapeObject->SetLocalPose(
        Vector3::Zero, Quaternion::Euler(towbar.wheelVehicleTowbarBlendshapeObjectLocalRotationAfterParent));
}

void RailcarController::PrepareBus() {
    if (seats.busPassengersInfoText) seats.busPassengersInfoText->sortingOrder = -1;
    UpdateBusPassengersText();
    // One clip of the two is enough for a source, which sits at the doors and not at the unit's
    // root.
    if (!doors.busDoorsAnim || (!doors.busDoorOpenClip && !doors.busDoorCloseClip)) return;
    busDoorAudioSource = doors.busDoorsAnim->Host()->Add<AudioSource>();
    busDoorAudioSource->playOnActivate = false;
}

// What lies ahead

void RailcarController::UpdateRaycastForward() {
    const Vector3 forward = Host()->Forward();
    // Starts just beyond the nose, so that the ray doesn't begin inside the unit: 5.5 m ahead of
    // the origin for a length of 10 m.
    const Vector3 origin = Position() + forward * (0.55f * railcarLengthInMeters) + Vector3::Up * 1.35f;
    // Twice the steering angle, to see around the bend.
    const Quaternion steering = chassis.railwayAnchorPoints[0]->LocalRotation();
    const auto hit = Physics::Ray(origin, steering * (steering * forward), rayLength);
    if (DEBUG)
        Log::Error("[Dunmir]UpdateRaycastForward ::: rayPos = " + std::to_string(origin.x) + ", " +
                   std::to_string(origin.y) + ", " + std::to_string(origin.z) +
                   ", hit = " + (hit ? hit->object->Path() : "nothing"));
    if (!hit) return tc->NoObstacleAhead();
    // A trigger doesn't end the checks, since the same object may also belong to a stop. It is
    // activated again on each call that hits it.
    if (auto* trigger = hit->object->Get<TrainSceneTrigger>()) trigger->Activate();
    const SceneObject* parent = hit->object->Parent();
    if (!parent) return tc->NoObstacleAhead();
    // A vehicle is recognised by the controller on the parent of the object that was hit. It comes
    // before any stop, so the train brakes for one that stands in a stop; a disabled controller
    // doesn't count.
    if (const auto* other = parent->Get<RailcarController>(); other && other->IsEnabled())
        return tc->SwitchTrainMoveState(TrainContainer::TrainMoveState::braking);
    if (auto* stop = hit->object->Above<TrainStopTrigger>(); stop && stop->IsReady())
        return tc->TrainStopTriggerEnter(stop, false);
    tc->NoObstacleAhead();
}

ENUM(RailcarController::CarLightsType, right, left, stop, reverse);
// Two anchor points are the least that Init accepts, as it reads entries 0 and 1 with at(): front
// first, then rear.
DESCRIBE(RailcarController::Chassis) {
    FIELDS(railwayMeshTransform, overridedMesh, lengthModificatorInMeters, positionYCorrection, railwayAnchorPoints,
           updateAnchorPointsRotation, updateRailcarLeanRotation, disableFrontWheelsIfIsFirstTrailerAfterLocomotive,
           rotateRearAxleWheelVehicle, busBendTransform);
}
DESCRIBE(RailcarController::Towbar) {
    FIELDS(wheelVehicleTowbar, wheelVehicleTowbarBlendshapeObject, parentForNextRailcarTowbarBlendshapeObject,
           wheelVehicleTowbarBlendshapeObjectLocalRotationAfterParent);
}
DESCRIBE(RailcarController::WheelMotion) {
    FIELDS(overridedWheelAnim, wheelsSpeedFactorMultiplier, addConstantWheelSpeed, turningAnimation,
           turningAnimationClipName);
}
DESCRIBE(RailcarController::Lean) {
    FIELDS(rotateBodyAtAcceleration, forwardRotationAngle, sidewaysRotationAngle, bodyRotateFactor,
           bodyRotateLerpFactor, bodyRotateSidewaysFactor);
}
DESCRIBE(RailcarController::Freight) {
    FIELDS(cargoTypes, loadUnloadAnims, loadUnloadAnimObjectAlwaysEnabled, disableCargoUnloadAnimObjectAtAnimEnd,
           OnLoadingStarted, OnUnloadingStarted, OnLoadingCompleted, OnUnloadingCompleted);
}
DESCRIBE(RailcarController::Seats) {
    FIELDS(busPassengersPerUpgrade, busEnterSlots, passengersObjects, busPassengersInfoText);
}
DESCRIBE(RailcarController::Doors) {
    FIELDS(busDoorsAnim, busDoorsAdditionalAnim, busDoorOpenClip, busDoorCloseClip, guyCameraTargetTransform,
           guyRenderer);
}
// A source given here is used by PrepareSource in place of a new one.
DESCRIBE(RailcarController::Sounds) {
    FIELDS(automaticallyAddAudioSources, mySfxLoop, myEngineLoop, myStopSfx, hornAudioSource, sfxLoopClip,
           engineLoopClip, stopSfxClip, hornClips, hornClipsVolume, engineVolume, engineIdlePitchBaseValue,
           engineIdlePitchMultiplierValue, engineIdlePitchMinValue, engineIdlePitchMaxValue);
}
DESCRIBE(RailcarController::Plane) {
    FIELDS(planeManualFlight, fallRate, riseRate, maxUpOffset, aircraftLandingGearAnim);
}
DESCRIBE(RailcarController::Ship) {
    FIELDS(modelSteerOffset, vehicleRotators, vehicleSteerAnimators);
}
// What Init finds out for itself, such as the wheel lists and the car lights, isn't among the
// fields.
DESCRIBE(RailcarController, Component) {
    FIELDS(DEBUG, railcarType, isAPlaneVehicle, isABoatVehicle, isAWheelVehicle, maxSpeedFactor, rayLength, chassis,
           towbar, wheelMotion, lean, freight, seats, doors, sounds, plane, ship);
    OPERATIONS(EnableBusDoorsAnim, PlayHorn, SetAircraftLandingGearAnim);
}
