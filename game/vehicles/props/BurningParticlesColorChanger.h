#pragma once
#include "engine/math/Color.h"
#include "engine/render/effects/ParticleSystem.h"
#include "game/core/audio/SfxPlayHandler.h"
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
    void OnDestroy() override;

private:
    void ChangeSound();

    // What the vehicle had before
    engine::Ref<SfxPlayHandler> changedPlayer;
    std::vector<SfxManager::ClipType> ownClips;
    std::vector<std::pair<engine::Ref<engine::ParticleSystem>, engine::ColorSetting>> ownColors;
};
