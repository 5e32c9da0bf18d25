#pragma once
#include "engine/scene/Component.h"

/// Marks the centre of mass of the body above by its local position.
class CenterOfMass : public engine::Component {
public:
    void OnCreate() override;
};
