#pragma once
#include "app/scripted/LevelPlayer.h"

namespace scripted {

/// Steers a kart round what lies on the road, taps the pit crew on, and takes up the offer to go on after a crash.
/// Every second race it weaves across the road without looking, so that races are lost as well.
class RacePlayer : public LevelPlayer {
    void Prepare() override;
    void Drive() override;
    void ReportRun(const std::string& level, int distance, const char* end) override;

    bool looks = false;
    int place = 0, racers = 0;
    float time = 0;     ///< seconds of the race
    float pitTime = 0;  ///< of which at the pit
    int revives = 0;
};

}  // namespace scripted
