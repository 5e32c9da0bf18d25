/*
 * Plays the result screen as a chain of routines: wait for the finish, show heroes and standings,
 * count distance, reward, bonus and gems, then light stars, fill the next level's picture and
 * bring up the buttons. BoardAnimation() sets the order. The parts share skip, which a fresh press
 * turns on and which cuts the counting and many pauses short, while the final numbers are still
 * written. The sums must be computed before it starts, as the counting only reads them.
 */
#include "game/economy/result/ResultScreenManager.h"
#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "engine/text/Format.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiInput.h"
#include "engine/ui/UiText.h"
#include "game/characters/runner_race/CorvalloOpponentsManager.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/core/ui/GuiImageAnim.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/core/ui/OptionalParts.h"
#include "game/core/utils/Vibration.h"
#include "game/economy/result/MissionEditions.h"
#include "game/level/goals/FinishTarget.h"
#include "game/level/variants/LevelVariantBar.h"
#include "game/level/variants/LevelVariants.h"
#include "game/racing/track_race/GameplayAnimController.h"
#include "game/racing/track_race/OpponentIndicatorController.h"
#include "game/racing/track_race/PlaceListIndicator.h"
#include "game/services/bridge/DebugController.h"
#include "game/services/bridge/RemoteValue.h"
#include "game/services/bridge/SetTextParameter.h"
#include "game/vehicles/track_2d/FinishFlag2D.h"

using namespace engine;
using Utils::RemoteValue;

/// Reveals the sums one after another, then the buttons. A press shortens it.
Routine ResultScreenManager::BoardAnimation() {
    co_await WaitForFinishShow();
    const bool hasHud = DebugController::GetDebugValue(DebugValueType::HUD_ENABLED);
    if (hasHud) co_await ShowHeroes();
    // Sets skip and waitForRelease, so it has to precede the first CheckSkip().
    StartCounting();
    co_await NextFrame();
    if (standings.useOpponentIndicatorController) co_await ShowPlaces();
    if (!hasHud) {
        co_await WaitForTap();
        ButtonGet();
        co_return;
    }
    CheckSkip();
    if (!skip) co_await Seconds(0.125);
    co_await ShowDistance();
    Slide(outcome.downGradientAnim, true);
    co_await ShowRow(sums.rewardAnim);
    if (nextLevel.levelVariantBar) nextLevel.levelVariantBar->Show(0.75f);
    co_await CountSum(totalReward, sums.rewardAnimDuration, &ResultScreenManager::WriteReward);
    co_await ShowRow(sums.bonusAnim);
    co_await CountSum(totalBonus, sums.bonusAnimDuration, &ResultScreenManager::WriteBonus);
    if (sums.rewardGemsAnim) {
        co_await ShowRow(sums.rewardGemsAnim);
        co_await CountSum(totalGemsReward, sums.rewardGemsAnimDuration, &ResultScreenManager::WriteGems);
    }
    Slide(sums.highscoreAnim, true);
    ShowStars();
    if (nextLevel.useSimpleProgressImage && nextLevel.nextLevelImage) nextLevel.nextLevelImage->fill = Progress01();
    // The picture fills only if something was left to unlock before this run. FillNextImage()
    // brings its own pauses, so the plain one belongs to the other branch.
    if (nextLevel.useNextLevelProgressAnim && nextLevel.nextLevelImage && nextLevel.nextLevelImageTxt &&
        !allLevelsAndVariantsWasUnlocked)
        co_await FillNextImage();
    else if (!skip)
        co_await Seconds(0.375);
    co_await RevealButtons();
}

Routine ResultScreenManager::WaitForFinishShow() {
    // The ragdoll group and Edition17 wait 1.5 seconds; Edition27 is taken out even if the group
    // holds it. After a win with a slapping hero 3.2 seconds come on top, 4.7 in all for such an
    // edition.
    static constexpr EditionSet LateStart =
        (ProjectTypeHelper::RagdollGroup | EditionSet{Edition17}).Without({Edition27});
    OnResultPageShowEvent.Raise(finishedLevel);
    ShowPointer(true);
    if (outcome.slappingHero) outcome.slappingHero->SetActive(finishedLevel);
    if (outcome.levelWinBgAnim && !finishedLevel) outcome.levelWinBgAnim->HideImmediately();
    if (wayBar.yellowBar) wayBar.yellowBar->SetActive(!finishedLevel);
    if (ProjectTypeHelper::Is(LateStart)) co_await Seconds(1.5);
    if (outcome.slappingHero && finishedLevel) co_await Seconds(3.2);
    co_await NextFrame();
    while (FinishTarget::IsShredding) co_await NextFrame();
    if (outcome.levelWinBgAnim && finishedLevel) outcome.levelWinBgAnim->Show();
}

