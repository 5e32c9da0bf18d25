#pragma once
#include "engine/core/Event.h"
#include "engine/core/Static.h"
#include "engine/scene/Component.h"

/// The swinging needle that picks the multiplier of a rewarded video.
class MultiplierIndicator : public engine::Component {
public:
    /// The layout type.
    static inline engine::Static<engine::Event<int>> MultiplierTypeChangedEvent;

    int multiplierTypeID = 0;      ///< above 0: in use
    int powerMultiplierIndex = 0;  ///< the slot chosen

    int MultiplierTypeID() const { return multiplierTypeID; }
    int CurrentPowerIndex() const { return powerMultiplierIndex; }
    void SetCurrentPowerIndex(int index) { powerMultiplierIndex = index; }
    float PositionNormalized() const { return 0; }
    float TotalAnimationSpeed() const { return 1; }

    void StartCounter() { StartCounter(false); }
    void StartCounter(int rewardValue) { (void)rewardValue; }
    void StartCounter(bool isContinueAfterVideoFail) { (void)isContinueAfterVideoFail; }
    void StopCounter(bool playIndexAnim) { (void)playIndexAnim; }
    int GetCurrentMultiplier() const { return 1; }
    void DisableInputBlockers() {}
};
