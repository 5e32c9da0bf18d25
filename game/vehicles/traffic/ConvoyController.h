#pragma once
#include "engine/scene/Component.h"
#include "game/level/Refs.h"

namespace Tanks {

/// Vehicles that roll in one after the other.
class ConvoyController : public engine::Component {
public:
    Refs<engine::SceneObject> animations;  ///< each plays its animation once it is shown
    float delay = 1.5f;                    ///< seconds after each
    bool startManually = false;            ///< else with the level

    void StartSequence() { StartRoutine(Sequence()); }

    void OnStart() override;

private:
    engine::Routine Sequence();
};

}  // namespace Tanks
