/*
 * Prepares the state of each new main scene and offers shared services: stored counters, delayed
 * calls, time texts and coin multipliers. OnCreate clears the static flags of the last run before
 * OnStart launches StartUp. Delayed calls are filed under their handler, so whoever wants to
 * cancel one passes an equal handler. The coin multiplier is a product of vehicle, level and
 * remote value, where a missing vehicle or level source counts as 1.
 */
#include "game/core/flow/GameManager.h"

#include "engine/core/Clock.h"
#include "engine/math/Numbers.h"
#include "engine/render/Camera.h"
#include "engine/storage/SettingsStore.h"
#include "engine/text/Format.h"
#include "engine/ui/UiRect.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/ui/CanvasExtensions.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/services/bridge/RemoteValue.h"
#include "game/services/bridge/TimeUtils.h"
#include "game/vehicles/car_2d/Car2DParameters.h"

using namespace engine;

void GameManager::OnCreate() {
    SceneSingleton::OnCreate();
    IncreaseSessionCount();
    // Statics outlive the scene: a `win` left over would make IsRunWon true before the next run
    // starts. liveOps is not in this list, so the mode carries over into the reloaded scene.
    inGameplay = wasInGameplay = triggerResetInvoked = win = skipWasUsed = false;
    IsTryingShowAdBreakWithInterstitial = false;  // a break ends with its scene
    Scenes::Loaded.Subscribe(this, &GameManager::SceneLoaded);
    if (!cam) cam = Camera::Main();
}

void GameManager::OnStart() {
    StartRoutine(StartUp());
}

void GameManager::OnDestroy() {
    // From here on StartGameplay refuses on this object.
    IsInited = false;
    wasInGameplay = false;
}

void GameManager::SceneLoaded(SceneRef scene, Mode) {
    loadedSceneName = scene.Name();
}

// Counters

static const char* const SessionsKey = "sessionsCounter";

void GameManager::IncreaseSessionCount() {
    // "Main" is loaded again after each run; without this static flag each reload would count as a
    // session.
    if (isSessionCounted) return;
    isSessionCounted = true;
    sessions = SettingsStore::GetInt(SessionsKey) + 1;
    SettingsStore::SetInt(SessionsKey, sessions);
}

// Answers from memory, not from the store: 0 until IncreaseSessionCount has run.
int GameManager::SessionCounter() {
    return sessions;
}

void GameManager::SetSessionCounter(int value) {
    if (value == sessions) return;
    sessions = value;
    SettingsStore::SetInt(SessionsKey, value);
}

int GameManager::Seeded(StoredValue& counter, int first) {
    // Missing is the counter's default, so it shows that nothing was stored yet. Only then does
    // `first` matter: with 40 it is stored once, and later calls return the stored value whatever
    // they pass. For this reason -1 can't serve as a real count.
    if (counter.ValueInt() == Missing) counter.SetInt(first);
    return counter.ValueInt();
}

// Services

void GameManager::InvokeAfter(Handler<> handler, float seconds) {
    if (!handler) return;
    // Runs inside the caller's own call and leaves no entry, so there is nothing to cancel
    // afterwards.
    if (seconds <= 0.0001f) return handler();
    // A call that has run leaves its entry behind; sweeping here keeps the map from growing.
    std::erase_if(invokeAfterCallbackMap, [](const auto& call) { return !call.second.IsRunning(); });
    invokeAfterCallbackMap[handler] = StartRoutine(CallLater(handler, seconds));
}

Routine GameManager::CallLater(Handler<> handler, float seconds) {
    co_await RealSeconds(seconds);
    handler();
}

void GameManager::CancelInvokeAfter(const Handler<>& handler) {
    const auto call = invokeAfterCallbackMap.find(handler);
    if (call == invokeAfterCallbackMap.end()) return;
    // Stopped before the erase, because the handle lives in the entry.
    StopRoutine(call->second);
    invokeAfterCallbackMap.erase(call);
}

int GameManager::GetNowSeconds() {
    return Utils::TimeUtils::GetNowSeconds();
}

std::string GameManager::GetTimeString(int seconds) {
    return Utils::TimeUtils::GetTimeString(seconds);
}

std::string GameManager::GetTimeStringWithCentyseconds(float seconds) {
    // A negative time shows as 00:00:00.
    seconds = std::max(seconds, 0.0f);
    // 3725.25 seconds give 1 hour, 62 % 60 = 2 minutes and 5 seconds, shown as 01:02:05:25.
    const int whole = int(seconds), hours = whole / 3600, minutes = whole / 60 % 60;
    const int hundredths = RoundToInt(seconds * 100) % 100;
    return hours == 0 ? Format("{0:D2}:{1:D2}:{2:D2}", minutes, whole % 60, hundredths)
                      : Format("{0:D2}:{1:D2}:{2:D2}:{3:D2}", hours, minutes, whole % 60, hundredths);
}

Vector3 GameManager::GetWorldToCanvasPosition(const Vector3& point) const {
    const Vector2 place = CanvasExtensions::WorldToCanvas(nullptr, point, cam, canvasRect);
    return {place.x, place.y, 0};
}

float GameManager::VehicleCoinsMultiplier() {
    if (ProjectTypeHelper::Is({Edition10})) return 1;
    return UpgradesCoinsMultiplier(ProjectTypeHelper::Is(ProjectTypeHelper::CarGroup2D));
}

float GameManager::UpgradesCoinsMultiplier(bool its2D) {
    if (its2D) {
        auto* car = Car2DParameters::Instance();
        return car ? car->GetCurrentCoinMultiplier(-1) : 1;
    }
    auto* car = CarParameterManager::Instance();
    return car ? car->GetCurrentCoinMultiplier() : 1;
}

float GameManager::CoinsMultiplier() {
    auto* levels = LevelSelectController::Instance();
    const float levelBonus = levels ? levels->CurrentLevelSettings().CoinBonusMultiplierPerLevel() : 1;
    const float remote = Utils::RemoteValue::GetParameter("_GAME_END_COIN_MULTIPLIER", 1.0f);
    // A vehicle at 1.5 on a level with bonus 2 and a remote value of 1 gives 3. A remote value of
    // 0 gives 0.001, so the result stays positive.
    return std::max(VehicleCoinsMultiplier() * levelBonus * remote, 0.001f);
}

ENUM(GameManager::PopupTypeEnum, None, RateMe, BonusLevel, FortuneWheel);
ENUM(GameManager::StateOfflineChecker, none, neverOnline, offline, onlineIsNotReadyTQSDK, onlineIsReadyTQSDK);

DESCRIBE(GameManager, Component) {
    FIELDS(cam, canvasRect, ENABLE_OFFLINE_CHECKER, FORCE_HARD_MODE_IN_EDITOR);
    OPERATIONS(StartGameplay, RestartLevel, ResetGameplay, ButtonResetGameplay, ButtonSoftResetGameplay,
               ButtonShowLevelSelect, ButtonLiveOps, ButtonExitLiveOps);
    // EndGameplay has two overloads; the cast picks the one without parameters, which shows the
    // result page.
    OPERATION_AS(EndGameplay, static_cast<void (GameManager::*)()>(&GameManager::EndGameplay));
}
