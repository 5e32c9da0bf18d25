#pragma once
#include <optional>
#include <vector>

#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneEvent.h"

/// Base of figures of a level that stand stiff until they collapse, which they do once.
class StandingRagdoll : public engine::Component {
public:
    engine::SceneEvent<> OnRagdollActivated;
    engine::Ref<engine::SceneObject> ragdollContainer;  ///< the root of its bones

    bool ragdollActivated = false;  ///< it has collapsed

    void OnCreate() override;

protected:
    void SetLimp(bool limp);
    /// Whether the gameplay camera's target is nearer than so many metres; unknown without one.
    static std::optional<bool> IsNearCamera(const engine::Component* from, float metres);
    /// Level time of the next look at the distance.
    static double NextLook();

private:
    std::vector<engine::Ref<engine::Body>> ragdollRigids;
    std::vector<engine::Ref<engine::Collider>> ragdollColliders;
};
