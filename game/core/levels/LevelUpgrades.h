#pragma once
#include "engine/core/Static.h"
#include "engine/math/Curve.h"
#include "engine/scene/Component.h"

/// How the level turns upgrade levels into launch and flight velocities. At most one in a level scene.
class LevelUpgrades : public engine::Component {
public:
    static inline engine::Static<engine::Ref<LevelUpgrades>> Ins;  ///< the living one

    float minUpgradeLvl = 0, maxUpgradeLvl = 0;
    engine::Vector3 startVelocityMin{0, 0, 5}, startVelocityMax{0, 0, 15};  ///< m/s
    engine::Vector3 flyingVelocityMin, flyingVelocityMax;
    engine::Curve curve = engine::Curve::Flat({{0, 0}, {1, 1}});
    bool noLandingAnimation = false, ragdollHitEndDelay = false, showResultAfterSkip = false;
    bool changeCameraDeltaVector1 = false;
    engine::Vector3 DeltaVector1;  ///< camera offsets of this level
    bool changeCameraDeltaVector2 = false;
    engine::Vector3 DeltaVector2;
    /// Metres per second ahead that no hit takes from a played rider for long, and for how many seconds after his
    /// throw. 0: he is as slow as he was hit.
    float lastingSpeed = 0, lastingSpeedPerUpgrade = 0;
    float lastingSeconds = 0, lastingSecondsPerUpgrade = 0;
    bool changeVehicleTorque = false;
    engine::Vector2 minMaxTorque;
    float rampSpeedKept = 0;  ///< share of his vehicle's speed ahead with which a rider is thrown at least

    engine::Vector3 GetStartingVelocity(float upgradeLevel) const;
    engine::Vector3 GetFlyingVelocity(float upgradeLevel) const;
    float GetLastingSpeed(float upgradeLevel, float secondsAfterThrow) const;
    void OnStartGame();

    void OnCreate() override;
    void OnStart() override;

private:
    /// 0 at the lowest upgrade level, 1 at the highest; may lie outside.
    float ShareOfRange(float upgradeLevel) const;
};
