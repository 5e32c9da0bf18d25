/*
 * Sets a railcar up at the start and lets the first one look ahead while it drives. Init measures
 * the body, copies the path, finds the place behind the previous railcar and then adds wheels,
 * lights, towbar and doors. Railcars have to be initialised from front to back, since each later
 * one reads the length, anchor points and path copies of the one before. The ray of the first
 * railcar reports to the TrainContainer, which decides how the train moves.
 */
#include "game/delivery/RailcarController.h"

#include <algorithm>

#include "engine/animation/ClipPlayer.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Log.h"
#include "engine/math/Random.h"
#include "engine/physics/Physics.h"
#include "engine/render/FigureRenderer.h"
#include "engine/render/Mesh.h"
#include "engine/render/Text3D.h"
#include "game/delivery/ControlSurfaceAnimator.h"
#include "game/delivery/DeliveryEditions.h"
#include "game/delivery/ModelSteerOffset.h"
#include "game/delivery/PlaneManualFlight.h"
#include "game/delivery/PlaneThrottleButton.h"
#include "game/delivery/RotateFromSpeed.h"
#include "game/delivery/TrainContainer.h"
#include "game/delivery/TrainSceneTrigger.h"
#include "game/delivery/TrainStopTrigger.h"
#include "game/level/scenery/WheelPositionAdjuster.h"

using namespace engine;

static constexpr EditionSet WithCarLights{Edition39, Edition48};

void RailcarController::Init(TrainContainer* _tc, int mySiblingIndex, bool _useRaycast) {
    StartTurningAnimation();
    // Passengers start hidden, to be shown one by one as they board.
    for (SceneObject* passenger : passengersObjects)
        if (passenger) passenger->SetActive(false);
    defaultBodyLocalPosY = railwayMeshTransform->LocalPosition().y;
    railcarLengthInMeters = CalculateMeshLength() + lengthModificatorInMeters;
    FindWheels();
    useRaycast = _useRaycast;
    DisableAnimationsObjects(true);
    // From here on the container is needed: for the spacing, for the path to copy and for the
    // steering angles.
    tc = _tc;
    // The gap is drawn once and has to be known before KeepDistanceToPrevious adds it to the goal.
    if (tc->addSpacingBetweenRailcars)
        additionalSpaceToPrevRailcar = Random::Shared().Range(tc->minSpaceLength, tc->maxSpaceLength);

    // Measured on the model before anything moves it; the rear copy is later placed at this
    // distance from the front one.
    initialDistanceBetweenAnchorPoints =
        Distance(railwayAnchorPoints.at(0)->Position(), railwayAnchorPoints.at(1)->Position());
    CopyPath();
    // The first railcar has nothing to keep clear of, so its front copy stays at the container's
    // starting time.
    if (mySiblingIndex > 0) {
        KeepDistanceToPrevious();
        UpdateAnimation0_PointStartPosition();
        if (isAWheelVehicle && prevRailcar->IsLocomotive() && disableFrontWheelsIfIsFirstTrailerAfterLocomotive)
            HideFrontAxle();
    }
    // Needs the final time of the front copy, so it comes after the block above.
    UpdateAnimation1_PointStartPosition();
    isFirstRailcar = mySiblingIndex == 0;
    if (isAWheelVehicle && !isAPlaneVehicle && !isABoatVehicle)
        for (SceneObject* wheel : railwayAnchorPoints[0]->Children()) frontWheelsParents.push_back(wheel);

    // Puts the railcar in its place at once, before the first frame; the steering parts gathered
    // above are turned here too.
    UpdateRailcarPositionAndRotation();
    if (automaticallyAddAudioSources) InitAudioSources();
    if (tc->MAIN_TRAIN && ProjectTypeHelper::Is(WithCarLights)) FindCarLights();
    // The towbar part moves over to the previous railcar, so this waits until the railcar itself
    // is in place.
    HangTowbarOnPrevious();
    if (ServedOncePerStop()) PrepareBus();
}

void RailcarController::OnDestroy() {
    // The copies hang beside the original path and not below the railcar, so they wouldn't go away
    // with it.
    for (SceneObject* path : animationPoints)
        if (path) Destroy(path);
}

void RailcarController::StartTurningAnimation() {
    if (!turningAnimation) return;
    turningAnimationState = turningAnimation->State(turningAnimationClipName);
    if (!turningAnimationState) return;
    turningAnimationState->wrap = WrapMode::ClampForever;
    turningAnimation->Play(turningAnimationClipName);
    // The clip counts as playing but stands still; its pose changes when some code sets its time.
    turningAnimationState->speed = 0;
    turningAnimationState->SetWeight(1);
}

