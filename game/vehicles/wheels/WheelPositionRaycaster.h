#pragma once
#include <vector>

#include "engine/scene/Component.h"

/// Which wheel of a vehicle it is. A middle wheel stands 4 after the corner of the same side and end.
enum class RaycastWheelType : int32_t {
    None = -1,
    FrontLeft,
    RearLeft,
    FrontRight,
    RearRight,
    FrontLeftMiddle,
    RearLeftMiddle,
    FrontRightMiddle,
    RearRightMiddle
};

/// A wheel for show that follows the ground below it.
class WheelPositionRaycaster : public engine::Component {
public:
    engine::Ref<engine::SceneObject> wheelTransform;                 ///< none: the first child
    std::vector<engine::Ref<engine::SceneObject>> reparentAsChilds;  ///< go with the wheel
    engine::LayerMask groundLayer{1};
    RaycastWheelType wheelType = RaycastWheelType::None;
    float wheelRadius = 0.5f;
    float suspensionTravel = 0.25f;  ///< up and down from the rest height, metres
    float groundSinkDepth = 0;       ///< metres
    float positionSpeed = 3;         ///< metres per second; below 0 = at once
    float raycastInterval = 0;       ///< seconds

    /// Null when there is no child either.
    engine::SceneObject* Wheel() const { return wheelTransform ? wheelTransform.Get() : Host()->Child(0); }

    void OnCreate() override;
    void OnUpdate() override;

private:
    void LookForGround();
    float TargetLocalY() const;

    float _neutralLocalY = 0;
    float _raycastTimer = 0;
    bool _lastHit = false;
    float _lastHitY = 0;
};
