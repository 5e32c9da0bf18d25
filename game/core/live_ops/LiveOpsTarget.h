#pragma once
#include <vector>

#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Component.h"

/// The target of a 3D live-ops mission: shatters and wins the mission when the vehicle hits it.
class LiveOpsTarget : public engine::Component {
public:
    engine::Ref<engine::SceneObject> shatterParent;  ///< its children are the pieces

    std::vector<engine::Ref<engine::Body>> shatterRigids;
    std::vector<engine::Ref<engine::MeshCollider>> shatterMeshs;

    void HitTarget(engine::Body* body);

    void OnStart() override;
    void OnTriggerEnter(engine::Collider& other) override;

private:
    void Shatter();
    void BlowAway(engine::Body& hitting);
};
