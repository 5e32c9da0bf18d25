#pragma once
#include "engine/core/Event.h"
#include "engine/core/Static.h"
#include "engine/scene/Component.h"

/// The upgrades of the 2D cars; 3D editions have none.
class Car2DParameters : public engine::Component {
public:
    static constexpr int MaxUpgradesLevels = 199;

    /// The new level.
    static inline engine::Static<engine::Event<int>> EngineUpgradeEvent, BoostUpgradeEvent, CoinsBonusUpgradeEvent;

    static Car2DParameters* Instance() {
        if (!instance) instance = engine::FindFirst<Car2DParameters>();
        return instance;
    }

    int engineUpgradeIndex() const { return 0; }
    int boostUpgradeIndex() const { return 0; }
    int offlineEarningUpgradeIndex() const { return 0; }
    void AddVideoEngineReward() {}
    void AddVideoBoostReward() {}
    void AddVideoBonusReward() {}
    int GetEngineUpgradePrice() const { return 0; }
    int GetCurrentMinUpgradePrice() const { return 0; }
    /// A negative level: the current one.
    float GetCurrentCoinMultiplier(int level) const {
        (void)level;
        return 1;
    }

private:
    static inline engine::Static<engine::Ref<Car2DParameters>> instance;
};
