/*
 * Runs the result page of the bonus level: it works out the reward, shows it and pays it once,
 * either plain or multiplied for a video. Showing the result board starts ShowPage, which counts
 * and totals on its first pass. From there the get button pays and leaves, while the video button
 * leads through the video to AddVideoReward, after which the continue button leaves. Two flags
 * carry the state between these steps: needToAddResultCoins guards the payment, and videoAdWasUsed
 * decides which buttons are visible.
 */
#include "game/economy/scoring/BonusLevelResultPage.h"

#include "engine/math/Random.h"
#include "engine/text/Format.h"
#include "game/characters/doctor/MiniGameBase.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/OptionalParts.h"
#include "game/economy/result/MultiplierIndicator.h"
#include "game/economy/result/RateMeController.h"
#include "game/economy/scoring/BonusLevelCoin.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/economy/wallet/PayResult.h"
#include "game/level/goals/BonusCaterpillar.h"
#include "game/services/bridge/SetTextParameter.h"
#include "game/services/bridge/TQPluginsBinding.h"

using namespace engine;
using Board = BoardManager::Board;

void BonusLevelResultPage::OnStart() {
    if (auto* boards = BoardManager::Instance()) {
        boards->OnBoardShow.Subscribe(this, &BonusLevelResultPage::HandleBoardShow);
        boards->OnBoardHide.Subscribe(this, &BonusLevelResultPage::HandleBoardHide);
    }
    for (GuiRectAnim* panel : {multiplierContentAnim.Get(), getButtonAnim.Get(), videoButtonAnim.Get(),
                               videoAdRewardAnim.Get(), continueButtonAnim.Get(), boardAnim.Get()})
        if (panel) panel->HideImmediately();
    showBoardAnimOnlyOnce = true;
}

void BonusLevelResultPage::HandleBoardShow(Board board) {
    if (board != Board::liveOps_resultPage) return;
    // Stops a run still waiting from an earlier showing, so that two never arrange the page at
    // once.
    StopRoutine(pageRoutine);
    pageRoutine = StartRoutine(ShowPage(), "ShowPage");
}

void BonusLevelResultPage::HandleBoardHide(Board board) {
    if (board == Board::liveOps_resultPage) HideResultPage();
}

void BonusLevelResultPage::HideResultPage() {
    for (GuiRectAnim* panel : {multiplierContentAnim.Get(), videoButtonAnim.Get(), getButtonAnim.Get(),
                               videoAdRewardAnim.Get(), continueButtonAnim.Get()})
        Slide(panel, false);
}

/// The rewards are worked out once; when the page comes back after a video, only its buttons change.
Routine BonusLevelResultPage::ShowPage() {
    co_await RealSeconds(showBoardAnimOnlyOnce ? 1.5 : 0.25);
    Slide(boardAnim, true);
    // Clearing the flag here keeps a second showing from counting again, which would draw a new
    // mini-game share and arm the payment once more.
    if (std::exchange(showBoardAnimOnlyOnce, false)) ShowResultPage();
    ArrangeButtons();
}

void BonusLevelResultPage::ArrangeButtons() {
    // The get and video buttons form one set, the continue button and the earned reward the other;
    // videoAdWasUsed picks the set that slides in.
    Slide(getButtonAnim, !videoAdWasUsed);
    Slide(continueButtonAnim, videoAdWasUsed);
    PlaySfx(SfxManager::ClipType::buttonSlide);
    Slide(videoButtonAnim, !videoAdWasUsed);
    Slide(videoAdRewardAnim, videoAdWasUsed);
    Slide(multiplierContentAnim, true);
}

