#pragma once
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"

/// A brick that falls as soon as anything enters it.
class SceneTargetBrick : public engine::Component {
public:
    engine::Ref<engine::Body> rigid;
    engine::Ref<engine::Collider> coll;

    void OnStart() override;
    void OnTriggerEnter(engine::Collider& other) override;
};
