#pragma once
#include <vector>

#include "engine/scene/Component.h"

namespace engine {
class ParticleSystem;
}

/// A fountain of particles behind the result page: each child fires in turn, at a place of its own.
class ResultPageParticleController : public engine::Component {
public:
    float particleShootDelay = 0.5f;  ///< seconds
    int deltaX = 5;                   ///< half the reach to either side
    engine::Ref<engine::SceneObject> renderTextureObject;

    void Enable();
    void Disable();

private:
    struct Jet {
        engine::Ref<engine::SceneObject> node;
        engine::Vector3 startPosition;
        engine::Ref<engine::ParticleSystem> particles;
    };
    void CollectJets();
    engine::Routine Fire();

    std::vector<Jet> jets;
    engine::RoutineHandle firing;
};
