#pragma once
#include <vector>

#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Layers.h"

/// A body that floats in volumes of water: it has its own gravity, and water lifts and slows it at sample points.
class StableFloatingRigidbody : public engine::Component {
public:
    bool floatToSleep = false;                     ///< it may fall asleep when it rests
    bool safeFloating = false;                     ///< a point counts as under water only when water is found around it
    float submergenceOffset = 0.5f;                ///< metres above a point from where the surface is looked for
    float submergenceRange = 1;                    ///< metres from dry to fully under water
    float buoyancy = 1;                            ///< 1 carries the body when all points are under water
    std::vector<engine::Vector3> buoyancyOffsets;  ///< the points, in the own frame
    float waterDrag = 1;                           ///< share of the velocity lost per second under water
    engine::LayerMask waterMask = engine::LayerMask::None;

    void OnCreate() override;
    void OnPhysicsStep() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerStay(engine::Collider& other) override;

private:
    bool MayFallAsleep();
    void Float();
    void MeasureSubmergence();

    engine::Ref<engine::Body> body;
    std::vector<float> submergence;  ///< for each point, 0 dry to 1 under water; used up by the next step
    float floatDelay = 0;            ///< seconds at rest
    engine::Vector3 gravity;
};
