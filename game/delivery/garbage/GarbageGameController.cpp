/*
 * Runs a truck's halt at a stop, from arrival to departure. `StartGarbageGameMode` notes the stop
 * and the camera's pose, then either unloads the truck or starts loading: the camera flies to the
 * collector, the collector is set down, and each piece brought to the truck is registered. When
 * none of the stop's trash remains, `EndGarbageGameMode` undoes the switch, reports the load and
 * sends the truck on. `myTrainStopTrigger` is what the steps share, `isCollectionModeActive` marks
 * the time on foot, and `loadedTrash` outlasts the stop because it is emptied at the dump.
 */
#include "game/delivery/garbage/GarbageGameController.h"

#include <algorithm>
#include <limits>

#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/delivery/driving/TrainCamera.h"
#include "game/delivery/garbage/AvatarController.h"
#include "game/delivery/garbage/CarryCounterUI.h"
#include "game/delivery/garbage/CarryInventory.h"
#include "game/delivery/garbage/CollectorController.h"
#include "game/delivery/garbage/GarbageModeSfxController.h"
#include "game/delivery/garbage/TrashPickup.h"
#include "game/delivery/garbage/TruckLoadZone.h"
#include "game/delivery/garbage/UIWorldTargetFollower.h"
#include "game/delivery/stops/BusPassengersController.h"
#include "game/delivery/stops/TrainStopTrigger.h"
#include "game/delivery/vehicle/RailcarController.h"
#include "game/delivery/vehicle/TrainContainer.h"

using namespace engine;

static constexpr float EyesAboveFeet = 1.7f;  ///< metres

void GarbageGameController::OnCreate() {
    SceneSingleton::OnCreate();
    // Checked after the base class has run, since that is where the instance is settled.
    if (instance.Get() != this)
        Log::Warning("GarbageGameController: w scenie znajduje się więcej niż jedna instancja kontrolera.");
}

// What belongs to collecting stays hidden until `BeginCollecting` switches it on.
void GarbageGameController::OnStart() {
    for (SceneObject* object : garbageObjectsToEnableOnModeStart)
        if (object) object->SetActive(false);
}

void GarbageGameController::PlaySfx(GarbageModeSfxType type) {
    if (auto* sounds = GarbageModeSfxController::Instance()) sounds->PlaySfx(type);
}

void GarbageGameController::DecLoadTruckInfo() {
    if (loadTruckCounterUI) loadTruckCounterUI->AddValue(-1);
}

// The first unit of the train at the stop, or null if there is no stop or no train there.
RailcarController* GarbageGameController::ServedUnit() const {
    const TrainContainer* truck = myTrainStopTrigger ? myTrainStopTrigger->currentTrainContainer.Get() : nullptr;
    return truck ? truck->FirstUnit() : nullptr;
}

void GarbageGameController::TellTruckItsLoad() const {
    const auto* zone = TruckLoadZone::Instance();
    // The truck carries its trash as passengers: a load of 5 makes 5 passengers on its first unit.
    if (RailcarController* unit = ServedUnit(); unit && zone) unit->SetBusPassengers(zone->currentLoad);
}

// The truck stands at a stop

void GarbageGameController::StartGarbageGameMode(TrainStopTrigger* trainStopTrigger, SceneObject* cameraStartPos,
                                                 Renderer* rendererToDisable) {
    Log::Info("StartGarbageGameMode");
    if (!trainStopTrigger || !cameraStartPos)
        return Log::Warning("GarbageGameController: brak TrainStopTrigger albo pozycji startowej kamery.");
    myTrainStopTrigger = trainStopTrigger;
    currentGuyTransform = cameraStartPos;
    currentGuyRenderer = rendererToDisable;
    const bool isLoading = trainStopTrigger->loadAnimation;
    if (SceneObject* anchor = trainStopTrigger->myCameraForcedTransform) {
        // Noted before the flight to the collector moves the anchor; `RestoreCamera` puts it back
        // to this pose.
        cameraRestorePos = anchor->Position();
        cameraRestoreRot = anchor->Rotation();
        // While loading, `MoveCameraToDriver` moves the anchor itself, so the anchor's own motion
        // has to be off or the two would pull against each other.
        if (auto* motion = anchor->Get<AnimatedObject>()) motion->SetEnabled(!isLoading);
    }
    if (isLoading) return StartLoadingTruck();
    Log::Info("UNLOADING - StartUnloadingTruck");
    BeginTruckUnload();
}

