#pragma once
#include <vector>

#include "engine/core/Static.h"
#include "engine/math/Color.h"
#include "engine/scene/Component.h"
#include "game/characters/ragdoll/BoneTypes.h"

namespace engine {
class UiImage;
class UiText;
}  // namespace engine

/// The rider's skeleton on the screen: a bone that breaks blinks and stays red. Counts what is broken.
class BrokenBoneHud : public engine::Component {
public:
    struct BoneHud {
        BoneTypes boneType = BoneTypes::None;
        engine::Ref<engine::UiImage> image;
    };

    static inline engine::Static<std::vector<BoneTypes>> damagedBones;  ///< of all such HUDs, as they broke

    std::vector<BoneHud> bones;
    engine::Ref<engine::UiText> damageValueText;  ///< percents; optional
    engine::Ref<engine::UiText> bonusValueText;   ///< coins for the hits, hidden with its parent at 0; optional
    engine::Color brokenBoneColor = engine::Color::Red;

    int brokenBoneBonusValue = 0;  ///< coins for all hits of the run; a broken bone by itself pays nothing

    void Refreshe();
    void InjuryScript_BoneInjuredEvent(BoneTypes boneType);
    void TQPluginsBinding_InitializationEvent();

    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override;
    void OnDestroy() override;

private:
    engine::Routine BlinkigCoro(BoneHud boneHud);
    void ShowDamage() const;
    void ShowBonus();
    void FollowSkeleton() const;
    void HideInReview() const;
};
