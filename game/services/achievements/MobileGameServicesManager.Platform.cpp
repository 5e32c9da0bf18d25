/*
 * Links the locally kept record of achievements and scores to the platform's game service, and
 * runs the sign-in and the buttons that depend on it. ResolveGameServices has to succeed before
 * anything is sent; it fetches the service and subscribes to its answers. A login, by button or by
 * the delayed retry, comes back through OnLogInSuccessful or OnLogInFailed, which settle the
 * waiting action and refresh the buttons. Success also sends what was earned offline, as told by
 * reportedKeys and hasPendingSync in save. Requests to log in, report, show or reset go through
 * Guard, which turns a std::exception into a warning and a false result.
 */
#include <algorithm>
#include <limits>

#include "engine/core/Clock.h"
#include "engine/device/Device.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "game/services/achievements/MobileGameServicesManager.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/IGameServicesService.h"

using namespace engine;
using Quorvane::GameServices::IGameServicesService;
using Quorvane::GameServices::TimeScope;

static constexpr const char* LogPrefix = "<color=#00FF88>[MobileGameServicesManager]</color>";

void MobileGameServicesManager::Inform(const std::string& message) const {
    if (showEditorLogs) Log::Info(LogPrefix + message);
}
// Not subject to showEditorLogs, unlike Inform.
void MobileGameServicesManager::Warn(const std::string& message) {
    Log::Warning(std::string(LogPrefix).append(1, ' ').append(message));
}

// True means only that the call ended without a std::exception, not that the platform accepted
// anything. Exceptions of other types pass through to the caller.
template <class Call>
bool MobileGameServicesManager::Guard(const char* what, Call call) {
    try {
        call();
        return true;
    } catch (const std::exception& error) {
        Warn(std::string(what) + error.what());
        return false;
    }
}

// The service

bool MobileGameServicesManager::IsAuthenticated() const {
    return gameServices && gameServices->IsLoggedIn();
}

// The null check has to come first: typeid of a dereferenced null pointer throws. For a real
// service it gives the class behind the interface.
static std::string ClassName(const IGameServicesService* service) {
    return service ? Types::ReadableName(typeid(*service)) : "null";
}

// Cheap to repeat, so callers use it before each need and a service that appears late is still
// picked up. The early return also keeps the handlers from being subscribed twice.
bool MobileGameServicesManager::ResolveGameServices() {
    if (gameServices) return true;
    // Tells a lookup that threw, which Guard has already reported, from one that returned null, so
    // that each failure gives one warning.
    const bool isAsked = Guard("Failed to resolve IGameServicesService from Core: ",
                               [&] { gameServices = Core::GetService<IGameServicesService>(); });
    if (gameServices) {
        Inform("Game services resolved from Core: " + ClassName(gameServices));
        BindGameServices();
    } else if (isAsked) {
        Warn("Core.GetService<IGameServicesService>() returned null.");
    }
    return bool(gameServices);
}

// Needs a resolved service. Each subscription here has its counterpart in UnbindGameServices; keep
// the two lists equal.
void MobileGameServicesManager::BindGameServices() {
    gameServices->LogInSuccessful.Subscribe(this, &MobileGameServicesManager::OnLogInSuccessful);
    gameServices->LogInFailed.Subscribe(this, &MobileGameServicesManager::OnLogInFailed);
    gameServices->GetAchievementsSuccessful.Subscribe(this, &MobileGameServicesManager::OnGetAchievementsSuccessful);
    gameServices->GetAchievementsFailed.Subscribe(this, &MobileGameServicesManager::OnGetAchievementsFailed);
}

void MobileGameServicesManager::UnbindGameServices() {
    // Has to come before gameServices is cleared, because the retry's own two subscriptions are
    // removed through it. A second call, as when OnDestroy follows OnQuit, ends at the null check
    // below.
    StopDelayedSignInFix();
    if (!gameServices) return;
    gameServices->LogInSuccessful.Unsubscribe(this, &MobileGameServicesManager::OnLogInSuccessful);
    gameServices->LogInFailed.Unsubscribe(this, &MobileGameServicesManager::OnLogInFailed);
    gameServices->GetAchievementsSuccessful.Unsubscribe(this, &MobileGameServicesManager::OnGetAchievementsSuccessful);
    gameServices->GetAchievementsFailed.Unsubscribe(this, &MobileGameServicesManager::OnGetAchievementsFailed);
    gameServices = nullptr;
}

