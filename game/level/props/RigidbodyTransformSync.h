#pragma once
#include "engine/physics/Body.h"

/// Makes an object that is moved by other means than physics push what it meets.
class RigidbodyTransformSync : public engine::Component {
public:
    enum class SyncMode : int32_t { EveryFixedUpdate, EveryNFixedSteps, EveryXSeconds };

    SyncMode syncMode = SyncMode::EveryFixedUpdate;
    int fixedStepInterval = 2;
    float syncIntervalSeconds = 0.1f;  ///< game time
    bool syncPosition = true, syncRotation = true;

    engine::Ref<engine::Body> rb;

    /// Where it is now it gets without a push.
    void ForceSync();

    void OnCreate() override;
    void OnPhysicsStep() override;

private:
    bool IsDue();

    int fixedCounter = 0;
    double nextSyncTime = 0;
    engine::Vector3 lastPosition;  ///< from where it pushes
    engine::Quaternion lastRotation;
};
