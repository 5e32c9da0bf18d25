/*
 * Gathers the coins, gems and distance of a run and, when the result board first opens, turns them
 * into a fixed payout and fills the page. The Add methods feed the sums while the run lasts. The
 * board's show event then leads to ShowResultPage, which ends the streak, asks whether the run was
 * won and raises needToAddResultCoins, the flag that closes coins and distance to further feeding.
 * After that it computes the reward and hands the total to the wallet and the multiplier counter.
 * Progress and the end of the level are worked out on demand.
 */
#include "game/economy/result/ResultScreenManager.h"

#include "engine/core/Clock.h"
#include "engine/device/Device.h"
#include "engine/storage/SettingsStore.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/core/ui/ExtremeModeController.h"
#include "game/core/ui/GuiImageAnim.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/core/ui/Window_Confetti.h"
#include "game/economy/result/MissionEditions.h"
#include "game/economy/result/MultiplierIndicator.h"
#include "game/economy/result/RateMeController.h"
#include "game/economy/result/ResultPageParticleController.h"
#include "game/economy/scoring/PointsManager.h"
#include "game/economy/wallet/CoinsManager.h"
#include "game/level/goals/FinishTarget.h"
#include "game/level/goals/SceneTarget.h"
#include "game/level/variants/LevelVariantBar.h"
#include "game/level/variants/LevelVariants.h"
#include "game/racing/pit_stop/PitStopBoard.h"
#include "game/racing/track_race/GameplayAnimController.h"
#include "game/racing/track_race/PlaceListIndicator.h"
#include "game/services/achievements/MobileGameServicesManager.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "game/vehicles/triggers/FinishTrigger.h"

using namespace engine;
using Board = BoardManager::Board;

// Connects the page to the board events and hides the panels that must not be seen at first;
// unassigned ones are skipped. The hosts of the hero panels are switched off as well, so these
// stay inactive until something activates them.
void ResultScreenManager::OnStart() {
    if (auto* boards = BoardManager::Instance()) {
        boards->OnBoardShow.Subscribe(this, &ResultScreenManager::HandleBoardShow);
        boards->OnBoardHide.Subscribe(this, &ResultScreenManager::HandleBoardHide);
    }
    for (GuiRectAnim* panel : {buttons.getButtonAnim.Get(), buttons.continueButtonAnim.Get(),
                               video.videoAdRewardAnim.Get(), outcome.downGradientAnim.Get()})
        if (panel) panel->HideImmediately();
    for (GuiRectAnim* panel : outcome.heroAnims) {
        if (!panel) continue;
        panel->HideImmediately();
        panel->Host()->SetActive(false);
    }
}

void ResultScreenManager::HandleBoardShow(Board board) {
    if (board != Board::resultPage) return;
    // The flag is cleared in the same step that reads it, so the payout is set up a single time
    // per instance. When the board comes back, for example after a video, only the buttons are
    // laid out again.
    if (std::exchange(isFirstShow, false))
        ShowResultPage();
    else
        ArrangeButtons();
}

void ResultScreenManager::HandleBoardHide(Board board) {
    if (board != Board::resultPage) return;
    // Set on every hide of this board, whatever caused it.
    videoWasHidePopup = true;
    HideResultPage();
}

void ResultScreenManager::HideResultPage() {
    // The reveal sequence has to stop before the panels hide, or a later step of it could bring
    // one back.
    StopRoutine(sequence);
    for (GuiRectAnim* panel :
         {video.multiplierContentAnim.Get(), video.videoButtonAnim.Get(), buttons.getButtonAnim.Get(),
          nextLevel.nextLevelButtonAnim.Get(), nextLevel.nextLevelButton2Anim.Get(), buttons.continueButtonAnim.Get()})
        if (panel) panel->Hide();
    if (auto* sounds = SfxManager::Instance()) sounds->StopTossingCoinsAudio();
}

// Feeding the page during the run

void ResultScreenManager::AddTotalReward(int val) {
    // Passing true here matters: the other overload sends false back to this one, and the two
    // would call each other forever.
    AddTotalReward(std::abs(val), true);
}

