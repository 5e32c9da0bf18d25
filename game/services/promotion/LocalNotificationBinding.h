#pragma once
#include <string>

#include "engine/core/DateTime.h"
#include "game/core/flow/SceneSingleton.h"

/// Brings players back with notifications: sets them when the game is left and takes them back on the return.
/// None is sent before the player was asked for push messages.
class LocalNotificationBinding : public Utils::SceneSingleton<LocalNotificationBinding> {
public:
    int showAfterGames = 1;  ///< starts of the main scene before the player is asked

    /// Asks unless remote configuration has other plans.
    void TryRegisterPush();
    /// Once in each process.
    static void RegisterPush();
    static int ShowAfterGamesStatic();
    static void SetShowAfterGamesStatic(int games) { _sags = games; }

    void ScheduleNotifications();
    void ClearNotifications();
    static void ScheduleGameNotification(const std::string& message, engine::DateTime fireDate);
    /// In a development build a minute stands for the day.
    static engine::DateTime AddOneDay(engine::DateTime date);

    void OnCreate() override;
    void OnStart() override;

private:
    void TQInited();
    void ApplicationPaused(bool paused);
    static void ScheduleWheelOfTomorrow(engine::DateTime now);
    static void ScheduleVehicle(engine::DateTime now);
    static void ScheduleLiveOps(engine::DateTime now);
    static void ScheduleFortuneWheel(engine::DateTime now);

    static inline engine::Static<int> _sags{-1};  ///< starts left; -1 = not read yet
    static inline engine::Static<bool> isInitedHC{false}, isPushRegistered{false}, isChannelInited{false};
    static inline engine::Static<std::string> registerValue;  ///< when to ask: "AUTO", "MANUAL"
};
