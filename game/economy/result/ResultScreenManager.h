#pragma once
#include <cstdlib>

#include "engine/core/Event.h"
#include "game/core/flow/SceneSingleton.h"

/// The page at the end of a run.
class ResultScreenManager : public Utils::SceneSingleton<ResultScreenManager> {
public:
    /// Whether the level was finished.
    static inline engine::Static<engine::Event<bool>> OnResultPageShowEvent;

    bool useNextLevelProgressAnim = false;
    int totalReward = 0;    ///< points and distance of the run
    int totalDistance = 0;  ///< metres

    // Feeding the page during the run
    void AddTotalReward(int val) { totalReward += std::abs(val); }
    void AddTotalReward(int val, bool canUseNegativePoints) { (void)val, (void)canUseNegativePoints; }
    void AddTotalGemsReward(int val) { (void)val; }
    void AddDistanceToTotalReward() {}
    void SetTotalDistance(int metres) { totalDistance = metres; }
    float Progress01() { return 0; }
    float Progress01(float vehiclePos) { return (void)vehiclePos, 0.0f; }

    void ShowConfetti(float seconds) { (void)seconds; }
    void SetResultPageParticles(bool on) { (void)on; }
    void UpdatePlacesOnResultPage() {}
    void UpdateGetButtonBg() {}

    // Results of rewarded videos
    void AddVideoReward() {}
    void VideoAdCancelOrFail() {}
    void ButtonNextLevelForVideoSuccess() {}
};
