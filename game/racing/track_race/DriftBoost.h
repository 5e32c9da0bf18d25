#pragma once
#include "engine/render/effects/ParticleSystem.h"

class GameplayAnimController;

/// Whoever slides along the inner side of a bend with a finger down is thrown forward when it ends, the longer the
/// farther. Stands on the player's racer.
class DriftBoost : public engine::Component {
public:
    float gain = 0.14f;     ///< share of the speed for each second of the drift
    float highest = 0.3f;   ///< share of the speed
    float shortest = 0.6f;  ///< seconds that a drift takes to count
    float inside = 0.8f;    ///< metres from the middle of the road

    engine::Ref<engine::ParticleSystem> sparks;  ///< optional; behind the vehicle, they grow with the drift
    engine::Vector2 sparkSize{0.2f, 0.6f};       ///< metres, at its beginning and when it gives the most
    bool scores = false;                         ///< tells the points manager, which shows it

    void OnUpdate() override;

private:
    bool IsDrifting() const;
    void Show(const GameplayAnimController& race, bool drifts);
    void End(GameplayAnimController& race);

    float drifted = 0, straight = 0;  ///< seconds
};
