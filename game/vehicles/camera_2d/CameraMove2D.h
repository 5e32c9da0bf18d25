#pragma once
#include "game/core/flow/SceneSingleton.h"

namespace engine {
class Body2D;
class Camera;
}  // namespace engine

/// The side-view camera. The rig moves in the plane of the game; its first child carries the camera and zooms
/// by moving along its depth.
class CameraMove2D : public Utils::SceneSingleton<CameraMove2D> {
public:
    enum class State : int32_t {
        follow,               ///< the car, looking ahead
        slingshot,            ///< the sling and what lies before it
        slingshotSceneStart,  ///< on the way from the far end of the level to the sling
        cameraCloseUp         ///< for a moment at something that happened elsewhere
    };

    bool debug = false;                      ///< logs every change of the state
    engine::Vector2 minBounds0, minBounds1;  ///< near, far
    engine::Vector2 maxBounds;
    float camDistanceSensitivity = 0;                  ///< zoom for each metre per second, 1 = far
    float maxDeltaSpeedMagnitude = 0;                  ///< metres that it looks ahead
    engine::Vector3 cameraDistance0, cameraDistance1;  ///< local place of the camera: near, far
    bool useCameraDistanceAfterJump = false;
    engine::Vector3 cameraDistance0AfterJump, cameraDistance1AfterJump;
    float cameraMoveSpeed = 6;
    float distanceMoveSpeed = 100;
    float cameraSmoothDampMaxSpeed = 0.05f;  ///< seconds that the rig lags behind

    State state = State::follow;
    engine::Ref<engine::Body2D> targetRigid;  ///< what it follows; without one it stands still

    void SetState(State newState);
    /// Looks at the object for a moment. Nobody shoots meanwhile.
    void SetCloseUp(const engine::SceneObject* targetTrans);
    void VehicleWasJumped();

    /// Depth for turning screen points into places in the level.
    float CameraDistanceZ() const;
    /// A place at the upper edge of the picture.
    engine::Vector3 UpWorldBound() const;
    engine::Vector2 ClampCameraPos(engine::Vector2 pos2D);

    void OnCreate() override;
    void OnStart() override;
    void OnLateUpdate() override;

private:
    void FindTarget();
    void Follow();
    void ShowSlingshot();
    /// False when a finger has cut it short.
    bool PanToSlingshot();
    /// Share of the way per second.
    void Zoom(const engine::Vector3& goal, float speed);
    engine::Routine DisableCloseUp(float duration);
    engine::Routine UpdateCameraDistanceValues();

    engine::Ref<engine::SceneObject> camTrans;
    engine::Ref<engine::Camera> cam;
    float zPos = 0;
    engine::Vector2 currentTargetSpeed;  ///< smoothed, as the next
    engine::Vector2 targetPosition2D;
    engine::Vector3 targetPosition;
    engine::Vector3 currentVelocityRef;
    // These grow from 0: the camera sets off gently.
    float currentCamDistanceSensitivity = 0, currentCameraMoveSpeed = 0, currentDistanceMoveSpeed = 0;
    float slingshotPosFactor = 0;  ///< 0..2, how far the picture has slid ahead of the sling
    float farShare = 0;            ///< 1 = at the far distance
    engine::Vector3 closeUpPosition;
    engine::RoutineHandle closeUp;
    State returnToState = State::follow;
};
