#pragma once
#include <optional>

#include "engine/scene/Component.h"

/// Swings a door open and shut when it is told to.
class DoorController : public engine::Component {
public:
    engine::Vector3 doorOpenRotation, doorCloseRotation;  ///< degrees
    float speed = 1;

    void Init() {}  ///< for scenes that wire it: there is nothing to prepare
    void OpenDoor() { Swing(doorOpenRotation); }
    void CloseDoor() { Swing(doorCloseRotation); }

    void OnUpdate() override;

private:
    void Swing(const engine::Vector3& angles);

    std::optional<engine::Quaternion> targetRotation;  ///< none before it is first told to move
};