void GarbageGameController::StartLoadingTruck() {
    Log::Info("loading - StartLoadingTruck");
    auto* zone = TruckLoadZone::Instance();
    if (!zone || !carryInventory)
        return Log::Warning("GarbageGameController: przypisz TruckLoadZone oraz CarryInventory.");
    // Has to come before the question whether the zone is full, which depends on the capacity of
    // this truck.
    if (RailcarController* unit = ServedUnit()) zone->SetTruckCapacity(unit->BusCapacity());
    UpdateCarryCapacity();
    finishLoadingRequested = false;
    // The list must be filled before the sign is updated and before `IsTrashInReach` is asked, as
    // both count from it.
    FindCurrentStopTrash();
    ShowRemainingTrash();
    // A full truck, or a stop with nothing to fetch, skips the whole trip on foot.
    StartRoutine(!zone->IsFull() && IsTrashInReach() ? JumpOffTruck() : LeaveAtOnce());
}

void GarbageGameController::UpdateCarryCapacity() {
    const auto* avatar = AvatarController::Instance();
    const int strength = avatar ? avatar->GetCurrentGuyCapacity() : 1;
    // At least 1, but the absolute maximum has the last word: with a maximum of 8, a strength of 0
    // gives 1 and a strength of 12 gives 8.
    carryInventory->maxCapacity = std::min(std::max(strength, 1), carryInventory->absoluteMaxCapacity);
    carryInventory->RefreshUI();
}

Routine GarbageGameController::LeaveAtOnce() {
    co_await NextFrame();  // the stop is still counting
    // The load is reported before the truck is released.
    TellTruckItsLoad();
    LetTruckDriveOn();
}

void GarbageGameController::LetTruckDriveOn() const {
    if (myTrainStopTrigger) myTrainStopTrigger->AnimEndSignalSendToTrainContainer();
}

// The stop's trash

void GarbageGameController::FindCurrentStopTrash() {
    // Searches the scene once per halt; the list then stays as it is, and `RemainingTrash` tells
    // what is left of it. Pieces already saved as cleaned are left out. Needs a stop to be set;
    // without a target point the list stays empty.
    currentStopTrash.clear();
    const SceneObject* centre = myTrainStopTrigger->targetPointTransform;
    if (!centre) return;
    for (TrashPickup* trash : FindAll<TrashPickup>())
        if (!trash->IsSavedAsCleaned() &&
            Distance(trash->Position(), centre->Position()) <= currentStopTrashSearchRadius)
            currentStopTrash.push_back(trash);
    Log::Info("GarbageGameController: śmieci w aktualnym miejscu: " + std::to_string(currentStopTrash.size()));
}

// A piece counts until it is on the truck, so one in the collector's hands still remains. Of 5
// found, with 1 destroyed and 2 loaded, 2 remain.
int GarbageGameController::RemainingTrash() const {
    return int(std::ranges::count_if(currentStopTrash, [this](const Ref<TrashPickup>& trash) {
        return trash && std::ranges::find(loadedTrash, trash) == loadedTrash.end();
    }));
}

BusPassengersController* GarbageGameController::Sign() const {
    return myTrainStopTrigger ? myTrainStopTrigger->myBusPassengersController.Get() : nullptr;
}

void GarbageGameController::ShowRemainingTrash() const {
    if (auto* sign = Sign()) sign->UpdateTextMeshInGarbageGame(RemainingTrash());
}

/// The sign counts farther than the stop's own trash lies.
bool GarbageGameController::IsTrashInReach() const {
    auto* sign = Sign();
    return RemainingTrash() > 0 || (sign && sign->GetCurrentGarbageCount() > 0);
}