Routine ResultScreenManager::ShowHeroes() {
    if (finishedLevel && outcome.startAnim) {
        outcome.startAnim->Host()->SetActive(true);
        outcome.startAnim->Show();
        const double shown = ProjectTypeHelper::Is({Edition27}) ? 0.3 : 1.8;
        co_await Seconds(shown);
        // Time has passed since the check above, so the panel is tested again before use.
        if (outcome.startAnim) outcome.startAnim->Hide();
    }
    for (const Panel& panel : outcome.heroAnims) {
        if (!panel) continue;
        panel->Host()->SetActive(true);
        panel->Show();
    }
}

void ResultScreenManager::StartCounting() {
    skip = RemoteValue::GetParameter("_GAME_END_ENABLED_AUTOSKIP", !sums.showAnimations);
    // A finger still down from the run must not count as a skip; CheckSkip() waits for it to lift.
    waitForRelease = Input::Pointer().held;
    MoveBar(0);
}

// Standings of a race

template <class List>
static std::vector<Component*> Players(const List& order) {
    std::vector<Component*> players;
    for (const auto& player : order)
        if (player) players.push_back(player.Get());
    return players;
}

static void FillRow(PlaceListIndicator& row, Component* player) {
    // The type of the player picks the overload of Init(). A null or any other type fails both
    // casts and leaves the row as it was.
    if (auto* racer = dynamic_cast<BaseAnimController*>(player)) row.Init(racer);
    if (auto* runner = dynamic_cast<ThirdPersonController*>(player)) row.Init(runner);
}

void ResultScreenManager::PlacePlayers(const std::vector<Component*>& players) {
    if (!standings.placeListIndicator) return;
    // The row from the layout serves as the first place and as the pattern for the others: four
    // players need three copies. Rows stay in places, so a later call copies only what is lacking.
    if (places.empty()) places.push_back(standings.placeListIndicator);
    while (places.size() < players.size())
        places.push_back(Copy(standings.placeListIndicator, standings.placeListIndicator->Host()->Parent()));
    for (size_t i = 0; i < players.size(); ++i)
        if (places[i]) FillRow(*places[i], players[i]);
}

Routine ResultScreenManager::ShowPlaces() {
    const bool areRunners = ProjectTypeHelper::Is(ProjectTypeHelper::RunnerRace);
    const std::vector<Component*> players = areRunners ? Players(CorvalloOpponentsManager::PlyersOrderList)
                                                       : Players(OpponentIndicatorController::PlyersOrderList);
    if (players.empty()) co_return;
    PlacePlayers(players);
    const auto* player = GameplayAnimController::Instance();
    if (areRunners || !standings.placeListScroll || !player) co_return;
    const float place = float(player->CurrentPlaceIndex() - 1);
    const float last = float(players.size() - 1);
    co_await NextFrame();
    // The first place maps to 1 and the last to 0. Third of five gives 1 - 2/4 = 0.5, and a lone
    // player gets 1 without a division by zero.
    if (standings.placeListScroll) standings.placeListScroll->SetVerticalPosition(last > 0 ? 1 - place / last : 1);
}

void ResultScreenManager::UpdatePlacesOnResultPage() {
    const auto* boards = BoardManager::Instance();
    const auto& runners = CorvalloOpponentsManager::PlyersOrderList;
    if (!boards || !boards->CurrentBoardIs(BoardManager::Board::resultPage) ||
        !standings.useOpponentIndicatorController || !ProjectTypeHelper::Is(ProjectTypeHelper::RunnerRace))
        return;
    for (size_t i = 0; i < std::min(places.size(), runners.size()); ++i)
        if (places[i]) FillRow(*places[i], runners[i]);
}

