#pragma once
#include "engine/render/effects/ParticleSystem.h"

/// Whoever drives along the very edge of the road bounces off it, scrapes on it and gets slower. Stands on the player's
/// racer.
class EdgeScrape : public engine::Component {
public:
    float edge = 0.93f;                          ///< share of the steering's range from which on it scrapes
    float loss = 0.45f;                          ///< share of the speed in each second
    float bounce = 3.8f;                         ///< metres that it throws the vehicle back
    float blow = 0.08f;                          ///< share of the speed that each bounce costs
    engine::Ref<engine::ParticleSystem> sparks;  ///< optional; they fly where it scrapes
    engine::Ref<engine::ParticleSystem> bits;    ///< optional; what stands there flies up with each bounce
    float halfWidth = 1.1f;                      ///< metres from the middle of the vehicle to there

    void OnUpdate() override;

private:
    bool IsScraping() const;
    void Show(bool isScraping) const;
    engine::Vector3 Edge() const;
    void Bounce();

    bool wasScraping = false;
    float scraped = 0;  ///< seconds since the last loss
};
