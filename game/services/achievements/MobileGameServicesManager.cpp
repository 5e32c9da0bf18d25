/*
 * Keeps the player's counters, unlocked achievements and leaderboard scores in one record, save,
 * and decides what has been earned. Game events enter through the Register methods,
 * UnlockCustomAchievement and ReportLeaderboardScore; each checks its input against the
 * definitions, changes save, tries to report if the player is signed in, and stores the record.
 * What could not be reported stays marked and is sent at a later sync. OnCreate must fill the
 * definitions and load the record before the service is resolved, because a login answer reads and
 * stores both.
 */
#include "game/services/achievements/MobileGameServicesManager.h"

#include <algorithm>
#include <limits>
#include <set>

#include "engine/storage/SettingsStore.h"
#include "engine/ui/Button.h"
#include "sdk/foundation/config/Json.h"

using namespace engine;
using Quorvane::Serialization::Json::Json;

// An empty text counts as blank too, since nothing is found in it.
static bool IsBlank(const std::string& text) {
    return text.find_first_not_of(" \t\r\n") == std::string::npos;
}
static bool Has(const std::vector<std::string>& keys, const std::string& key) {
    return std::ranges::count(keys, key) > 0;
}
// Gives the first entry with this key, or null. The pointer leads into the list itself, so it is
// lost once the list grows or shrinks. Works for const and changeable lists alike.
template <class List>
static auto* FindKey(List& list, const std::string& key) {
    const auto found = std::ranges::find(list, key, [](const auto& entry) { return entry.localKey; });
    return found == list.end() ? nullptr : &*found;
}
/// Stays at the largest number in place of turning over.
template <class T>
static T Sum(T total, T amount) {
    // Compares by subtraction because the sum itself could overflow; amount must not be negative.
    // With an int total of 2147483600 and an amount of 100, the limit is 2147483547, so the result
    // is 2147483647.
    return total > std::numeric_limits<T>::max() - amount ? std::numeric_limits<T>::max() : total + amount;
}

bool MobileGameServicesManager::AchievementDefinition::IsValid() const {
    // A threshold of zero or less would be met by the first event of any size, so such an entry is
    // ignored.
    return enabled && !IsBlank(localKey) && threshold > 0;
}
bool MobileGameServicesManager::CustomAchievementDefinition::IsValid() const {
    return enabled && !IsBlank(localKey);
}
bool MobileGameServicesManager::LeaderboardDefinition::IsValid() const {
    return enabled && !IsBlank(localKey);
}

void MobileGameServicesManager::OnCreate() {
    // A second manager, as when a scene is loaded again, goes away before it loads anything; two
    // of them would overwrite each other's record.
    if (instance && instance != this) {
        Host()->SetActive(false);
        return Destroy(Host());
    }
    SceneSingleton::OnCreate();
    FillDefinitions(false);
    // Before the service: a login answer ends in SaveState, which would otherwise replace the
    // stored record with an empty one.
    LoadState();
    ResolveGameServices();
    BindButtons();
}

void MobileGameServicesManager::OnStart() {
    // Tries again, for a service that was not yet available in OnCreate.
    ResolveGameServices();
    UpdateButtonsVisibility();
    if (enableDelayedSignInFix) delayedSignIn = StartRoutine(DelayedSignInFix());
}

// The login state may have changed while the player was away, so the buttons are brought up to
// date.
void MobileGameServicesManager::OnFocus(bool focused) {
    if (!focused) return;
    ResolveGameServices();
    UpdateButtonsVisibility();
}
// Stores on the way out, since a paused mobile app may be ended without OnQuit.
void MobileGameServicesManager::OnPause(bool paused) {
    if (paused)
        SaveState();
    else
        OnFocus(true);
}
void MobileGameServicesManager::OnQuit() {
    SaveState();
    UnbindGameServices();
}
void MobileGameServicesManager::OnDestroy() {
    UnbindGameServices();
    // A duplicate destroyed in OnCreate also passes here and must not clear the pointer to the
    // manager that stays.
    if (instance == this) instance = nullptr;
}

// Definitions

template <class List>
static void Fill(List& list, bool forceRebuild, const List& usual) {
    // A list that already has entries is kept whole, not merged with the usual ones, unless a
    // rebuild is forced.
    if (forceRebuild || list.empty()) list = usual;
}

