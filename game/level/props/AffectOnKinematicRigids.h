#pragma once
#include "engine/physics/Body.h"

/// Marks shapes that act on props like the player's vehicle.
class AffectOnKinematicRigids : public engine::Component {
public:
    engine::Ref<engine::Body> rigid;

    void OnCreate() override { rigid = Get<engine::Body>(); }
};
