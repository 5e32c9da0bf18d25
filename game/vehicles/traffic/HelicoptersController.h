#pragma once
#include "engine/scene/Component.h"
#include "game/level/Refs.h"

namespace Tanks {

/// Helicopters that turn up after a pause.
class HelicoptersController : public engine::Component {
public:
    Refs<engine::SceneObject> animations;  ///< each plays its animation once it is shown
    float startDelay = 0;                  ///< seconds
    float animationsDelay = 0.1f;          ///< seconds after each

    void StartSequence() { StartRoutine(Sequence()); }

private:
    engine::Routine Sequence();
};

}  // namespace Tanks
