#pragma once
#include "engine/scene/Component.h"

class CarSlingshotController;
class SceneCar2D;

/// Hides whatever comes in, or itself. 2D cars are destroyed, shots from the sling end.
class TriggerDisableObject : public engine::Component {
public:
    bool selfDisabe = false;

    engine::Ref<SceneCar2D> sc;               ///< found last
    engine::Ref<CarSlingshotController> csc;  ///< the same

    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerEnter2D(engine::Collider2D& other) override;
};
