#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/SceneEvent.h"

/// A prop that stands still until it is hit.
class KinematicRigid : public engine::Component {
public:
    engine::SceneEvent<> OnTriggerEnterEvent;  ///< the hit
};
