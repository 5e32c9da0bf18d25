#pragma once
#include <string>
#include <vector>

#include "engine/physics/Collider.h"

class RearWheelDrive;

/// A volume on a vehicle that squashes the small props it drives over after the jump.
class RollerTrigger : public engine::Component {
public:
    bool useObjectHelpers = true;                   ///< the props become solid again behind the vehicle
    std::vector<std::string> disableOnWheelDetach;  ///< names of wheels whose loss switches the roller off
    engine::Vector3 maxBoundSize{4, 3, 10};         ///< of a prop, metres
    engine::Vector3 rollerScale{1, 0.15f, 1};       ///< what is left of it

    void WheelDetachEvent(const std::string& wheel);

    void OnCreate() override;
    void OnDestroy() override;
    void OnTriggerEnter(engine::Collider& other) override;

private:
    void Squash(engine::SceneObject& prop, const engine::Vector3& pivot);

    engine::Ref<RearWheelDrive> car;
    engine::Ref<engine::SceneObject> rollerObject;  ///< a parent for a moment, to scale about a point
};
