#pragma once
#include <string>

#include "engine/core/Event.h"
#include "engine/physics/Collider.h"

/// Dents a vehicle and lets its wheels and parts come off.
class CarDamageController : public engine::Component {
public:
    engine::Event<const std::string&> WheelDetachEvent;  ///< name of the simulated wheel

    void EnableCollislions() {}
    void EnableColliders() {}
    void DisableColliders() {}
    void AddCollisionVector(const engine::Vector3& vector) { (void)vector; }
    bool DetachWheel(int index, float probability, bool addForce) {
        (void)index, (void)probability, (void)addForce;
        return false;
    }
    void DetachAllParts(const engine::Vector3& position) { (void)position; }
    int WheelsCount() const { return 0; }
    void EnableCollisionForPart(engine::Collider* collider) { (void)collider; }
};
