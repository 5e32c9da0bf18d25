#pragma once
#include <vector>

#include "game/core/flow/SceneSingleton.h"

class RailcarController;
namespace engine {
class Camera;
class UiText;
}  // namespace engine

/// The camera of the delivery editions: glides after an anchor that hangs on the vehicle or the level, as the chosen
/// preset says. A stop may take it over while it serves the vehicle.
class TrainCamera : public Utils::SceneSingleton<TrainCamera> {
public:
    struct CameraSettings {
        // Where the anchor hangs, the first that applies; none: on the level.
        bool setPatentToTrain = false;          ///< the vehicle's first unit
        bool setPatentToMeshTransform = false;  ///< that unit's body; goes before the others
        bool setParentToPlaneParent = false;    ///< the plane's body
        bool allowMove = false;                 ///< the player may turn and zoom it
        engine::Vector3 initLocalPosition;
        engine::Vector3 initLocalRotation;  ///< degrees
        bool dynamicRotationFromSpeed = false;
        bool dynamicInitLocalPositionXFromTurn = false;  ///< slides sideways in curves
        engine::Vector3 initLocalRotationSpeed100Percent;
        bool forceGlobalRotation = false;
        bool lookAtTarget = false;
        bool lookDirectlyAtRailwayMeshTransform = false;
        float lookAtTargetForwardDeltaCurrentSpeedMultiplier = 0;  ///< how far ahead of the unit to look
        float FOV = 60;                                            ///< degrees
    };

    engine::Ref<engine::Camera> mainCamera;
    engine::Ref<engine::SceneObject> cameraTargetIntermediaryTransform;  ///< the anchor; made when missing
    float intermediarySpeedFactor = 4;                                   ///< rate of gliding and turning
    engine::Ref<engine::SceneObject> levelParentTrans;
    engine::Ref<engine::UiText> cameraIndexTxt;
    float swipeMultiplierX = 0.1f, swipeMultiplierY = 0.1f;  ///< degrees per pixel
    float pinchSpeed = 0.08f;                                ///< degrees per pixel
    float minZoom = 20, maxZoom = 105;                       ///< degrees
    engine::Vector3 initPositionDelta{1, 7, -15};            ///< from the first unit
    engine::Vector3 initRotationDelta{45, 0, 0};
    std::vector<CameraSettings> cameraSettings;
    int currentCameraSettingsIndex = 0;
    // Of the stop that serves the vehicle, else empty.
    engine::Ref<engine::SceneObject> forcedStaticIntermediaryTransform, forcedLookAtTransform;

    engine::Vector3 directionToLookAt;
    engine::Quaternion targetTransRotation;
    bool cameraRotateInProgress = false;  ///< the player turned it in this frame
    float forcedFOV = -1;                 ///< asked for by a stop; the preset's stays in force
    bool initialised = false;
    bool isPlaced = false;  ///< behind the vehicle, once for each level

    CameraSettings& CurrentCameraSettings() { return cameraSettings.at(size_t(currentCameraSettingsIndex)); }
    void InitCameraAfterLevelLoad();
    void ApplyCurrentCameraSettings();
    void SwitchCamera();
    /// The player's vehicle has other units; the first ones come after the level.
    void UpdatedMainTrain();
    void UpdateCameraIndex();

    void UseForceIntermediaryTransform(engine::SceneObject* t) { forcedStaticIntermediaryTransform = t; }
    void UseForcesLookAtTransform(engine::SceneObject* t) { forcedLookAtTransform = t; }
    void UseDefaultIntermediaryTransform() { forcedStaticIntermediaryTransform = nullptr; }
    void UseDefaultLookAtTransform() { forcedLookAtTransform = nullptr; }
    void UseForcedFOV(float fov) { forcedFOV = fov; }
    void UseDefaultFOV() { forcedFOV = -1; }

    void OnUpdate() override;

private:
    engine::SceneObject* AnchorParent();
    /// The stop's place when it has one.
    engine::SceneObject& Goal() const;
    void FollowFingers(const CameraSettings& preset);
    void Orbit(engine::Vector2 movement);
    void Zoom();
    void MoveAnchor(const CameraSettings& preset);
    void ChooseRotation(const CameraSettings& preset);
    void Look(const engine::Vector3& from, const engine::Vector3& to);
};

/// A level's own place for the anchor of one preset.
class ChangeTrainCameraInitLocalPositionAtStart : public engine::Component {
public:
    engine::Vector3 initLocalPosition{7.5f, 7.5f, -10};
    int cameraSettingsIndex = 0;

    void OnStart() override;
};
