/*
 * Shows what a stop has earned, lets the player take it plainly or multiplied for a video, pays it
 * and sends the vehicle on. BeforeShowBoard promises the sum to the wallet, may show an ad, and
 * opens the board, whose parts then slide in by a routine. Both buttons lead to Pay, which isOpen
 * lets through once for each opening. One handle serves both button sequences, so the running one
 * is stopped before another starts. Where a stop is served once, closing the page also asks
 * whether the level is complete.
 */
#include "game/delivery/stops/TrainResultPage.h"

#include <algorithm>

#include "engine/render/Sprite.h"
#include "engine/ui/UiImage.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/flow/GameManager.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/core/ui/OptionalParts.h"
#include "game/delivery/DeliveryEditions.h"
#include "game/delivery/cabin/CabinServiceManager.h"
#include "game/delivery/driving/DrivingBoard.h"
#include "game/delivery/stops/StopDisplays.h"
#include "game/delivery/stops/TrainLevelManager.h"
#include "game/delivery/stops/TrainResultPageSuitcase.h"
#include "game/delivery/stops/TrainStopTrigger.h"
#include "game/delivery/vehicle/TrainContainer.h"
#include "game/delivery/wallet/TrainCoinsManager.h"
#include "game/economy/offers/CrosspromoController.h"
#include "game/economy/offers/MoreGamesCrossPromo.h"
#include "game/services/achievements/MobileGameServicesManager.h"
#include "game/services/bridge/LocalizeString.h"
#include "game/services/bridge/TQPluginsBinding.h"

using namespace engine;
using Placement = TrainGameManager::TrainGameInterstitialPlacement;

static std::string Money(int coins) {
    return "$" + std::to_string(coins);
}

/// Shows an ad break when it belongs to one of these moments and one may show now.
static bool ShowAd(std::initializer_list<Placement> moments) {
    auto* game = TrainGameManager::Instance();
    // The placement is tested first, so no ad is requested at a moment that isn't in the list.
    // Without a game manager the answer is false and callers go on without a break.
    return game && std::ranges::find(moments, game->interstitialPlacement) != moments.end() &&
           game->ShowInterstitialAd();
}

void TrainResultPage::OnCreate() {
    SceneSingleton::OnCreate();
    if (resultPageBoardTrans) resultPageBoardTrans->SetLocalPosition({});
}

void TrainResultPage::OnStart() {
    DrivingBoard::Prepare(resultPageBoardTrans, resultPageBoardAnim);
    if (ServedOncePerStop()) CallAfter(1, &TrainResultPage::CheckDeliveryStatus);
}

void TrainResultPage::CheckDeliveryStatus() {
    if (auto* level = TrainLevelManager::Instance()) level->CheckDeliveryStatus();
}

// Opening

void TrainResultPage::BeforeShowBoard(TrainStopTrigger* stopTrigger) {
    // For who leaves the game during the ad. The next leg has begun: nothing else stores what the last one earned.
    if (auto* wallet = TrainCoinsManager::Instance()) wallet->Promise(SumUpEarnings());
    if (ShowAd({Placement::beforeResultPage, Placement::allPlacements}))
        StartRoutine(ShowBoardAfterAd(stopTrigger));
    else
        ShowBoard(stopTrigger);
}

Routine TrainResultPage::ShowBoardAfterAd(Ref<TrainStopTrigger> stopTrigger) {
    co_await Seconds(0.1);
    // The stop may be gone after the wait, and ShowBoard uses it without a test of its own.
    if (stopTrigger) ShowBoard(stopTrigger);
}

// Asks the board's animation, unlike IsOpen, which is already true in the pause before the board
// slides in and turns false with the payment.
bool TrainResultPage::IsOnScreen() {
    const auto* page = Instance();
    return page && DrivingBoard::IsShown(page->resultPageBoardAnim);
}

void TrainResultPage::ShowBoard(TrainStopTrigger* stopTrigger) {
    // Has to come before UpdatePanel, which renews the wallet's promise only while the page is
    // open.
    isOpen = true;
    hadAdBreak = false;
    if (multiplierButtonObject) multiplierButtonObject->SetLocalScale(Vector3::One);
    ShowAll<GuiRectAnim>({multiplierButtonObjectAnim});
    HideAll<GuiRectAnim>({getButtonObjectAnim});
    HideAllImmediately<GuiRectAnim>({continueButtonObjectAnim, getButtonObjectInReviewAnim});
    UpdatePanel(stopTrigger->cargoTypeToInteraction, stopTrigger->railcarsDelivered(), stopTrigger->railcarsCapacity);
    if (auto* game = GameManager::Instance()) game->PrepareRateMeOrInterstitial();
    StopRoutine(buttonsRoutine);
    buttonsRoutine = StartRoutine(SlideIn());
    if (auto* achievements = MobileGameServicesManager::Instance()) {
        // The count is cleared only after both leaderboards have got it. Without the services
        // manager it stays as it is.
        const int delivered = stopTrigger->railcarsDeliveredSinceLastResult;
        achievements->ReportScoreForDefaultLeaderboard(delivered);
        achievements->ReportLeaderboardScore("best_run", delivered);
        stopTrigger->ClearRailcarsDeliveredSinceLastResult();
    }
}

