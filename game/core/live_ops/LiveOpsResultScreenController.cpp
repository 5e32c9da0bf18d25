/*
 * Runs the result page of a mission from the moment its board is shown until the player leaves. A
 * board event starts a routine that cheers a win, waits, works out and writes the rewards, and
 * then slides the buttons in. Two flags carry the state between calls: needToAddResultCoins lets a
 * single payment through, and videoAdWasUsed picks the set of buttons. ComputeRewards has to run
 * before anything is written or paid, since the labels and the payment read its totals.
 */
#include "game/core/live_ops/LiveOpsResultScreenController.h"

#include "engine/math/Random.h"
#include "engine/text/Format.h"
#include "engine/ui/UiText.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/GameManager.h"
#include "game/core/live_ops/LiveOpsManager.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/core/ui/Window_Confetti.h"
#include "game/economy/result/RateMeController.h"
#include "game/economy/wallet/PayResult.h"
#include "game/services/bridge/LocalizeString.h"
#include "game/services/bridge/SetTextParameter.h"
#include "game/services/bridge/TQPluginsBinding.h"

using namespace engine;

/// Coins that the vehicle's multiplier adds to a reward.
static int BonusOf(float multiplier, int reward) {
    // The bonus alone, without the reward: a multiplier of 0.2 on 150 coins gives 30.
    return RoundToInt(multiplier * float(reward));
}

void LiveOpsResultScreenController::OnStart() {
    BoardManager::Instance()->OnBoardShow.Subscribe(this, &LiveOpsResultScreenController::HandleBoardShow);
    BoardManager::Instance()->OnBoardHide.Subscribe(this, &LiveOpsResultScreenController::HandleBoardHide);
    HideAllImmediately<GuiRectAnim>({getButtonAnim, videoButtonAnim, videoAdRewardAnim, continueButtonAnim, boardAnim});
    showBoardAnimOnlyOnce = true;
}

void LiveOpsResultScreenController::HandleBoardShow(BoardManager::Board board) {
    if (board != BoardManager::Board::liveOps_resultPage) return;
    // A board shown again during the wait would otherwise leave two routines running, both
    // arranging the buttons.
    StopRoutine(pageRoutine);
    pageRoutine = StartRoutine(ShowPage());
}

void LiveOpsResultScreenController::HandleBoardHide(BoardManager::Board board) {
    if (board == BoardManager::Board::liveOps_resultPage) HideResultPage();
}

/// The rewards are worked out once; when the page comes back after a video, only its buttons change.
Routine LiveOpsResultScreenController::ShowPage() {
    // Read before the flag is cleared below, so a win is cheered at the first showing and not when
    // the page returns.
    const bool isWon = showBoardAnimOnlyOnce && LiveOpsManager::Instance()->win;
    if (isWon) Cheer(true);
    co_await RealSeconds(showBoardAnimOnlyOnce ? 1.5 : 0.25);
    if (isWon) Cheer(false);
    boardAnim->Show();
    // The flag falls here, after the wait: a routine stopped while waiting leaves the rewards to
    // the next one.
    if (std::exchange(showBoardAnimOnlyOnce, false)) ShowResultPage();
    ArrangeButtons();
}

/// The winning hit is seen under a shower of confetti.
void LiveOpsResultScreenController::Cheer(bool on) const {
    if (winBanner && on) {
        winBanner->Host()->SetActive(true);
        winBanner->Show();
    } else if (winBanner) {
        winBanner->Hide();
    }
    // Ending the cheer hides the banner but does not touch the confetti.
    if (confetti && on) confetti->Show(2);
}

// Two sets of panels trade places: the get and video buttons before a video, the continue button
// and the earned sum after it.
void LiveOpsResultScreenController::ArrangeButtons() {
    const auto slide = [](const Ref<GuiRectAnim>& panel, bool isIn) { isIn ? panel->Show() : panel->Hide(); };
    slide(getButtonAnim, !videoAdWasUsed);
    slide(continueButtonAnim, videoAdWasUsed);
    PlaySfx(SfxManager::ClipType::buttonSlide);
    slide(videoButtonAnim, !videoAdWasUsed);
    slide(videoAdRewardAnim, videoAdWasUsed);
}

