/*
 * Passes one achievement key to the manager's custom achievements and logs the outcome, with the
 * object's name in front so that a message leads to the right trigger.
 */
#include "game/services/achievements/LevelAchievementTrigger.h"

#include "game/services/achievements/MobileGameServicesManager.h"

using namespace engine;

void LevelAchievementTrigger::TriggerAchievement() {
    if (_triggered && triggerOnce) return;
    const std::string who = "LevelAchievementTrigger on " + ObjectName() + ": ";
    if (achievementLocalKey.find_first_not_of(" \t\r\n") == std::string::npos)
        return Log::Warning(who + "achievementLocalKey is empty.");
    auto* achievements = MobileGameServicesManager::Instance();
    if (!achievements) return Log::Warning(who + "MobileGameServicesManager.Instance is null.");
    Log::Info(who + (achievements->UnlockCustomAchievement(achievementLocalKey)
                         ? "unlocked achievement '" + achievementLocalKey + "'."
                         : "achievement '" + achievementLocalKey +
                               "' was not unlocked (already unlocked, missing config, or invalid key)."));
    // Set even when the manager refuses the key. The two early returns above leave it false, so
    // with triggerOnce a call that found no key or no manager can be repeated.
    _triggered = true;
}

DESCRIBE(LevelAchievementTrigger, Component) {
    FIELDS(achievementLocalKey, triggerOnce, triggerOnStart);
    OPERATIONS(TriggerAchievement);
}
