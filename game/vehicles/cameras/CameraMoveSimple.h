#pragma once
#include "game/vehicles/cameras/CameraMove.h"

/// Takes the place of the gameplay camera's own following: a plain smooth camera that looks at the player from an
/// offset of each phase. The gameplay camera on the same object still says which phase it is.
class CameraMoveSimple : public engine::Component {
public:
    struct StateParaameters {
        engine::Vector3 cameraDelta;  ///< from the player
        float cameraMoveSmoothTime = 0.2f;
        float positionLerpSpeed = 4;
    };

    StateParaameters awakeParameters, startParameters, downhillParameters, jumpParameters, flyingParameters,
        landingParameters, finishParameters, closeToTargetParameters;
    float currentCameraMoveSmoothTime = 0.05f;  ///< seconds
    float positionLerpSpeed = 4;
    float rotateInputSpeed = 1;  ///< metres for each pixel
    engine::Vector2 rotateMinMaxX{-5, 5}, rotateMinMaxY{-5, 5};

    engine::Ref<CameraMove> legacyCameraMove;
    engine::Ref<engine::Camera> cam;
    engine::Ref<engine::SceneObject> targetTrans;
    engine::Vector3 currentCameraDelta;
    CameraMove::State currentCameraState = CameraMove::State::start;

    void UpdateState(CameraMove::State state, bool force);
    void Initialize();
    void InitTargetTrans();

    void OnStart() override;
    void OnLateUpdate() override;

private:
    engine::Routine TakeOver();
    const StateParaameters* ParametersOf(CameraMove::State state) const;
    void CentreCamera();
    void Drag();

    engine::Ref<engine::SceneObject> childTrans;
    engine::Vector3 currentCameraPosition, currentVelocityRef;
    engine::Vector2 lastMousePos;
    engine::Vector3 inputRotateAdd, currentInputRotateAdd;  ///< wanted and applied
    bool fixFitstTouch = true;  ///< a finger that lies on the screen already counts as just put down
};
