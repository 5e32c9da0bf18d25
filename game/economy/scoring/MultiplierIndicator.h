#pragma once
#include "engine/scene/Component.h"

/// The swinging needle that picks the multiplier of a rewarded video.
class MultiplierIndicator : public engine::Component {
public:
    int multiplierTypeID = 0;  ///< above 0: in use
    int powerMultiplierIndex = 0;  ///< the slot chosen

    void StartCounter(int rewardValue) { (void)rewardValue; }
    void StartCounter(bool isContinueAfterVideoFail) { (void)isContinueAfterVideoFail; }
    void StopCounter(bool playIndexAnim) { (void)playIndexAnim; }
    int GetCurrentMultiplier() const { return 1; }
    void DisableInputBlockers() {}
};
