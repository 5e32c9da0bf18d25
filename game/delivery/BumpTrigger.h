#pragma once
#include "engine/scene/Component.h"

namespace engine {
class AudioSource;
class Renderer;
}  // namespace engine

/// A bump in the road, felt by the player's vehicle.
class BumpTrigger : public engine::Component {
public:
    float bumpHeight = 0.2f;  ///< metres at full speed

    engine::Ref<engine::Renderer> rend;
    engine::Ref<engine::AudioSource> audioSource;

    void OnStart() override;
    void OnTriggerEnter(engine::Collider& other) override;
};
