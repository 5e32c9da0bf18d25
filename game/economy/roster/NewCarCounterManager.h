#pragma once
#include <string>

#include "engine/core/Event.h"
#include "game/core/flow/SceneSingleton.h"

class RearWheelDrive;

/// The roster of vehicles.
class NewCarCounterManager : public Utils::SceneSingleton<NewCarCounterManager> {
public:
    /// One entry.
    struct CarSettings {
        std::string name;
        float speedMultiplier = 1;
        float weight = 1000;             ///< kg
        float weightCustomForGame = -1;  ///< above 1: in place of the weight
        bool itsWideVehicle = false;
        float addMoreBoostFactor = 1;

        bool CanAddMoreBoost() const { return addMoreBoostFactor > 1.005f; }
        bool ItsIAP() const { return false; }  ///< a special vehicle
    };

    /// The selected entry's vehicle is loaded and set up.
    static inline engine::Static<engine::Event<const CarSettings&>> SelectedCarEvent;

    bool autoPlayAndBoost = false;  ///< the screen counts as held
    bool IsCarLoaded = false;

    std::string CurrentLoadingOrLoadedCarName() const { return ""; }
    CarSettings SelectedCarSettings() const { return {}; }

    RearWheelDrive* CarScript() const { return nullptr; }
    void GameStarted() {}
    bool ItsWideVehicle() const { return false; }
};
