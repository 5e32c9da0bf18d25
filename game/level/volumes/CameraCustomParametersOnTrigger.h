#pragma once
#include "engine/physics/Collider.h"

/// Another offset of the gameplay camera while the vehicle is inside.
class CameraCustomParametersOnTrigger : public engine::Component {
public:
    engine::Vector3 newDeltaVector2{1, 1, 1};
    bool multiplyCalls = false;  ///< works again some seconds after the exit

    engine::Vector3 orgDeltaVectore2;
    bool wasEnter = false, wasExit = false;
    engine::Ref<engine::Collider> myCollider;
    double enterTime = 0;  ///< game time

    void RestoreEnterAndExitFlags();

    void OnStart() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;
};
