#pragma once
#include "engine/render/effects/ParticleSystem.h"

class TransformMoveOnInput;

/// Whoever drives to the very edge of the road slides along it in sparks, gets slower and comes back onto the road;
/// there he stays until he has steered away from the edge, or slides into it again. Stands on the player's racer.
class EdgeScrape : public engine::Component {
public:
    float edge = 0.93f;  ///< share of the steering's range from which on it scrapes
    float loss = 0.45f;  ///< share of the speed in each second
    float slide = 0.6f;  ///< seconds that it scrapes until it comes back
    float back = 1.4f;   ///< metres that it comes back
    float blow = 0.08f;  ///< share of the speed that the first touch costs
    float again = 1.2f;  ///< seconds until whoever still steers to the edge slides into it again; 0: never
    engine::Ref<engine::ParticleSystem> sparks;  ///< optional; they fly where it scrapes
    engine::Ref<engine::ParticleSystem> bits;    ///< optional; what stands there flies up at the touch
    float halfWidth = 1.1f;                      ///< metres from the middle of the vehicle to there

    /// Has been steered to the edge for longer than a bend takes.
    bool IsLeaning() const { return again > 0 && leaned > LongestBend; }

    void OnUpdate() override;

private:
    static constexpr float LongestBend = 3;  ///< seconds

    bool IsScraping() const;
    void Show(bool isScraping) const;
    engine::Vector3 Edge() const;
    void Touch();
    void KeepIn(TransformMoveOnInput& steering);

    bool wasScraping = false;
    float scraped = 0;   ///< seconds since the last loss
    float slid = 0;      ///< seconds since the touch
    float keptFrom = 0;  ///< the side of the edge that it came back from; 0: it is free
    float leaned = 0;    ///< seconds that it has been steered to the edge
};
