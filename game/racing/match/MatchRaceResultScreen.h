#pragma once
#include "game/core/flow/SceneSingleton.h"

/// The result page of the match race.
class MatchRaceResultScreen : public Utils::SceneSingleton<MatchRaceResultScreen> {
public:
    void AddVideoReward() {}
    void VideoAdCancelOrFail() {}
    void CoinsAddVideoReward() {}
    void CoinsVideoAdCancelOrFail() {}
};
