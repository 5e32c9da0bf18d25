#pragma once
#include "engine/physics/Collider.h"

/// What enters touches the finish again, though the finish ignored it.
class FinishTargetDeignore : public engine::Component {
public:
    engine::Ref<engine::Collider> enableCollisionCollider;  ///< the finish's
    engine::Ref<engine::Collider> thisCollider;

    void OnCreate() override;
    void OnTriggerEnter(engine::Collider& other) override;
};
