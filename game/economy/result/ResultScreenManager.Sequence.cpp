#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "engine/text/Format.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "game/characters/runner_race/CorvalloOpponentsManager.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/core/ui/GuiImageAnim.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/core/utils/Vibration.h"
#include "game/economy/result/ResultScreenManager.h"
#include "game/economy/scoring/MissionEditions.h"
#include "game/level/goals/FinishTarget.h"
#include "game/level/volumes/LevelVariantBar.h"
#include "game/level/volumes/LevelVariants.h"
#include "game/racing/track_race/GameplayAnimController.h"
#include "game/racing/track_race/OpponentIndicatorController.h"
#include "game/racing/track_race/PlaceListIndicator.h"
#include "game/services/bridge/DebugController.h"
#include "game/services/bridge/RemoteValue.h"
#include "game/services/bridge/SetTextParameter.h"
#include "game/vehicles/track_2d/FinishFlag2D.h"

using namespace engine;
using Utils::RemoteValue;

static void ShowPanel(GuiRectAnim* panel) {
    if (panel) panel->Show();
}

/// Reveals the sums one after another, then the buttons. A press shortens it.
Routine ResultScreenManager::BoardAnimation() {
    co_await WaitForFinishShow();
    const bool hasHud = DebugController::GetDebugValue(DebugValueType::HUD_ENABLED);
    if (hasHud) co_await ShowHeroes();
    StartCounting();
    co_await NextFrame();
    if (useOpponentIndicatorController) co_await ShowPlaces();
    if (!hasHud) {
        co_await WaitForTap();
        ButtonGet();
        co_return;
    }
    CheckSkip();
    if (!skip) co_await Seconds(0.125);
    co_await ShowDistance();
    ShowPanel(downGradientAnim);
    co_await ShowRow(rewardAnim);
    if (levelVariantBar) levelVariantBar->Show(0.75f);
    co_await CountSum(totalReward, rewardAnimDuration, &ResultScreenManager::WriteReward);
    co_await ShowRow(bonusAnim);
    co_await CountSum(totalBonus, bonusAnimDuration, &ResultScreenManager::WriteBonus);
    if (rewardGemsAnim) {
        co_await ShowRow(rewardGemsAnim);
        co_await CountSum(totalGemsReward, rewardGemsAnimDuration, &ResultScreenManager::WriteGems);
    }
    ShowPanel(highscoreAnim);
    ShowStars();
    if (useSimpleProgressImage && nextLevelImage) nextLevelImage->fill = Progress01();
    if (useNextLevelProgressAnim && nextLevelImage && nextLevelImageTxt && !allLevelsAndVariantsWasUnlocked)
        co_await FillNextImage();
    else if (!skip)
        co_await Seconds(0.375);
    co_await RevealButtons();
}

Routine ResultScreenManager::WaitForFinishShow() {
    static constexpr EditionSet LateStart{Edition17, Edition20, Edition21, Edition23, Edition24, Edition25,
                                          Edition28, Edition29, Edition31, Edition34, Edition36, Edition37,
                                          Edition39, Edition44, Edition46, Edition48};
    OnResultPageShowEvent.Raise(finishedLevel);
    ShowPointer(true);
    if (slappingHero) slappingHero->SetActive(finishedLevel);
    if (levelWinBgAnim && !finishedLevel) levelWinBgAnim->HideImmediately();
    if (yellowBar) yellowBar->SetActive(!finishedLevel);
    if (ProjectTypeHelper::Is(LateStart)) co_await Seconds(1.5);
    if (slappingHero && finishedLevel) co_await Seconds(3.2);
    co_await NextFrame();
    while (FinishTarget::IsShredding) co_await NextFrame();
    if (levelWinBgAnim && finishedLevel) levelWinBgAnim->Show();
}

Routine ResultScreenManager::ShowHeroes() {
    if (finishedLevel && startAnim) {
        startAnim->Host()->SetActive(true);
        startAnim->Show();
        const double shown = ProjectTypeHelper::Is({Edition27}) ? 0.3 : 1.8;
        co_await Seconds(shown);
        if (startAnim) startAnim->Hide();
    }
    for (const Panel& panel : heroAnims) {
        if (!panel) continue;
        panel->Host()->SetActive(true);
        panel->Show();
    }
}

