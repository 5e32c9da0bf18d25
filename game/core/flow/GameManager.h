#pragma once
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "engine/core/Static.h"
#include "engine/scene/Scenes.h"
#include "game/core/flow/SceneSingleton.h"
#include "game/core/flow/StoredValue.h"

namespace engine {
class Camera;
class UiRect;
}  // namespace engine

/// Leads the main scene: starts it up, starts and ends runs, reloads it after each run and counts what was played.
/// A new one is made with each load of "Main"; what must outlive a run is static.
class GameManager : public Utils::SceneSingleton<GameManager> {
public:
    /// Popups that wait for the end of a level.
    enum class PopupTypeEnum : int32_t { None = 0, RateMe = 1, BonusLevel = 3, FortuneWheel = 4 };
    enum class StateOfflineChecker : int32_t {
        none = -1,
        neverOnline,
        offline,
        onlineIsNotReadyTQSDK,
        onlineIsReadyTQSDK
    };

    static constexpr engine::TimeSpan TimeZoneOffset = engine::TimeSpan::Seconds(10 * 3600);  ///< of the daily count

    static inline engine::Static<bool> inGameplay{false};     ///< a run is in progress
    static inline engine::Static<bool> wasInGameplay{false};  ///< a run was started in this scene
    static inline engine::Static<bool> win{false};            ///< the current run was won
    static inline engine::Static<bool> skipWasUsed{false};
    static inline engine::Static<bool> liveOps{false};  ///< the live-ops mode is on
    static inline engine::Static<bool> triggerResetInvoked{false};
    static inline engine::Static<bool> IsTryingShowAdBreakWithInterstitial{false};

    engine::Ref<engine::Camera> cam;         ///< else the main camera
    engine::Ref<engine::UiRect> canvasRect;  ///< the main canvas
    bool ENABLE_OFFLINE_CHECKER = false;
    bool FORCE_HARD_MODE_IN_EDITOR = false;  ///< the rider flies in hard mode on every level, for trying it out

    bool IsInited = false;  ///< start-up has finished
    engine::Event<> OnGameInited, OnGameplayStart, OnGameplayStop;
    std::string loadedSceneName;  ///< last scene that came in

    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override;

    // Counters, kept in the settings store.
    static int SessionCounter();
    static void SetSessionCounter(int value);
    /// Once in each process.
    static void IncreaseSessionCount();
    int AttemptsCounter() { return startedRuns.ValueInt(); }  ///< runs started, revives left out
    void SetAttemptsCounter(int value) { startedRuns.SetInt(value); }
    int AttemptsEndCounter() { return Seeded(endedRuns, AttemptsCounter()); }  ///< runs ended
    void SetAttemptsEndCounter(int value) { endedRuns.SetInt(value); }
    int AttemptsWithoutSkipEndCounter() { return Seeded(endedWithoutSkip, AttemptsCounter()); }
    void SetAttemptsWithoutSkipEndCounter(int value) { endedWithoutSkip.SetInt(value); }
    int ReviveCounter() { return revives.ValueInt(); }
    void SetReviveCounter(int value) { revives.SetInt(value); }
    int AttemptsPerLevel() { return Seeded(runsOnLevel, 0); }  ///< runs started since the last level was unlocked
    void SetAttemptsPerLevel(int value) { runsOnLevel.SetInt(value); }

    // The life of a run.
    /// Refuses silently until everything is loaded, and during a run.
    void StartGameplay();
    /// Only marks a run as begun: for modes that lead it themselves.
    void EnableGameplayState();
    void EndGameplay() { EndGameplay(true); }
    void EndGameplay(bool showResutPage);
    /// Ends the run without a result page and loads "Main" anew.
    void RestartLevel();
    /// An ad break when one is due, then the restart.
    void ResetGameplay();
    void ButtonResetGameplay();
    /// The skip button: what it ends depends on the edition.
    void ButtonSoftResetGameplay();
    void ButtonShowLevelSelect();
    /// Brings the time scale back to 1 after the jump.
    void SetTimescaleAfterJump();

