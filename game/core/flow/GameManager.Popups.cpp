/*
 * Keeps a first-in, first-out queue of popups for the menu after a run.
 * PrepareRateMeOrInterstitial fills it, PopupType reads the front without removing it, and
 * PopupTypeShowed takes an entry out once it has been shown.
 */
#include "game/core/flow/GameManager.h"
#include "game/economy/offers/FortuneWheelPopup.h"
#include "game/economy/result/RateMeController.h"
#include "game/economy/scoring/BonusLevelPopup.h"
#include "game/racing/track_race/ReviveController.h"
#include "game/services/bridge/TQPluginsBinding.h"

using namespace engine;

// What comes up on the next menu after a run.

GameManager::PopupTypeEnum GameManager::PopupType() {
    if (ReviveController::ItsRevive) return PopupTypeEnum::None;  // the race goes on: offers wait for the next menu
    return waitingPopups.empty() ? PopupTypeEnum::None : waitingPopups.front();
}

// Only the last entry is compared: RateMe twice in a row is stored once, but RateMe, BonusLevel,
// RateMe gives three entries.
void GameManager::SetPopupType(PopupTypeEnum type) {
    if (type == PopupTypeEnum::None)
        waitingPopups.clear();
    else if (waitingPopups.empty() || waitingPopups.back() != type)
        waitingPopups.push_back(type);
}

void GameManager::PopupTypeShowed(PopupTypeEnum type) {
    const auto found = std::ranges::find(waitingPopups, type);
    // Removes the first match alone; a type that is not waiting changes nothing.
    if (found != waitingPopups.end()) waitingPopups.erase(found);
}

void GameManager::PrepareRateMeOrInterstitial() {
    const auto queueIf = [](bool isDue, PopupTypeEnum type) {
        if (isDue) SetPopupType(type);
    };
    auto* rateMe = RateMeController::Instance();
    auto* bonusLevel = BonusLevelPopup::Instance();
    auto* wheel = FortuneWheelPopup::Instance();
    // The order of these three calls is the order in which popups due together come up.
    queueIf(rateMe && rateMe->CanShowRateMe(), PopupTypeEnum::RateMe);
    queueIf(bonusLevel && bonusLevel->CanShowPopup(), PopupTypeEnum::BonusLevel);
    queueIf(wheel && wheel->CanShowPopup(), PopupTypeEnum::FortuneWheel);
    if (waitingPopups.empty()) TQPluginsBinding::showInterstitialAd = true;
}
