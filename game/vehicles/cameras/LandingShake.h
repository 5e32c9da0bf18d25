#pragma once
#include "engine/scene/Component.h"

/// Shakes the view when the vehicle hits something for the first time after its jump.
class LandingShake : public engine::Component {
public:
    float duration = 0.3f;  ///< seconds

    void OnStart() override;

private:
    void Shake();
};
