#pragma once
#include <string>

#include "engine/scene/SceneEvent.h"
#include "game/delivery/TrainGameManager.h"

class BusPassengersController;
class CompletedIndicator;
class MeshFader;
class TrainContainer;
namespace engine {
class ClipPlayer;
class ClipState;
}  // namespace engine

/// A stop on the path that loads one kind of cargo, or unloads it and counts it against its capacity.
class TrainStopTrigger : public engine::Component {
public:
    int railcarsCapacity = 0;  ///< units, passengers or trash that an unloading stop needs
    bool waitingForEnableOnScene = false;
    bool showGet250TutorialOnAnimationsEnd = false;
    engine::Ref<engine::SceneObject> disableWhenWaitingForEnableOnScene;
    TrainGameManager::CargoType cargoTypeToInteraction = TrainGameManager::CargoType::coal;
    engine::Ref<engine::ClipPlayer> animToPlay;             ///< crane, chute, workers; optional
    engine::Ref<engine::SceneObject> targetPointTransform;  ///< where passengers and carriers walk to
    float animToPlaySpeed = 1;
    float loadUnloadRailcarAnimPlaySpeed = 1;  ///< of the unit's cargo animation
    bool loadAnimation = false;                ///< a loading stop
    engine::Ref<engine::SceneObject> myCameraForcedTransform, myCameraForcedTransformLookAtTransform;
    engine::SceneEvent<> OnAnimStartEvent, OnAnimEndEvent;
    engine::Event<> OnAnimEndActionEvent;  ///< the served vehicle's
    engine::SceneEvent<> OnCompleted, OnCompletedAfterUnloadCompleted;
    engine::Ref<CompletedIndicator> completedIndicator;
    engine::SceneEvent<> OnFirstRailcarDelivered;
    bool onFirstRailcarDeliveredShowSecondHopperTutorial = false, showBusUpgradeSeatsTutorial = false;
    bool forceWagonCargoAnimLocalRotation = false;
    engine::Vector3 forcedWagonCargoAnimLocalRotation;  ///< degrees
    engine::Ref<MeshFader> stopIndicator;               ///< marker on the ground
    float earlierAnimEndFactor = 0;                     ///< above 0: the end comes at this share of the animation

    bool isFull = false;
    int railcarsDeliveredSinceLastResult = 0;
    engine::Ref<TrainContainer> currentTrainContainer;  ///< being served
    bool isReady = false;
    engine::Ref<BusPassengersController> myBusPassengersController;
    bool checkAnimEnd = false;
    bool allowEndSignal = false;  ///< once for each `PlayAnim`

    /// Whether it accepts a vehicle.
    bool IsReady() const { return isReady && !waitingForEnableOnScene && !isFull; }
    bool UseAnim() const;
    /// Stored for the level and pass.
    int railcarsDelivered();
    void SetRailcarsDelivered(int count);
    /// Of the default clip.
    engine::ClipState* currentAnimToPlayState();

    void RegisterTrainContainer(TrainContainer* train);
    /// The unit has come to rest at the stop.
    void PlayAnim();
    /// The work for this unit is done: by the own animation, the passengers or the collector on foot.
    void AnimEndSignalSendToTrainContainer();
    void AddRailcarCargo(int cargoAmount);
    void LoadUnloadEnd();
    void EnableOnScene();
    /// Its count and its waking: the next time in this level begins afresh.
    void ForgetStored() const;
    void ClearRailcarsDeliveredSinceLastResult() { railcarsDeliveredSinceLastResult = 0; }

    void OnStart() override;
    void OnUpdate() override;

private:
    void TakeForcedCapacity();
    void PlaceExitSensor();
    /// Empty for a loading stop, which counts nothing.
    std::string StoreKey() const;
    bool HasReachedCapacity();
    void ShowDelivered();
    void WatchAnimation(bool on);
    void ShowTutorials();

    int _railcarsDelivered = -1;  ///< -1: not read yet
    engine::Ref<engine::ClipState> _currentAnimToPlayState;
};
