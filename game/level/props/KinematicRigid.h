#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/SceneEvent.h"

/// A prop that stands still until it is hit.
class KinematicRigid : public engine::Component {
public:
    bool ignoreCollisionsWithCar = false;
    bool isSpecialKinematicForJumpTrigger = false;  ///< the jump trigger on the same object releases it
    engine::SceneEvent<> OnTriggerEnterEvent;  ///< the hit

    /// Lets it loose, hit from `position`.
    void EnableRigid(const engine::Vector3& position, bool relatedRecursively, bool itsFromPlayerCar) {
        (void)position, (void)relatedRecursively, (void)itsFromPlayerCar;
    }
};
