#pragma once
#include "engine/scene/Component.h"

class RailcarController;
namespace engine {
class BoxCollider;
class Collider;
}  // namespace engine

/// Flies a plane that has left its path, and keeps it out of what stands in its way.
class PlaneManualFlight : public engine::Component {
public:
    engine::Ref<engine::SceneObject> trans;           ///< the plane; none: the own object
    engine::Ref<engine::BoxCollider> collisionProbe;  ///< none: the first box below
    engine::Ref<RailcarController> rc;
    float yawSpeed = 70;            ///< degrees per second at full input
    float maxPitchAngle = 30;       ///< degrees
    float pitchResponseSpeed = 90;  ///< degrees per second
    engine::LayerMask blockingLayers = engine::LayerMask::None, crashLayers = engine::LayerMask::None;
    float skin = 0.05f;  ///< distance kept, metres

    float currentPitchAngle = 0;

    void UpdateFreeFlight();
    void TryMove(const engine::Vector3& moveDelta);
    void ResolveOverlaps();
    void Explode(const engine::Collider& hit);
    static float NormalizeAngle360(float angle);

    void OnCreate() override;
};
