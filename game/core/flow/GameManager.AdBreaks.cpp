/*
 * Runs an ad break and calls a stored action once it is over. TryShowAdBreakWithInterstitial keeps
 * the action, then either starts the AdBreak routine and returns true, or runs the action itself
 * and returns false. The routine shows the board, waits, asks for the ad and takes the board away
 * again.
 */
#include "game/core/flow/GameManager.h"
#include "engine/core/Clock.h"
#include "game/core/ui/BoardManager.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "game/services/promotion/DisplayAppPanel.h"

using namespace engine;

bool GameManager::TryShowAdBreakWithInterstitial(bool setTimeScaleToZero, std::function<void()> endAction) {
    if (IsTryingShowAdBreakWithInterstitial) return true;  // what waits for the end of this break comes first
    adBreakAndInterstitialEndAction = std::move(endAction);
    auto* bridge = TQPluginsBinding::Instance();
    if (bridge && bridge->CanTryShowInterstitialAd()) {
        StartRoutine(AdBreak(setTimeScaleToZero));
        return true;
    }
    TQPluginsBinding::IncrementInterstitialShowCounter();
    FireAdBreakEndAction();
    return false;
}

Routine GameManager::AdBreak(bool setTimeScaleToZero) {
    IsTryingShowAdBreakWithInterstitial = interstitialWasShown = true;
    const float timeScale = Clock::TimeScale();
    BoardManager::Instance()->ShowAdBreakBoard();
    // Measured in real time, because game time may stand still during this wait.
    const double end = Clock::RealTime() + 1.8;
    while (Clock::RealTime() < end) {
        if (setTimeScaleToZero) Clock::SetTimeScale(0);  // others may set it meanwhile
        co_await NextFrame();
    }
    if (setTimeScaleToZero) Clock::SetTimeScale(timeScale);
    if (TQPluginsBinding::Instance()->TryShowInterstitialAd(true)) co_await Seconds(1);
    while (DisplayAppPanel::IsShowing()) co_await NextFrame();  // would go with the scene
    BoardManager::Instance()->HideAdBreakBoard();
    IsTryingShowAdBreakWithInterstitial = false;
    FireAdBreakEndAction();
}

void GameManager::FireAdBreakEndAction() {
    // The member is emptied before the call, so an action that asks for another break can store a
    // new action without losing it.
    if (const auto action = std::exchange(adBreakAndInterstitialEndAction, nullptr)) action();
}
