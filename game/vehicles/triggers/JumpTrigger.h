#pragma once
#include "engine/core/Event.h"
#include "engine/core/Static.h"
#include "engine/scene/Component.h"

/// The volume at the end of a ramp where the vehicle takes off.
class JumpTrigger : public engine::Component {
public:
    static inline engine::Static<engine::Event<>> OnJumpEvent;
    static inline engine::Static<float> DelayDisableWheelForFlyingAnimation{0.0f};  ///< seconds

    void TriggerNow() { OnJumpEvent.Raise(); }
    void TriggerAfter() {}
};
