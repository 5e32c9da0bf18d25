#pragma once
#include "engine/render/effects/Trail.h"
#include "game/level/Refs.h"

/// Shows things while the player presses anything.
class SwitchOnInput : public engine::Component {
public:
    Refs<engine::SceneObject> turnon;
    engine::Ref<engine::Trail> trail;

    void OnUpdate() override;
};
