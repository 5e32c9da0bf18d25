#pragma once
#include "engine/physics/Body.h"
#include "engine/scene/Component.h"

/// Marks shapes that act on props like the player's vehicle.
class AffectOnKinematicRigids : public engine::Component {
public:
    engine::Ref<engine::Body> rigid;
};
