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
    bool changeVehicleTorque = false;
    engine::Vector2 minMaxTorque;

    engine::Vector3 GetStartingVelocity(float upgradeLevel) const;
    engine::Vector3 GetFlyingVelocity(float upgradeLevel) const;
    void OnStartGame();

    void OnCreate() override;
    void OnStart() override;

private:
    /// 0 at the lowest upgrade level, 1 at the highest; may lie outside.
    float ShareOfRange(float upgradeLevel) const;
};
