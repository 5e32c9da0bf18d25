/*
 * Works out the coins for the time away, shows them and pays them once, either plain or multiplied
 * after a video. ShowBoard computes the amounts; ButtonGet pays them directly, while ButtonWatchAd
 * settles the multiplier and leads through the video to AddVideoReward. Both payments empty the
 * total, stamp a new start time and close the board after a delay. The board can lie over a run,
 * so ShowBoard stops game time and HideBoard starts it again.
 */
#include "game/core/flow/OfflineEarningsManager.h"

#include "engine/core/Clock.h"
#include "engine/storage/SettingsStore.h"
#include "engine/text/Format.h"
#include "engine/ui/UiText.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/GameManager.h"
#include "game/core/live_ops/LiveOpsManager.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/delivery/wallet/TrainCoinsManager.h"
#include "game/economy/result/MultiplierIndicator.h"
#include "game/economy/result/ResultScreenManager.h"
#include "game/economy/wallet/CoinsManager.h"
#include "game/services/bridge/LocalizeString.h"
#include "game/services/bridge/SetTextParameter.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "game/services/bridge/TimeUtils.h"

using namespace engine;
using Board = BoardManager::Board;

float OfflineEarningsManager::CoinsMultiplier() {
    // The lower bound keeps the cap in ComputeEarnings above zero: 0.001 * 2000 still allows 2
    // coins.
    return std::max(GameManager::VehicleCoinsMultiplier(), 0.001f);
}

void OfflineEarningsManager::ShowBoard() {
    // Back from a video: computing again would count the seconds spent watching and change the
    // amount already offered. The flag is used up here, so the next showing computes anew.
    if (std::exchange(showAfterVideoWatched, false)) return;
    if (GameManager::inGameplay) Clock::SetTimeScale(0);
    if (auto* results = ResultScreenManager::Instance()) results->UpdateGetButtonBg();
    ComputeEarnings();
    const std::string collected = useMissOut ? Utils::Localizations::LocalizeString::GetLocalize(missOutKey, "Miss Out")
                                             : ToText(offlineEarningsTotalCoinsValue, "N0");
    for (UiText* label : rewardTxts)
        if (label) label->SetText(collected);
    WriteVideoReward();
    if (multiplierIndicator) multiplierIndicator->StartCounter(offlineEarningsTotalCoinsValue);
    PlaySfx(SfxManager::ClipType::buttonSlide);
}

void OfflineEarningsManager::ComputeEarnings() {
    static constexpr float MostCoins = 2000;  // with a multiplier of 1
    const int away = Utils::TimeUtils::GetNowSeconds() - OfflineEarningsTimeStart();
    const float multiplier = CoinsMultiplier();
    // With 0.27777776 coins a second and a multiplier of 1, 3600 seconds give 1000 coins, the
    // bonus adds 1000 and the total is 2000. The cap of 2000 is reached after 7200 seconds, for a
    // total of 4000. A clock set back makes the time negative, which the clamp turns into 0.
    offlineEarningCoinsValue =
        Clamp(RoundToInt(coinsForEachSecond * float(away)), 0, RoundToInt(multiplier * MostCoins));
    offlineEarningBonusCoinsValue = RoundToInt(multiplier * float(offlineEarningCoinsValue));
    offlineEarningsTotalCoinsValue = offlineEarningCoinsValue + offlineEarningBonusCoinsValue;
}

void OfflineEarningsManager::WriteVideoReward() {
    // A total of 2000 with the default multiplier 4 reads as 8000 and "X4".
    if (videoRewardTxt) videoRewardTxt->SetText(ToText(currentMultiplier * offlineEarningsTotalCoinsValue, "N0"));
    if (multiplierTxt) multiplierTxt->SetText("X" + std::to_string(currentMultiplier));
}

void OfflineEarningsManager::HideBoard() {
    // These boards are no place to return to: the first would reopen the offer itself. The play
    // menu takes their place.
    if (boardToBack == Board::offlineEarnings || boardToBack == Board::waitForPM || boardToBack == Board::rateMe)
        boardToBack = BoardManager::PlayMenu();
    if (earnedVideoRewardAnim) earnedVideoRewardAnim->Hide();
    BoardManager* boards = BoardManager::Instance();
    // Another board may have taken over during the delay of HideAfter; it is then left alone.
    if (boards->CurrentBoardIs(Board::offlineEarnings)) boards->ShowBoard(boardToBack);
    if (GameManager::inGameplay) Clock::SetTimeScale(LiveOpsManager::liveOpsTimeScale());
}

