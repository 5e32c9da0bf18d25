#pragma once
#include "engine/scene/Component.h"

/// Pushes the prop beside it by chance when it gets loose, or lets it loose when asked.
class RigidbodyHelper : public engine::Component {
public:
    bool addForceOnKinematicRigidRelease = false;
    engine::Vector3 minRandForce, maxRandForce;              ///< metres per second
    engine::Vector3 minAngularVelocity, maxAngularVelocity;  ///< radians per second

    void AddForce();
    void ReleaseKinematicRigid();

    void OnCreate() override;
};
