#pragma once
#include "engine/core/Event.h"
#include "engine/scene/Component.h"

/// An opponent's car that stands in a slingshot level until it is broken.
class SceneCar2D : public engine::Component {
public:
    engine::Event<> OnCarDestroy;  ///< once

    void DestroyCar() {}
};
