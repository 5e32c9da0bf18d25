#include "game/delivery/road/TripScenery.h"

#include "game/delivery/stops/TrainLevelManager.h"
#include "game/delivery/stops/TrainStopTrigger.h"

using namespace engine;

void TripScenery::OnStart() {
    for (SceneObject* set : Host()->Children()) sets.emplace_back(set);
}

void TripScenery::OnUpdate() {
    const auto* game = TrainGameManager::Instance();
    const auto* level = TrainLevelManager::Instance();
    if (!game || !level || !level->levelInitialized || game->loadingUnloadingMode) return;
    int count = 0;
    for (TrainStopTrigger* stop : level->trainStopTriggers)
        if (stop) count += stop->railcarsDelivered();
    if (count == delivered) return;
    // A level that was left half done goes on with what comes later.
    if (delivered >= 0 || count > 0) ++trip;
    delivered = count;
    Place();
}

/// A copy, as what was run down must stand there again the next time.
void TripScenery::Place() {
    if (placed) Destroy(placed);
    SceneObject* set = sets.empty() ? nullptr : sets[size_t(trip) % sets.size()].Get();
    placed = set ? Copy(set, Host()) : nullptr;
    if (placed) placed->SetActive(true);
}

DESCRIBE(TripScenery, Component) {}
