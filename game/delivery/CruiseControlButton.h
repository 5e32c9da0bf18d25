#pragma once
#include "engine/scene/Component.h"

/// Keeps the throttle pressed for the player.
class CruiseControlButton : public engine::Component {
public:
    engine::Ref<engine::SceneObject> enabledIndicator;

    void SetCruiseControl(bool state);
    void SwitchCruiseControlState();
    /// The click that answers the switch.
    void ActionWithDelay();
};