/// For captures without a HUD: any press takes the reward.
Routine ResultScreenManager::WaitForTap() {
    // The first loop lets go of a press that was already down, so only a new one takes the reward.
    if (auto* boards = BoardManager::Instance()) boards->HideBoard();
    while (waitForRelease && Input::AnyHeld()) co_await NextFrame();
    // One on the menu for testers is for that menu.
    while (!Input::AnyDown() || UiInput::IsPointerOver()) co_await NextFrame();
}

// Counting up

static int FasterStep(int step, int sum, float duration, float perStep) {
    // Estimates the time at 60 frames a second and enlarges the step if that exceeds duration. A
    // sum of 6000 by 25 would take 4 seconds; for a duration of 2 the step becomes 50. Short sums
    // keep their step, and the floor of 1 keeps the counter moving.
    const float seconds = float(sum) / float(step) / 60;
    return seconds > duration ? std::max(RoundToInt(seconds / duration * perStep), 1) : step;
}

Routine ResultScreenManager::ShowDistance() {
    const float perStep = 220 * Clock::StepTime();
    const int step = FasterStep(std::max(RoundToInt(perStep), 1), totalDistance, sums.distanceAnimDuration, perStep);
    if (wayBar.barPointerDelay > 0.001f) co_await RealSeconds(wayBar.barPointerDelay);
    for (AnimatedObject* anim : wayBar.barStartAnims)
        if (anim) anim->Enable();
    if (video.showMultiplierWithDistance) ShowVideoControls();
    if (sums.distanceAnim) {
        sums.distanceAnim->Show();
        const bool isForced = sums.forceShowProgressBarAnim && !sums.showAnimations;
        // The bar may be the only thing that counts on a screen without animations: skip is lifted
        // for this count and set again afterwards, so the rows after it appear at once.
        if (isForced) skip = false;
        co_await CountUp(totalDistance, step, &ResultScreenManager::WriteDistance);
        if (isForced) skip = true;
    }
    // CountUp() stops before writing a sum above zero, and a skip can end it anywhere, so the
    // final number is set here.
    WriteDistance(totalDistance);
    if (finishedLevel && wayBar.barTargetImage) wayBar.barTargetImage->SetEnabled(true);
    MoveBar(Progress01());
    if (finishedLevel) {
        for (AnimatedObject* anim : wayBar.barEndAnims)
            if (anim) anim->Enable();
    } else {
        ShowPointer(false);
    }
    if (wayBar.barPointerEndDelay > 0.001f) co_await RealSeconds(wayBar.barPointerEndDelay);
}

Routine ResultScreenManager::ShowRow(Panel panel) {
    Slide(panel, true);
    if (!skip) co_await RealSeconds(0.375);
}

Routine ResultScreenManager::CountSum(int sum, float duration, void (ResultScreenManager::*write)(int)) {
    co_await CountUp(sum, FasterStep(25, sum, duration, 25), write);
    (this->*write)(sum);
}

Routine ResultScreenManager::CountUp(int sum, int step, void (ResultScreenManager::*write)(int)) {
    // Each row starts its ticks and pitch afresh. A sum of 60 with step 25 writes 0, 25 and 50;
    // the value then becomes 60 and the loop ends, leaving 60 to the caller.
    ticks = 0;
    tickPitch = 1;
    for (int value = 0; !skip;) {
        (this->*write)(value);
        // Comparing the remainder keeps the last step from overshooting, and value + step from
        // overflowing near the largest int.
        value = sum - value > step ? value + step : sum;
        Tick();
        co_await NextFrame();
        CheckSkip();
        if (value >= sum) co_return;
    }
}

void ResultScreenManager::Tick() {
    const int tick = ticks++;
    // One tick in five is heard and felt; ticks 0, 10 and 20 use one clip, 5, 15 and 25 the other.
    // Pitch climbs with each sound, so 60 ticks make 12 sounds, the last near 1.11.
    if (tick % 5 != 0) return;
    Vibration::PlayMediumVibe(true);
    const auto clip = tick % 10 == 0 ? SfxManager::ClipType::resultPageTick2 : SfxManager::ClipType::resultPageTick;
    if (auto* sounds = SfxManager::Instance()) sounds->PlaySound(clip, 1, tickPitch);
    tickPitch += 0.01f;
}

