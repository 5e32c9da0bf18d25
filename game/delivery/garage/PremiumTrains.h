#pragma once
#include <vector>

#include "game/core/flow/SceneSingleton.h"
#include "game/delivery/TrainGameManager.h"

class GuiRectAnim;

/// Puts a special vehicle in front, and the usual one back.
class PremiumTrainSelectButton : public engine::Component {
public:
    using Objects = std::vector<engine::Ref<engine::SceneObject>>;

    TrainGameManager::RailcarType premiumRailcarType = TrainGameManager::RailcarType::truck_kraz;
    Objects unlockedContent, lockedContent;
    engine::Ref<engine::SceneObject> switchObjectOn, switchObjectOff;

    void Init();
    void SelectVehicle();
    void HandleTruckSwitch(TrainGameManager::RailcarType railcarType);
    void SetSwitchPos(bool on);

    void OnStart() override;
};

/// The board with the special vehicles.
class PremiumTrainsBoard : public Utils::SceneSingleton<PremiumTrainsBoard> {
public:
    engine::Ref<GuiRectAnim> premiumTrainsBoardAnim;

    std::vector<engine::Ref<PremiumTrainSelectButton>> premiumTrainSelectButtons;  ///< all below the board

    void ShowBoard();
    void HideBoard();

    void OnStart() override;

private:
    engine::Routine PrepareBoard();
};
