#pragma once
#include "engine/render/effects/Trail.h"
#include "game/level/Refs.h"

/// Shows some things while the player presses anything, and others while not.
class SwitchOnInput : public engine::Component {
public:
    Refs<engine::SceneObject> turnon;   ///< shown while something is pressed
    Refs<engine::SceneObject> turnoff;  ///< shown while nothing is
    engine::Ref<engine::Trail> trail;

    void OnUpdate() override;
};