// Reporting

bool MobileGameServicesManager::ReportAchievementToPlatform(const std::string& id) {
    if (!gameServices) return false;
    return Guard("ReportAchievementToPlatform exception: ", [&] {
        // Counts as success, so the caller puts the key into reportedKeys and does not ask again
        // at the next sync.
        if (gameServices->IsAchievementReached(id)) return Inform("Achievement already reached in service: " + id);
        gameServices->ReportAchievement(id, 100);
        Inform("ReportAchievement called with configured name: " + id);
    });
}

bool MobileGameServicesManager::ReportScoreToPlatform(const LeaderboardDefinition& board, int64_t score) {
    if (!gameServices) return false;
    using Limits = std::numeric_limits<int32_t>;
    // The service is given 32 bits while the record holds 64: a score of 3000000000 is sent as
    // 2147483647, and the stored value stays whole.
    const auto sent = int32_t(std::clamp<int64_t>(score, Limits::min(), Limits::max()));
    return Guard("ReportScoreToPlatform exception: ", [&] {
        gameServices->ReportScore(sent, board.localKey);
        Inform("ReportScore called with configured name: " + board.localKey + ", score: " + std::to_string(sent));
    });
}

// Sends keys that are unlocked but not yet reported. It walks the valid definitions, not the
// record, so an unlocked key whose definition is disabled stays in save and waits. A failed report
// leaves the key out of reportedKeys for the next sync. The caller saves.
void MobileGameServicesManager::SyncPendingAchievements() {
    if (!IsAuthenticated()) return;
    const auto has = [](const auto& keys, const std::string& key) { return std::ranges::count(keys, key) > 0; };
    for (const std::string& key : GetAllDefinedAchievementKeys())
        if (has(save.unlockedKeys, key) && !has(save.reportedKeys, key) && ReportAchievementToPlatform(key))
            save.reportedKeys.push_back(key);
}

void MobileGameServicesManager::SyncPendingLeaderboards() {
    if (!IsAuthenticated() || !leaderboardsEnabled) return;
    for (const LeaderboardDefinition& board : leaderboards) {
        // Asks for the entry first because Progress would add an empty one for a board that has
        // never had a score.
        if (!board.IsValid() || !GetLeaderboardProgressOrNull(board.localKey)) continue;
        LeaderboardProgress& progress = Progress(board.localKey);
        const int64_t value = StoredValue(board, progress);
        // Goes down only when the report went through; otherwise the value stays pending.
        // StoredValue gives the current total or best, so several offline scores need just one
        // report.
        if (progress.hasPendingSync && value > 0) progress.hasPendingSync = !ReportScoreToPlatform(board, value);
    }
}

void MobileGameServicesManager::ForceSyncAllPending() {
    ResolveGameServices();
    if (!IsAuthenticated()) return Inform("Cannot sync pending items because user is not authenticated.");
    SyncPendingAchievements();
    SyncPendingLeaderboards();
    // The two syncs change save in memory only.
    SaveState();
}

// Signing in

void MobileGameServicesManager::TryManualAuthenticate(std::function<void()> onSuccess) {
    if (!ResolveGameServices()) return Warn("Game services are not initialized.");
    // The player's own login takes over from the delayed retry, so that the routine does not start
    // or await another one beside it.
    StopDelayedSignInFix();
    if (IsAuthenticated()) {
        if (onSuccess) onSuccess();
    } else if (!_manualAuthInProgress) {
        // Both are set before LogIn, since the answer may come inside the call and its handler
        // clears them. While a login is in progress a further call leaves the first action in
        // place and drops its own.
        _pendingAuthSuccessAction = std::move(onSuccess);
        _manualAuthInProgress = true;
        if (!Guard("TryManualAuthenticate exception: ", [&] { gameServices->LogIn(); })) {
            // No answer can be counted on after an exception, so the state is put back here;
            // otherwise later attempts would be ignored.
            _pendingAuthSuccessAction = nullptr;
            _manualAuthInProgress = false;
        }
    }
    UpdateButtonsVisibility();
}

