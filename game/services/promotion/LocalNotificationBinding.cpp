/*
 * Schedules local notifications when the player leaves the app and cancels them on return.
 * OnCreate() sets up the channel and waits for the plugins, TQInited() reads how push is to be
 * registered, and OnStart() may hold the manual registration back for some starts. Until
 * RegisterPush() has set isPushRegistered, both clearing and scheduling do nothing.
 * ScheduleNotifications() then chooses messages by edition and by the game's timers, and they all
 * pass through ScheduleGameNotification().
 */
#include "game/services/promotion/LocalNotificationBinding.h"

#include "engine/core/Clock.h"
#include "engine/device/Device.h"
#include "engine/device/Notifications.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/live_ops/LiveOpsManager.h"
#include "game/core/live_ops/LiveOpsTimer.h"
#include "game/delivery/garage/SpinTheTrain.h"
#include "game/economy/offers/FortuneWheelPopup.h"
#include "game/economy/roster/NewCarCounterManager.h"
#include "game/services/bridge/ApplicationPauseHelper.h"
#include "game/services/bridge/DebugController.h"
#include "game/services/bridge/LocalizeString.h"
#include "game/services/bridge/TQPluginsBinding.h"

using namespace engine;
using Utils::ApplicationPauseHelper;
using Utils::Localizations::LocalizeKeys;
using Utils::Localizations::LocalizeString;

namespace {

constexpr const char* androidChannelID = "AndroidChannelID";
constexpr const char* androidSmallIcon = "android_icon_small";
constexpr TimeSpan Day = TimeSpan::Seconds(86400);

// What the message about something new to unlock calls it; elsewhere it is a vehicle.
constexpr EditionSet SkinTexts{Edition04, Edition06, Edition11, Edition17, Edition20, Edition21, Edition23,
                               Edition24, Edition25, Edition27, Edition28, Edition29, Edition31, Edition36};
constexpr EditionSet CharacterTexts{Edition38, Edition42};
constexpr EditionSet AnimalTexts{Edition41};
constexpr EditionSet CarTexts{Edition00, Edition01, Edition03};
constexpr EditionSet ShortTexts{Edition33, Edition35, Edition40, Edition43, Edition45, Edition47, Edition49};

// No edition is in two of the sets, so the order of the tests doesn't matter; one that is in none
// gets the long vehicle text.
std::string UnlockMessage() {
    using Keys = LocalizeKeys;
    const auto text = &LocalizeString::GetLocalize;
    if (ProjectTypeHelper::Is(SkinTexts)) return text(Keys::SkinUnlocked_Key, Keys::SkinUnlocked_Default);
    if (ProjectTypeHelper::Is(CharacterTexts))
        return text(Keys::CharacterUnlocked_Key, Keys::CharacterUnlocked_Default);
    if (ProjectTypeHelper::Is(AnimalTexts)) return text(Keys::AnimalUnlocked_Key, Keys::AnimalUnlocked_Default);
    if (ProjectTypeHelper::Is(CarTexts)) return text(Keys::CarUnlocked_Key, Keys::CarUnlocked_Default);
    if (ProjectTypeHelper::Is(ShortTexts))
        return text(Keys::VehicleJumpUnlockedShort_Key, Keys::VehicleJumpUnlockedShort_Default);
    return text(Keys::VehicleJumpUnlocked_Key, Keys::VehicleJumpUnlocked_Default);
}

}  // namespace

void LocalNotificationBinding::OnCreate() {
    SceneSingleton::OnCreate();
    // The flag outlives this object, so a later scene doesn't add the channel again.
    if (!std::exchange(isChannelInited.Value(), true))
        Notifications::AddChannel({androidChannelID, Device::facts.productName, Device::facts.companyName});
    if (isInitedHC) return;
    if (TQPluginsBinding::IsReady())
        TQInited();
    else
        TQPluginsBinding::InitializationEvent.Subscribe(this, &LocalNotificationBinding::TQInited);
}

// Runs directly from OnCreate() when the plugins are ready, else from their event. "AUTO"
// registers here and "MANUAL" waits for TryRegisterPush(); with another value neither of them
// registers.
void LocalNotificationBinding::TQInited() {
    TQPluginsBinding::InitializationEvent.Unsubscribe(this, &LocalNotificationBinding::TQInited);
    isInitedHC = true;
    registerValue = Utils::RemoteValue::GetParameter("_GAME_LOCAL_PUSH_REGISTER", "MANUAL", true);
    if (registerValue == "AUTO") RegisterPush();
}

void LocalNotificationBinding::OnStart() {
    if (!isPushRegistered) {
        // With showAfterGames 2 the first start lowers the count to 1 and the second to 0; the
        // third is the first to try. At 0 the count stays, so later starts try again if it didn't
        // work.
        if (ShowAfterGamesStatic() < 1) TryRegisterPush();
        if (ShowAfterGamesStatic() > 0) --_sags.Value();
    }
    // Comes after the attempt to register, since clearing does nothing before that.
    ClearNotifications();
    ApplicationPauseHelper::ApplicationPausedEvent.Subscribe(this, &LocalNotificationBinding::ApplicationPaused);
}

int LocalNotificationBinding::ShowAfterGamesStatic() {
    // A negative count means not yet read. It is taken from the scene's object once and then
    // shared, so a new scene goes on counting instead of starting over.
    if (_sags < 0)
        if (auto* binding = Instance()) _sags = binding->showAfterGames;
    return _sags;
}