// Returns false for null or for a piece already on the truck, so no piece is in the list twice and
// none is unloaded or paid twice.
bool GarbageGameController::RegisterTrashLoadedToTruck(TrashPickup* trash) {
    if (!trash) {
        Log::Warning("GarbageGameController: próba zarejestrowania pustego TrashPickup.");
        return false;
    }
    if (std::ranges::count(loadedTrash, trash, &Ref<TrashPickup>::Get) > 0) {
        Log::Warning("GarbageGameController: śmieć jest już zarejestrowany: " + trash->ObjectName());
        return false;
    }
    loadedTrash.push_back(trash);
    // The size is 1 again for the first piece after the truck has been emptied, but the level is
    // only raised to a minimum, so repeating it changes nothing.
    if (loadedTrash.size() == 1 && upgradePlayerOnFirstLoadedTrash) LiftCollectorLevel();
    ShowRemainingTrash();
    // Comes last because it may end the whole mode.
    TryFinishLoading();
    return true;
}

void GarbageGameController::LiftCollectorLevel() {
    auto* avatar = AvatarController::Instance();
    if (!avatar) return;
    avatar->EnsureMinimumLevel(levelAfterFirstLoadedTrash);
    // The carrying capacity follows from the level, so it is worked out again at once.
    if (carryInventory) UpdateCarryCapacity();
}

void GarbageGameController::TryFinishLoading() {
    // Runs after each registered piece, but ends the mode only once per halt; `StartLoadingTruck`
    // lowers the flag for the next one.
    if (finishLoadingRequested || !isCollectionModeActive || RemainingTrash() > 0) return;
    Log::Info(currentStopTrash.empty()
                  ? "GarbageGameController: na aktualnym przystanku nie ma śmieci do zebrania."
                  : "GarbageGameController: wszystkie śmieci z aktualnego miejsca zostały załadowane.");
    finishLoadingRequested = true;
    EndGarbageGameMode();
}

// From the truck to the collector's eyes

Routine GarbageGameController::JumpOffTruck() {
    // Starts from the largest distance so that the loop runs at least once.
    for (float distance = std::numeric_limits<float>::max(); distance > 0.1f;) {
        distance = MoveCameraToDriver();
        co_await NextFrame();
    }
    BeginCollecting();
}

float GarbageGameController::MoveCameraToDriver() const {
    SceneObject* anchor = myTrainStopTrigger ? myTrainStopTrigger->myCameraForcedTransform.Get() : nullptr;
    // A distance of 0 counts as arrived, so the loop in `JumpOffTruck` ends instead of waiting for
    // a missing anchor.
    if (!anchor || !currentGuyTransform) return 0;
    const Vector3 eyes = currentGuyTransform->Position();
    // Covers a share of the remaining way, at 60 frames per second a twelfth per frame. From 2
    // metres it takes 35 frames to come within 0.1; it never quite arrives, which is why the loop
    // stops there and `BeginCollecting` sets the exact pose.
    anchor->SetPosition(Lerp(anchor->Position(), eyes, 5 * Clock::FrameTime()));
    // Turns twice as fast as it moves, and looks from the position just set.
    anchor->SetRotation(Blend(anchor->Rotation(), LookAtStop(anchor->Position(), false), 10 * Clock::FrameTime()));
    return Distance(anchor->Position(), eyes);
}

// With `flat` the height is dropped, which keeps a body upright. Without a point, or when standing
// almost on it, there is no direction to look in and the rotation is the identity.
Quaternion GarbageGameController::LookAtStop(const Vector3& from, bool flat) const {
    const SceneObject* point = myTrainStopTrigger ? myTrainStopTrigger->targetPointTransform.Get() : nullptr;
    if (!point) return {};
    Vector3 way = point->Position() - from;
    if (flat) way.y = 0;
    return way.SquaredLength() < 0.001f ? Quaternion::Identity : Quaternion::Look(way);
}

void GarbageGameController::BeginCollecting() {
    SceneObject* anchor = myTrainStopTrigger ? myTrainStopTrigger->myCameraForcedTransform.Get() : nullptr;
    if (anchor && currentGuyTransform) {
        const Vector3 eyes = currentGuyTransform->Position();
        anchor->SetPose(eyes, LookAtStop(eyes, false));
    }
    // The camera now stands where this figure is, so its mesh would be in the way.
    if (currentGuyRenderer) currentGuyRenderer->SetEnabled(false);
    PlaceCollector();
    isCollectionModeActive = true;
    if (collectorController) collectorController->ResetCameraLook();
    SwitchObjects(true);
    PlaySfx(GarbageModeSfxType::JumpedOffTruck);
    PointMarkersAtTruck();
    if (auto* zone = TruckLoadZone::Instance()) zone->RegisterCounterUI(loadTruckCounterUI);
}

