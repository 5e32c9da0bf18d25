#pragma once
#include "engine/scene/Component.h"

/// A volume in which a rider's run-up ends.
class RunningStartEndTrigger : public engine::Component {
public:
    void OnTriggerEnter(engine::Collider& other) override;
};
