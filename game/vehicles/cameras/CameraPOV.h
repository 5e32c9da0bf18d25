#pragma once
#include <vector>

#include "engine/render/Camera.h"
#include "game/core/ui/BoardManager.h"

namespace engine {
class Canvas;
}

/// A second camera that a level puts in place of the gameplay camera: it rides at an offset from the rider, may open
/// with a flight from the goal to the player and tilts up after the take-off.
class CameraPOV : public engine::Component {
public:
    bool waitForSplashScreen = false;
    std::vector<BoardManager::Board> waitOnBoards;
    bool disableObjectOnInput = false;  ///< the first touch ends it
    float speed = 3;
    engine::Vector3 delta;  ///< from the rider

    // The opening
    std::vector<int> playAnimFromSceneTargetToPlayerOnFirstAttemptAtLevelIndex;  ///< 1 = yes; beyond its end: no flight
    bool playAnimFromSceneTargetToPlayer = false;
    std::vector<engine::Ref<engine::Canvas>> playAnimFromSceneTargetToPlayerCanvasToDisabled;
    engine::Vector3 startCameraDelta0{12, 1, 0}, startCameraDelta1{0, 1, -4};
    float startCameraAnimSpeed = 6;
    bool allwaysLookAtTargetAndIgnoreFixedRotationAfterStartRotation = false;

    // After the take-off
    bool rotateToUpAfterHit = false;
    float rotateToUpAfterHitSpeed = 1;
    float rotateToUpAfterHitDelay = 1.7f;  ///< seconds from the first airborne frame
    engine::Vector3 afterHitRotationEuler{75, 0, 0}, afterHitDelta;

    // At the finish
    bool dontSwitchToNormalCamAtGameplayEnd = false;
    engine::Vector3 afterFinishDelta;
    float afterFinishFOV = 100;
    float finishFOVChangeSpeed = 8;        ///< degrees per second; fades
    float finishDeltaChangeSpeed = 0.66f;  ///< metres per second; fades

    engine::Ref<engine::Camera> myCam;
    engine::Ref<engine::SceneObject> target;
    bool finishState = false;

    void TrySetTarget();
    bool IsWaitingBoard() const;

    void OnStart() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    void DecideOpening();
    void BeginAtGoal();
    engine::Routine TakeOver();
    engine::Routine Open();
    void ShowCanvases(bool on);
    void EndFlight();
    void HandBack();
    void ShowGameplayCamera();
    void DriftToFinish();
    void TurnFreely();
    void LookAtPlayer();
    void TiltUp();
    void BlendAfterHit();

    engine::Ref<engine::Camera> replaced;  ///< the gameplay camera, while this one has the picture
    engine::Quaternion defaultRotation, afterHitRotation;
    double hitTime = -1;  ///< game time of the first airborne frame
    float afterHitRotationFactor = 0;
    float startRotattionFactor = 0;
    bool lerpToNormalRotation = false;
};
