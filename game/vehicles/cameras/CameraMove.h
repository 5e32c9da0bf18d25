#pragma once
#include "game/core/flow/SceneSingleton.h"

/// The gameplay camera.
class CameraMove : public Utils::SceneSingleton<CameraMove> {
public:
    enum class State : int32_t {
        start,
        downhill,
        beforeJump,
        jump,
        flying,
        landing,
        finish,
        startLiveOps,
        closeToTarget,
        afterClick
    };

    State cameraState = State::start;
    bool disableAutoRotation = false;
    bool updatePos = true;  ///< follows the target

    engine::Vector3 deltaVector1, deltaVector2;

    void SetState(State state) { cameraState = state; }
    void SetShake(bool on) { (void)on; }
    void SetFinishTargetCameraPos(const engine::Vector3& position) { (void)position; }
    void SetAdditionalCameraAnims(bool state, bool disableLoop) { (void)state, (void)disableLoop; }
    void ForceCameraFOV(float fov, bool immediately, float blackScreenTime) {
        (void)fov, (void)immediately, (void)blackScreenTime;
    }
};
