#pragma once
#include <functional>
#include <string>
#include <vector>

#include "game/core/flow/SceneSingleton.h"

namespace engine {
class Button;
}
namespace Quorvane::GameServices {
class IGameServicesService;
}

/// Achievements and leaderboards. Progress is kept on the phone; what the platform's game services have not heard is
/// sent after the next sign-in. Without these services everything works all the same.
class MobileGameServicesManager : public Utils::SceneSingleton<MobileGameServicesManager> {
public:
    enum class CounterType : int32_t { Attempts, Coins, Upgrades, Levels };

    /// Unlocked when its counter reaches the threshold. The key is also its id on the platform.
    struct AchievementDefinition {
        bool enabled = true;
        std::string localKey = "attempt_1";
        int threshold = 1;
        std::string notes;

        bool IsValid() const;
    };
    /// Unlocked by name.
    struct CustomAchievementDefinition {
        bool enabled = true;
        std::string localKey = "custom_achievement";
        std::string notes;

        bool IsValid() const;
    };
    struct LeaderboardDefinition {
        bool enabled = true;
        std::string localKey = "best_score";
        bool reportOnlyBestScore = true;
        bool accumulateReportedValues = false;  ///< goes before the other
        std::string notes;

        bool IsValid() const;
    };

    // What is stored; the members and their order are the file format.
    struct LeaderboardProgress {
        std::string localKey;
        int64_t bestScore = 0;
        int64_t accumulatedScore = 0;
        bool hasPendingSync = false;
    };
    struct SaveData {
        int totalAttempts = 0, totalCoinsEarned = 0, totalUpgradesPurchased = 0, totalLevelsCompleted = 0;
        std::vector<std::string> unlockedKeys, reportedKeys;  ///< each key once
        std::vector<LeaderboardProgress> leaderboardProgress;
        int64_t bestScore = 0;                   ///< no longer used
        bool hasPendingLeaderboardSync = false;  ///< no longer used
    };
    static constexpr const char* SaveKey = "MobileGameServicesManager_Save_v2";

    bool showEditorLogs = false;
    bool leaderboardsEnabled = true;
    std::string defaultLeaderboardLocalKey = "best_score";
    std::vector<LeaderboardDefinition> leaderboards;
    // Optional controls.
    engine::Ref<engine::Button> settingsSignInWithPlayGamesButton, settingsPlayGamesButton, settingsLeaderboardButton,
        mainMenuGameCenterButton;
    bool enableDelayedSignInFix = true;  ///< signs in once more some time after the start
    float delayedSignInFixDelay = 8;     ///< seconds
    // Empty lists are filled with the usual achievements.
    std::vector<AchievementDefinition> attemptsAchievements, coinsAchievements, upgradesAchievements,
        levelsAchievements;
    std::vector<CustomAchievementDefinition> customAchievements;

    // Progress
    void RegisterAttempt(int amount);
    void RegisterCoinsEarned(int amount);
    void RegisterUpgradePurchased(int amount);
    void RegisterLevelCompleted(int amount);
    int TotalAttempts() const { return save.totalAttempts; }
    int TotalCoinsEarned() const { return save.totalCoinsEarned; }
    int TotalUpgradesPurchased() const { return save.totalUpgradesPurchased; }
    int TotalLevelsCompleted() const { return save.totalLevelsCompleted; }
    /// True when it unlocked now.
    bool UnlockCustomAchievement(const std::string& localKey);
    void ReportScoreForDefaultLeaderboard(int64_t score);
    void ReportLeaderboardScore(const std::string& localKey, int64_t score);
    int64_t GetStoredLeaderboardValue(const std::string& localKey) const;

    // The platform
    bool IsAuthenticated() const;
    void ForceSyncAllPending();
    /// `onSuccess` runs once the player is signed in.
    void TryManualAuthenticate(std::function<void()> onSuccess);
    void ShowAchievementsUI();
    void ShowLeaderboardsUI();
    void OnSettingsSignInWithPlayGamesPressed();
    void OnSettingsPlayGamesPressed();
    void OnSettingsLeaderboardPressed();
    void OnMainMenuGameCenterPressed();

    // Definitions; null when absent.
    const std::vector<AchievementDefinition>& GetListForCounter(CounterType type) const;
    const CustomAchievementDefinition* GetCustomAchievementDefinition(const std::string& localKey) const;
    const LeaderboardDefinition* GetLeaderboardDefinition(const std::string& localKey) const;
    const LeaderboardProgress* GetLeaderboardProgressOrNull(const std::string& localKey) const;
    std::vector<std::string> GetAllDefinedAchievementKeys() const;

    // Maintenance
    void DeleteLocalSave();
    void DeleteLocalSaveAndResetPlatformAchievements();
    void PrintCurrentState() const;
    void EditorRefreshButtonsVisibility() { UpdateButtonsVisibility(); }
    void EditorForceSyncPending() { ForceSyncAllPending(); }

    void OnCreate() override;
    void OnStart() override;
    void OnPause(bool paused) override;
    void OnFocus(bool focused) override;
    void OnQuit() override;
    void OnDestroy() override;

private:
    DESCRIBED;

    void FillDefinitions(bool forceRebuild);
    void LoadState();
    void SaveState();

    void Register(CounterType type, int& total, int amount);
    void Unlock(const std::string& key);
    LeaderboardProgress& Progress(const std::string& localKey);
    static int64_t StoredValue(const LeaderboardDefinition& board, const LeaderboardProgress& progress);

    // The platform
    /// Finds the service when none is held. False without one.
    bool ResolveGameServices();
    void BindGameServices();
    void UnbindGameServices();
    bool ReportAchievementToPlatform(const std::string& id);
    bool ReportScoreToPlatform(const LeaderboardDefinition& board, int64_t score);
    void SyncPendingAchievements();
    void SyncPendingLeaderboards();
    void OnLogInSuccessful();
    void OnLogInFailed();
    void OnGetAchievementsSuccessful();
    void OnGetAchievementsFailed();
    void OpenWhenSignedIn(void (MobileGameServicesManager::*view)());
    engine::Routine DelayedSignInFix();
    void StopDelayedSignInFix();
    void EndDelayedSignInFix() { isDelayedSignInOver = true; }
    void BindButtons();
    void UpdateButtonsVisibility();

    void Inform(const std::string& message) const;
    static void Warn(const std::string& message);
    /// Runs a call of the platform's; an error of it becomes a warning and false.
    template <class Call>
    static bool Guard(const char* what, Call call);

    SaveData save;
    engine::Ref<Quorvane::GameServices::IGameServicesService> gameServices;
    bool _manualAuthInProgress = false;
    std::function<void()> _pendingAuthSuccessAction;
    engine::RoutineHandle delayedSignIn;
    bool isDelayedSignInOver = false;
    static inline engine::Static<bool> _delayedSignInFixUsed{false};  ///< in this process
};
