#pragma once
#include <vector>

#include "game/core/flow/SceneSingleton.h"

/// What the player's upgrades are worth in a fight, from none to all of a level.
struct FighterRanges {
    float minHP = 2, maxHP = 4;
    float minHitPower = 0.05f, maxHitPower = 0.2f;       ///< life that a hit takes
    float minHitInterval = 0.2f, maxHitInterval = 0.4f;  ///< seconds between hits; the least with all upgrades
    float minOpponentAutoDodge = 0.1f, maxOpponentAutoDodge = 0.5f;  ///< the least with all upgrades
};

/// The rules of the fights in a scene.
class GlobalPlayerFighterParameters : public Utils::SceneSingleton<GlobalPlayerFighterParameters>,
                                      public FighterRanges {
public:
    engine::Vector3 playerRagdollForce, bossRagdollForce;  ///< impulse of the knock-out
    float enableRagdollForceRandomizeFactor = 0.15f;       ///< it varies by this share
    std::vector<int> maxUpgradeIndexPerLevel{6, 9, 12, 15, 18, 21, 24, 26, 30};

    /// The upgrade level that counts as all on the current level.
    int GetCurrentMaxUpgradeIndex() const;
    engine::Vector3 GetRagdollForce(bool isPlayer) const;
};