void OfflineEarningsManager::HideAfter(float seconds) {
    BoardManager::Instance()->HideControlls();
    StartRoutine(HideLater(seconds));
}

Routine OfflineEarningsManager::HideLater(float seconds) {
    // Real seconds, because over a run the time scale is 0 and a wait in game time would not end.
    co_await RealSeconds(seconds);
    HideBoard();
}

void OfflineEarningsManager::ButtonGet() {
    PlaySfx(SfxManager::ClipType::buttonDown);
    if (useMissOut) return HideBoard();
    // The total is taken out and set to 0 in one step, so a second press before the board hides
    // pays 0 coins.
    AddCoins(std::exchange(offlineEarningsTotalCoinsValue, 0), 1, EventManager::EventType::OFFLINE_EARNINGS_GET);
    StampNow();
    HideAfter(0.1f);
}

void OfflineEarningsManager::ButtonWatchAd() {
    PlaySfx(SfxManager::ClipType::buttonDown);
    if (!multiplierIndicator || multiplierIndicator->multiplierTypeID <= 0) return ButtonVideoAdAction();
    multiplierIndicator->StopCounter(true);
    // Read after the counter has stopped, so the multiplier shown is the one that will be paid.
    currentMultiplier = multiplierIndicator->GetCurrentMultiplier();
    WriteVideoReward();
    // In real time: over a run the game stands still, and the needle blocks all other input.
    const Handler<> showVideo(this, &OfflineEarningsManager::ButtonVideoAdAction);
    GameManager::Instance()->InvokeAfter(showVideo, 1.25f);
}

void OfflineEarningsManager::ButtonVideoAdAction() {
    // Set before the video is asked for, since Leave and ShowBoard read it as soon as the
    // application pauses or the board changes.
    showAfterVideoWatched = true;
    TQPluginsBinding::ShowVideo(TQPluginsBinding::BonusType::offline_earnings,
                                Handler<>(this, &OfflineEarningsManager::AddVideoReward),
                                Handler<>(this, &OfflineEarningsManager::VideoAdCancelOrFail));
}

void OfflineEarningsManager::AddVideoReward() {
    showAfterVideoWatched = false;  // with a ticket the board never went away
    if (multiplierIndicator) {
        multiplierIndicator->StopCounter(true);
        multiplierIndicator->DisableInputBlockers();
    }
    // Has to come before the payment below, which sets the total to 0. With 2000 coins and a
    // multiplier of 4 the text names 8000, the same sum AddCoins pays.
    Utils::Localizations::SetTextParameter::SetValueTxt(
        earnedVideoRewardTxt, offlineEarningsTotalCoinsValue * currentMultiplier, "EARNED: ", "");
    if (earnedVideoRewardAnim) earnedVideoRewardAnim->Show();
    AddCoins(std::exchange(offlineEarningsTotalCoinsValue, 0), currentMultiplier,
             EventManager::EventType::OFFLINE_EARNINGS_MULTIPLIER);
    StampNow();
    HideAfter(2);
}

void OfflineEarningsManager::VideoAdCancelOrFail() {
    if (multiplierIndicator) multiplierIndicator->StartCounter(true);
    // Left set, it would make the next showing skip its computation and offer old amounts.
    showAfterVideoWatched = false;
}

void OfflineEarningsManager::AddCoins(int coins, int multiplier, EventManager::EventType eventType) {
    // The wallet and the event both get the multiplied sum; the multiplier is logged beside it.
    // ButtonGet passes 1.
    const int paid = coins * multiplier;
    if (ProjectTypeHelper::Is(ProjectTypeHelper::DeliveryGroup))
        TrainCoinsManager::Instance()->AddCoins(paid, true);
    else
        CoinsManager::Instance()->AddCoins(paid, true, true);
    EventManager::LogGetCoinsEvent(eventType, paid, multiplier);
}

DESCRIBE(OfflineEarningsManager, Component) {
    FIELDS(multiplierIndicator, videoRewardTxt, multiplierTxt, earnedVideoRewardTxt, rewardTxts, earnedVideoRewardAnim,
           currentMultiplier, useMissOut, boardsToCheckingVideo, ignoreOnBoards, coinsForEachSecond);
    OPERATIONS(ButtonGet, ButtonWatchAd, ButtonVideoAdAction);
}
