/*
 * Runs an endless routine that refreshes the overlays of the upgrade buttons, collects the tracks
 * that pass the tests of visibility and price, and animates a random one. The overlays come first
 * because a visible overlay rules its button out. The routine waits for the bounce to end, so two
 * bounces started here never overlap.
 */
#include "game/delivery/garage/TrainUpgradesManager.h"
#include "engine/core/Clock.h"
#include "engine/math/Random.h"
#include "engine/ui/Button.h"
#include "engine/ui/UiImage.h"
#include "game/delivery/wallet/TrainCoinsManager.h"

// Every few seconds one of the buttons that the player can afford bounces, on real time.

using namespace engine;

Routine TrainUpgradesManager::DrawAttention() {
    float untilNext = 0;
    while (true) {
        co_await RealSeconds(affordabilityCheckInterval);
        if (!TrainCoinsManager::Instance()) continue;
        UpdateUpgradeInactiveImages();
        // Time is counted in whole checks: with intervals of 2 and 5 seconds the rest goes 5, 3,
        // 1, -1, so a bounce follows every third check. An empty list also costs a full interval.
        untilNext -= affordabilityCheckInterval;
        if (untilNext > 0) continue;
        untilNext = attentionAnimationInterval;
        ListAffordable();
        if (affordableUpgradeIndexes.empty()) continue;
        const int choice = Random::Shared().Range(0, int(affordableUpgradeIndexes.size()));
        const Ref<SceneObject> button = upgradeButtonsTrans[size_t(affordableUpgradeIndexes[size_t(choice)])];
        co_await Bounce(button);
    }
}

void TrainUpgradesManager::ListAffordable() {
    affordableUpgradeIndexes.clear();
    for (int i = 0; i < int(upgrades.size()); ++i)
        if (CanHighlightUpgrade(i)) affordableUpgradeIndexes.push_back(i);
}

bool TrainUpgradesManager::CanHighlightUpgrade(int upgradeIndex) const {
    const size_t track = size_t(upgradeIndex);
    if (track >= upgrades.size() || track >= upgradeButtonsTrans.size()) return false;
    const SceneObject* object = upgradeButtonsTrans[track];
    if (!object || !object->IsActive()) return false;
    if (track < upgradesInactiveImage.size() && upgradesInactiveImage[track] &&
        upgradesInactiveImage[track]->IsEnabled())
        return false;
    if (const auto* button = object->Above<Button>(); button && !(button->IsEnabled() && button->interactable))
        return false;
    // A free track needs no wallet.
    if (upgradeIndex == upgradeForFreeIndex) return true;
    const auto* wallet = TrainCoinsManager::Instance();
    return wallet && wallet->CanAfford(GetUpgradePrice(upgradeIndex));
}

Routine TrainUpgradesManager::Bounce(Ref<SceneObject> button) {
    // Scale and place are read once, so the frames don't add up.
    const Vector3 scale = button->LocalScale(), place = button->LocalPosition();
    const double start = Clock::RealTime();
    for (float share = 0; share < 1;) {
        co_await NextFrame();
        // The button may be destroyed during the wait.
        if (!button) co_return;
        share = Clamp01(float(Clock::RealTime() - start) / attentionAnimationDuration);
        // The sine of Pi is not exactly 0 in floats; the last frame uses 0 to restore scale and
        // place exactly.
        const float height = share < 1 ? std::sin(share * Pi) : 0;
        button->SetLocalScale(scale * (1 + height * (attentionScaleMultiplier - 1)));
        button->SetLocalPosition(place + Vector3::Up * (attentionMoveY * height));
    }
}
