#pragma once
#include <cstdint>
#include <string>

#include "engine/core/Event.h"
#include "sdk/foundation/core/ICoreService.h"

namespace Quorvane::GameServices {

enum class TimeScope : int32_t { Today, Week, AllTime };

/// The platform's achievements and leaderboards. A build may come without them.
class IGameServicesService : public ICoreService {
public:
    engine::Event<> LogInSuccessful, LogInFailed, GetAchievementsSuccessful, GetAchievementsFailed;

    virtual void LogIn() = 0;
    virtual bool IsLoggedIn() const = 0;
    /// Of the player who is logged in; else empty.
    virtual std::string PlayerID() const = 0;
    virtual bool IsAchievementReached(const std::string& id) const = 0;
    virtual void ReportAchievement(const std::string& id, double percent) = 0;
    virtual void ResetAchievements() = 0;
    virtual void ShowAchievements() = 0;
    virtual void ReportScore(int32_t score, const std::string& leaderboardId) = 0;
    virtual void ShowLeaderboards(TimeScope scope) = 0;
};

}  // namespace Quorvane::GameServices
