#pragma once
#include "engine/math/Color.h"
#include "game/core/audio/SfxManager.h"
#include "game/vehicles/triggers/VehicleFollower.h"

/// Gives the vehicle's burning tyres another colour, and another sound or none.
class BurningParticlesColorChanger : public VehicleFollower {
public:
    bool disableBurningSound = false;
    bool useNewBurningSound = false;
    SfxManager::ClipType newBurningClip = SfxManager::ClipType::engineLoopMedium;
    engine::Color newStartColor = engine::Color::White;

    void SelectedCar(const NewCarCounterManager::CarSettings& settings) override;

    void OnCreate() override;

private:
    void ChangeSound() const;
};
