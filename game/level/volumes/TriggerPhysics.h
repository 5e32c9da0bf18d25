#pragma once
#include "engine/scene/Component.h"

/// A thicker or thinner medium: eases the drags of what is inside.
class TriggerPhysics : public engine::Component {
public:
    float targetDrag = 1;
    float angularTargetDrag = -1;  ///< below 0: left alone

    void OnTriggerStay(engine::Collider& other) override;
};
