#pragma once
#include <vector>

#include "engine/physics/Wheel.h"

/// Tunes springs and dampers of a vehicle's wheels by two numbers, whatever mass they carry.
class EasySuspension : public engine::Component {
public:
    float naturalFrequency = 10;  ///< radians per second
    float dampingRatio = 0.8f;    ///< 1 = no overshoot
    float forceShift = 0.03f;     ///< metres that the force acts below the centre of mass
    bool setSuspensionDistance = true;
    bool disableAtStart = false;  ///< the wheels keep the springs of their template
    bool forceSuspensionDistance = false;
    float forcedSuspensionDistance = 0.7f;  ///< metres
    bool forceAppPointDistance = false;
    float forcedAppPointDistance = 0;  ///< metres

    void OnStart() override;
    void OnUpdate() override;

private:
    void Tune(engine::Wheel& wheel) const;

    std::vector<engine::Ref<engine::Wheel>> wheelColliders;
    engine::Ref<engine::Body> rigid;
};