void ResultScreenManager::AddTotalReward(int val, bool canUseNegativePoints) {
    if (!canUseNegativePoints) return AddTotalReward(val);
    if (needToAddResultCoins) return;  // the page is up and pays what it shows: the vehicle may still land somewhere
    totalReward += val;
    // The floor applies to deductions only: with 30 coins collected, -50 leaves 0 rather than -20.
    if (val < 0 && totalReward < 0) totalReward = 0;
}

void ResultScreenManager::AddTotalGemsReward(int val) {
    // Without a gem row the gems are dropped, so the page never holds a sum that it has no place
    // to show.
    if (sums.rewardGemsAnim) totalGemsReward += std::abs(val);
}

void ResultScreenManager::AddDistanceToTotalReward() {
    const int first = firstTotalRewardFloor, second = secondTotalRewardFloor, d = totalDistance;
    // Closed form of three rates: 3 coins a metre up to the first floor, 2 up to the second, then
    // 1. With both floors at 100, 150 m give 100 + 300 = 400 (300 + 50 * 2), and 250 m give 200 +
    // 100 + 250 = 550 (300 + 200 + 50). The pieces meet at the floors, so no metre costs coins.
    AddTotalReward(d < first ? 3 * d : d - first < second ? first + 2 * d : 2 * first + second + d);
}

float ResultScreenManager::Progress01(float vehiclePos) {
    // In this mode the position is ignored and progress counts variants, the current one included:
    // index 1 of 4 gives 2 / 4 = 0.5. An empty list gives 0 instead of a division by zero.
    if (nextLevel.useNextLevelProgressAnim) {
        auto* variants = LevelVariants::Instance();
        if (!variants || variants->VariantCount() == 0) return 0;
        return Clamp01(float(variants->CurrentVariant() + 1) / float(variants->VariantCount()));
    }
    // The check also covers the -1 of a level without an end, which would turn the share negative.
    return endPos() > 0 ? Clamp01(vehiclePos / endPos()) : 0;
}

float ResultScreenManager::endPos() {
    // A found value is kept, and so is -1 for "no end", because both lie above the -1000 mark. The
    // scene is therefore not searched again, and a goal that moves or appears later makes no
    // difference.
    if (_endPos >= -1000) return _endPos;
    const SceneTarget* target = FindFirst<SceneTarget>();
    if (!target) target = SceneTarget::Ins;
    // The order is the priority: a race measures along its animation even if the scene has a goal,
    // and trigger lines are the last resort. For a finished run of Edition30 the distance covered
    // is itself the end, so the answer depends on when it is first asked for.
    if (const auto* race = GameplayAnimController::Instance())
        _endPos = race->AnimDistance();
    else if (ProjectTypeHelper::Is({Edition30}) && finishedLevel)
        _endPos = float(totalDistance);
    else if (target)
        _endPos = target->EndPos().z;
    else if (const auto* finish = FindFirst<FinishTarget>())
        _endPos = finish->Position().z;
    else if (const auto* line = FindFirst<FinishTrigger>())
        _endPos = (line->overrideEndPosition ? line->overrideEndPosition->Position() : line->Position()).z;
    else
        _endPos = -1;
    return _endPos;
}

static const char* BestScoreKey() {
    // Reading and writing share this choice, so the two modes can't overwrite each other's record.
    // Changing a key would orphan the scores already stored under it.
    return ExtremeModeController::IsExtreme() ? "bestScoreE" : "bestScore";
}

int ResultScreenManager::BestScore() {
    return SettingsStore::GetInt(BestScoreKey());
}

void ResultScreenManager::SetBestScore(int metres) {
    SettingsStore::SetInt(BestScoreKey(), metres);
}

// The page opens

