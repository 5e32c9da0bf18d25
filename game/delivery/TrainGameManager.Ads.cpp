/*
 * Puts an interstitial ad into the game, behind a blocker panel if one is assigned. For the first
 * 1.8 seconds of that panel isInAdBreak makes MustStandStill halt the game. The panel goes when
 * the routine ends or when the bridge reports its stop event, whichever comes first.
 */
#include "game/delivery/TrainGameManager.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/services/bridge/RemoteValue.h"
#include "game/services/bridge/TQPluginsBinding.h"

using namespace engine;

void TrainGameManager::ReadRemoteValues() {
    interstitialPlacement = TrainGameInterstitialPlacement(
        Utils::RemoteValue::GetParameter("TRAIN_GAME_MANAGER_INTERSTITIAL_PLACEMENT", int(interstitialPlacement)));
    if (adBreakBlocker)
        TQPluginsBinding::InterstitialWaitingFlowStopEvent.Subscribe(this, &TrainGameManager::HideAdBreakBlocker);
}

bool TrainGameManager::ShowInterstitialAd() {
    auto* bridge = TQPluginsBinding::Instance();
    if (!bridge) return false;
    if (!bridge->CanTryShowInterstitialAd()) {
        TQPluginsBinding::IncrementInterstitialShowCounter();
        return false;
    }
    if (adBreakBlocker)
        StartRoutine(ShowInterstitialAdCor());
    else
        bridge->TryShowInterstitialAd(true);
    // True means that an attempt was started, not that an ad appeared: with a blocker the bridge
    // is asked 1.8 seconds later.
    return true;
}

Routine TrainGameManager::ShowInterstitialAdCor() {
    isInAdBreak = true;
    adBreakBlocker->Show();
    co_await RealSeconds(1.8);
    isInAdBreak = false;
    auto* bridge = TQPluginsBinding::Instance();
    // In real time: the result page may hold the game meanwhile.
    if (bridge && bridge->TryShowInterstitialAd(true)) co_await RealSeconds(1);
    adBreakBlocker->Hide();
}

void TrainGameManager::HideAdBreakBlocker() {
    if (adBreakBlocker && adBreakBlocker->show) adBreakBlocker->Hide();
}