// Also runs for a login that the delayed retry or the platform started; then there is usually no
// action waiting.
void MobileGameServicesManager::OnLogInSuccessful() {
    Inform("Game services login successful.");
    SyncPendingAchievements();
    SyncPendingLeaderboards();
    SaveState();
    // Taken out before it is called, and called last: by then the login no longer counts as in
    // progress, and the action may start a new one without its own action being wiped.
    const auto action = std::exchange(_pendingAuthSuccessAction, nullptr);
    _manualAuthInProgress = false;
    UpdateButtonsVisibility();
    if (action) action();
}

void MobileGameServicesManager::OnLogInFailed() {
    // A view that was waiting for this login is dropped, so it does not open by surprise after a
    // later success.
    _pendingAuthSuccessAction = nullptr;
    _manualAuthInProgress = false;
    Warn("Game services login failed.");
    UpdateButtonsVisibility();
}

void MobileGameServicesManager::OnGetAchievementsSuccessful() {
    Inform("GetAchievements successful.");
}
void MobileGameServicesManager::OnGetAchievementsFailed() {
    Warn("GetAchievements failed.");
}

/// The platform's own sign-in at the start may fail silently: tries once more.
Routine MobileGameServicesManager::DelayedSignInFix() {
    if (_delayedSignInFixUsed || !ResolveGameServices()) co_return;
    co_await RealSeconds(delayedSignInFixDelay);
    // Checked again because the component may have been switched off and the service released
    // during the wait.
    if (!IsOn() || !ResolveGameServices()) co_return;
    if (IsAuthenticated()) {
        Inform("Delayed sign-in fix skipped: user already authenticated.");
        co_return;
    }
    if (_manualAuthInProgress) {
        Inform("Delayed sign-in fix skipped: manual authentication in progress.");
        co_return;
    }
    // Marked only when the retry really starts; the skips above do not use it up.
    _delayedSignInFixUsed = true;
    // Must be lowered before LogIn, as the answer may arrive within that call. Lowering it
    // afterwards would lose the answer and wait the full time.
    isDelayedSignInOver = false;
    gameServices->LogInSuccessful.Subscribe(this, &MobileGameServicesManager::EndDelayedSignInFix);
    gameServices->LogInFailed.Subscribe(this, &MobileGameServicesManager::EndDelayedSignInFix);
    Inform("Delayed sign-in fix: retrying LogIn().");
    const auto logIn = [this] { gameServices->LogIn(); };
    // After an exception there is nothing to wait for, so the loop below is passed over.
    if (!Guard("DelayedSignInFixRoutine exception: ", logIn)) isDelayedSignInOver = true;
    constexpr double patience = 15;
    // Ends the wait after 15 seconds by the real clock if neither answer comes. Without it the two
    // subscriptions would stay in place for as long as the service is silent.
    const double end = Clock::RealTime() + patience;
    while (!isDelayedSignInOver && Clock::RealTime() < end) co_await NextFrame();
    if (!isDelayedSignInOver) Warn("Delayed sign-in fix timed out.");
    StopDelayedSignInFix();
    UpdateButtonsVisibility();
}

// Called from the routine's own end, from a manual login and from UnbindGameServices, so it must
// also do when no retry has ever subscribed.
void MobileGameServicesManager::StopDelayedSignInFix() {
    if (gameServices) {
        gameServices->LogInSuccessful.Unsubscribe(this, &MobileGameServicesManager::EndDelayedSignInFix);
        gameServices->LogInFailed.Unsubscribe(this, &MobileGameServicesManager::EndDelayedSignInFix);
    }
    StopRoutine(delayedSignIn);
}

// Views and controls

void MobileGameServicesManager::ShowAchievementsUI() {
    if (ResolveGameServices()) Guard("ShowAchievementsUI exception: ", [&] { gameServices->ShowAchievements(); });
}
void MobileGameServicesManager::ShowLeaderboardsUI() {
    if (ResolveGameServices())
        Guard("ShowLeaderboardsUI exception: ", [&] { gameServices->ShowLeaderboards(TimeScope::AllTime); });
}

