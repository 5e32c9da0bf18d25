#pragma once
#include "engine/scene/Component.h"

/// Turns the vehicle inside to the volume's own rotation.
class TriggerVehicleRotation : public engine::Component {
public:
    void OnTriggerStay(engine::Collider& other) override;
};
