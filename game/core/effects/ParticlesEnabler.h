#pragma once
#include "engine/scene/Component.h"

/// Shows an object with particle systems and hides it again.
class ParticlesEnabler : public engine::Component {
public:
    void EnableParticles() {}
    void DisableParticles(bool disableObject, float delay) { (void)disableObject, (void)delay; }
};
