#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"

class BusPassenger;
class RailcarController;
class TrainStopTrigger;
class UpdateTrashCounterAtStart;
namespace engine {
class Text3D;
}

/// The people at a stop: they wait at their spots and walk one by one into the vehicle, or out of it. At the stops of
/// the garbage truck it shows the trash instead.
class BusPassengersController : public engine::Component {
public:
    engine::Ref<engine::SceneObject> passengerTemplate;      ///< also the last one of the pool; none: nobody is drawn
    int fixForPassengersLeftCountOnAppUpdate = 0;            ///< kept for scenes that carry it
    int passengersToPickup = 0;                              ///< waiting at a fresh stop
    engine::Ref<engine::SceneObject> passengersSlotsParent;  ///< its children are the waiting spots
    engine::Ref<engine::Text3D> passengersToPickupCountText;
    engine::Ref<TrainStopTrigger> myStopTrigger;

    std::vector<engine::Ref<engine::SceneObject>> passengersSlots;
    std::vector<engine::Ref<BusPassenger>> busPassengersPerSlot;  ///< the pool
    engine::Ref<UpdateTrashCounterAtStart> garbageGameTrashCounter;
    int passengerUnloadIndex = 0;  ///< who leaves next

    /// Still waiting; at an unloading stop its capacity.
    int passengersLeft() const;
    void SetPassengersLeft(int count);

    // For the events of the stop; once for each visit, while the vehicle stands there.
    void StartLoad();
    void StartUnload();
    void InitWaitingPassengers();
    void UpdateGarbageCount();

    int GetCurrentGarbageCount();
    void UpdateTextMesh(int value);
    void UpdateTextMeshInGarbageGame(int value);
    BusPassenger* GetNextPassengerToUnload();

    std::string GetMyPrefsID() const;
    std::string GetFixMarkerKey() const { return GetMyPrefsID() + "_fix_passengers_update"; }
    bool PrefsIsSaved() const;
    void SavePassengersLeft() const;

    void OnStart() override;

private:
    void ReadPassengersLeft();
    void MakePool();
    void ShowCount(int value);
    UpdateTrashCounterAtStart* TrashCounter();
    RailcarController* ServedUnit() const;

    engine::Routine LoadRoutine(int currentLoadPassengerCount);
    engine::Routine AddPassengerCor(engine::Ref<BusPassenger> busPassenger, bool setBusPassengers);
    engine::Routine UnloadRoutine(int currentUnloadPassengerCount);
    void EndStep(bool resetCabinServiceEarnings);

    int _passengersLeft = 0;
};
