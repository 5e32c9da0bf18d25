#pragma once
#include <string>
#include <vector>

#include "game/delivery/TrainGameManager.h"
#include "game/delivery/garage/StoredIntArray.h"

class TrainManagerButton;

/// What the player's vehicle is made of, the units the player owns, and the board on which they are put together.
class TrainManager : public Utils::SceneSingleton<TrainManager> {
public:
    using RailcarType = TrainGameManager::RailcarType;

    engine::Ref<engine::SceneObject> addRailcarBoardTrans;
    engine::Ref<GuiRectAnim> addRailcarBoardAnim;    ///< the board of the whole vehicle
    engine::Ref<engine::SceneObject> buttonsParent;  ///< one entry for each row of the unit catalogue
    engine::Ref<engine::SceneObject> previewParent, firstPreviewRailcarIcon;
    engine::Ref<engine::SceneObject> applyButton;
    std::string defaultTrain = "3";

    std::string trainString;                                                   ///< as stored: "3;4;4"
    std::vector<RailcarType> trainConfig;                                      ///< front first
    StoredIntArray ownedRailcars{"ownedRailcars", int(RailcarType::_LENGTH)};  ///< units of each type
    std::vector<int> usedRailcars;                                             ///< likewise, in the vehicle
    std::vector<engine::Ref<TrainManagerButton>> buttons;
    engine::Event<RailcarType> OnTruckSwitch;  ///< the front unit

    /// The scene's manager, ready for use; may be null.
    static TrainManager* Instance();
    void Init();

    void AddNewRailcar(RailcarType railcarType);
    void AddRailcarToTrain(RailcarType railcarType);
    void DecRailcarToTrain(RailcarType railcarType);
    void ButtonAddOwnedRailcarToTrainClicked(int i);
    void ButtonDecOwnedRailcarToTrainClicked(int i);
    void ShowBoard();
    void ApplyButton();
    void CancelButton();
    void HideBoard();
    void SwitchDefaultTruck(RailcarType railcarType);
    /// In front of the train, or off it again. A train always keeps an engine.
    void CoupleSpecialTrain(RailcarType railcarType);
    /// False when there is no larger vehicle; nothing has changed then.
    bool LoadNextBus();
    void MoveLastOneToFirst();
    void CheckTruck();
    void CollectCargoInfo();
    void RestoreCargo();
    int GetRailcarTypeCount(RailcarType railcarType) const;
    void LoadSceneTrain();
    void SaveSceneTrain();

    void OnStart() override;

private:
    void InitButtons();
    void UpdatePanelButtons();
    void UpdateButton(TrainManagerButton& button, const TrainGameManager::RailcarInfo& info);
    void UpdatePreview();
    void ShrinkPreview(engine::SceneObject& strip) const;

    bool ReadComposition(const std::string& text);
    void CountUsed();
    void RebuildTrain();
    void BringBackPassengers();
    void SetSeats(RailcarType railcarType);
    static void RestoreTrash();
    engine::Routine BuildLateTrain();

    bool initialised = false;
    bool isBuilt = false;         ///< the vehicle has its composition
    std::vector<int> savedCargo;  ///< full units of each kind; where passengers are carried, their number
};