/// The video is offered first, the plain button some time later.
Routine TrainResultPage::SlideIn() {
    // With the default delay of 2 the board comes 1.5 seconds after opening and the plain button
    // at 3.5.
    co_await RealSeconds(1.5);
    if (suitcase) suitcase->StartAnim();
    ShowAll<GuiRectAnim>({resultPageBoardAnim});
    if (auto* game = TrainGameManager::Instance(); game && game->crosspromoController)
        game->crosspromoController->Show();
    co_await RealSeconds(getButtonDelay);
    ShowAll<GuiRectAnim>({getButtonObjectAnim});
}

// What the page tells

void TrainResultPage::UpdatePanel(TrainGameManager::CargoType cargoSpriteType, int delivered, int capacity) {
    ShowCargo(cargoSpriteType);
    Write(cargoProgressText, std::to_string(delivered) + "/" + std::to_string(capacity));
    if (progressFill) progressFill->fill = CompletedIndicator::Share(delivered, capacity);
    // Kept for the buttons, so that they pay the sum that was shown. With 130 coins and the
    // default multiplier of 3 the page offers $130 and $390, and RVSuccess pays 390.
    currentAllEarnings = SumUpEarnings();
    // The sum may differ from the one promised before the ad. The test of isOpen keeps an update
    // of a closed page from promising again what was already paid.
    if (auto* wallet = TrainCoinsManager::Instance(); wallet && isOpen) wallet->Promise(currentAllEarnings);
    for (UiText* text : getButtonValueText) Write(text, Money(currentAllEarnings));
    Write(multiplierButtonValueText, Money(currentAllEarnings * multiplier));
    const auto* game = TrainGameManager::Instance();
    if (ProjectTypeHelper::Is(CabinServiceEditions) && game && game->mainTrain)
        SetDistanceAndPassengersTexts(game->mainTrain->distanceTraveled, delivered);
}

void TrainResultPage::ShowCargo(TrainGameManager::CargoType cargo) {
    const bool isPassengers = cargo == TrainGameManager::CargoType::passengers;
    Write(descriptionText, Utils::Localizations::LocalizeString::GetLocalizeOrReplaceKey(
                               isPassengers ? "train_result_passengers_default" : "train_result_default"));
    const auto* game = TrainGameManager::Instance();
    const auto* info = game ? game->GetCargoInfo(cargo) : nullptr;
    if (cargoImage && info) cargoImage->sprite = info->sprite;
    if (cargoGuysParent && cargoGuysParent->ChildCount() > 0) {
        // The children must stand in the order of the CargoType values: the child at index 2 shows
        // for the cargo with value 2, and the others are switched off. The single picture is used
        // only when there are no such children.
        for (SceneObject* workers : cargoGuysParent->Children()) workers->SetActive(workers->Index() == int(cargo));
    } else if (cargoGuysImage && info) {
        cargoGuysImage->sprite = info->workerSprite;
    }
}

// Adds the suitcase's coins and, in the cabin editions, the bonus for services: 120 and 30 make
// 150. There it also writes both parts to their texts. It takes nothing out of the suitcase, so
// one opening can ask more than once.
int TrainResultPage::SumUpEarnings() {
    const int tickets = suitcase ? suitcase->currentCoins : 0;
    if (!ProjectTypeHelper::Is(CabinServiceEditions)) return tickets;
    const auto* cabin = CabinServiceManager::Instance();
    const int services = cabin ? cabin->GetBonusEarningsToAddOnResultPage() : 0;
    Write(ticketsEarningsText, Money(tickets));
    Write(onboardServicesEarningsText, Money(services));
    return tickets + services;
}

void TrainResultPage::SetDistanceAndPassengersTexts(float distance, int passengers) {
    // Rounds to the nearest ten: 1237 becomes 123.7, then 124, then 1240.
    Write(distanceValueText, std::to_string(RoundToInt(distance / 10) * 10));
    Write(passengersValueText, std::to_string(passengers));
}

// Buttons

