#pragma once
#include <string>
#include <vector>

#include "game/economy/roster/NewCarCounterManager.h"

/// Moves one object and switches others for the vehicle that the player has chosen.
class CustomCarAction : public engine::Component {
public:
    using Objects = std::vector<engine::Ref<engine::SceneObject>>;

    /// A pose of the own object for some vehicles.
    struct CustomAction {
        std::vector<std::string> triggerOnCarNames;
        engine::Vector3 customLocPos, customLocRot, customLocScale{1, 1, 1};
    };
    /// Objects that are on or off for some vehicles.
    struct CustomObjectAction {
        bool itsDefault = false;  ///< for vehicles that no entry names
        std::vector<std::string> triggerOnCarNames;
        Objects enableObjects, disableObjects;

        void SetObject(bool state) const;
    };

    std::vector<CustomAction> customActions;
    std::vector<CustomObjectAction> customObjectActions;

    void SelectedCar(const NewCarCounterManager::CarSettings& carSettings);

    void OnStart() override;

private:
    engine::Vector3 defaultLocPos, defaultLocRot, defaultLocScale;
};
