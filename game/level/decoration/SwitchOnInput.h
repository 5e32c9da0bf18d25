#pragma once
#include "engine/render/effects/Trail.h"
#include "game/level/Refs.h"

/// Shows some things while the player presses anything, and others while not.
class SwitchOnInput : public engine::Component {
public:
    Refs<engine::SceneObject> turnon;     ///< shown while something is pressed
    Refs<engine::SceneObject> turnoff;    ///< shown while nothing is
    Refs<engine::SceneObject> justLetGo;  ///< shown for a moment after the player has let go
    float letGoSeconds = 0.4f;            ///< how long
    engine::Ref<engine::Trail> trail;
    bool onlyInRun = false;  ///< before and after a run neither is shown

    void OnUpdate() override;

private:
    float heldAgo = 1e6f;  ///< seconds since the last press
};