void LiveOpsResultScreenController::HideResultPage() {
    HideAll<GuiRectAnim>({videoButtonAnim, getButtonAnim, videoAdRewardAnim, continueButtonAnim});
}

void LiveOpsResultScreenController::ShowResultPage() {
    TQPluginsBinding::wasWatchedVideoOnResultPage = false;
    PlaySfx(SfxManager::ClipType::resultPageShow);
    const float multiplier =
        GameManager::UpgradesCoinsMultiplier(LiveOpsManager::ItsLiveOpsType(LiveOpsEnumType::Slingshot2D));
    ComputeRewards(multiplier);
    const bool isWon = LiveOpsManager::Instance()->win;
    if (wonRibbon) wonRibbon->SetActive(isWon);
    if (lostRibbon) lostRibbon->SetActive(!isWon);
    WriteRewards();
    ShowNextReward(multiplier);
}

// Example for Edition08: a lost mission worth 300 leaves 100, a vehicle multiplier of 0.5 adds 50,
// so the get button pays 150 and a video multiplier of 5 makes it 750. In other editions a loss is
// not cut and the video multiplier keeps the value of its field.
void LiveOpsResultScreenController::ComputeRewards(float multiplier) {
    const LiveOpsManager* missions = LiveOpsManager::Instance();
    totalReward = missions->currentParameters.rewardValue;
    if (ProjectTypeHelper::Is({Edition08})) {
        currentVideoMultiplier = Random::Shared().Inclusive(4, 6);
        if (!missions->win) {
            // Cut before the bonus is worked out, so the bonus shrinks with the reward.
            totalReward = RoundToInt(float(totalReward) * 0.33333f);
            SetFailTitle();
        }
    }
    totalBonus = BonusOf(multiplier, totalReward);
    totalGetReward = totalReward + totalBonus;
    totalVideoReward = currentVideoMultiplier * totalGetReward;
    // Opens the one payment that Pay will let through.
    needToAddResultCoins = true;
    CoinsManager::Promise(totalGetReward);
}

void LiveOpsResultScreenController::WriteRewards() {
    videoRewardTxt->SetText(ToText(totalVideoReward, "N0"));
    videoMultiplierTxt->SetText("x" + std::to_string(currentVideoMultiplier));
    for (const auto& label : getButtonTxt)
        if (label) label->SetText(ToText(totalGetReward, "N0"));
    Utils::Localizations::SetTextParameter::SetValueTxt(earnedVideoRewardTxt, totalVideoReward, "EARNED: ", "");
}

void LiveOpsResultScreenController::ShowNextReward(float multiplier) {
    const LiveOpsManager* missions = LiveOpsManager::Instance();
    const int next = missions->currentMissionIndex + 1;
    // With three missions, index 1 gives next 2, which has a reward to show; index 2 gives 3, past
    // the end. The test also keeps the lookup below in range.
    const bool isLast = next >= missions->missionsCount();
    allMissionsDoneObject->SetActive(isLast);
    nextRewardObject->SetActive(!isLast);
    if (isLast) {
        if (auto* rateMe = RateMeController::Instance()) rateMe->TryForceRateMeOnNextAttempt();
    } else {
        const bool isRepeated = ProjectTypeHelper::Is({Edition08}) && !missions->win;  // then for the same prize
        const int reward = missions->missionsParameters[isRepeated ? missions->currentMissionIndex : next].rewardValue;
        // The bonus is added as in ComputeRewards, so the label is the full sum at the present
        // multiplier, before any video.
        nextRewardTxt->SetText(ToText(reward + BonusOf(multiplier, reward), "N0"));
    }
}

void LiveOpsResultScreenController::SetFailTitle() {
    const int count = int(failGameTitleKeys.size());
    if (!congratulationsText || count == 0) return;
    int index = 0;
    // Draws until the title differs from the last one shown; the initial -1 matches none. With a
    // single key a repeat cannot be avoided, and the count test keeps the loop from running
    // forever.
    do {
        index = Random::Shared().Range(0, count);
    } while (count > 1 && index == lastFailTitleIndex);
    lastFailTitleIndex = index;
    const std::string& key = failGameTitleKeys[index];
    congratulationsText->SetText(Utils::Localizations::LocalizeString::GetLocalize(key, key));
}

