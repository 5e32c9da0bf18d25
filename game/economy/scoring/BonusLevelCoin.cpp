/*
 * Spins a bonus coin and, once it is touched, counts its worth and fades it out. The count and the
 * total are shared by all coins, and BonusLevelResultPage reads them for the reward, so they have
 * to last until then.
 */
#include "game/economy/scoring/BonusLevelCoin.h"

#include "engine/core/Clock.h"
#include "engine/render/Renderer.h"
#include "game/economy/scoring/PointsManager.h"

using namespace engine;

void BonusLevelCoin::OnStart() {
    rotationOffset += 20;
    Host()->SetLocalRotation(Host()->LocalRotation() * Quaternion::Euler(0, rotationOffset, 0));
    s1 = {1, 1, 1};
    s2 = {3, 3, 3};
}

void BonusLevelCoin::OnUpdate() {
    const Vector3 turn = rotateSpeed * Clock::UnscaledFrameTime();
    Host()->SetLocalRotation(Host()->LocalRotation() * Quaternion::Euler(turn));
    if (pickup) Fade();
}

void BonusLevelCoin::Fade() {
    static const PropertyId alphaId("AlphaModifierText");
    if (auto* renderer = Get<Renderer>())
        if (Material* material = renderer->OwnMaterial()) material->SetFloat(alphaId, alpha);
    // Alpha runs from 1 down to 0, so the scale grows from 1 through 2 at alpha 0.5 to 3.
    Host()->SetLocalScale(Lerp(s2, s1, alpha));
    alpha -= Clock::UnscaledFrameTime();
    // The coin is switched off and not destroyed, since OnDestroy of a single coin clears the
    // totals of all.
    if (alpha < 0) Host()->SetActive(false);
}

void BonusLevelCoin::OnTriggerEnter(Collider&) {
    if (pickup) return;
    if (auto* renderer = Get<Renderer>()) renderer->SetMaterial(getCoinMaterial);
    // The count goes up first: three coins bring 100, 200 and 300, together 600.
    const int worth = ++coinsMultiplier * 100;
    // In a run that scores hits this adds the worth to the total too: such a coin counts twice.
    if (auto* points = PointsManager::Instance()) points->ShowHitNotification(Position(), worth, false, false);
    pickup = true;
    alpha = 1;
    AddTotalCoins(worth);
}

void BonusLevelCoin::OnDestroy() {
    rotationOffset = 0;
    coinsMultiplier = 0;
    totalCoinsReward = 0;
}

DESCRIBE(BonusLevelCoin, Component) {
    FIELDS(getCoinMaterial);
}
