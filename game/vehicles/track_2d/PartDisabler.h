#pragma once
#include <vector>

#include "engine/physics2d/Collider2D.h"

/// A piece of scenery that gives way when the 2D car hits it, fades away and takes others along.
class PartDisabler : public engine::Component {
public:
    bool autoTrigger = true;              ///< hits set it off
    bool disableCollisionWithCar = true;  ///< from then on
    bool disappearPart = false;
    float disappearPartDelay = 2.5f;  ///< seconds of real time
    std::vector<engine::Ref<PartDisabler>> relatedObjects;

    void DoTrigger();

    void OnStart() override;
    void OnTriggerEnter2D(engine::Collider2D& other) override;
    void OnContactEnter2D(const engine::Contact2D& contact) override;

private:
    engine::Routine Disappear();

    engine::Ref<engine::Collider2D> coll2D;
    bool wasTriggered = false;
};
