#pragma once
#include "engine/physics/Body.h"
#include "game/level/volumes/SlowMotionZone.h"

/// Slows the game while the player flies through, and may pull the player to the goal.
class SlowMotionTrigger : public SlowMotionZone {
public:
    bool forceToTarget = false;
    bool forceDontDisableOnExit = false;     ///< pulls on until the run ends
    bool forceOnlyWhenAlive = false;         ///< not a vehicle that brakes already
    float forceFactor = 1;                   ///< metres per second in each frame
    float initMinTimeScale = 0.2f;           ///< the slowest
    bool checkCarLayer = false;              ///< anything of the vehicle counts, nothing else
    bool useSlowMotionWithDuration = false;  ///< a fixed time in place of the stay
    float slowMotionDuration = 2;            ///< seconds of real time

    engine::Ref<engine::SceneObject> targetTrans;  ///< the level's goal
    engine::Ref<engine::Body> playerRigid;         ///< who is pulled

    void ForceSlowMotion() { EnableSlowMotion(); }
    void EnableSlowMotion() override;
    void DisableSlowMotion() override;

    void OnStart() override;
    void OnUpdate() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

protected:
    bool IsOver() const override;
    float Floor() const override;

private:
    void Pull(engine::Body* body, bool isAlive);
};