// Gives usual entries to the counter lists and the leaderboards; customAchievements gets none
// here. The keys are also what save stores, so renaming one makes an earlier unlock count as not
// yet earned.
void MobileGameServicesManager::FillDefinitions(bool forceRebuild) {
    Fill(attemptsAchievements, forceRebuild,
         {{true, "attempt_1", 1, "Pierwsza próba"},
          {true, "attempt_10", 10, "10 prób"},
          {true, "attempt_50", 50, "50 prób"},
          {true, "attempt_100", 100, "100 prób"}});
    Fill(coinsAchievements, forceRebuild,
         {{true, "coins_100", 100, "Zebrano 100 monet"},
          {true, "coins_1000", 1000, "Zebrano 1000 monet"},
          {true, "coins_10000", 10000, "Zebrano 10000 monet"}});
    Fill(upgradesAchievements, forceRebuild,
         {{true, "upgrade_1", 1, "Pierwszy upgrade"},
          {true, "upgrade_10", 10, "10 upgrade'ów"},
          {true, "upgrade_50", 50, "50 upgrade'ów"}});
    Fill(levelsAchievements, forceRebuild,
         {{true, "level_1", 1, "Ukończono 1 level"},
          {true, "level_3", 3, "Ukończono 3 levele"},
          {true, "level_5", 5, "Ukończono 5 leveli"}});
    Fill(leaderboards, forceRebuild,
         {{true, "best_score", true, false, "Domyślny leaderboard dla najlepszego wyniku"}});
    // The two ways of keeping score exclude each other, and adding up wins.
    for (LeaderboardDefinition& board : leaderboards)
        if (board.accumulateReportedValues) board.reportOnlyBestScore = false;
    if (IsBlank(defaultLeaderboardLocalKey)) defaultLeaderboardLocalKey = "best_score";
}

// Attempts also serve as the default, so the reference returned is always to a real list.
const std::vector<MobileGameServicesManager::AchievementDefinition>& MobileGameServicesManager::GetListForCounter(
    CounterType type) const {
    switch (type) {
        case CounterType::Coins:
            return coinsAchievements;
        case CounterType::Upgrades:
            return upgradesAchievements;
        case CounterType::Levels:
            return levelsAchievements;
        default:
            return attemptsAchievements;
    }
}
const MobileGameServicesManager::CustomAchievementDefinition* MobileGameServicesManager::GetCustomAchievementDefinition(
    const std::string& localKey) const {
    return FindKey(customAchievements, localKey);
}
const MobileGameServicesManager::LeaderboardDefinition* MobileGameServicesManager::GetLeaderboardDefinition(
    const std::string& localKey) const {
    return FindKey(leaderboards, localKey);
}
const MobileGameServicesManager::LeaderboardProgress* MobileGameServicesManager::GetLeaderboardProgressOrNull(
    const std::string& localKey) const {
    return FindKey(save.leaderboardProgress, localKey);
}

// Collects the keys of valid definitions in list order. A key used in two lists appears once, so a
// sync does not report it twice.
std::vector<std::string> MobileGameServicesManager::GetAllDefinedAchievementKeys() const {
    std::vector<std::string> keys;
    const auto add = [&](const auto& definitions) {
        for (const auto& definition : definitions)
            if (definition.IsValid() && !Has(keys, definition.localKey)) keys.push_back(definition.localKey);
    };
    for (const auto* list : {&attemptsAchievements, &coinsAchievements, &upgradesAchievements, &levelsAchievements})
        add(*list);
    // Added apart from the loop because its entries are of another type.
    add(customAchievements);
    return keys;
}

// The stored record

/// Drops what a damaged store may hold: blank and repeated keys.
template <class List, class KeyOf>
static void KeepKeysOnce(List& list, KeyOf keyOf) {
    std::set<std::string> seen;
    // The set refuses a key it has already seen, so the first entry stays: "a", "", "a", "b"
    // becomes "a", "b".
    std::erase_if(list, [&](const auto& entry) { return IsBlank(keyOf(entry)) || !seen.insert(keyOf(entry)).second; });
}

