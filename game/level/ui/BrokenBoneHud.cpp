/*
 * Colours the bones on the screen by the shared list damagedBones and shows the share broken and
 * the coins for hits. An injury event looks up its bone and starts a routine that records it,
 * updates the percentage and blinks the image; Refreshe instead repaints everything from the list
 * at once. Whether the object is active depends, in some editions, on the static flag
 * RagdollSkeleton::isSkeleton.
 */
#include "game/level/ui/BrokenBoneHud.h"

#include <algorithm>

#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "game/characters/ragdoll/BoneBlinking.h"
#include "game/characters/ragdoll/RagdollSkeleton.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/economy/scoring/PointsManager.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/services/bridge/TQPluginsBinding.h"

using namespace engine;

static constexpr EditionSet OnlyWithSkeleton{Edition28, Edition29, Edition36};
static constexpr EditionSet NoSkeletonInReview{Edition20};

void BrokenBoneHud::OnCreate() {
    RagdollSkeleton::BoneInjuredEvent.Subscribe(this, &BrokenBoneHud::InjuryScript_BoneInjuredEvent);
    TQPluginsBinding::InitializationEvent.Subscribe(this, &BrokenBoneHud::TQPluginsBinding_InitializationEvent);
}

void BrokenBoneHud::OnEnable() {
    HideInReview();
    Refreshe();
}

void BrokenBoneHud::OnStart() {
    Refreshe();
    FollowSkeleton();
}

void BrokenBoneHud::OnDestroy() {
    // The list is static and would otherwise carry its broken bones into the next HUD.
    damagedBones.clear();
}

void BrokenBoneHud::TQPluginsBinding_InitializationEvent() {
    // The event is handled just once; after that HideInReview runs only from OnEnable.
    TQPluginsBinding::InitializationEvent.Unsubscribe(this, &BrokenBoneHud::TQPluginsBinding_InitializationEvent);
    HideInReview();
}

void BrokenBoneHud::HideInReview() const {
    // Without the plugin instance nothing is decided yet, so the initialization event brings a
    // second try.
    if (!ProjectTypeHelper::Is(NoSkeletonInReview) || !TQPluginsBinding::IsInstanceExists()) return;
    RagdollSkeleton::isSkeleton = !TQPluginsBinding::IsInReview();
    Host()->SetActive(RagdollSkeleton::isSkeleton);
}

void BrokenBoneHud::FollowSkeleton() const {
    if (ProjectTypeHelper::Is(OnlyWithSkeleton)) Host()->SetActive(RagdollSkeleton::isSkeleton);
}

void BrokenBoneHud::Refreshe() {
    for (const BoneHud& bone : bones)
        bone.image->color = std::ranges::count(damagedBones.Value(), bone.boneType) ? brokenBoneColor : Color::White;
    ShowDamage();
    ShowBonus();
}

void BrokenBoneHud::ShowDamage() const {
    if (!damageValueText) return;
    // Fractions are cut off: 3 broken of 16 bones is 18.75, shown as 18%. The check for an empty
    // list avoids a division by zero.
    const int percents = bones.empty() ? 0 : TruncateToInt(float(damagedBones.size()) / float(bones.size()) * 100);
    damageValueText->SetText(std::to_string(percents) + "%");
    damageValueText->color = percents != 0 ? brokenBoneColor : Color::White;
}

void BrokenBoneHud::ShowBonus() {
    const auto* points = PointsManager::Instance();
    const auto* upgrades = CarParameterManager::Instance();
    if (!bonusValueText || !points || !upgrades) return;
    const int hits = points->currentPoints[size_t(PointsManager::PointsType::hit)];
    // With a multiplier of 1.25 and 3 hits this is 3.75, rounded to 4 coins.
    brokenBoneBonusValue = RoundToInt(upgrades->GetCurrentCoinMultiplier() * float(hits));
    bonusValueText->SetText("+" + std::to_string(brokenBoneBonusValue));
    if (SceneObject* frame = bonusValueText->Host()->Parent()) frame->SetActive(brokenBoneBonusValue != 0);
}

void BrokenBoneHud::InjuryScript_BoneInjuredEvent(BoneTypes boneType) {
    // The flag may have changed since OnStart, so it is applied before the check for an active
    // object below.
    FollowSkeleton();
    const auto bone = std::ranges::find(bones, boneType, &BoneHud::boneType);
    if (bone != bones.end() && Host()->IsActive()) StartRoutine(BlinkigCoro(*bone));
}

// The bone is taken by value because the routine outlives the call that started it.
Routine BrokenBoneHud::BlinkigCoro(BoneHud boneHud) {
    if (std::ranges::count(damagedBones.Value(), boneHud.boneType)) co_return;
    // Recorded before the first wait, so a second injury to the same bone during the blinking ends
    // at the check above and isn't counted twice.
    damagedBones.push_back(boneHud.boneType);
    ShowDamage();
    const auto show = [&](bool isRed) { boneHud.image->color = isRed ? brokenBoneColor : Color::White; };
    co_await BlinkEverFaster(1, show);
    boneHud.image->color = brokenBoneColor;
}

DESCRIBE(BrokenBoneHud::BoneHud) {
    FIELDS(boneType, image);
}
DESCRIBE(BrokenBoneHud, Component) {
    FIELDS(bones, damageValueText, bonusValueText, brokenBoneColor);
    OPERATIONS(Refreshe);
}
