#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/SceneEvent.h"

/// The volume on a ramp where the vehicle gets its tuning; the level may add to it.
class SetParametersTrigger : public engine::Component {
public:
    engine::SceneEvent<> OnTriggeredEvent;

    void TriggerNow() { OnTriggeredEvent.Raise(); }
};
