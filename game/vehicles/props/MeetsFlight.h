#pragma once
#include "engine/scene/Component.h"

/// Waits in the air at the height at which the player's vehicle will fly by, however good its engine is. Who drives
/// below finds it where the level has put it.
class MeetsFlight : public engine::Component {
public:
    float lowest = 4.5f;   ///< metres above the level's ground
    float sight = 2.2f;    ///< seconds before the vehicle comes
    float fastest = 22;    ///< metres per second
    float settled = 0.2f;  ///< seconds before the vehicle comes in which it stays

    void OnPhysicsStep() override;
};
