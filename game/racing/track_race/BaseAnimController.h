#pragma once
#include "engine/core/Event.h"
#include "engine/core/Static.h"
#include "engine/scene/Component.h"

/// A racer that follows a recorded road.
class BaseAnimController : public engine::Component {
public:
    static inline engine::Static<engine::Event<>> OnAnimStopStaticEvent;

    bool isInPitStopArea = false;

    float CurrentDistance() const { return 0; }   ///< metres along the road
    int CurrentPlaceIndex() const { return 0; }   ///< 1 = first, 0 = no place yet
    bool IsDestroyed() const { return false; }
    engine::Vector3 GetCurrentPlayerPos() const { return Position(); }
    /// From the racer's right, up and forward axes to the world's.
    engine::Vector3 ConvertCurrentPlayerPosToForce(const engine::Vector3& vector) const {
        return Host()->DirectionToWorld(vector);
    }
    virtual void OnAnimStop(bool gameWinStatus) { (void)gameWinStatus; }
};
