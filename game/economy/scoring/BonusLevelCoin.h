#pragma once
#include "engine/render/Material.h"
#include "engine/scene/Component.h"

/// A coin of the bonus level. Each one picked up is worth 100 more than the one before.
class BonusLevelCoin : public engine::Component {
public:
    // Of all coins; cleared when the bonus level goes.
    static inline engine::Static<float> rotationOffset{0.0f};  ///< degrees between successive coins, summed up
    static inline engine::Static<int> coinsMultiplier{0};      ///< coins picked up
    static inline engine::Static<int> totalCoinsReward{0};

    engine::Vector3 rotateSpeed{0, 180, 0};         ///< degrees per second
    engine::Ref<engine::Material> getCoinMaterial;  ///< once picked up; fades by its value "AlphaModifierText"

    bool pickup = false;
    float alpha = 0;         ///< 1 to 0 after the pick-up
    engine::Vector3 s1, s2;  ///< scales at the start and at the end of the fade

    static void AddTotalCoins(int value) { totalCoinsReward += value; }

    void OnStart() override;
    void OnUpdate() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnDestroy() override;

private:
    void Fade();
};
