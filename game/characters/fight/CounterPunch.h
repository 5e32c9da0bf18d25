#pragma once
#include "engine/scene/Component.h"

class DazedRival;
class FighterController;

/// Gives the hits of a fight their weight, from the view that it shakes, and the player his chance: once he has blocked
/// a blow, his next hit takes several times as much life. So does the one that throws a dazed rival down, and a kick
/// while the rival ducks or gloats.
class CounterPunch : public engine::Component {
public:
    float chance = 1.3f;      ///< seconds after a block
    float worth = 3;          ///< usual hits, beside the hit itself
    float bigWorth = 7;       ///< the same for the hit on a dazed rival
    float pause = 0.05f;      ///< in which a hit holds the game, seconds; a counter-punch holds it three times as long
    float shakeAngle = 0.7f;  ///< degrees; three times as much for a counter-punch
    float shakeTime = 0.25f;  ///< seconds
    float closeUp = 0;        ///< share of the field of view by which it narrows for the big hits
    engine::Ref<engine::SceneObject> sign;       ///< shown while the player has his chance
    engine::Ref<engine::SceneObject> bigSign;    ///< the same while the rival is dazed
    engine::Ref<engine::SceneObject> lastSign;   ///< in its place where that hit ends the fight; none: bigSign
    engine::Ref<engine::SceneObject> kickSign;   ///< the same while a kick counts several times; none: it never does
    engine::Ref<engine::SceneObject> stopSign;   ///< the same while only a kick stops the blow that comes
    engine::Ref<engine::SceneObject> guardSign;  ///< shown at blows that the rival is guarded against
    engine::Ref<engine::SceneObject> earlySign;  ///< shown at a blow that costs life since the block began too early
    engine::Ref<engine::SceneObject> effect;     ///< particles at the opponent's head

    void OnStart() override;
    void OnUpdate() override;

private:
    void FollowFight();
    void TakeBlow();
    bool IsCounter() const;
    void Hit(FighterController& rival);
    void ThrowDown(FighterController& rival, DazedRival& dazed);
    void FollowMoves(FighterController& rival);
    void ShowSigns(bool isLastHit) const;
    void StrikeBack(FighterController& rival, float life);
    void GiveWeight(float factor);
    void Shake();
    void ComeNear();

    engine::Ref<FighterController> player;
    float playerLife = 0, rivalLife = 0;  ///< in the last frame
    double chanceEnd = 0, kickEnd = 0;    ///< game time
    double earlyEnd = 0;                  ///< game time
    engine::Vector3 restAngles;
    float shakeLeft = 0, shakeFactor = 1;
    bool isRivalDazed = false;
    bool mustKick = false;  ///< nothing else stops the blow that comes
    double nearEnd = 0;     ///< real time
    float nearness = 0, wideView = 0;
};
