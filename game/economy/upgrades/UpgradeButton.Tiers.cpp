/*
 * Shows an upgrade level as lights and icons and celebrates a full row. RefreshChunks rereads the
 * scene objects, sets the lights, and then either shows the icon or starts UpgradeAnimationCor,
 * which pays the bonus, puts the lights out and ends in FinishUpgradeAnimation. Meanwhile
 * isUpgradeAnimationCor blocks SetGray and SetButtonInteractable, so the order of setting it and
 * calling them matters. OnDisable and OnEnable wind up a celebration that was cut short.
 */
#include "game/economy/upgrades/UpgradeButton.h"
#include "engine/audio/AudioSource.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/ui/AnimLists.h"
#include "game/economy/wallet/CoinsManager.h"
#include "game/level/goals/HitPointAnim.h"
#include "game/level/ui/ButtonLevelUpParticle.h"

// The row of lights: each level lights one more; a full row is a tier, which has an icon and pays coins.

using namespace engine;

static constexpr int CoinsForEachTier = 500;

static UpgradeButton::Objects ChildrenOf(const SceneObject* parent) {
    UpgradeButton::Objects found;
    if (parent)
        for (SceneObject* child : parent->Children()) found.push_back(child);
    return found;
}

void UpgradeButton::CollectChunks() {
    chunkLights = ChildrenOf(chunksParent);
    icons = ChildrenOf(iconsParent);
}

void UpgradeButton::SetLevelChunks(int level) {
    if (chunkLights.empty()) CollectChunks();
    const int count = int(chunkLights.size());
    // With 5 lights, level 7 gives 7 % 5 = 2 and lights the first three. Without lights the loop
    // body never runs, so nothing is divided by zero.
    for (int i = 0; i < count; ++i) SetAllActive({chunkLights[i]}, i <= level % count);
}

void UpgradeButton::RefreshChunks(bool afterButtonDown) {
    CollectChunks();
    const int count = int(chunkLights.size());
    const bool isNewLevel = afterButtonDown && myLevelIndex >= 1;
    if (count == 0) {
        if (useLvlUpParticlesAlways && isNewLevel && buttonLevelUpParticle) buttonLevelUpParticle->Show();
        return;
    }
    SetLevelChunks(myLevelIndex);
    // With 5 lights this holds at levels 5 and 10. A level set without a press doesn't get here,
    // so it pays no bonus.
    if (isNewLevel && myLevelIndex % count == 0)
        ShowUpgradeAnimation();
    else
        ShowIcon(IconIndex());
    if (afterButtonDown) OnUpgradeAdd.Raise();
}

/// The icons repeat; there should be as many as lights.
int UpgradeButton::IconIndex() const {
    const int count = int(chunkLights.size());
    // With 5 lights and 3 icons, level 7 gives icon 1, while level 20 gives 4, held at 2. Without
    // icons the result is -1, which ShowIcon matches to none. There must be at least one light.
    return std::min(myLevelIndex / count % count, int(icons.size()) - 1);
}

void UpgradeButton::ShowIcon(int index) {
    for (int i = 0; i < int(icons.size()); ++i) SetAllActive({icons[i]}, i == index);
}

void UpgradeButton::ShowUpgradeAnimation() {
    StopRoutine(upgradeAnimation);
    upgradeAnimation = StartRoutine(UpgradeAnimationCor());
}

void UpgradeButton::PayTierBonus() {
    CoinsManager* wallet = CoinsManager::Instance();
    if (!wallet) return;
    // With 5 lights, level 5 pays 500 and level 10 pays 1000.
    const int bonus = CoinsForEachTier * (myLevelIndex / int(chunkLights.size()));
    if (wallet->addCoinsAnim) {
        const Vector3 place = icons.empty() ? Position() : icons[IconIndex()]->Position();
        wallet->addCoinsAnim->Show({place.x, place.y}, "+" + std::to_string(bonus), true, true);
    }
    wallet->AddCoins(bonus, true, true);
}

Routine UpgradeButton::UpgradeAnimationCor() {
    CollectChunks();
    if (chunkLights.empty()) co_return;
    // Comes before the flag is set, because SetGray returns at once while it is true.
    SetGray(true, true);
    isUpgradeAnimationCor = true;
    const Objects lights = chunkLights;  // a new level collects them anew
    const int icon = IconIndex();
    // Paid before the first wait, so hiding the button during the animation loses no coins;
    // FinishUpgradeAnimation pays nothing.
    PayTierBonus();
    co_await EndOfFrame();
    SetAllActive(lights, true);
    if (buttonLevelUpParticle) buttonLevelUpParticle->Show();
    if (overrideLevelUpAudioEffect && SfxManager::SfxEnabled()) overrideLevelUpAudioEffect->Play();
    ShowIcon(icon);
    co_await Seconds(0.3);
    const size_t count = lights.size();
    // Five lights go out as 0 and 4, 1 and 3, then 2 alone; rounding up covers the middle one.
    for (size_t i = 0; i < (count + 1) / 2; ++i) {  // from both ends toward the middle
        SetAllActive({lights[i], lights[count - 1 - i]}, false);
        co_await Seconds(0.15);
    }
    co_await Seconds(0.15);
    FinishUpgradeAnimation();
}

void UpgradeButton::FinishUpgradeAnimation() {
    // Cleared first, or the SetGray call below would have no effect.
    isUpgradeAnimationCor = false;
    RefreshChunks(false);
    const bool isForCoins = state == State::forCoins || state == State::customizeForCoins;
    CoinsManager* wallet = CoinsManager::Instance();
    SetGray(isForCoins && !(wallet && wallet->HasCoins(price, false, false)), false);
}

void UpgradeButton::OnDisable() {
    if (!isUpgradeAnimationCor) return;
    StopRoutine(upgradeAnimation);
    isUpgradeAnimationCor = false;
    wasInterrupted = true;
}

void UpgradeButton::OnEnable() {
    if (std::exchange(wasInterrupted, false)) FinishUpgradeAnimation();
}