void ResultScreenManager::ShowResultPage() {
    if (auto* points = PointsManager::Instance()) points->EndStreak();  // pays into the sums that are fixed here
    if (auto* pitStop = PitStopBoard::Instance()) pitStop->HidePopup();
    TQPluginsBinding::wasWatchedVideoOnResultPage = false;
    const auto* bridge = TQPluginsBinding::IsInstanceExists() ? TQPluginsBinding::Instance() : nullptr;
    itsFreeRewardVideo = bridge && bridge->ItsFreeRV();
    if (auto* wallet = CoinsManager::Instance()) wallet->HideAirCoins();
    WinGems();
    if (!ProjectTypeHelper::Is(MissionEditions) || !finishedLevel) Clock::SetTimeScale(1);
    PlaySfx(SfxManager::ClipType::resultPageShow);
    UpdateNextLevelButton();
    if (nextLevel.useNextLevelProgressAnim || nextLevel.useSimpleProgressImage) ShowNextImage(0);
    // The outcome is settled here; the texts, objects, confetti and unlocking below all depend on
    // it.
    finishedLevel = IsRunFinished();
    // Its distance is a share of the way, and the goal has some depth.
    if (finishedLevel && ProjectTypeHelper::Is({Edition25})) totalDistance = 100;
    if (finishedLevel) ShowConfetti(6);
    ShowOutcome();
    // From here on AddTotalReward and SetTotalDistance ignore new values. The distance of 100
    // above is assigned before this and stays.
    needToAddResultCoins = needToAddResultCoinsForVideo = needToIncreaseCurrentLevelIndex = true;
    FindCarBonus();
    ClearTexts();
    ShowHighscore();
    StopRoutine(sequence);
    sequence = StartRoutine(BoardAnimation(), "BoardAnimation");

    // Must come before the lines that read BaseTotal: the promise to the wallet and the multiplier
    // counter should get the same finished sum.
    ComputeReward();
    CoinsManager::Promise(BaseTotal(), totalGemsReward);
    WriteGetButtons();
    if (video.multiplierIndicator) video.multiplierIndicator->StartCounter(BaseTotal());
    if (finishedLevel) {
        if (auto* rateMe = RateMeController::Instance()) rateMe->TryForceRateMeOnNextAttempt();
        UnlockNextLevel();
    }
    UpdateGetButtonBg();
    currentVideoMultiplier = DrawVideoMultiplier();
    WriteTitle();
    WriteVideoReward();
    WriteDistanceLeft();
}

// Measures where the first hero card will come to rest, not where it is now, so the answer already
// holds while the card is still sliding in. Without a card, with a hidden one or with an unknown
// screen height, the whole screen counts as free.
float ResultScreenManager::FreeHeight() const {
    const GuiRectAnim* card = outcome.heroAnims.empty() ? nullptr : outcome.heroAnims[0].Get();
    const float screen = Device::facts.screenSize.y;
    if (!card || !card->show || screen <= 0) return 1;
    const SceneObject* host = card->Host();
    // The way still to go is in the parent's local units, while the corners are in world units,
    // hence the scale. It is 0 once the card has arrived.
    const float way = (card->showPosLocal - host->LocalPosition()).y * host->Parent()->WorldScale().y;
    float top = UiRect::Of(host)->WorldCorners()[1].y;
    for (const SceneObject* part : host->Children())  // its ribbon stands out
        if (const auto* rect = part->Get<UiRect>(); rect && part->IsActive())
            top = std::max(top, rect->WorldCorners()[1].y);
    // Example: a top edge at 900 with 300 still to rise on a screen 2000 high gives 1 - 1200 /
    // 2000 = 0.4.
    return 1 - Clamp01((top + way) / screen);
}

bool ResultScreenManager::IsRunFinished() const {
    return GameManager::IsRunWon();
}

// Needs finishedLevel and totalDistance to be settled. Win and fail parts are switched as
// opposites, so parts left active by the scene are corrected too.
void ResultScreenManager::ShowOutcome() {
    if (outcome.winObject) outcome.winObject->SetActive(finishedLevel);
    if (outcome.failObject) outcome.failObject->SetActive(!finishedLevel);
    SetAllActive(outcome.winObjects, finishedLevel);
    SetAllActive(outcome.failObjects, !finishedLevel);
    if (finishedLevel && outcome.winImageAnim) outcome.winImageAnim->Show();
    if (!nextLevel.levelVariantBar) return;
    // With variants the bar gets the index of the current one. If there is no level select
    // controller, it falls back to the progress share, which is 1 for a finished level.
    if (auto* levels = nextLevel.useNextLevelProgressAnim ? LevelSelectController::Instance() : nullptr)
        nextLevel.levelVariantBar->Init(finishedLevel, levels->CurrentVariantIndex());
    else
        nextLevel.levelVariantBar->Init(finishedLevel, Progress01());
}

