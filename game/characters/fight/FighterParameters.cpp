/*
 * Turns the upgrade indices into a muscle and a height factor, which then shape the figure.
 * SetUp() waits for both managers, copies the scene's ranges and goes on watching for a new rival,
 * whose dodge chance it sets once. Meanwhile OnUpdate() reads the upgrades again outside gameplay
 * and switches the component off once gameplay runs.
 */
#include "game/characters/fight/FighterParameters.h"

#include "engine/render/FigureRenderer.h"
#include "game/characters/fight/FighterController.h"
#include "game/core/flow/GameManager.h"
#include "game/economy/roster/NewCarCounterManager.h"
#include "game/economy/upgrades/CarParameterManager.h"

using namespace engine;

void FighterParameters::OnStart() {
    StartRoutine(SetUp(), "SetUp");
}

Routine FighterParameters::SetUp() {
    while (!NewCarCounterManager::Instance() || !CarParameterManager::Instance()) co_await EndOfFrame();
    InitParameters();
    FollowUpgrades();
    const Ref<FighterController> fighter = Above<FighterController>();
    // Another level brings another rival.
    for (Ref<FighterController> rival;; co_await EndOfFrame()) {
        if (!fighter->targetOpponent || fighter->targetOpponent == rival) continue;
        rival = fighter->targetOpponent;
        // Runs from the most down to the least: factors of 1 and 0 average 0.5, which gives 0.3
        // with the default 0.5 and 0.1.
        rival->autoDodgeChance = Lerp(maxOpponentAutoDodge, minOpponentAutoDodge, (muscleFactor + heightFactor) * 0.5f);
    }
}

void FighterParameters::InitParameters() {
    // Assigns just the FighterRanges part. Without the global object the own ranges stay.
    if (const auto* global = GlobalPlayerFighterParameters::Instance()) static_cast<FighterRanges&>(*this) = *global;
}

/// The figure follows what the player buys in the menu.
void FighterParameters::OnUpdate() {
    GameManager::inGameplay ? SetEnabled(false) : FollowUpgrades();
}

void FighterParameters::FollowUpgrades() {
    const auto* upgrades = CarParameterManager::Instance();
    const auto* global = GlobalPlayerFighterParameters::Instance();
    if (!upgrades || !global) return;
    // A float, so that the divisions below keep their fraction: index 3 of 6 gives 0.5, and index
    // 9 is clamped to 1.
    const float all = float(global->GetCurrentMaxUpgradeIndex());
    muscleFactor = Clamp01(float(upgrades->engineUpgradeIndexPerLevel()) / all);
    heightFactor = Clamp01(float(upgrades->tiresUpgradeIndexPerLevel()) / all);
    SetMuscle(muscleFactor);
    SetHeight(heightFactor);
}

void FighterParameters::SetMuscle(float factor) {
    // Stores the new factor and compares the old one. The initial -1 lies outside 0..1, so the
    // first call gets through even with 0.
    if (std::exchange(currentMuscleFactor, factor) == factor) return;
    for (FigureRenderer* mesh : skinnedMesh) {
        if (!mesh) continue;
        mesh->SetShapeWeight(0, Lerp(minBlend0, maxBlend0, factor));
        mesh->SetShapeWeight(1, Lerp(minBlend1, maxBlend1, factor));
    }
}

void FighterParameters::SetHeight(float factor) {
    if (std::exchange(currentHeightFactor, factor) == factor || !transToScale) return;
    transToScale->SetLocalScale(Vector3::One * Lerp(minHeightScale, maxHeightScale, factor));
}

DESCRIBE(FighterParameters, Component, FighterRanges) {
    FIELDS(minHeightScale, maxHeightScale, minBlend0, maxBlend0, minBlend1, maxBlend1, skinnedMesh, transToScale);
}