// Leaves a usable record whatever the store holds: missing text gives an empty one, and loaded
// values are cleaned before use.
void MobileGameServicesManager::LoadState() {
    save = {};
    const std::string text = SettingsStore::GetText(SaveKey);
    if (text.empty()) return;
    try {
        // If reading throws, the assignment does not happen and save stays the empty record from
        // above. The next SaveState then writes over the unreadable text.
        save = Json::DeserializeFromString<SaveData>(text);
    } catch (const std::exception& error) {
        Warn(std::string("LoadState exception: ") + error.what());
    }
    // A negative total would have to be worked off before the player could reach a threshold.
    for (int* total :
         {&save.totalAttempts, &save.totalCoinsEarned, &save.totalUpgradesPurchased, &save.totalLevelsCompleted})
        *total = std::max(*total, 0);
    const auto itself = [](const std::string& key) { return key; };
    KeepKeysOnce(save.unlockedKeys, itself);
    KeepKeysOnce(save.reportedKeys, itself);
    KeepKeysOnce(save.leaderboardProgress, [](const LeaderboardProgress& entry) { return entry.localKey; });
    for (LeaderboardProgress& entry : save.leaderboardProgress) {
        entry.bestScore = std::max<int64_t>(entry.bestScore, 0);
        entry.accumulatedScore = std::max<int64_t>(entry.accumulatedScore, 0);
    }
}

void MobileGameServicesManager::SaveState() {
    SettingsStore::SetText(SaveKey, Json::SerializeToString(save));
    SettingsStore::Save();
    Inform("State saved.");
}

void MobileGameServicesManager::DeleteLocalSave() {
    SettingsStore::Delete(SaveKey);
    SettingsStore::Save();
    // The copy in memory has to go as well, or the next SaveState, for instance on pause, would
    // bring the deleted record back.
    save = {};
    Inform("Local save deleted.");
}

// Counters

void MobileGameServicesManager::RegisterAttempt(int amount) {
    Inform("RegisterAttempt called with amount: " + std::to_string(amount));
    Register(CounterType::Attempts, save.totalAttempts, amount);
}
void MobileGameServicesManager::RegisterCoinsEarned(int amount) {
    Inform("RegisterCoinsEarned called with amount: " + std::to_string(amount));
    Register(CounterType::Coins, save.totalCoinsEarned, amount);
}
void MobileGameServicesManager::RegisterUpgradePurchased(int amount) {
    Inform("RegisterUpgradePurchased called with amount: " + std::to_string(amount));
    Register(CounterType::Upgrades, save.totalUpgradesPurchased, amount);
}
void MobileGameServicesManager::RegisterLevelCompleted(int amount) {
    Inform("RegisterLevelCompleted called with amount: " + std::to_string(amount));
    Register(CounterType::Levels, save.totalLevelsCompleted, amount);
}

// Adds to one counter and unlocks each threshold it has reached, so a large amount can unlock
// several: with the usual coin list, 50 coins plus 1000 make 1050 and unlock coins_100 and
// coins_1000, but not coins_10000. The record is stored even if nothing was unlocked, to keep the
// new total.
void MobileGameServicesManager::Register(CounterType type, int& total, int amount) {
    // Zero and negative amounts are ignored, so totals never go down and Sum gets what it needs.
    if (amount < 1) return;
    total = Sum(total, amount);
    for (const AchievementDefinition& definition : GetListForCounter(type)) {
        if (!definition.IsValid() || definition.threshold > total || Has(save.unlockedKeys, definition.localKey))
            continue;
        Inform("Achievement unlocked locally: " + definition.localKey);
        Unlock(definition.localKey);
    }
    SaveState();
}

// The caller must have made sure that the key is not unlocked yet, and must save afterwards. The
// unlock counts at once; without a login or after a failed report the key stays out of
// reportedKeys, and SyncPendingAchievements sends it later.
void MobileGameServicesManager::Unlock(const std::string& key) {
    save.unlockedKeys.push_back(key);
    if (IsAuthenticated() && ReportAchievementToPlatform(key) && !Has(save.reportedKeys, key))
        save.reportedKeys.push_back(key);
}

// True only when this call unlocked the key, whether or not the platform has heard of it. Only
// customAchievements is searched, so the key of a counter achievement is refused unless it is
// defined there too.
bool MobileGameServicesManager::UnlockCustomAchievement(const std::string& localKey) {
    Inform("UnlockCustomAchievement called with localKey: " + localKey);
    // Warn returns nothing, so the comma supplies the false.
    if (IsBlank(localKey)) return Warn("UnlockCustomAchievement failed: localKey is null or empty."), false;
    const CustomAchievementDefinition* definition = GetCustomAchievementDefinition(localKey);
    if (!definition || !definition->IsValid())
        return Warn("Custom achievement definition is missing, invalid or disabled for key: " + localKey), false;
    if (Has(save.unlockedKeys, localKey)) return Inform("Custom achievement already unlocked: " + localKey), false;
    Inform("Custom achievement unlocked locally: " + localKey);
    Unlock(localKey);
    SaveState();
    return true;
}

