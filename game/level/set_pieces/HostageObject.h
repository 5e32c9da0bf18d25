#pragma once
#include "engine/scene/Component.h"

/// A prop that gets free when the run starts and glides to its new place.
class HostageObject : public engine::Component {
public:
    bool unparent = true;
    bool rotate = true;
    engine::Vector3 targetRotation;  ///< degrees, in the world
    bool translate = true;
    engine::Vector3 targetDeltaPosition;  ///< from where it starts
    bool stopAnimation = true;
    float lerpSpeed = 1;  ///< share of the way per second

    void OnUpdate() override;

private:
    engine::Routine TransformCor();
};
