/*
 * Switches between two contents by the plugin binding's flag, read only when the screen is
 * enabled, so a later change shows at the next enabling.
 */
#include "game/core/ui/WaitingScreenContentController.h"

#include "game/services/bridge/TQPluginsBinding.h"

using namespace engine;

void WaitingScreenContentController::OnEnable() {
    const bool isForInterstitial = TQPluginsBinding::isInterstitialWaitingScreen;
    interstitialWaitingScreenContent->SetActive(isForInterstitial);
    defaultWaitingScreenContent->SetActive(!isForInterstitial);
}

DESCRIBE(WaitingScreenContentController, Component) {
    FIELDS(defaultWaitingScreenContent, interstitialWaitingScreenContent);
}
