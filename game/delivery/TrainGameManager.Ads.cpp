#include "game/delivery/TrainGameManager.h"
#include "engine/core/Clock.h"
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
    return true;
}

Routine TrainGameManager::ShowInterstitialAdCor() {
    Clock::SetTimeScale(0);
    adBreakBlocker->Show();
    const double end = Clock::RealTime() + 1.8;
    while (Clock::RealTime() < end) {
        Clock::SetTimeScale(0);  // boards that close meanwhile set it to 1
        co_await NextFrame();
    }
    Clock::SetTimeScale(1);
    auto* bridge = TQPluginsBinding::Instance();
    if (bridge && bridge->TryShowInterstitialAd(true)) co_await Seconds(1);
    adBreakBlocker->Hide();
}

void TrainGameManager::HideAdBreakBlocker() {
    if (adBreakBlocker && adBreakBlocker->show) adBreakBlocker->Hide();
}
