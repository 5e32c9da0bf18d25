#pragma once
#include "app/scripted/LevelPlayer.h"

class GameplayAnimController;
class TransformMoveOnInput;

namespace scripted {

/// Steers a kart round what lies on the road, taps the pit crew on, and takes up the offer to go on after a crash.
class RacePlayer : public LevelPlayer {
public:
    bool isStill = false;  ///< holds the finger where it is

protected:
    void Prepare() override;
    void Drive() override;
    void ReportRun(const std::string& level, int distance, const char* end) override;

    int place = 0, racers = 0;
    float time = 0;     ///< seconds of the race
    float winner = 0;   ///< the same of the first one in
    float pitTime = 0;  ///< of which at the pit
    int revives = 0;

private:
    float WayRound(const GameplayAnimController& race, const TransformMoveOnInput& steering) const;
};

}  // namespace scripted
