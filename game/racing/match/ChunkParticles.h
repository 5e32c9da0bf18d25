#pragma once
#include "engine/math/Curve.h"
#include "engine/render/effects/ParticleSystem.h"

class CarType;

/// What a wheel of the player's vehicle throws up on a piece of road: dust, snow, spray.
class ChunkParticles : public engine::Component {
public:
    engine::Ref<engine::ParticleSystem> particles;  ///< else the one on the own object
    bool useSpeedMultiplier = false;                ///< less comes from a vehicle that fits the road
    engine::Curve speedMultiplierFactor = engine::Curve::Linear(0, 1, 1, 0);  ///< share over the vehicle's speed factor
    int wheelIndex = -1;                                                      ///< -1: it stays where it is

    /// `ignoreMove`: the vehicle was swapped, so nothing may be drawn between the old wheel and the new one.
    void Enable(CarType* carType, float speedMultiplier, bool ignoreMove);
    void Disable();
    void UpdateParticles(CarType* carType);

    void OnCreate() override { SetUp(); }

private:
    void SetUp();
    bool HasWheel(const CarType& carType) const;

    bool isReady = false;
    float pariclesRateOverTime = 0, pariclesRateOverDistance = 0;  ///< as designed
    int ignoreFrames = 0;                                          ///< until it follows the wheel again
};
