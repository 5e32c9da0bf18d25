#pragma once
#include "engine/physics/Collider.h"

namespace engine {
class Light;
}

/// A light that comes up when the vehicle reaches it. High quality only.
class ForwardLightScript : public engine::Component {
public:
    float speed = 0.1f;  ///< intensity per second
    float targetLightIntensity = 0.8f;

    void OnStart() override;
    void OnUpdate() override;
    void OnTriggerEnter(engine::Collider& other) override;

private:
    engine::Ref<engine::Light> light;
};