void TrainResultPage::ButtonMultiplier() {
    if (!isOpen) return;
    PlaySfx(SfxClipType::buttonDown);
    StopRoutine(buttonsRoutine);  // the plain button must not come in behind the video
    // No button may be left to press while the video runs. RVCancelOrFail brings two of them back.
    HideAll<GuiRectAnim>(
        {getButtonObjectInReviewAnim, getButtonObjectAnim, multiplierButtonObjectAnim, continueButtonObjectAnim});
    TQPluginsBinding::ShowVideo(TQPluginsBinding::BonusType::result_page, Handler<>(this, &TrainResultPage::RVSuccess),
                                Handler<>(this, &TrainResultPage::RVCancelOrFail));
}

void TrainResultPage::RVSuccess() {
    // Uses the sum stored by UpdatePanel, the same one the button's text was made from.
    Pay(multiplier * currentAllEarnings);
}

void TrainResultPage::RVCancelOrFail() {
    // The page is still open and nothing was paid, so both choices return. The plain button is
    // shown here even if the video was chosen before its delay ran out, because the routine that
    // would have brought it was stopped.
    ShowAll<GuiRectAnim>({multiplierButtonObjectAnim, getButtonObjectAnim});
    HideAll<GuiRectAnim>({continueButtonObjectAnim});
}

void TrainResultPage::ButtonGet() {
    if (!isOpen) return;
    PlaySfx(SfxClipType::buttonDown);
    // The first press may lead to an ad instead of the payment. After that hadAdBreak
    // short-circuits the test, so the next press pays without asking for another ad. When no ad
    // shows, the first press pays.
    if (hadAdBreak || !ShowAd({Placement::interstitialOnSkipRV, Placement::interstitialOnSkipRVAndAfterCargoLoad,
                               Placement::allPlacements}))
        return Pay(currentAllEarnings);
    hadAdBreak = true;
    HideAll<GuiRectAnim>({getButtonObjectAnim, continueButtonObjectAnim, multiplierButtonObjectAnim});
    StopRoutine(buttonsRoutine);
    buttonsRoutine = StartRoutine(OfferToContinue());
}

Routine TrainResultPage::OfferToContinue() {
    co_await RealSeconds(0.5);
    ShowAll<GuiRectAnim>({continueButtonObjectAnim, multiplierButtonObjectAnim});
}

/// Once for each opening: the buttons can still be pressed while the page slides out.
void TrainResultPage::Pay(int coins) {
    // Tests and clears the flag in one step, so a second press or a late video result ends here,
    // before it reaches the wallet.
    if (!std::exchange(isOpen, false)) return;
    StopRoutine(buttonsRoutine);
    if (auto* wallet = TrainCoinsManager::Instance()) wallet->PayPromised(coins);
    if (auto* achievements = MobileGameServicesManager::Instance()) achievements->RegisterCoinsEarned(coins);
    HideBoard();
    if (suitcase) suitcase->Hide();
    const auto* game = TrainGameManager::Instance();
    // Without a train the coins are already paid and the page closed; only driving on is left out.
    if (!game || !game->mainTrain) return;
    game->mainTrain->ContinueDrivingAfterLoadUnload();
    game->mainTrain->SetAudioSfxState(SfxManager::SfxEnabled());
}

void TrainResultPage::HideBoard() {
    DrivingBoard::Close(resultPageBoardAnim);
    auto* game = TrainGameManager::Instance();
    if (game) {
        game->SetLoadingUnloadingMode(false);
        if (game->crosspromoController) game->crosspromoController->Hide();
    }
    // Counts closings with two flags. The first closing sets the second flag, the second one
    // clears it and offers more games, and later ones do neither. The flag is used up even if
    // there is no controller to show.
    if (std::exchange(firstTimeAtThisLevelAndSession, false))
        secondTimeAtThisLevelAndSession = true;
    else if (std::exchange(secondTimeAtThisLevelAndSession, false) && game && game->moreGamesController)
        game->moreGamesController->Show();
    // Pay has settled the wallet by now, so the level can't be completed ahead of its last
    // earnings. The refresh of the panels leaves this check out for these editions.
    if (ServedOncePerStop()) CheckDeliveryStatus();
}

DESCRIBE(TrainResultPage, Component) {
    FIELDS(resultPageBoardTrans, resultPageBoardAnim, getButtonObjectAnim, multiplierButtonObjectAnim,
           continueButtonObjectAnim, getButtonObjectInReviewAnim, cargoImage, cargoGuysParent, cargoGuysImage,
           cargoProgressText, progressFill, descriptionText, getButtonValueText, ticketsEarningsText,
           onboardServicesEarningsText, multiplierButtonValueText, suitcase, multiplier, multiplierButtonObject,
           distanceValueText, passengersValueText, getButtonDelay);
    OPERATIONS(ButtonMultiplier, ButtonGet);
}