void RailcarController::FindWheels() {
    rotateWheelAnim = overridedWheelAnim ? overridedWheelAnim.Get() : Get<ClipPlayer>();
    if (rotateWheelAnim) rotateWheelAnimState = rotateWheelAnim->State("Anim");
    // A clip that turns the wheels makes the list for turning them by hand needless.
    if (rotateWheelAnimState) return;
    for (size_t i = 0; i < railwayAnchorPoints.size(); ++i)
        for (SceneObject* child : railwayAnchorPoints[i]->Children()) {
            // The front wheels hang on parts that steer.
            const std::vector<SceneObject*> wheels = i == 0 ? child->Children() : std::vector{child};
            wheelsToRotateManually.insert(wheelsToRotateManually.end(), wheels.begin(), wheels.end());
        }
}

// Returns the length along the railcar's own forward axis, or 0 without a renderer. For a figure
// it is taken from the mesh and its scale, for other bodies from the bounds in the world.
float RailcarController::CalculateMeshLength() {
    const Quaternion rotation = Rotation();
    // A turned body would give the length of its shadow on the axis, so the old rotation is put
    // back only after measuring.
    SetRotation(Quaternion::Identity);  // measured along the world's axes
    const MeshRenderer* body = overridedMesh ? overridedMesh.Get() : railwayMeshTransform->Get<MeshRenderer>();
    float length = 0;
    if (const auto* figure = dynamic_cast<const FigureRenderer*>(body); figure && figure->mesh)
        length = figure->mesh->Bounds().Size().z * figure->Host()->WorldScale().z;
    else if (body)
        length = body->WorldBounds().Size().z;
    SetRotation(rotation);
    if (DEBUG) Log::Error("[Dunmir]CalculateMeshLength ::: length = " + std::to_string(length));
    return length;
}

// How far an anchor lies from the railcar's middle, in scaled units; negative behind it.
float RailcarController::AnchorOffset(size_t anchor) const {
    return railwayAnchorPoints.at(anchor)->LocalPosition().z * Host()->LocalScale().z;
}

// The goal is the way from the previous rear anchor to the own front one: the gap plus both
// overhangs. With a gap of 0.5, a previous length of 12 with its rear anchor at -4, and an own
// length of 10 with the front anchor at 3, it is 0.5 + 2 + 2 = 4.5.
void RailcarController::KeepDistanceToPrevious() {
    animationPoints_PrevToCurrent_optimalDistance =
        additionalSpaceToPrevRailcar +
        (prevRailcar->railcarLengthInMeters / 2 - std::fabs(prevRailcar->AnchorOffset(1))) +
        std::fabs(railcarLengthInMeters / 2 - AnchorOffset(0));
}

void RailcarController::HideFrontAxle() {
    // TurnTrailerAxles reads this flag and leaves the hidden axle unturned.
    disableFirstAnchorObject = true;
    railwayAnchorPoints[0]->SetActive(false);
    if (wheelVehicleTowbar) wheelVehicleTowbar->SetActive(false);
    if (auto* adjuster = Get<WheelPositionAdjuster>()) adjuster->SetEnabled(true);
}

void RailcarController::FindCarLights() {
    SceneObject* lights = Host()->Find("CarLights");
    if (!lights) lights = Host()->FindBelow("CarLights");
    if (!lights) return;
    SceneObject *right = lights->Find("R"), *left = lights->Find("L");
    // Indicators are taken as a pair; with one side absent, neither field is changed.
    if (right && left) {
        carLightsR = right;
        carLightsL = left;
    }
    carLightsStop = lights->Find("STOP");
    carLightsReverse = lights->Find("REVERSE");
    for (SceneObject* light : {carLightsR.Get(), carLightsL.Get(), carLightsStop.Get(), carLightsReverse.Get()})
        if (light) light->SetActive(false);
    // Hung on the bending part if there is one, else on the body, so that the lamps move with it.
    // They are looked up first, while the group is still at its old place.
    lights->SetParent(busBendTransform ? busBendTransform : railwayMeshTransform);
}

void RailcarController::HangTowbarOnPrevious() {
    // The first railcar has no previous one and stops here.
    if (!prevRailcar || !wheelVehicleTowbar || !wheelVehicleTowbarBlendshapeObject) return;
    prevRailcarTowbarJoint = prevRailcar->parentForNextRailcarTowbarBlendshapeObject;
    if (!prevRailcarTowbarJoint) return;
    wheelVehicleTowbarBlendshapeObject->SetParent(prevRailcarTowbarJoint);
    // The pose is relative to the joint, so it has to follow the change of parent.
    wheelVehicleTowbarBlendshapeObject->SetLocalPose(
        Vector3::Zero, Quaternion::Euler(wheelVehicleTowbarBlendshapeObjectLocalRotationAfterParent));
}