void ResultScreenManager::StartCounting() {
    skip = RemoteValue::GetParameter("_GAME_END_ENABLED_AUTOSKIP", !showAnimations);
    waitForRelease = Input::Pointer().held;
    MoveBar(0);
}

// Standings of a race

static constexpr EditionSet RunnerRace{Edition42};

template <class List>
static std::vector<Component*> Players(const List& order) {
    return {order.begin(), order.end()};
}

static void FillRow(PlaceListIndicator& row, Component* player) {
    if (auto* racer = dynamic_cast<BaseAnimController*>(player)) row.Init(racer);
    if (auto* runner = dynamic_cast<ThirdPersonController*>(player)) row.Init(runner);
}

void ResultScreenManager::PlacePlayers(const std::vector<Component*>& players) {
    if (!placeListIndicator) return;
    if (places.empty()) places.push_back(placeListIndicator);
    while (places.size() < players.size())
        places.push_back(Copy(placeListIndicator, placeListIndicator->Host()->Parent()));
    for (size_t i = 0; i < players.size(); ++i)
        if (places[i]) FillRow(*places[i], players[i]);
}

Routine ResultScreenManager::ShowPlaces() {
    const bool areRunners = ProjectTypeHelper::Is(RunnerRace);
    const std::vector<Component*> players =
        areRunners ? Players(CorvalloOpponentsManager::PlyersOrderList)
                   : Players(OpponentIndicatorController::PlyersOrderList);
    if (players.empty()) co_return;
    PlacePlayers(players);
    const auto* player = GameplayAnimController::Instance();
    if (areRunners || !placeListScroll || !player) co_return;
    const float place = float(player->CurrentPlaceIndex() - 1);
    const float last = float(players.size() - 1);
    co_await NextFrame();
    if (placeListScroll) placeListScroll->SetVerticalPosition(last > 0 ? 1 - place / last : 1);
}

void ResultScreenManager::UpdatePlacesOnResultPage() {
    const auto* boards = BoardManager::Instance();
    const auto& runners = CorvalloOpponentsManager::PlyersOrderList;
    if (!boards || !boards->CurrentBoardIs(BoardManager::Board::resultPage) || !useOpponentIndicatorController ||
        !ProjectTypeHelper::Is(RunnerRace))
        return;
    for (size_t i = 0; i < std::min(places.size(), runners.size()); ++i)
        if (places[i]) FillRow(*places[i], runners[i]);
}

/// For captures without a HUD: any press takes the reward.
Routine ResultScreenManager::WaitForTap() {
    if (auto* boards = BoardManager::Instance()) boards->HideBoard();
    while (waitForRelease && Input::AnyHeld()) co_await NextFrame();
    while (!Input::AnyDown()) co_await NextFrame();
}

// Counting up

static int FasterStep(int step, int sum, float duration, float perStep) {
    const float seconds = float(sum) / float(step) / 60;
    return seconds > duration ? std::max(RoundToInt(seconds / duration * perStep), 1) : step;
}

Routine ResultScreenManager::ShowDistance() {
    const float perStep = 220 * Clock::StepTime();
    const int step = FasterStep(std::max(RoundToInt(perStep), 1), totalDistance, distanceAnimDuration, perStep);
    if (barPointerDelay > 0.001f) co_await RealSeconds(barPointerDelay);
    for (AnimatedObject* anim : barStartAnims)
        if (anim) anim->Enable();
    if (showMultiplierWithDistance) ShowVideoControls();
    if (distanceAnim) {
        distanceAnim->Show();
        const bool isForced = forceShowProgressBarAnim && !showAnimations;
        if (isForced) skip = false;
        co_await CountUp(totalDistance, step, &ResultScreenManager::WriteDistance);
        if (isForced) skip = true;
    }
    WriteDistance(totalDistance);
    if (finishedLevel && barTargetImage) barTargetImage->SetEnabled(true);
    MoveBar(Progress01());
    if (finishedLevel) {
        for (AnimatedObject* anim : barEndAnims)
            if (anim) anim->Enable();
    } else {
        ShowPointer(false);
    }
    if (barPointerEndDelay > 0.001f) co_await RealSeconds(barPointerEndDelay);
}

