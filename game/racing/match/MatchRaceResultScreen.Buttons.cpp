/*
 * Handles the buttons of the result page and the two rewarded videos behind them. A press sets its
 * flag before asking for the video, because the page may be hidden and shown again or the outcome
 * may come at once, and ArrangeButtons chooses the buttons by these flags. Success keeps the flag
 * and gives the reward; failure clears it, so the offer returns. Coins go through Pay, which lets
 * one payment through for each result.
 */
#include "game/racing/match/MatchRaceResultScreen.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/flow/GameManager.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/OptionalParts.h"
#include "game/economy/result/MultiplierIndicator.h"
#include "game/economy/wallet/PayResult.h"
#include "game/racing/match/CarTypeController.h"

using namespace engine;
using BonusType = TQPluginsBinding::BonusType;
using ClipType = SfxManager::ClipType;

// The page comes and goes: the waiting screen of a video takes its place

void MatchRaceResultScreen::HandleBoardShow(Board board) {
    if (board != Board::resultPage) return;
    // The first show builds the page and starts the reveal. A later one only brings panels and
    // buttons back, because building again would multiply the coins a second time.
    if (std::exchange(isFirstShow, false)) return ShowResultPage();
    ShowAll<GuiRectAnim>({rewardAnim, totalRewardAnim});
    if (canUnlockAnyCar) Slide(unlockImageAnim, true);
    ArrangeButtons();
}

void MatchRaceResultScreen::HandleBoardHide(Board board) {
    if (board != Board::resultPage) return;
    HideAll<GuiRectAnim>({videoButtonAnim, videoAdRewardAnim, coinsVideoButtonAnim, coinsVideoAdRewardAnim,
                          getButtonAnim, continueButtonAnim});
}

/// More progress, unless this race has filled the bar.
bool MatchRaceResultScreen::IsProgressOffered() const {
    // A missing video button gives false here, so the callers can use the panel without a check of
    // their own.
    return videoButtonAnim && itsVictory && canUnlockAnyCar && !wasUnlockedCar;
}

void MatchRaceResultScreen::ArrangeButtons() {
    if (IsProgressOffered()) Slide(videoButtonAnim, !videoAdWasUsed);
    Slide(getButtonAnim, !coinsVideoAdWasUsed);
    Slide(continueButtonAnim, coinsVideoAdWasUsed);
    Slide(coinsVideoButtonAnim, !coinsVideoAdWasUsed);
    if (coinsVideoAdWasUsed) Slide(coinsVideoAdRewardAnim, true);
    PlaySfx(ClipType::buttonSlide);
}

/// An outcome that came without a waiting screen, for a ticket or offline: the sequence that would have shown the
/// buttons was stopped.
void MatchRaceResultScreen::ArrangeButtonsIfShown() {
    const auto* boards = BoardManager::Instance();
    if (boards && boards->CurrentBoardIs(Board::resultPage)) ArrangeButtons();
}

// More progress for a video

void MatchRaceResultScreen::ButtonVideoAd() {
    // The reveal would otherwise go on and show further buttons during the video.
    StopRoutine("BoardAnimation");
    PlaySfx(ClipType::buttonDown);
    videoAdWasUsed = true;
    TQPluginsBinding::ShowVideo(BonusType::unlock_level, Handler<>(this, &MatchRaceResultScreen::AddVideoReward),
                                Handler<>(this, &MatchRaceResultScreen::VideoAdCancelOrFail));
}

void MatchRaceResultScreen::AddVideoReward() {
    auto* race = CarTypeController::Instance();
    ArrangeButtonsIfShown();
    // Read anew because ShowResultPage has already stored this race's gain: from 0.3 with a step
    // of 0.2 the stored share is 0.5, so the bar now runs from 0.5 to 0.7.
    currentLevelProgress = race->CurrentProgress_0_1();
    race->SetCurrentProgress_0_1(currentLevelProgress + addLevelProgress);
    StartRoutine(ImageAnimAdd(currentLevelProgress, addLevelProgress));
}

void MatchRaceResultScreen::VideoAdCancelOrFail() {
    videoAdWasUsed = false;
    ArrangeButtonsIfShown();
}

// The coins, or a multiple of them for a video

void MatchRaceResultScreen::CoinsButtonVideoAd() {
    constexpr double NeedleRest = 1.25;  // seconds
    // This routine has to stop before the multiplier is fixed, or it would go on rewriting the
    // offer.
    StopRoutine("CoinsVideoMultiplierCor");
    StopRoutine("BoardAnimation");
    PlaySfx(ClipType::buttonDown);
    if (multiplierIndicator->MultiplierTypeID() < 1) return CoinsButtonVideoAdAction();
    multiplierIndicator->StopCounter(true);
    SetCoinsVideoMultiplier(multiplierIndicator->GetCurrentMultiplier());
    CallAfter(NeedleRest, &MatchRaceResultScreen::CoinsButtonVideoAdAction);
}

void MatchRaceResultScreen::CoinsButtonVideoAdAction() {
    coinsVideoAdWasUsed = true;
    TQPluginsBinding::ShowVideo(BonusType::result_page, Handler<>(this, &MatchRaceResultScreen::CoinsAddVideoReward),
                                Handler<>(this, &MatchRaceResultScreen::CoinsVideoAdCancelOrFail));
}

void MatchRaceResultScreen::CoinsAddVideoReward() {
    multiplierIndicator->StopCounter(true);
    multiplierIndicator->DisableInputBlockers();
    ArrangeButtonsIfShown();
    // The amount already contains the multiplier: 1800 coins at x3 arrive here as 5400.
    Pay(coinsTotalVideoReward, coinsCurrentVideoMultiplier, EventType::RESULT_MULTIPLIER, true);
}

void MatchRaceResultScreen::CoinsVideoAdCancelOrFail() {
    coinsVideoAdWasUsed = false;
    multiplierIndicator->StartCounter(true);
    StartRoutine(CoinsVideoMultiplierCor(), "CoinsVideoMultiplierCor");
    ArrangeButtonsIfShown();
}

void MatchRaceResultScreen::Pay(int coins, int multiplier, EventType eventType, bool withCoinsAnim) {
    // The first payment clears the flag, so later calls do nothing until TakeOutcome sets it
    // again.
    if (std::exchange(needToAddResultCoins, false)) PayResult(coins, multiplier, eventType, withCoinsAnim);
}

void MatchRaceResultScreen::ButtonGet() {
    PlaySfx(ClipType::buttonDown);
    Pay(coinsTotal, 1, EventType::RESULT_GET, false);
    auto* game = GameManager::Instance();
    if (videoAdWasUsed || coinsVideoAdWasUsed)
        TQPluginsBinding::showInterstitialAd = false;
    else
        game->PrepareRateMeOrInterstitial();
    game->RestartLevel();
}

// Pays nothing itself: ArrangeButtons shows this button in place of the get button once the coins
// video is used, and CoinsAddVideoReward pays in that case.
void MatchRaceResultScreen::ButtonContinue() {
    PlaySfx(ClipType::buttonDown);
    TQPluginsBinding::showInterstitialAd = false;
    GameManager::Instance()->RestartLevel();
}
