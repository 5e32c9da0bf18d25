#pragma once
#include "engine/physics/Body.h"

/// A floating rock that starts to tumble with the run, or at once.
class Asteroida : public engine::Component {
public:
    float minTorque = 0, maxTorque = 0;  ///< about each axis, radians per second
    bool playOnStart = false;

    void OnStart() override;

private:
    void HandleGameplayStart();
};
