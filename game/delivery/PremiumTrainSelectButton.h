/*
 * A button on the board of special vehicles: it asks the garage for its own railcar type when
 * pressed, and sets its switch from the type the garage announces.
 */
#pragma once
#include <vector>

#include "game/delivery/TrainGameManager.h"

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