void RailcarController::PrepareBus() {
    if (busPassengersInfoText) busPassengersInfoText->sortingOrder = -1;
    UpdateBusPassengersText();
    // The door source exists only if there is a clip to play; EnableBusDoorsAnim checks for it
    // before it makes a sound.
    if (!busDoorsAnim || (!busDoorOpenClip && !busDoorCloseClip)) return;
    busDoorAudioSource = busDoorsAnim->Host()->Add<AudioSource>();
    busDoorAudioSource->playOnActivate = false;
}

// What lies ahead

void RailcarController::UpdateRaycastForward() {
    const Vector3 forward = Host()->Forward();
    // Starts just beyond the nose, so as not to hit the own body: a railcar 12 metres long reaches
    // 6 from its middle, and the ray begins at 6.6.
    const Vector3 origin = Position() + forward * (0.55f * railcarLengthInMeters) + Vector3::Up * 1.35f;
    // Twice the steering angle, to see around the bend.
    const Quaternion steering = railwayAnchorPoints[0]->LocalRotation();
    const auto hit = Physics::Ray(origin, steering * (steering * forward), rayLength);
    if (DEBUG)
        Log::Error("[Dunmir]UpdateRaycastForward ::: rayPos = " + std::to_string(origin.x) + ", " +
                   std::to_string(origin.y) + ", " + std::to_string(origin.z) +
                   ", hit = " + (hit ? hit->object->Path() : "nothing"));
    if (!hit) return tc->NoObstacleAhead();
    // A scene trigger doesn't end the search; the same object may still turn out to be a railcar
    // or a stop.
    if (auto* trigger = hit->object->Get<TrainSceneTrigger>()) trigger->Activate();
    const SceneObject* parent = hit->object->Parent();
    if (!parent) return tc->NoObstacleAhead();
    // The railcar is looked for on the direct parent alone. It comes before the stop, so a vehicle
    // in the way brakes the train first.
    if (const auto* other = parent->Get<RailcarController>(); other && other->IsEnabled())
        return tc->SwitchTrainMoveState(TrainContainer::TrainMoveState::braking);
    // A stop that isn't ready counts as a free way.
    if (auto* stop = hit->object->Above<TrainStopTrigger>(); stop && stop->IsReady())
        return tc->TrainStopTriggerEnter(stop, false);
    tc->NoObstacleAhead();
}

ENUM(RailcarController::CarLightsType, right, left, stop, reverse);
DESCRIBE(RailcarController, Component) {
    FIELDS(DEBUG, isAPlaneVehicle, planeManualFlight, isABoatVehicle, overridedWheelAnim, turningAnimation,
           turningAnimationClipName, isAWheelVehicle, disableFrontWheelsIfIsFirstTrailerAfterLocomotive,
           rotateRearAxleWheelVehicle, wheelVehicleTowbar, wheelVehicleTowbarBlendshapeObject,
           parentForNextRailcarTowbarBlendshapeObject, wheelVehicleTowbarBlendshapeObjectLocalRotationAfterParent,
           positionYCorrection, railwayMeshTransform, overridedMesh, lengthModificatorInMeters, railwayAnchorPoints,
           updateAnchorPointsRotation, updateRailcarLeanRotation, railcarType, cargoTypes,
           loadUnloadAnimObjectAlwaysEnabled, loadUnloadAnims, disableCargoUnloadAnimObjectAtAnimEnd, OnLoadingStarted,
           OnUnloadingStarted, OnLoadingCompleted, OnUnloadingCompleted, wheelsSpeedFactorMultiplier, maxSpeedFactor,
           hornClips, hornClipsVolume, rotateBodyAtAcceleration, forwardRotationAngle, sidewaysRotationAngle,
           bodyRotateFactor, bodyRotateLerpFactor, bodyRotateSidewaysFactor, busEnterSlots, busDoorsAnim,
           busDoorsAdditionalAnim, guyCameraTargetTransform, guyRenderer, busPassengersPerUpgrade, passengersObjects,
           busPassengersInfoText, busBendTransform, busDoorOpenClip, busDoorCloseClip, aircraftLandingGearAnim,
           modelSteerOffset, vehicleRotators, vehicleSteerAnimators, engineIdlePitchBaseValue,
           engineIdlePitchMultiplierValue, engineIdlePitchMinValue, engineIdlePitchMaxValue, engineVolume, mySfxLoop,
           myEngineLoop, myStopSfx, hornAudioSource, automaticallyAddAudioSources, sfxLoopClip, engineLoopClip,
           stopSfxClip, rayLength, addConstantWheelSpeed, fallRate, riseRate, maxUpOffset);
    OPERATIONS(EnableBusDoorsAnim, PlayHorn, SetAircraftLandingGearAnim);
}
