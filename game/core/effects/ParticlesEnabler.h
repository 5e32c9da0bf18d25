#pragma once
#include "engine/math/Color.h"
#include "engine/scene/Component.h"

/// Shows an object with particle systems and hides it again.
class ParticlesEnabler : public engine::Component {
public:
    void EnableParticles() {}
    void DisableParticles(bool disableObject, float delay) { (void)disableObject, (void)delay; }
    void SetColor(const engine::Color& color) { (void)color; }
};