void GarbageGameController::PlaceCollector() const {
    const auto* delivery = TrainCamera::Instance();
    const Camera* view = delivery ? delivery->mainCamera.Get() : nullptr;
    if (!view) return;
    if (collectorPlayer) {
        // The feet go below the delivery camera: with the camera at a height of 3.2 metres they
        // are set at 1.5.
        const Vector3 feet = view->Position() + Vector3::Down * EyesAboveFeet;
        collectorPlayer->SetPose(feet, LookAtStop(feet, true));
    }
    // Both cameras show the same angle, so the change from one to the other brings no sudden zoom.
    if (collectionCamera) collectionCamera->fieldOfView = view->fieldOfView;
}

// The two lists are opposites, so the same call with false undoes what the start has switched.
void GarbageGameController::SwitchObjects(bool isCollecting) const {
    for (SceneObject* object : garbageObjectsToEnableOnModeStart)
        if (object) object->SetActive(isCollecting);
    for (SceneObject* object : garbageObjectsToDisableOnModeStart)
        if (object) object->SetActive(!isCollecting);
}

void GarbageGameController::PointMarkersAtTruck() const {
    const auto* zone = TruckLoadZone::Instance();
    for (UIWorldTargetFollower* marker : truckTargetFollowers)
        if (marker && zone) marker->target = zone->UnloadTargetPoint();
}

// And back

void GarbageGameController::EndGarbageGameMode() {
    // Makes a second call harmless, for example one from an operation after the last piece has
    // already ended the mode.
    if (!isCollectionModeActive) return;
    Log::Info("EndGarbageGameMode");
    // What the collector still holds goes back to where it lay and is not counted as loaded.
    if (carryInventory) carryInventory->ReturnAllCarriedItemsToOriginalPositions();
    isCollectionModeActive = false;
    auto* zone = TruckLoadZone::Instance();
    if (zone) zone->SetHighlighted(false);
    SwitchObjects(false);
    // Checked only after the objects are switched back, so the collecting view is closed even if
    // the truck cannot be sent on.
    if (!myTrainStopTrigger || !zone)
        return Log::Warning(
            "GarbageGameController: nie można zakończyć trybu, ponieważ brakuje wymaganych referencji.");
    // The unit must know its load before `RestoreCameraTarget` sends the signal to drive on.
    TellTruckItsLoad();
    RestoreCameraTarget();
}

void GarbageGameController::RestoreCameraTarget() {
    Log::Info("RestoreCameraTarget");
    if (!myTrainStopTrigger) return;
    PlaySfx(GarbageModeSfxType::JumpedOntoTruck);
    const Ref<SceneObject> anchor = myTrainStopTrigger->myCameraForcedTransform;
    myTrainStopTrigger->AnimEndSignalSendToTrainContainer();
    if (currentGuyRenderer) currentGuyRenderer->SetEnabled(true);
    // The pose is passed by value, so the next stop may overwrite the stored one while this
    // routine still waits.
    StartRoutine(RestoreCamera(anchor, cameraRestorePos, cameraRestoreRot));
}

Routine GarbageGameController::RestoreCamera(Ref<SceneObject> anchor, Vector3 position, Quaternion rotation) {
    co_await Seconds(0.5);
    // The anchor may have been destroyed during the half second.
    if (anchor) anchor->SetPose(position, rotation);
}

DESCRIBE(GarbageGameController, Component) {
    FIELDS(garbageObjectsToEnableOnModeStart, garbageObjectsToDisableOnModeStart, collectorPlayer, collectionCamera,
           carryInventory, truckTargetFollowers, loadTruckCounterUI, collectorController, delayBetweenTrash,
           trashFlyDuration, flyArcHeight, dumpScatterRadius, unloadCurve, trashSpinSpeedRange,
           pawnShopButtonPulseTarget, pawnShopButtonPulseScale, pawnShopButtonPulseDuration, unloadSpeedPower,
           maxUnloadSpeedMultiplier, pawnShopFlyCamera, currentStopTrashSearchRadius, levelAfterFirstLoadedTrash,
           upgradePlayerOnFirstLoadedTrash);
    OPERATIONS(ConfirmTruckUnloadedAtDump, EndGarbageGameMode);
}