void ResultScreenManager::CheckSkip() {
    // A press held from earlier is ignored until everything is released; after that any hold sets
    // skip, and nothing here clears it.
    if (!Input::AnyHeld())
        waitForRelease = false;
    else if (!waitForRelease)
        skip = true;
}

void ResultScreenManager::WriteDistance(int metres) {
    const float progress = Progress01(float(metres));
    MoveBar(progress);
    if (finishedLevel && progress >= 1 && wayBar.barTargetImage) wayBar.barTargetImage->SetEnabled(true);
    if (!sums.distanceTxt) return;
    if (ProjectTypeHelper::Is({Edition25}))
        sums.distanceTxt->SetText(std::to_string(metres) + "%");
    else
        Utils::Localizations::SetTextParameter::SetValueTxt(sums.distanceTxt, metres, "", "");
}

void ResultScreenManager::MoveBar(float progress) {
    if (wayBar.progressBarFill) wayBar.progressBarFill->fill = progress;
    // The pointer needs both end markers, since its place is interpolated between them; progress
    // 0.5 puts it midway.
    if (wayBar.barPointer && wayBar.barPointerStart && wayBar.barPointerEnd)
        wayBar.barPointer->SetPosition(
            Lerp(wayBar.barPointerStart->Position(), wayBar.barPointerEnd->Position(), progress));
}

void ResultScreenManager::ShowPointer(bool isWhole) const {
    if (!wayBar.barPointerNormal || !wayBar.barPointerCrash) return;
    wayBar.barPointerNormal->SetActive(isWhole);
    wayBar.barPointerCrash->SetActive(!isWhole);
}

void ResultScreenManager::WriteReward(int coins) {
    if (sums.rewardTxt) sums.rewardTxt->SetText(ToText(coins, "N0"));
}

void ResultScreenManager::WriteBonus(int coins) {
    if (sums.bonusTxt) sums.bonusTxt->SetText(ToText(coins, "N0"));
}

void ResultScreenManager::WriteGems(int gems) {
    if (sums.rewardGemsTxt) sums.rewardGemsTxt->SetText(ToText(gems, "N0"));
}

void ResultScreenManager::ShowStars() {
    if (!finishedLevel || outcome.starObjects.empty()) return;
    const int reached = FinishFlag2D::ReachedStars;
    if (auto* levels = LevelSelectController::Instance()) levels->SetReachedStars(reached);
    for (int i = 0; i < int(outcome.starObjects.size()); ++i) {
        // With 2 stars reached, objects 0 and 1 light up and the rest go dark. starAnims may be
        // shorter than starObjects, hence its own bound.
        if (outcome.starObjects[i]) outcome.starObjects[i]->SetActive(i < reached);
        if (i < reached && i < int(outcome.starAnims.size()) && outcome.starAnims[i]) outcome.starAnims[i]->Enable();
    }
}

/// The next level's picture fills by one variant of this level.
Routine ResultScreenManager::FillNextImage() {
    auto* variants = LevelVariants::Instance();
    // Counting at least one variant avoids a division by zero. CurrentVariant() 1 with 4 variants
    // starts at 0.25 and a win fills to 0.5; without LevelVariants it runs from 0 to 1.
    const float count = variants ? float(std::max(variants->VariantCount(), 1)) : 1;
    const float current = variants ? float(variants->CurrentVariant()) : 0;
    float fill = current / count;
    ShowNextImage(fill);
    Slide(nextLevel.nextLevelButtonAnim, true);
    if (!skip) co_await Seconds(0.375);
    if (!finishedLevel) {
        if (!skip) co_await Seconds(0.375);
        co_return;
    }
    const float goal = (current + 1) / count;
    // nextImageButtonSpeed has to be positive, or goal is never reached. The loop stops at or past
    // goal, so the exact value is written after it.
    while ((fill += Clock::FrameTime() * nextLevel.nextImageButtonSpeed) < goal) {
        ShowNextImage(fill);
        co_await NextFrame();
    }
    ShowNextImage(goal);
}
