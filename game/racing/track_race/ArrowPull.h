#pragma once
#include <vector>

#include "game/vehicles/triggers/SlowDownTrigger.h"

/// Draws the player's vehicle onto the next arrows that speed it up, if the finger has steered to their side and would
/// just miss them. Stands on the player's racer.
class ArrowPull : public engine::Component {
public:
    float reach = 26;      ///< metres ahead
    float width = 3.3f;    ///< metres to the side that it draws from
    float quickness = 11;  ///< metres per second

    void OnStart() override;
    void OnUpdate() override;

private:
    engine::Vector3 Next() const;

    std::vector<engine::Ref<SlowDownTrigger>> arrows;
};
