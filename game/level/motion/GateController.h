#pragma once
#include "engine/scene/Component.h"

/// A gate that swings open while something solid is in its volume, and closes a moment after the last has left.
class GateController : public engine::Component {
public:
    engine::Ref<engine::SceneObject> door;
    engine::Vector3 axis{0, 1, 0};              ///< those above 0 of the door's own axes
    float openAddAngle = 90;                    ///< degrees
    float baseSpeed = 2, maxSpeed = 4;          ///< share of the way per second
    float acceleration = 15, deceleration = 5;  ///< of that speed, per second
    bool limitOpening = true;                   ///< else the door turns round and round
    float closeDelay = 0.2f;                    ///< seconds
    bool dontCloseAfterPlayer = false;          ///< stays open for good once the vehicle was there

    bool isOpening = false, isClosing = false;

    void OnStart() override;
    void OnUpdate() override;
    void OnTriggerEnter(engine::Collider& other) override { Open(other); }
    void OnTriggerStay(engine::Collider& other) override { Open(other); }
    void OnTriggerExit(engine::Collider& other) override;

private:
    void Open(const engine::Collider& other);
    void TurnDoor();
    /// The angle about each selected axis.
    engine::Vector3 AboutAxes(float degrees) const;

    engine::Quaternion closedRot, openRot;
    bool itsPlayer = false;  ///< the last one to come while it could still close
    bool canClose = true;
    float currentSpeed = 0;
    double lastExitTime = 0;  ///< game time
};
