#pragma once
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"

/// Keeps a fast body from passing through thin geometry: it looks back along each physics step.
class DontGoThroughThings : public engine::Component {
public:
    bool sendTriggerMessage = false;  ///< tells volumes on the way that the body passed through them
    engine::LayerMask layerMask = engine::LayerMask::All;
    float skinWidth = 0.1f;  ///< share of the smallest extent that may sink in; 0 from the first frame on

    void OnStart() override;
    void OnPhysicsStep() override;

private:
    /// The first thing on the way since the last step notices the body or stops it.
    void LookBack(const engine::Vector3& movement);
    /// The body itself and the limbs that hang on it.
    bool IsOwn(const engine::Body* body) const;

    engine::Ref<engine::Body> myRigidbody;
    engine::Ref<engine::Collider> myCollider;
    engine::Vector3 previousPosition;
    float minimumExtent = 0, partialExtent = 0;  ///< metres
};