    /// False when no interstitial may show: the run counts towards the next one and `endAction` has run already then;
    /// else it runs after the break.
    /// During a break it is dropped: the action that waits already decides how the scene goes on.
    bool TryShowAdBreakWithInterstitial(bool setTimeScaleToZero, std::function<void()> endAction);
    /// Runs a waiting end action now.
    void FireAdBreakEndAction();

    /// First of the popups waiting for the end of a level; none where a race goes on after a crash.
    static PopupTypeEnum PopupType();
    /// Appends, but for a repetition of the last one; `None` empties the queue.
    static void SetPopupType(PopupTypeEnum type);
    static void PopupTypeShowed(PopupTypeEnum type);
    /// Queues the popups that are due; without any the next interstitial may show.
    void PrepareRateMeOrInterstitial();
    void ClearRateMeOrInterstitial() { SetPopupType(PopupTypeEnum::None); }

    void ButtonLiveOps();
    void ButtonExitLiveOps(bool playButtonSound);

    // Services for everybody.
    /// The level's goal was reached, whatever kind it is of.
    static bool IsRunWon();
    /// Calls in real time, whatever the time scale; at once for (nearly) 0 seconds. Ends with the scene.
    void InvokeAfter(engine::Handler<> handler, float seconds);
    void CancelInvokeAfter(const engine::Handler<>& handler);
    /// Whole seconds since 1970 UTC, as all stored time stamps are.
    static int GetNowSeconds();
    /// mm:ss, from an hour on hh:mm:ss.
    static std::string GetTimeString(int seconds);
    /// mm:ss:cc, from an hour on hh:mm:ss:cc.
    static std::string GetTimeStringWithCentyseconds(float seconds);
    /// From the middle of the main canvas, in its units.
    engine::Vector3 GetWorldToCanvasPosition(const engine::Vector3& point) const;
    /// Of the current vehicle and level; at least 0.001.
    static float CoinsMultiplier();
    /// The vehicle's share of it in this edition.
    static float VehicleCoinsMultiplier();
    /// What the upgrades of the 2D or the 3D vehicles give; 1 without them.
    static float UpgradesCoinsMultiplier(bool its2D);

    void SceneLoaded(engine::SceneRef scene, engine::Mode mode);

private:
    DESCRIBED;

    // Start-up
    engine::Routine StartUp();
    void ShowFirstBoard();
    engine::Routine WaitForLevel();
    engine::Routine CheckOffline();
    void StepOfflineChecker();
    void SetOfflineCheckerState(StateOfflineChecker state);
    engine::Routine CallLater(engine::Handler<> handler, float seconds);

    // Runs
    bool CanStartGameplay() const;
    void CountStart();
    void CountEnd();
    void CountRunOfTheDay();
    static void HideHud();
    static void StopVehicleSounds();
    void DoResetGameplay();
    void SkipRun2D();
    engine::Routine AdBreak(bool setTimeScaleToZero);
    engine::Routine BringTimeScaleTo1();
    engine::Routine MoveCameraToLiveOps();

    /// A counter whose key appears with its first reading.
    static int Seeded(StoredValue& counter, int first);
    static constexpr int Missing = -1;

    static inline engine::Static<std::vector<PopupTypeEnum>> waitingPopups;
    static inline engine::Static<bool> isSessionCounted{false};
    static inline engine::Static<int> sessions{0};
    static inline engine::Static<bool> appStart{true};  ///< no main scene has finished starting yet

    StoredValue startedRuns{"attemptsCounter", 0};
    StoredValue endedRuns{"attemptsEndCounter", Missing};
    StoredValue endedWithoutSkip{"AttemptsWithoutSkipEndCounter", Missing};
    StoredValue revives{"reviveCounter", 0};
    StoredValue runsOnLevel{"AttemptsPerLevel", Missing};
    std::map<engine::Handler<>, engine::RoutineHandle> invokeAfterCallbackMap;
    StateOfflineChecker offlineCheckerState = StateOfflineChecker::none;
    bool isOfflineNoticeShown = false;  ///< the open question popup is the checker's own
    bool interstitialWasShown = false;  ///< an ad break ran in this scene
    std::function<void()> adBreakAndInterstitialEndAction;
};