void ResultScreenManager::ShowConfetti(float duration) {
    // The duration governs the window confetti alone; the additional objects are merely switched
    // on.
    if (outcome.windowConfetti) outcome.windowConfetti->Show(duration);
    SetAllActive(outcome.additionalConfetti, true);
}

void ResultScreenManager::SetResultPageParticles(bool on) {
    if (outcome.particleController) on ? outcome.particleController->Enable() : outcome.particleController->Disable();
}

bool ResultScreenManager::IsVideoButtonShown() const {
    return video.videoButtonAnim && video.videoButtonAnim->show;
}

// These lists name every field of their records, so a field added to a record in the header needs
// an entry here as well.
DESCRIBE(ResultScreenManager::Sums) {
    FIELDS(showAnimations, forceShowProgressBarAnim, distanceAnim, rewardAnim, bonusAnim,
           highscoreAnim, rewardGemsAnim, distanceTxt, rewardTxt, bonusTxt, rewardGemsTxt, highscoreTxt,
           newRecordObjects, distanceAnimDuration, rewardAnimDuration, bonusAnimDuration, rewardGemsAnimDuration,
           carMoreCoinsObjects);
}
DESCRIBE(ResultScreenManager::WayBar) {
    FIELDS(progressBarFill, barTargetImage, barPointer, barPointerStart, barPointerEnd, barPointerNormal,
           barPointerCrash, barPointerDelay, barPointerEndDelay, barStartAnims, barEndAnims, yellowBar,
           distanceLeftTxt);
}
DESCRIBE(ResultScreenManager::Outcome) {
    FIELDS(titleTxt, winObject, failObject, winObjects, failObjects, newLevelObjects,
           winImageAnim, levelWinBgAnim, startAnim, heroAnims, slappingHero, starObjects, starAnims,
           downGradientAnim, windowConfetti, additionalConfetti, particleController);
}
DESCRIBE(ResultScreenManager::Buttons) {
    FIELDS(getButtonAnim, continueButtonAnim, getButtonTxt, getButtonBgs, getButtonOffset,
           COLLECT_BUTTON_DELAY_DEFAULT);
}
DESCRIBE(ResultScreenManager::Video) {
    FIELDS(showMultiplierWithDistance, videoButtonAnim, multiplierContentAnim, videoAdRewardAnim, videoRewardTxt,
           videoMultiplierTxt, earnedVideoRewardTxt, multiplierIndicator);
}
DESCRIBE(ResultScreenManager::NextLevel) {
    FIELDS(useNextLevelProgressAnim, useSimpleProgressImage, nextImageButtonSpeed, nextLevelButtonAnim,
           nextLevelButton2Anim, nextLevelButtonOffset, nextLevelTxt, nextLevelImageTxt, goLabelKey, comingSoonLabelKey,
           nextLevelImage, nextLevelImageBg, nextLevelButtonImage, nextLevelNormalContents, nextLevelVideoContents,
           levelIcons, levelVariantBar);
}
DESCRIBE(ResultScreenManager::Standings) {
    FIELDS(useOpponentIndicatorController, placeListIndicator, placeListScroll);
}
// Settings and references are listed, while the sums, flags and routine state of a run are left
// out. The operations are the four button handlers.
DESCRIBE(ResultScreenManager, Component) {
    FIELDS(firstTotalRewardFloor, secondTotalRewardFloor, sums, wayBar, outcome, buttons, video,
           nextLevel, standings);
    OPERATIONS(ButtonGet, ButtonContinue, ButtonNextLevel, ButtonVideoAd);
}
