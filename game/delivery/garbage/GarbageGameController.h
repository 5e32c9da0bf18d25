#pragma once
#include <vector>

#include "engine/math/Curve.h"
#include "game/core/flow/SceneSingleton.h"
#include "game/level/Refs.h"

class BusPassengersController;
class CarryCounterUI;
class CarryInventory;
class CollectorController;
class RailcarController;
class TrainStopTrigger;
class TrashPickup;
class UIWorldTargetFollower;
enum class GarbageModeSfxType : int32_t;
namespace engine {
class Camera;
class Renderer;
}  // namespace engine

/// The garbage truck's stops: trash is collected on foot and thrown into the truck, and flies out again at the dump.
class GarbageGameController : public Utils::SceneSingleton<GarbageGameController> {
public:
    Refs<engine::SceneObject> garbageObjectsToEnableOnModeStart, garbageObjectsToDisableOnModeStart;
    engine::Ref<engine::SceneObject> collectorPlayer;
    engine::Ref<engine::Camera> collectionCamera;
    engine::Ref<CarryInventory> carryInventory;
    Refs<UIWorldTargetFollower> truckTargetFollowers;  ///< markers that point at the truck
    engine::Ref<CarryCounterUI> loadTruckCounterUI;
    engine::Ref<CollectorController> collectorController;

    // The dump. Seconds, metres, degrees per second.
    float delayBetweenTrash = 0.18f;
    float trashFlyDuration = 0.65f;
    float flyArcHeight = 1.25f;
    float dumpScatterRadius = 0.8f;
    engine::Curve unloadCurve = engine::Curve::EaseInOut(0, 0, 1, 1);
    engine::Vector2 trashSpinSpeedRange{220, 480};
    engine::Ref<engine::SceneObject> pawnShopButtonPulseTarget;
    float pawnShopButtonPulseScale = 1.2f;
    float pawnShopButtonPulseDuration = 0.3f;
    float unloadSpeedPower = 0.35f;  ///< the more trash, the faster it leaves
    float maxUnloadSpeedMultiplier = 3;
    engine::Ref<engine::Camera> pawnShopFlyCamera;  ///< optional

    float currentStopTrashSearchRadius = 15;  ///< metres around the stop's target point
    int levelAfterFirstLoadedTrash = 2;       ///< the collector's lowest
    bool upgradePlayerOnFirstLoadedTrash = true;

    bool IsCollectionModeActive() const { return isCollectionModeActive; }
    bool IsTruckUnloading() const { return isTruckUnloading; }
    int LoadedTrashCount() const { return int(loadedTrash.size()); }

    /// `cameraStartPos`: the driver's eyes; `rendererToDisable`: the driver in the truck.
    void StartGarbageGameMode(TrainStopTrigger* trainStopTrigger, engine::SceneObject* cameraStartPos,
                              engine::Renderer* rendererToDisable);
    void EndGarbageGameMode();
    /// False for trash that is in the truck already.
    bool RegisterTrashLoadedToTruck(TrashPickup* trash);
    void DecLoadTruckInfo();
    /// Hands the stop back to the truck.
    void RestoreCameraTarget();
    void BeginTruckUnload();
    void BeginTruckUnload(engine::SceneObject* spawnPoint, engine::SceneObject* targetPoint);
    void ConfirmTruckUnloadedAtDump() { BeginTruckUnload(); }
    void ClearLoadedTrashWithoutSaving();
    // Around every rebuild of the vehicle.
    void ExecuteBeforeTruckDestroy();
    void ExecuteAfterTruckDestroy();
    void PrepareLoadedTrashForTruckReplacement();
    void RestoreLoadedTrashAfterTruckReplacement();

    void OnCreate() override;
    void OnStart() override;

private:
    /// A loaded item while its truck is replaced by another.
    struct LoadedTrashTransferState {
        engine::Ref<TrashPickup> trash;
        engine::Vector3 positionRelativeToTruck, worldPosition, worldScale;
        engine::Quaternion rotationRelativeToTruck, worldRotation;
        bool wasRelativeToTruck = false, wasActive = false;
    };

    static void PlaySfx(GarbageModeSfxType type);

    // Collecting
    void StartLoadingTruck();
    void UpdateCarryCapacity();
    void FindCurrentStopTrash();
    int RemainingTrash() const;
    void ShowRemainingTrash() const;
    BusPassengersController* Sign() const;
    bool IsTrashInReach() const;
    /// Nothing can be loaded: the stop would never end.
    engine::Routine LeaveAtOnce();
    void LetTruckDriveOn() const;
    engine::Routine JumpOffTruck();
    /// What is left of the way to the driver's eyes.
    float MoveCameraToDriver() const;
    void BeginCollecting();
    void PlaceCollector() const;
    engine::Quaternion LookAtStop(const engine::Vector3& from, bool flat) const;
    void SwitchObjects(bool isCollecting) const;
    void PointMarkersAtTruck() const;
    void LiftCollectorLevel();
    void TryFinishLoading();
    /// The first unit of the vehicle at the stop; may be null.
    RailcarController* ServedUnit() const;
    void TellTruckItsLoad() const;
    engine::Routine RestoreCamera(engine::Ref<engine::SceneObject> anchor, engine::Vector3 position,
                                  engine::Quaternion rotation);

    // At the dump
    engine::Routine UnloadTruck(engine::Ref<engine::SceneObject> spawnPoint,
                                engine::Ref<engine::SceneObject> targetPoint);
    float UnloadDelay(int count) const;
    void CreditTrash(TrashPickup& trash, int creditedAtThisStop) const;
    engine::RoutineHandle SendToDump(TrashPickup& trash, const engine::SceneObject& spawnPoint,
                                     const engine::SceneObject& targetPoint);
    engine::Camera* PawnShopCamera() const;
    engine::Routine UnloadTrash(engine::Ref<TrashPickup> trash, engine::Vector3 position, engine::Quaternion rotation,
                                bool isFind);
    engine::Routine FlyToDump(engine::Ref<engine::SceneObject> trash, engine::Vector3 position,
                              engine::Quaternion rotation);
    void PulsePawnShopButton();
    engine::Routine PulseButton(engine::Ref<engine::SceneObject> button);

    bool isCollectionModeActive = false, isTruckUnloading = false;
    bool finishLoadingRequested = false;
    engine::Ref<TrainStopTrigger> myTrainStopTrigger;
    engine::Ref<engine::SceneObject> currentGuyTransform;  ///< the driver's eyes
    engine::Ref<engine::Renderer> currentGuyRenderer;
    engine::Vector3 cameraRestorePos;  ///< of the stop's camera anchor
    engine::Quaternion cameraRestoreRot;
    Refs<TrashPickup> loadedTrash;       ///< in order of loading
    Refs<TrashPickup> currentStopTrash;  ///< whose loading ends the stop

    engine::RoutineHandle unloadRoutine, pawnShopButtonPulseRoutine;
    engine::Vector3 pawnShopButtonBaseScale;
    bool pawnShopButtonBaseScaleCached = false;

    std::vector<LoadedTrashTransferState> loadedTrashTransferStates;
    int savedTruckLoadBeforeReplacement = 0, capacityToRestore = 0;
    bool hasPendingTruckReplacement = false;
};
