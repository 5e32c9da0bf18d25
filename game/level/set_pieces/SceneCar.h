#pragma once
#include "engine/physics/Wheel.h"
#include "engine/render/Renderer.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/level/Refs.h"

/// A car without an engine that the level moves. It leads the speed readout and brakes when told.
class SceneCar : public engine::Component {
public:
    float maxAngle = 30;                          ///< ten times that brakes, newton metres
    float currentAngle = 0;                       ///< of the front wheels, degrees
    engine::Ref<engine::SceneObject> wheelShape;  ///< copied onto each wheel; optional
    engine::Ref<engine::Renderer> stopMatRend;    ///< carries the brake lamp
    int stopMatIndex = 0;
    bool forceBraking = false;

    Refs<engine::Wheel> wheels;
    engine::Ref<engine::Body> rigid;
    engine::Ref<engine::Material> myStopMat;
    engine::Color stopMatColorOn, stopMatColorOff;
    float currentForwardSpeed = 0;  ///< metres per second
    bool brakin = false;            ///< the brake lamp is lit

    void SetParameters(const CarParameterManager::CarParameters& parameters);

    void OnStart() override;
    void OnUpdate() override;

private:
    void AddWheelModels();
    void SwitchLamp(bool on);
    void Drive(engine::Wheel& wheel) const;
};