void BonusLevelResultPage::ShowResultPage() {
    PlaySfx(SfxManager::ClipType::resultPageShow);
    ProjectTypeHelper::Is({Edition25}) ? CountMiniGame() : CountCoins();
    // The count must have run before this, as it sets the reward, the multiplier and the bonus.
    // For example, a reward of 600, a multiplier of 2 and a bonus of 300 give 1200, then 1500 to
    // get, and 4500 with a video multiplier of 3. The bonus itself is not multiplied by
    // totalMultiplier.
    totalReward *= totalMultiplier;
    totalGetReward = totalReward + totalBonus;
    totalVideoReward = currentVideoMultiplier * totalGetReward;
    needToAddResultCoins = true;
    CoinsManager::Promise(totalGetReward);
    WriteRewards();
    if (auto* rateMe = forceRateMe ? RateMeController::Instance() : nullptr) rateMe->TryForceRateMeOnNextAttempt();
    if (auto* levels = LevelSelectController::Instance()) levels->SetNextVariantIndex();
    if (multiplierIndicator) multiplierIndicator->StartCounter(totalGetReward);
}

void BonusLevelResultPage::CountCoins() {
    const auto* upgrades = CarParameterManager::Instance();
    // The coins clear this total when they are destroyed, so the count has to happen while they
    // still exist.
    totalReward = BonusLevelCoin::totalCoinsReward;
    // At least 1, as a multiplier of 0 would wipe out the reward.
    totalMultiplier = std::max<int>(BonusCaterpillarController::multiplier, 1);
    // Taken from the reward before it is multiplied: 600 coins at 0.5 give 300. Without the
    // upgrade manager there is no bonus.
    totalBonus = upgrades ? RoundToInt(upgrades->GetCurrentCoinMultiplier() * float(totalReward)) : 0;
}

void BonusLevelResultPage::CountMiniGame() {
    const float collected = std::max<float>(MiniGameBase::collectedReward, 100);
    const float bonusShare = Random::Shared().Range(0.5f, 0.75f);
    totalMultiplier = 1;
    // Both parts are cut down to whole coins, so their sum can fall one short: 101 at a share of
    // 0.5 gives 50 and 50.
    totalReward = TruncateToInt((1 - bonusShare) * collected);
    totalBonus = TruncateToInt(bonusShare * collected);
    const bool isHealed = MiniGameBase::MiniGameProgress >= 1;
    if (isHealed) SetAllActive({winParticle}, true);
    SetAllActive({winTitle}, isHealed);
    SetAllActive({failTitle}, !isHealed);
}

void BonusLevelResultPage::WriteRewards() {
    WriteVideoReward(ProjectTypeHelper::Is({Edition15, Edition32}));
    for (UiText* text : getButtonTxt) Write(text, ToText(totalGetReward, "N0"));
    Write(collectedCoinsTxt, ToText(int(BonusLevelCoin::coinsMultiplier), "N0"));
    Write(collectedRewardTxt, ToText(totalReward, "N0"));
    Write(collectedBonusTxt, ToText(totalBonus, "N0"));
}

void BonusLevelResultPage::WriteVideoReward(bool isPlain) {
    Write(videoRewardTxt, ToText(totalVideoReward, "N0"));
    Write(videoMultiplierTxt, "x" + std::to_string(currentVideoMultiplier));
    if (isPlain)
        Write(earnedVideoRewardTxt, ToText(totalVideoReward, "N0"));
    else if (earnedVideoRewardTxt)
        Utils::Localizations::SetTextParameter::SetValueTxt(earnedVideoRewardTxt, totalVideoReward, "EARNED: ", "");
}

void BonusLevelResultPage::ButtonGet() {
    PlaySfx(SfxManager::ClipType::buttonDown);
    AddResultCoins(EventManager::EventType::LIVE_OPS_RESULT_GET, false);
    GameManager::Instance()->PrepareRateMeOrInterstitial();
    GameManager::Instance()->ButtonExitLiveOps(true);
}

void BonusLevelResultPage::ButtonVideoAd() {
    static constexpr EditionSet WithEarnedPrefix{
        Edition00, Edition01, Edition02, Edition03, Edition04, Edition05, Edition06, Edition07, Edition08, Edition09,
        Edition10, Edition12, Edition13, Edition14, Edition16, Edition18, Edition19, Edition22, Edition26, Edition30};
    PlaySfx(SfxManager::ClipType::buttonDown);
    // Without an indicator, or with a type of 0 or less, the video starts at once with the
    // multiplier and reward already worked out.
    if (!multiplierIndicator || multiplierIndicator->MultiplierTypeID() <= 0) return ButtonVideoAdAction();
    // The indicator has to stop before it is read, so that the multiplier paid is the one it
    // stopped at. Stopping at 5 with a reward of 1200 and a bonus of 300 gives 7500.
    multiplierIndicator->StopCounter(true);
    currentVideoMultiplier = multiplierIndicator->GetCurrentMultiplier();
    totalVideoReward = currentVideoMultiplier * (totalReward + totalBonus);
    WriteVideoReward(!ProjectTypeHelper::Is(WithEarnedPrefix));
    CancelCalls(&BonusLevelResultPage::ButtonVideoAdAction);  // a second press asks for no second video
    CallAfter(1.25, &BonusLevelResultPage::ButtonVideoAdAction);
}

