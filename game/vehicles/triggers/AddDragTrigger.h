#pragma once
#include <vector>

#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"

class RearWheelDrive;

/// A zone after which the landed vehicle is held back more and more, until it brakes. Drags that aren't above 0 for
/// braking leave the others in force.
class AddDragTrigger : public engine::Component {
public:
    bool onlyOnBreaking = false;
    bool useWhenEndBoost = false;                       ///< brakes when the boost is used up, not below a speed
    float velocityToBreaking = 50;                      ///< metres per second
    float towardSpeed = 0, towardSpeedOnBreaking = -1;  ///< change of the drags per second
    float towardSpeedOnInput = -1;                      ///< back to the vehicle's own in the air; below 0: the same
    float targetDrag = 0, targetDragOnBreaking = -1;
    bool useAngularDrag = false;
    float targetAngularDrag = 0, targetAngularDragOnBreaking = -1;
    float defaultDrag = -1, defaultAngularDrag = -1;  ///< below 0: the vehicle's own
    bool dragOnWheels = false;
    float targetWheelsDrag = 100, targetWheelsDragBreaking = -1;

    void OnStart() override;
    void OnUpdate() override;
    void OnTriggerEnter(engine::Collider& other) override;

private:
    struct WheelBody {
        engine::Ref<engine::Body> body;
        float defaultAngularDrag;
    };
    void Restore() const;
    void HoldBack() const;
    void WatchBraking();
    void TakeBrakingValues();

    engine::Ref<RearWheelDrive> currentRwd;
    engine::Ref<engine::Body> carRigid;
    std::vector<WheelBody> wheels;
    bool canIncreaseDrag = true, waitingForBraking = true;
};
