#pragma once
#include "game/core/flow/SceneSingleton.h"

/// Achievements and leaderboards.
class MobileGameServicesManager : public Utils::SceneSingleton<MobileGameServicesManager> {
public:
    void RegisterUpgradePurchased(int amount) { (void)amount; }
    void RegisterAttempt(int amount) { (void)amount; }
    void ReportScoreForDefaultLeaderboard(int score) { (void)score; }
};
