#pragma once
#include "engine/scene/Component.h"

/// A free camera around a target, turned by dragging and brought nearer by the wheel.
class CameraOrbit : public engine::Component {
public:
    engine::Ref<engine::SceneObject> target;
    float distance = 5;  ///< metres
    float xSpeed = 120, ySpeed = 120;
    float yMinLimit = -20, yMaxLimit = 80;  ///< degrees
    float distanceMin = 0.5f, distanceMax = 15;
    float smoothTime = 2;  ///< the higher, the sooner it comes to rest

    void OnStart() override;
    void OnLateUpdate() override;

private:
    float yaw = 0, pitch = 0;                            ///< degrees
    float horizontalVelocity = 0, verticalVelocity = 0;  ///< degrees per frame
};
