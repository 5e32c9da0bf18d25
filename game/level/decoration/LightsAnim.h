#pragma once
#include "engine/scene/Component.h"
#include "game/level/Refs.h"

/// Lights that come on one after the other.
class LightsAnim : public engine::Component {
public:
    float interval = 0.2f;  ///< seconds that each is on
    float delay = 0.3f;     ///< seconds in the dark before each round
    Refs<engine::SceneObject> lights;

    void OnStart() override;

private:
    engine::Routine RunLights();
};
