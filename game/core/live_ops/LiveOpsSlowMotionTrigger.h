#pragma once
#include "engine/scene/Component.h"

/// Slows the game down while the vehicle is near a live-ops target.
class LiveOpsSlowMotionTrigger : public engine::Component {
public:
    bool slowMoEnabled = false;

    void EnableSlowMotion();
    void DisableSlowMotion();
    void HandleLevelWin() { DisableSlowMotion(); }

    void OnStart() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

private:
    engine::Routine SlowDown();
    engine::Routine SpeedUp();
    engine::RoutineHandle timeScaleRoutine;
};
