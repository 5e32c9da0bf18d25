#pragma once
#include "game/characters/ragdoll/PassengerRagdoll.h"

/// A passenger that is first seen at the vehicle's first hit after its jump, already flying.
class RagdollVerySimpleController : public PassengerRagdoll {
public:
    std::vector<engine::Ref<engine::SceneObject>> objectsToDisable;  ///< what was seen in its place
    bool leavesVehicle = false;  ///< flies on its own; else the vehicle wins where the figure gets to the goal

    void HandleRWDFirstCollision();

    void OnCreate() override;
};
