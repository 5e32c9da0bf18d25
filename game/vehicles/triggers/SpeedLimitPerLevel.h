#pragma once
#include "engine/core/Static.h"
#include "engine/scene/Component.h"

/// A level's own speed limit for the vehicle.
class SpeedLimitPerLevel : public engine::Component {
public:
    float speedLimitMultiplier = 1;
    float clampedSpeedLimit = -1;  ///< km/h; 0.001 or less = off, like the next
    bool overideSpeedByLevel = false;
    int speedLevel = -1;  ///< engine level whose limit is the highest here
    bool useMinSpeedLimit = false;
    float minSpeedLimit = -1;
    float debug_currentSpeedLimit = 0;  ///< last answer, for the inspector

    /// What becomes of a vehicle's limit in the current level.
    static float TryOverrideSpeedLimit(float currentSpeedLimit);
    void Init();
    bool CanUseMinSpeedLimit() const { return useMinSpeedLimit && minSpeedLimit > 0.001f; }
    bool CanUseClampSpeedLimit() const { return clampedSpeedLimit > 0.001f; }

    void OnCreate() override { Init(); }
    void OnEnable() override { Init(); }
    void OnDestroy() override;

private:
    float Override(float limit) const;

    static inline engine::Static<engine::Ref<SpeedLimitPerLevel>> instance;

    bool isInited = false;
};
