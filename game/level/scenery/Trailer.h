#pragma once
#include "engine/physics/Wheel.h"
#include "game/level/Refs.h"

/// Shows a trailer's wheels where the simulated ones are, all turned alike.
class Trailer : public engine::Component {
public:
    engine::Ref<engine::Wheel> wheelToCopyRotation;

    Refs<engine::Wheel> wheels;
    Refs<engine::SceneObject> wheelsTrans;  ///< the second child of each; may be missing

    void OnStart() override;
    void OnUpdate() override;
};