// Whichever of the two rewards comes first clears the flag and is paid; a later call does nothing.
// The coins already contain the multiplier, which is passed along beside them.
void LiveOpsResultScreenController::Pay(int coins, int multiplier, EventManager::EventType eventType,
                                        bool withCoinsAnim) {
    if (std::exchange(needToAddResultCoins, false)) PayResult(coins, multiplier, eventType, withCoinsAnim);
}

void LiveOpsResultScreenController::AddResultCoins(EventManager::EventType eventType, bool withCoinsAnim) {
    Pay(totalGetReward, 1, eventType, withCoinsAnim);
}

void LiveOpsResultScreenController::AddCoinsForVideo(EventManager::EventType eventType, bool withCoinsAnim) {
    Pay(totalVideoReward, currentVideoMultiplier, eventType, withCoinsAnim);
}

void LiveOpsResultScreenController::ButtonVideoAd() {
    PlaySfx(SfxManager::ClipType::buttonDown);
    // Set before the video starts, because AddVideoReward arranges the buttons by it;
    // VideoAdCancelOrFail takes it back.
    videoAdWasUsed = true;
    TQPluginsBinding::ShowVideo(TQPluginsBinding::BonusType::live_ops_result,
                                Handler<>(this, &LiveOpsResultScreenController::AddVideoReward),
                                Handler<>(this, &LiveOpsResultScreenController::VideoAdCancelOrFail));
}

void LiveOpsResultScreenController::AddVideoReward() {
    videoButtonAnim->Hide();
    // With another board in front the buttons are left to ShowPage, which arranges them when the
    // page returns. The coins below are paid in both cases.
    if (BoardManager::Instance()->CurrentBoardIs(BoardManager::Board::liveOps_resultPage)) ArrangeButtons();
    AddCoinsForVideo(EventManager::EventType::LIVE_OPS_RESULT_MULTIPLIER, true);
}

// Nothing has been paid at this point, so the plain reward can still be collected or another video
// tried.
void LiveOpsResultScreenController::VideoAdCancelOrFail() {
    if (BoardManager::Instance()->CurrentBoardIs(BoardManager::Board::liveOps_resultPage)) videoButtonAnim->Show();
    videoAdWasUsed = false;
}

void LiveOpsResultScreenController::ButtonGet() {
    PlaySfx(SfxManager::ClipType::buttonDown);
    AddResultCoins(EventManager::EventType::LIVE_OPS_RESULT_GET, false);
    GameManager::Instance()->PrepareRateMeOrInterstitial();
    Leave();
}

// Pays nothing itself: the button slides in once a video is used, and AddVideoReward makes that
// payment.
void LiveOpsResultScreenController::ButtonContinue() {
    PlaySfx(SfxManager::ClipType::buttonDown);
    TQPluginsBinding::showInterstitialAd = false;
    Leave();
}

void LiveOpsResultScreenController::Leave() {
    LiveOpsManager* missions = LiveOpsManager::Instance();
    // Winning the last mission of a variant closes the mode; otherwise the level restarts, after a
    // loss as after a win.
    missions->allMissionsDone ? missions->DisableLiveOps() : GameManager::Instance()->RestartLevel();
}

DESCRIBE(LiveOpsResultScreenController, Component) {
    FIELDS(failGameTitleKeys, getButtonAnim, videoButtonAnim, videoAdRewardAnim, continueButtonAnim, boardAnim,
           congratulationsText, getButtonTxt, videoRewardTxt, videoMultiplierTxt, nextRewardTxt, earnedVideoRewardTxt,
           nextRewardObject, allMissionsDoneObject, winBanner, confetti, wonRibbon, lostRibbon, currentVideoMultiplier);
    OPERATIONS(ButtonVideoAd, ButtonGet, ButtonContinue);
}
