#pragma once
#include "game/core/flow/SceneSingleton.h"

/// The camera of the ball levels: follows the ball, comes closer on landings and can hold still for an event.
class CameraController : public Utils::SceneSingleton<CameraController> {
public:
    static inline engine::Static<float> cameraFollowSpeed{1};
    static inline engine::Static<float> landingDistanceCameraFactor{1}, cameraTriggerDistanceCameraFactor{1};

    engine::Ref<engine::SceneObject> oldCamera;  ///< switched off at the start
    engine::Ref<engine::SceneObject> target;     ///< the ball
    bool setDefaultOffsetTargetOnJump = true;
    engine::Vector3 positionOffset{0, 4, -4}, positionOffsetTarget{0, 4, -4};  ///< from the ball; where that goes
    float distanceFactor = 1, distanceCameraFactorTarget = 1;                  ///< scale the offset
    bool usePos = false, useRot = false;
    bool followTargetPos = true;
    float positionOffsetSpeed = 1, distanceFactorSpeed = 1;

    void ChangePositionTargetOffset(const engine::Vector3& offset, bool instant);
    void SetRotation(float speed);
    void SetPosition(const engine::Vector3& position);
    /// Stays where it is for so many seconds and then catches up.
    void ShowEventMode(float duration, float cameraFactor);

    void OnCreate() override { instance = this; }
    void OnStart() override;
    void OnLateUpdate() override;

private:
    void FollowPhase();
    void FrameLanding();
    engine::Routine EventMode(float duration, float cameraFactor);

    float landingTime = 0;  ///< seconds
    engine::Vector3 currTargetPosition, currentVelocityRef;
};
