/*
 * Fills the result page with the outcome of the race before it is revealed. ShowResultPage copies
 * the race state into fields, writes texts and pictures from them, stores the new progress,
 * settles the coins and last starts BoardAnimation. The order matters: the middle steps read those
 * fields, and the routines started at the end raise the level and multiply the final coin total.
 */
#include "game/racing/match/MatchRaceResultScreen.h"

#include "engine/text/Format.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/economy/result/MultiplierIndicator.h"
#include "game/economy/wallet/CoinsManager.h"
#include "game/racing/match/CarTypeController.h"
#include "game/services/bridge/SetTextParameter.h"

using namespace engine;

void MatchRaceResultScreen::OnCreate() {
    SceneSingleton::OnCreate();
    // Set before hiding, so that the hide below already switches the panels' objects off.
    for (const auto& panel : panelAnims) panel->disableObjectOnHide = true;
    HideAllImmediately(panelAnims);
}

void MatchRaceResultScreen::OnStart() {
    if (auto* boards = BoardManager::Instance()) {
        boards->OnBoardShow.Subscribe(this, &MatchRaceResultScreen::HandleBoardShow);
        boards->OnBoardHide.Subscribe(this, &MatchRaceResultScreen::HandleBoardHide);
    }
    HideAllImmediately<GuiRectAnim>(
        {getButtonAnim, continueButtonAnim, videoAdRewardAnim, unlockImageAnim, rewardAnim, totalRewardAnim});
}

void MatchRaceResultScreen::ShowResultPage() {
    auto* race = CarTypeController::Instance();
    TakeOutcome();
    UpdateNextLevelButtonSprite();
    ShowProgress(currentLevelProgress);
    SetAllActive(victoryObjects, itsVictory);
    SetAllActive(gameOverObject, !itsVictory);
    // Stored at once; the page still shows how it grows.
    if (itsVictory && canUnlockAnyCar) race->SetCurrentProgress_0_1(currentLevelProgress + addLevelProgress);
    MultiplyCoins(race->CurrentPerfects);
    StopRoutine("BoardAnimation");
    StartRoutine(BoardAnimation(), "BoardAnimation");
}

// Takes a snapshot while the race still reports the finished level; BoardAnimation raises it a
// frame later. With 0.85 done and 0.2 to add, the sum of 1.05 makes wasUnlockedCar true, even
// after a defeat, so its users have to check itsVictory too.
void MatchRaceResultScreen::TakeOutcome() {
    auto* race = CarTypeController::Instance();
    needToAddResultCoins = true;
    itsVictory = race->ItsVictory;
    canUnlockAnyCar = race->CanUnlockAnyCar();
    currentLevel = race->CurrentLevel();
    currentLevelProgress = race->CurrentProgress_0_1();
    addLevelProgress = CarTypeController::AddLevelProgress_0_1(currentLevel);
    wasUnlockedCar = currentLevelProgress + addLevelProgress >= 1;
}

void MatchRaceResultScreen::UpdateNextLevelButtonSprite() {
    Sprite* next = CarTypeController::Instance()->GetNextCarSprite();
    for (UiImage* image : {unlockImageButton.Get(), unlockImageButtonBackground.Get(), unlockImageButtonOutline.Get()})
        if (image) image->sprite = next;
}

void MatchRaceResultScreen::ShowProgress(float share) {
    unlockImageText->SetText(ToText(share, "P0"));
    unlockImageButton->fill = share;
}

static void WriteAll(const MatchRaceResultScreen::Texts& texts, int coins) {
    for (const auto& text : texts) text->SetText(ToText(coins, "N0"));
}

// Changes coinsTotal in place, so it may run only once for a race. With 600 coins and 3 perfect
// swaps the reward texts say 600, the total becomes 1800 and the video at first offers 3 * 1800 =
// 5400. Without perfect swaps the total stays as it is and the video offers double.
void MatchRaceResultScreen::MultiplyCoins(int perfects) {
    WriteAll(rewardTxts, coinsTotal);
    const int rewardMultiplier = std::max(1, perfects);
    coinsTotal *= rewardMultiplier;
    CoinsManager::Promise(coinsTotal);
    rewardMultiplierTxt->SetText(Format("X{0}", rewardMultiplier));
    const int last = int(rewardMultiplierObjects.size());
    // A multiplier beyond the list lights the last object: of five objects, x7 shows the fifth.
    for (int i = 0; i < last; ++i) rewardMultiplierObjects[i]->SetActive(i + 1 == std::min(rewardMultiplier, last));
    SetCoinsVideoMultiplier(std::max(2, perfects));
    WriteAll(getButtonTxts, coinsTotal);
}

void MatchRaceResultScreen::SetCoinsVideoMultiplier(int multiplier) {
    // The needle routine calls this every frame, so an unchanged multiplier returns before the
    // texts are written. A change of coinsTotal alone is not noticed, which is why the total has
    // to be final before the first call.
    if (std::exchange(coinsCurrentVideoMultiplier, multiplier) == multiplier) return;
    coinsTotalVideoReward = multiplier * coinsTotal;
    const std::string reward = ToText(coinsTotalVideoReward, "N0");
    coinsVideoRewardTxt->SetText(reward);
    coinsVideoMultiplierTxt->SetText(Format("X{0}", multiplier));
    Utils::Localizations::SetTextParameter::SetValueTxt(coinsEarnedVideoRewardTxt, reward, "EARNED: ", "");
}

DESCRIBE(MatchRaceResultScreen, Component) {
    FIELDS(COLLECT_BUTTON_DELAY_DEFAULT, multiplierIndicator, panelAnims, victoryObjects, gameOverObject,
           unlockImageButtonSpeed, unlockImageButton, unlockImageButtonBackground, unlockImageButtonOutline,
           unlockImageText, unlockImageAnim, unlockImageDoneAnims, videoButtonAnim, videoAdRewardAnim,
           rewardMultiplierObjects, rewardMultiplierTxt, rewardTxts, rewardAnim, totalRewardAnim, getButtonTxts,
           getButtonAnim, continueButtonAnim, coinsVideoButtonAnim, coinsVideoAdRewardAnim, coinsVideoRewardTxt,
           coinsVideoMultiplierTxt, coinsEarnedVideoRewardTxt);
    OPERATIONS(ButtonGet, ButtonContinue, ButtonVideoAd, CoinsButtonVideoAd);
}
