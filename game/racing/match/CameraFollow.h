#pragma once
#include "engine/render/Camera.h"
#include "game/core/flow/SceneSingleton.h"
#include "game/core/ui/BoardManager.h"

/// The camera of the match race: glides along with whatever vehicle the player drives.
class CameraFollow : public Utils::SceneSingleton<CameraFollow> {
public:
    struct CameraLimitsValue {
        bool useX = false, useY = false, useZ = false;
    };
    /// How a board is filmed.
    struct CameraBoardParams {
        BoardManager::Board board{};
        engine::Vector3 cameraDelta;
        float cameraDeltaSpeed = -1;  ///< above 0 only
        CameraLimitsValue cameraLimits;
    };

    engine::Ref<engine::Camera> mainCamera;  ///< else the first one below
    std::vector<CameraBoardParams> boardParams;

    float smoothDamp = 0.05f;  ///< seconds
    bool useSmoothDamp3D = false;
    engine::Vector3 smoothDamp3D{0.05f, 0.05f, 1};  ///< seconds for each axis

    engine::Ref<engine::SceneObject> target;
    engine::Vector3 targetDelta;  ///< wanted way from the target to the camera
    float targetDeltaSpeed = 4;

    bool useLimits_X = false, useLimits_Y = false, useLimits_Z = false;
    engine::Vector2 limitsMinMax_X, limitsMinMax_Y, limitsMinMax_Z;  ///< world axes

    void SetTarget(engine::SceneObject* t) { target = t; }
    void SetTargetDelta(const engine::Vector3& delta, float deltaSpeed, bool now);
    /// A limit holds from the moment on at which the camera is inside it: it never jumps.
    void UseLimits(bool useX, bool useY, bool useZ);
    void SetLimits(const engine::Vector2& x, const engine::Vector2& y, const engine::Vector2& z);
    void SetLimitsX(const engine::Vector2& minMax) { limitsMinMax_X = minMax; }
    void SetLimitsY(const engine::Vector2& minMax) { limitsMinMax_Y = minMax; }
    void SetLimitsZ(const engine::Vector2& minMax) { limitsMinMax_Z = minMax; }
    void BoardShow(BoardManager::Board board);

    void OnCreate() override;
    void OnLateUpdate() override;

private:
    engine::Vector3 Follow(const engine::Vector3& goal);

    engine::Vector3 currentDelta;
    engine::Vector3 currentVelocityRef;
    bool canUseLimits_X = false, canUseLimits_Y = false, canUseLimits_Z = false;
};