void LocalNotificationBinding::TryRegisterPush() {
    if (registerValue == "MANUAL") RegisterPush();
}

void LocalNotificationBinding::RegisterPush() {
    auto* bridge = TQPluginsBinding::Instance();
    // Without a bridge the flag stays false, so a later call can still register.
    if (isPushRegistered || !bridge) return;
    isPushRegistered = true;
    bridge->RegisterPush();
}

void LocalNotificationBinding::ApplicationPaused(bool paused) {
    if (paused)
        ScheduleNotifications();
    else
        ClearNotifications();
}

void LocalNotificationBinding::ClearNotifications() {
    if (!isPushRegistered) return;
    Notifications::CancelShown();
    Notifications::CancelScheduled();
}

void LocalNotificationBinding::ScheduleNotifications() {
    if (!isPushRegistered) return;
    // Whatever was planned earlier goes first, or leaving the app twice would double the messages.
    ClearNotifications();
    const DateTime now = Clock::LocalNow();
    // Debugging shortens only the wait for the first message; the ones after it still follow at
    // whole days.
    const DateTime first = now + (DebugController::IsDebugEnabled ? TimeSpan::Seconds(24) : Day);
    if (ProjectTypeHelper::Is({Edition10}))
        return ScheduleGameNotification(LocalizeString::GetRandomNotificationMessage(), first);
    // These editions get the wheel's message alone, none of the reminders below.
    if (ProjectTypeHelper::Is(ProjectTypeHelper::DeliveryGroup)) return ScheduleWheelOfTomorrow(now);

    const std::string freeCoins =
        LocalizeString::GetLocalize(LocalizeKeys::FreeCoins_Key, LocalizeKeys::FreeCoins_Default);
    // Someone who leaves on Monday at 18:00 is reminded on Tuesday, Wednesday and Thursday at that
    // time.
    for (const DateTime time : {first, first + Day, first + Day + Day}) ScheduleGameNotification(freeCoins, time);
    ScheduleVehicle(now);
    ScheduleLiveOps(now);
    ScheduleFortuneWheel(now);
}

void LocalNotificationBinding::ScheduleWheelOfTomorrow(DateTime now) {
    auto* wheel = SpinTheTrain::Instance();
    // A wheel not used today is still waiting for the player, so there is nothing to announce for
    // tomorrow.
    if (!wheel || !wheel->WasUsedToday()) return;
    const auto today = now.Split();
    ScheduleGameNotification(
        LocalizeString::GetLocalize(LocalizeKeys::FortuneWheelUnlocked_Key, LocalizeKeys::FortuneWheelUnlocked_Default),
        DateTime::Of(today.year, today.month, today.day, 8, 1) + Day);
}

void LocalNotificationBinding::ScheduleVehicle(DateTime now) {
    auto* roster = NewCarCounterManager::Instance();
    // Without a car waiting, there is no unlock time to count from.
    if (!roster || !roster->AnyCarIsWaitingForUnlock()) return;
    ScheduleGameNotification(UnlockMessage(), now + TimeSpan::Seconds(roster->GetSecondsToNextCarUnlock()));
}

void LocalNotificationBinding::ScheduleLiveOps(DateTime now) {
    auto* liveOps = LiveOpsManager::Instance();
    auto* timer = LiveOpsTimer::Instance();
    if (!liveOps || !timer || !LiveOpsTimer::IsCountingDown()) return;
    const bool draws = liveOps->liveOpsType == LiveOpsEnumType::DrawMode;
    // Only these two modes have a message of their own; the others schedule nothing.
    if (!draws && liveOps->liveOpsType != LiveOpsEnumType::Slingshot2D) return;
    ScheduleGameNotification(
        draws
            ? LocalizeString::GetLocalize(LocalizeKeys::DrawUnlocked_Key, LocalizeKeys::DrawUnlocked_Default)
            : LocalizeString::GetLocalize(LocalizeKeys::SlingshotUnlocked_Key, LocalizeKeys::SlingshotUnlocked_Default),
        now + TimeSpan::Seconds(timer->TimeToUnlock()));
}

void LocalNotificationBinding::ScheduleFortuneWheel(DateTime now) {
    auto* wheel = FortuneWheelPopup::Instance();
    // The message is tied to the wheel's timer, so a wheel that doesn't use one is left out.
    if (!wheel || !wheel->canUseTimer) return;
    ScheduleGameNotification(
        LocalizeString::GetLocalize(LocalizeKeys::FortuneWheelUnlocked_Key, LocalizeKeys::FortuneWheelUnlocked_Default),
        now + TimeSpan::Seconds(wheel->TimeToUnlock()));
}

void LocalNotificationBinding::ScheduleGameNotification(const std::string& message, DateTime fireDate) {
    // A timer that has run out gives a time of now or earlier and is dropped here, so the callers
    // needn't check for 0 seconds left.
    if (!isPushRegistered || fireDate <= Clock::LocalNow()) return;
    Notifications::Schedule(
        {Device::facts.productName, message, androidSmallIcon, androidChannelID, fireDate, /*inForeground=*/true});
}

DateTime LocalNotificationBinding::AddOneDay(DateTime date) {
    return date + (Device::facts.debugBuild ? TimeSpan::Seconds(60) : Day);
}

DESCRIBE(LocalNotificationBinding, Component) {
    FIELDS(showAfterGames);
}
