#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/SceneEvent.h"

class ThirdPersonController;

/// An unseen volume of an obstacle course that does something to the runners in it.
class SceneTrigger : public engine::Component {
public:
    enum class TriggerAction : int32_t {
        Nothing = -1,
        Respawn,
        Unused,
        SlowDown,
        Bounce,
        BounceTrap,
        EnableRagdoll,
        BounceMax,
        EnableRagdollWithUpForce,
        AIForceJump,
        AddForceRight,
        AddForceLeft
    };

    TriggerAction action = TriggerAction::Respawn;
    bool onlyOnce = false;          ///< for the first runner only
    float repeatIntervalTime = -1;  ///< seconds in which it rests after a runner; 0 or less: it never rests
    bool dontChangeRenderer = false;
    engine::SceneEvent<> onTriggerEnterEvent, onTriggerExitEvent;
    float multiplier = 1;  ///< speed of the push to a side, metres per second
    bool EDITOR_DEBUG = false;

    void OnCreate() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerStay(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

private:
    bool Rests(bool isActivated) const { return isActivated && (onlyOnce || repeatIntervalTime > 0); }
    void Act(ThirdPersonController& runner) const;
    void RearmEnter() { triggerEnterActivated = false; }
    void RearmExit() { triggerExitActivated = false; }

    bool triggerEnterActivated = false, triggerExitActivated = false;
};
