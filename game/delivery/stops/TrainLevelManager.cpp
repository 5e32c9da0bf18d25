/*
 * Makes goals of the unloading stops, pairs them with screen panels by index as far as both lists
 * reach, and reports the level once these are done. InitLevel has to come first: until then
 * refreshes and checks return at once. A refresh copies the stops' counts into the panels, and the
 * check reads the panels' completed flags. Completion then passes a latch and a delay before the
 * game hears of it.
 */
#include "game/delivery/stops/TrainLevelManager.h"

#include <algorithm>

#include "game/core/ui/GuiRectAnim.h"
#include "game/delivery/DeliveryEditions.h"
#include "game/delivery/driving/DrivingBoard.h"
#include "game/delivery/garage/TrainUpgradesManager.h"
#include "game/delivery/garbage/PawnShopController.h"
#include "game/delivery/garbage/TrashPickup.h"
#include "game/delivery/stops/StopDisplays.h"
#include "game/delivery/stops/TrainStopTrigger.h"

using namespace engine;

void TrainLevelManager::InitLevel() {
    MakePanels();
    // Must be set before the refresh below, which does nothing without it.
    levelInitialized = true;
    trainStopTriggers.clear();
    for (TrainStopTrigger* stop : FindAll<TrainStopTrigger>())
        if (!stop->loadAnimation) trainStopTriggers.push_back(stop);
    // With 4 panels and 2 stops the panels at index 2 and 3 are switched off.
    for (size_t i = ShownPanels(); i < cargoInfoPanels.size(); ++i) cargoInfoPanels[i]->Host()->SetActive(false);
    UpdateCargoPreview();
    // Where only the result page asks: the game may have been left between the last delivery and the next level.
    if (ServedOncePerStop()) CallAfter(1, &TrainLevelManager::CheckDeliveryStatus);
}

void TrainLevelManager::MakePanels() {
    cargoInfoPanels.clear();
    if (!previewCargoParent || previewCargoParent->ChildCount() == 0) return;
    const std::vector<SceneObject*> panels = previewCargoParent->Children();
    // Only the first child survives a new start. It is both the template and panel 0, so a maximum
    // of 4 takes three copies.
    std::for_each(panels.begin() + 1, panels.end(), Destroy);
    cargoInfoPanels.push_back(panels.front()->Get<CargoInfoPanel>());
    while (int(cargoInfoPanels.size()) < cargoInfoPanelsMaxCount)
        cargoInfoPanels.push_back(Copy(panels.front(), previewCargoParent)->Get<CargoInfoPanel>());
}

size_t TrainLevelManager::ShownPanels() const {
    return std::min(cargoInfoPanels.size(), trainStopTriggers.size());
}

void TrainLevelManager::UpdateCargoPreview() {
    if (!levelInitialized) return;
    for (size_t i = 0; i < ShownPanels(); ++i) cargoInfoPanels[i]->SetValues(trainStopTriggers[i]);
    // Passengers and trash are still being counted: their result page asks.
    if (!ServedOncePerStop()) CheckDeliveryStatus();
}

void TrainLevelManager::CheckDeliveryStatus() {
    if (!levelInitialized || levelCompletionStarted) return;  // a slow load isn't a level without goals
    // Without goals this is true at once, since all_of holds for an empty range.
    const bool isComplete = std::all_of(cargoInfoPanels.begin(), cargoInfoPanels.begin() + ptrdiff_t(ShownPanels()),
                                        [](const Ref<CargoInfoPanel>& panel) { return panel->isCompleted; });
    // The garbage truck's level also ends when no enabled pickup remains, even if a goal is unmet.
    const bool isOutOfTrash = ProjectTypeHelper::Is(GarbageTruckEdition) && !HasActiveTrashPickup();
    if (isComplete || isOutOfTrash) CompleteLevel();
}

bool TrainLevelManager::HasActiveTrashPickup() const {
    return std::ranges::any_of(FindAll<TrashPickup>(), &TrashPickup::IsEnabled);
}

void TrainLevelManager::CompleteLevel() {
    if (levelCompletionStarted) return;
    levelCompletionStarted = true;
    CallAfter(1.33, &TrainLevelManager::TellGame);
}

void TrainLevelManager::ForgetLevel() const {
    for (const TrainStopTrigger* stop : FindAll<TrainStopTrigger>()) stop->ForgetStored();
    // Inactive pickups are included, so that those switched off during the level are forgotten
    // too.
    for (const TrashPickup* trash : FindAll<TrashPickup>(Inactive::Include)) trash->ForgetCleaned();
}

void TrainLevelManager::TellGame() {
    // Whoever is selling what he found, or looks at his new vehicle, hears of it afterwards.
    const auto* shop = PawnShopController::Instance();
    const auto* upgrades = TrainUpgradesManager::Instance();
    const bool isNewVehicleShown = upgrades && DrivingBoard::IsShown(upgrades->newBusUnlockedPopup);
    // The report is put off, not dropped: this asks again every half second until neither is in
    // the way.
    if ((shop && shop->IsOpen()) || isNewVehicleShown) return CallAfter(0.5, &TrainLevelManager::TellGame);
    if (auto* game = TrainGameManager::Instance()) game->CurrentLevelCompleted();
}

bool TrainLevelManager::IsCargoOccur(TrainGameManager::CargoType cargo) const {
    return std::ranges::any_of(
        trainStopTriggers, [&](const TrainStopTrigger* stop) { return stop && stop->cargoTypeToInteraction == cargo; });
}

bool TrainLevelManager::IsCargoCompleted(TrainGameManager::CargoType cargo) const {
    // The first test is needed because all_of would also hold for a cargo that no stop asks for.
    // Empty references and stops for other cargo don't count against it.
    return IsCargoOccur(cargo) && std::ranges::all_of(trainStopTriggers, [&](const TrainStopTrigger* stop) {
               return !stop || stop->cargoTypeToInteraction != cargo || stop->isFull;
           });
}

DESCRIBE(TrainLevelManager, Component) {
    FIELDS(previewCargoParent, cargoInfoPanelsMaxCount, busLineNames, maxLateralOffsetPerLevel);
}
