#pragma once
#include <string>
#include <vector>

#include "game/delivery/TrainGameManager.h"

class CargoInfoPanel;
class TrainStopTrigger;

/// The goals of a delivery level: its unloading stops, each with a panel on the screen.
class TrainLevelManager : public Utils::SceneSingleton<TrainLevelManager> {
public:
    engine::Ref<engine::SceneObject> previewCargoParent;  ///< holds the panels; its first child is their template
    int cargoInfoPanelsMaxCount = 4;
    std::vector<std::string> busLineNames;  ///< texts or their keys for the destination sign, by level
    std::vector<float> maxLateralOffsetPerLevel;

    std::vector<engine::Ref<CargoInfoPanel>> cargoInfoPanels;
    std::vector<engine::Ref<TrainStopTrigger>> trainStopTriggers;  ///< the unloading stops
    bool levelInitialized = false, levelCompletionStarted = false;

    void InitLevel();
    void UpdateCargoPreview();
    void CheckDeliveryStatus();
    /// Nobody in the level needs it any more.
    bool IsCargoCompleted(TrainGameManager::CargoType cargo) const;
    bool IsCargoOccur(TrainGameManager::CargoType cargo) const;
    bool HasActiveTrashPickup() const;
    void CompleteLevel();
    /// What was done in it, so that it can be chosen and played again in this pass. Chests stay open.
    void ForgetLevel() const;

private:
    void MakePanels();
    /// Of the goals that have one.
    size_t ShownPanels() const;
    void TellGame();
};
