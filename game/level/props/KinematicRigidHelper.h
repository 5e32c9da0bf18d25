#pragma once
#include "engine/physics/Body.h"
#include "game/level/Refs.h"

/// Gives physics to some objects, takes it from others and switches objects, when the scene asks for it.
class KinematicRigidHelper : public engine::Component {
public:
    float mass = 10;  ///< kg, of new bodies
    Refs<engine::SceneObject> addRigid, removeRigid, enableGO, disableGO;
    bool useChangeTorque = false;
    engine::Ref<engine::Body> changeTorqueRigid;
    engine::Vector3 changeTorqueValue;  ///< metres per second

    void CallHelper();
};
