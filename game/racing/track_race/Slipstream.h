#pragma once
#include "engine/render/effects/ParticleSystem.h"

class BaseAnimController;

/// Close behind another racer the air carries the player's vehicle: wind gathers round it, and after a moment it is
/// shot forward. Stands on the player's racer.
class Slipstream : public engine::Component {
public:
    engine::Vector2 reach{4, 24};  ///< metres behind the other racer
    float width = 1.9f;            ///< metres to the side of it
    float fills = 0.9f;            ///< seconds
    float gain = 0.3f;             ///< share of the speed
    float rest = 2.5f;             ///< seconds until the next one

    engine::Ref<engine::ParticleSystem> wind;  ///< optional; gets denser until the shot
    float highestRate = 90;                    ///< of its specks

    /// Just now.
    bool HasShot() const { return rested < 0.2f; }

    void OnUpdate() override;

private:
    bool IsBehind(const BaseAnimController& other) const;
    bool IsDrawn() const;
    void Shoot();

    float gathered = 0;  ///< share of the shot
    float rested = 100;  ///< seconds since it
};
