#pragma once
#include <vector>

#include "engine/core/Static.h"
#include "game/core/audio/SfxManager.h"

class RearWheelDrive;

/// Spikes that hold the vehicle that falls onto them and end its run.
class SpikesTrigger : public engine::Component {
public:
    static inline engine::Static<bool> IsOnSpikes{false};  ///< some spikes hold a vehicle

    bool forceEnd = false;        ///< there is no way out
    bool reparentVehicle = true;  ///< it rides along with them
    bool destroyVehicleAtEnd = false;
    std::vector<SfxManager::ClipType> clipsOnTrigger;
    engine::Vector2 clipsPitchRandom{0.9f, 1.1f};
    float gameEndDelay = -1;  ///< seconds from the stop to the end; 0 or less: brakes softly and ends at once

    bool isOnTrigger = false;  ///< these hold it

    void OnCreate() override { IsOnSpikes = false; }
    void OnStart() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;
    void OnDestroy() override;

private:
    engine::Routine SpikesCor(engine::Ref<RearWheelDrive> vehicle);
    void LetGo();
};