Routine ResultScreenManager::ShowRow(Panel panel) {
    ShowPanel(panel);
    if (!skip) co_await RealSeconds(0.375);
}

Routine ResultScreenManager::CountSum(int sum, float duration, void (ResultScreenManager::*write)(int)) {
    co_await CountUp(sum, FasterStep(25, sum, duration, 25), write);
    (this->*write)(sum);
}

Routine ResultScreenManager::CountUp(int sum, int step, void (ResultScreenManager::*write)(int)) {
    ticks = 0;
    tickPitch = 1;
    for (int value = 0; !skip;) {
        (this->*write)(value);
        value = sum - value > step ? value + step : sum;
        Tick();
        co_await NextFrame();
        CheckSkip();
        if (value >= sum) co_return;
    }
}

void ResultScreenManager::Tick() {
    const int tick = ticks++;
    if (tick % 5 != 0) return;
    Vibration::PlayMediumVibe(true);
    const auto clip = tick % 10 == 0 ? SfxManager::ClipType::resultPageTick2 : SfxManager::ClipType::resultPageTick;
    if (auto* sounds = SfxManager::Instance()) sounds->PlaySound(clip, 1, tickPitch);
    tickPitch += 0.01f;
}

void ResultScreenManager::CheckSkip() {
    if (!Input::AnyHeld())
        waitForRelease = false;
    else if (!waitForRelease)
        skip = true;
}

void ResultScreenManager::WriteDistance(int metres) {
    const float progress = Progress01(float(metres));
    MoveBar(progress);
    if (finishedLevel && progress >= 1 && barTargetImage) barTargetImage->SetEnabled(true);
    if (!distanceTxt) return;
    if (ProjectTypeHelper::Is({Edition25}))
        distanceTxt->SetText(std::to_string(metres) + "%");
    else
        Utils::Localizations::SetTextParameter::SetValueTxt(distanceTxt, metres, "", "");
}

void ResultScreenManager::MoveBar(float progress) {
    if (progressBarFill) progressBarFill->fill = progress;
    if (barPointer && barPointerStart && barPointerEnd)
        barPointer->SetPosition(Lerp(barPointerStart->Position(), barPointerEnd->Position(), progress));
}

void ResultScreenManager::ShowPointer(bool isWhole) const {
    if (!barPointerNormal || !barPointerCrash) return;
    barPointerNormal->SetActive(isWhole);
    barPointerCrash->SetActive(!isWhole);
}

void ResultScreenManager::WriteReward(int coins) {
    if (rewardTxt) rewardTxt->SetText(ToText(coins, "N0"));
}

void ResultScreenManager::WriteBonus(int coins) {
    if (bonusTxt) bonusTxt->SetText(ToText(coins, "N0"));
}

void ResultScreenManager::WriteGems(int gems) {
    if (rewardGemsTxt) rewardGemsTxt->SetText(ToText(gems, "N0"));
}

void ResultScreenManager::ShowStars() {
    if (!finishedLevel || starObjects.empty()) return;
    const int reached = FinishFlag2D::ReachedStars;
    if (auto* levels = LevelSelectController::Instance()) levels->SetReachedStars(reached);
    for (int i = 0; i < int(starObjects.size()); ++i) {
        if (starObjects[i]) starObjects[i]->SetActive(i < reached);
        if (i < reached && i < int(starAnims.size()) && starAnims[i]) starAnims[i]->Enable();
    }
}

/// The next level's picture fills by one variant of this level.
Routine ResultScreenManager::FillNextImage() {
    auto* variants = LevelVariants::Instance();
    const float count = variants ? float(std::max(variants->VariantCount(), 1)) : 1;
    const float current = variants ? float(variants->CurrentVariant()) : 0;
    float fill = current / count;
    ShowNextImage(fill);
    ShowPanel(nextLevelButtonAnim);
    if (!skip) co_await Seconds(0.375);
    if (!finishedLevel) {
        if (!skip) co_await Seconds(0.375);
        co_return;
    }
    const float goal = (current + 1) / count;
    while ((fill += Clock::FrameTime() * nextImageButtonSpeed) < goal) {
        ShowNextImage(fill);
        co_await NextFrame();
    }
    ShowNextImage(goal);
}