void BonusLevelResultPage::ButtonVideoAdAction() {
    // Set before the video, because the board may be hidden and shown again around it, and
    // ShowPage then arranges the buttons by this flag.
    videoAdWasUsed = true;
    TQPluginsBinding::ShowVideo(TQPluginsBinding::BonusType::live_ops_result,
                                Handler<>(this, &BonusLevelResultPage::AddVideoReward),
                                Handler<>(this, &BonusLevelResultPage::VideoAdCancelOrFail));
}

void BonusLevelResultPage::AddVideoReward() {
    if (multiplierIndicator) {
        // ButtonVideoAd does not stop the indicator when its type is 0 or less, so it is stopped
        // here as well.
        multiplierIndicator->StopCounter(true);
        multiplierIndicator->DisableInputBlockers();
    }
    const auto* boards = BoardManager::Instance();
    if (boards && boards->CurrentBoardIs(Board::liveOps_resultPage)) ArrangeButtons();  // a ticket never hid the page
    Slide(multiplierContentAnim, true);
    Slide(videoButtonAnim, false);
    AddCoinsForVideo(EventManager::EventType::LIVE_OPS_RESULT_MULTIPLIER, true);
}

void BonusLevelResultPage::VideoAdCancelOrFail() {
    const auto* boards = BoardManager::Instance();
    if (boards && boards->CurrentBoardIs(Board::liveOps_resultPage)) {
        Slide(videoButtonAnim, true);
        Slide(multiplierContentAnim, true);
    }
    // The payment flag is left alone, so after a failed video the player can still take the plain
    // reward or try again.
    videoAdWasUsed = false;
    if (multiplierIndicator) multiplierIndicator->StartCounter(true);
}

void BonusLevelResultPage::ButtonContinue() {
    PlaySfx(SfxManager::ClipType::buttonDown);
    // Nothing is paid on this way out, as AddVideoReward has already done that.
    TQPluginsBinding::showInterstitialAd = false;
    GameManager::Instance()->ButtonExitLiveOps(true);
}

void BonusLevelResultPage::AddResultCoins(EventManager::EventType eventType, bool withCoinsAnim) {
    Pay(totalGetReward, 1, eventType, withCoinsAnim);
}

void BonusLevelResultPage::AddCoinsForVideo(EventManager::EventType eventType, bool withCoinsAnim) {
    Pay(totalVideoReward, currentVideoMultiplier, eventType, withCoinsAnim);
}

void BonusLevelResultPage::Pay(int coins, int multiplier, EventManager::EventType eventType, bool withCoinsAnim) {
    // The flag is cleared before paying, so whichever of the two rewards comes first is the only
    // one paid; a further call does nothing until ShowResultPage sets the flag again.
    if (std::exchange(needToAddResultCoins, false)) PayResult(coins, multiplier, eventType, withCoinsAnim);
}

DESCRIBE(BonusLevelResultPage, Component) {
    FIELDS(multiplierIndicator, multiplierContentAnim, getButtonAnim, videoButtonAnim, videoAdRewardAnim,
           continueButtonAnim, boardAnim, winParticle, winTitle, failTitle, getButtonTxt, videoRewardTxt,
           videoMultiplierTxt, earnedVideoRewardTxt, collectedCoinsTxt, collectedRewardTxt, collectedBonusTxt,
           forceRateMe, currentVideoMultiplier);
    OPERATIONS(ButtonGet, ButtonVideoAd, ButtonContinue);
}
