#pragma once
#include "engine/scene/Component.h"

/// The volume on a ramp where the vehicle gets its tuning.
class SetParametersTrigger : public engine::Component {
public:
    void TriggerNow() {}
};
