#pragma once
#include "engine/core/Static.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneEvent.h"

/// Counts one lap when the player's vehicle passes. Each crossing of a race has a trigger of its own.
class LapCountTrigger : public engine::Component {
public:
    static inline engine::Static<engine::Event<int, int>> LapCountEvent;  ///< lap, number of laps

    int totalLapCount = 2;
    int lapCount = 1;                              ///< before the crossing, then after it
    engine::SceneEvent<int, int> OnLapCountEvent;  ///< the same as the static one
    engine::SceneEvent<> OnHitEvent;

    int LapCount() const { return lapCount; }

    void OnStart() override;
    void OnTriggerEnter(engine::Collider& other) override;

private:
    void TellLap();

    bool wasEnter = false;
};
