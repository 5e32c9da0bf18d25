#pragma once
#include <string>

#include "engine/scene/Component.h"

/// A volume that splashes when the vehicle enters, and may slow the game for a moment.
class HitParticle : public engine::Component {
public:
    engine::Ref<engine::SceneObject> hitParticle;    ///< template, shown at the contact
    engine::Ref<engine::SceneObject> waterParticle;  ///< the same, at the height of this object
    bool once = true;
    bool activateSlowMotion = false;
    float slowMotionDuration = 1;  ///< seconds of real time
    float slowMotionTS = 0.1f;     ///< time scale
    std::string triggerLayer = "Car";

    bool hit = false;

    void OnTriggerEnter(engine::Collider& other) override;
};
