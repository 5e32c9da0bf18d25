#pragma once
#include "engine/physics/Body.h"

/// Pulls the first player who enters toward its place until the run is won.
class TargetTriggerForce : public engine::Component {
public:
    float force = 1;  ///< metres per second in each frame

    engine::Ref<engine::Body> playerRigid;

    void OnStart() override { SetEnabled(false); }
    void OnTriggerEnter(engine::Collider& other) override;
    void OnUpdate() override;
};
