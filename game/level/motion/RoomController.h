#pragma once
#include "engine/physics/Body.h"
#include "game/level/Refs.h"

/// A room whose walls fall when something that acts on props comes in.
class RoomController : public engine::Component {
public:
    engine::Ref<engine::SceneObject> wallParent;
    Refs<engine::SceneObject> enableObjects;  ///< appear then
    Refs<RoomController> disableRooms;

    void OnStart() override;
    void OnTriggerEnter(engine::Collider& other) override;

private:
    Refs<engine::Body> wallRigids;
};