// Leaderboards

void MobileGameServicesManager::ReportScoreForDefaultLeaderboard(int64_t score) {
    Inform("ReportScoreForDefaultLeaderboard called with score: " + std::to_string(score));
    ReportLeaderboardScore(defaultLeaderboardLocalKey, score);
}

// Keeps the score by the board's rule and then tries to send it. On an adding board 500 and then
// 300 are sent as 500 and 800. On a best-only board the 300 is dropped. With both rules off each
// score is sent, while bestScore keeps the highest.
void MobileGameServicesManager::ReportLeaderboardScore(const std::string& localKey, int64_t score) {
    Inform("ReportLeaderboardScore called with localKey: " + localKey + ", score: " + std::to_string(score));
    if (!leaderboardsEnabled || IsBlank(localKey) || score < 1) return;
    const LeaderboardDefinition* board = GetLeaderboardDefinition(localKey);
    if (!board || !board->IsValid())
        return Warn("Leaderboard definition is missing, invalid or disabled for key: " + localKey);

    LeaderboardProgress& progress = Progress(localKey);
    int64_t sent = score;
    if (board->accumulateReportedValues) {
        sent = progress.accumulatedScore = Sum(progress.accumulatedScore, score);
    } else {
        // Leaves before hasPendingSync is touched: if a best of 500 is still waiting to be sent, a
        // later 300 must not disturb that.
        if (board->reportOnlyBestScore && score <= progress.bestScore) return;
        progress.bestScore = std::max(progress.bestScore, score);
    }
    // Signed out or failed means pending, and SyncPendingLeaderboards tries again after a login.
    progress.hasPendingSync = !(IsAuthenticated() && ReportScoreToPlatform(*board, sent));
    SaveState();
}

// Adds an entry when there is none, which may move the others: do not hold an earlier reference or
// pointer into leaderboardProgress across this call.
MobileGameServicesManager::LeaderboardProgress& MobileGameServicesManager::Progress(const std::string& localKey) {
    if (auto* found = FindKey(save.leaderboardProgress, localKey)) return *found;
    return save.leaderboardProgress.emplace_back(LeaderboardProgress{localKey});
}

int64_t MobileGameServicesManager::StoredValue(const LeaderboardDefinition& board,
                                               const LeaderboardProgress& progress) {
    return board.accumulateReportedValues ? progress.accumulatedScore : progress.bestScore;
}

// Gives 0 for an unknown board or one without a score, and adds no entry. A disabled board still
// gives its stored value, as only the key is looked up.
int64_t MobileGameServicesManager::GetStoredLeaderboardValue(const std::string& localKey) const {
    const LeaderboardDefinition* board = GetLeaderboardDefinition(localKey);
    const LeaderboardProgress* progress = GetLeaderboardProgressOrNull(localKey);
    return board && progress ? StoredValue(*board, *progress) : 0;
}

DESCRIBE(MobileGameServicesManager::AchievementDefinition) {
    FIELDS(enabled, localKey, threshold, notes);
}
DESCRIBE(MobileGameServicesManager::CustomAchievementDefinition) {
    FIELDS(enabled, localKey, notes);
}
DESCRIBE(MobileGameServicesManager::LeaderboardDefinition) {
    FIELDS(enabled, localKey, reportOnlyBestScore, accumulateReportedValues, notes);
}
DESCRIBE(MobileGameServicesManager::LeaderboardProgress) {
    FIELDS(localKey, bestScore, accumulatedScore, hasPendingSync);
}
DESCRIBE(MobileGameServicesManager::SaveData) {
    FIELDS(totalAttempts, totalCoinsEarned, totalUpgradesPurchased, totalLevelsCompleted, unlockedKeys, reportedKeys,
           leaderboardProgress, bestScore, hasPendingLeaderboardSync);
}
DESCRIBE(MobileGameServicesManager, Component) {
    FIELDS(showEditorLogs, leaderboardsEnabled, defaultLeaderboardLocalKey, leaderboards,
           settingsSignInWithPlayGamesButton, settingsPlayGamesButton, settingsLeaderboardButton,
           mainMenuGameCenterButton, enableDelayedSignInFix, delayedSignInFixDelay, attemptsAchievements,
           coinsAchievements, upgradesAchievements, levelsAchievements, customAchievements);
    OPERATIONS(DeleteLocalSave, DeleteLocalSaveAndResetPlatformAchievements, PrintCurrentState,
               EditorRefreshButtonsVisibility, EditorForceSyncPending);
}