// Opens the view at once for a signed-in player, otherwise keeps it as the action of a login. If
// that login fails, OnLogInFailed discards the action and nothing opens.
void MobileGameServicesManager::OpenWhenSignedIn(void (MobileGameServicesManager::*view)()) {
    if (IsAuthenticated()) return (this->*view)();
    TryManualAuthenticate([this, view] {
        (this->*view)();
        UpdateButtonsVisibility();
    });
}

void MobileGameServicesManager::OnSettingsSignInWithPlayGamesPressed() {
    TryManualAuthenticate({});
}
void MobileGameServicesManager::OnSettingsPlayGamesPressed() {
    if (!_manualAuthInProgress) OpenWhenSignedIn(&MobileGameServicesManager::ShowAchievementsUI);
}
void MobileGameServicesManager::OnSettingsLeaderboardPressed() {
    if (!_manualAuthInProgress) OpenWhenSignedIn(&MobileGameServicesManager::ShowLeaderboardsUI);
}
void MobileGameServicesManager::OnMainMenuGameCenterPressed() {
    OpenWhenSignedIn(&MobileGameServicesManager::ShowAchievementsUI);
}

void MobileGameServicesManager::BindButtons() {
    // Each button is optional; a scene without one simply leaves it null.
    const auto bind = [this](Button* button, void (MobileGameServicesManager::*press)()) {
        if (button) button->clicked.Subscribe(this, press);
    };
    bind(settingsSignInWithPlayGamesButton, &MobileGameServicesManager::OnSettingsSignInWithPlayGamesPressed);
    bind(settingsPlayGamesButton, &MobileGameServicesManager::OnSettingsPlayGamesPressed);
    bind(settingsLeaderboardButton, &MobileGameServicesManager::OnSettingsLeaderboardPressed);
    bind(mainMenuGameCenterButton, &MobileGameServicesManager::OnMainMenuGameCenterPressed);
}

// Has to follow each change of the login state or of _manualAuthInProgress. On Android a
// signed-out player sees only the sign-in button, a signed-in one the achievements button and, if
// enabled, the leaderboard button. On Apple the one button stays in either state. Elsewhere all
// four are hidden.
void MobileGameServicesManager::UpdateButtonsVisibility() {
    const auto show = [](Button* button, bool isShown, bool isUsable) {
        if (!button) return;
        button->Host()->SetActive(isShown);
        button->interactable = isUsable;
    };
    const bool isAndroid = Device::facts.platform == Platform::Android;
    const bool isApple = Device::facts.platform == Platform::Apple;
    const bool isSignedIn = IsAuthenticated();
    // Stays visible but cannot be pressed while a login is running.
    show(settingsSignInWithPlayGamesButton, isAndroid && !isSignedIn, !_manualAuthInProgress);
    show(settingsPlayGamesButton, isAndroid && isSignedIn, isSignedIn);
    show(settingsLeaderboardButton, isAndroid && isSignedIn && leaderboardsEnabled, isSignedIn);
    show(mainMenuGameCenterButton, isApple, !_manualAuthInProgress);
}

// Maintenance

void MobileGameServicesManager::DeleteLocalSaveAndResetPlatformAchievements() {
    // The local record goes even when no service can be reached for the second step.
    DeleteLocalSave();
    if (ResolveGameServices()) Guard("ResetAchievements exception: ", [&] { gameServices->ResetAchievements(); });
}

void MobileGameServicesManager::PrintCurrentState() const {
    // Counts the entries whose hasPendingSync is true, with the member as projection.
    const auto pending = std::ranges::count(save.leaderboardProgress, true, &LeaderboardProgress::hasPendingSync);
    Log::Info(
        Format("[MobileGameServicesManager]\nService: {0}\nAuthenticated: {1}\nAttempts: {2}\nCoins: {3}"
               "\nUpgrades: {4}\nLevels: {5}\nLeaderboards defined: {6}\nLeaderboard progress entries: {7}"
               "\nPending leaderboard syncs: {8}\nUnlocked achievements: {9}\nReported achievements: {10}",
               ClassName(gameServices), IsAuthenticated(), save.totalAttempts, save.totalCoinsEarned,
               save.totalUpgradesPurchased, save.totalLevelsCompleted, leaderboards.size(),
               save.leaderboardProgress.size(), pending, save.unlockedKeys.size(), save.reportedKeys.size()));
}
