#pragma once
#include "engine/physics/Collider.h"

/// A volume in which the vehicle can't turn about some axes, or turns reluctantly.
class FreezeRotationTrigger : public engine::Component {
public:
    bool freezeX = false, freezeY = false, freezeZ = false;
    bool useAngularDragInsteadFreeze = false;
    float angularDrag = 5;

    void OnStart() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

private:
    int freezeDefaultValues = 0;  ///< the vehicle's own, kept meanwhile
    float defaultAngularDrag = 0.05f;
    int triggerCount = 0;  ///< shapes of the vehicle inside
};
