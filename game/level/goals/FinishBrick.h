#pragma once
#include <string>

#include "engine/core/Static.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"

/// A loose brick of a finish; in some editions the vehicle wins by touching one.
class FinishBrick : public engine::Component {
public:
    std::string ignoreLayer;  ///< what lies on the layer of this name leaves the brick alone

    engine::Ref<engine::Body> rigid;
    engine::Ref<engine::Collider> coll;

    /// The layer of all bricks.
    static int BrickLayerValue();
    /// Bricks and the camera hit no goal.
    static bool IsBrickOrCamera(const engine::SceneObject& object);

    void OnCreate() override;
    void OnTriggerEnter(engine::Collider& other) override;

private:
    static inline engine::Static<int> _brickLayerValue{-1};
};
