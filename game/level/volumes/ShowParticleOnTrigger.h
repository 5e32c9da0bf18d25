#pragma once
#include "engine/scene/Component.h"

/// Shows an effect where the vehicle crosses the volume.
class ShowParticleOnTrigger : public engine::Component {
public:
    engine::Ref<engine::SceneObject> particlePrefab;  ///< its copies end by themselves
    float scaleFactor = 1;
    float interval = 1;  ///< seconds of real time between two effects

    void OnTriggerEnter(engine::Collider& other) override;

private:
    double showTime = 0;  ///< real time of the next one
};
