#pragma once
#include <memory>

#include "engine/math/Shapes.h"
#include "engine/physics/PhysicsMaterial.h"
#include "engine/scene/Component.h"

namespace engine {

class Body;
class Mesh;
struct ColliderActor;

/// The form of a collider in its own frame: what the simulation compares to see a change.
struct ColliderForm {
    enum class Kind { Box, Sphere, Capsule, Hull, Mesh } kind = Kind::Box;
    Vector3 centre;
    Vector3 size;  ///< box: edges; sphere: radius; capsule: radius, height, axis
    const engine::Mesh* mesh = nullptr;
    uint32_t meshId = 0, meshVersion = 0;

    bool operator==(const ColliderForm&) const = default;
};

/// A shape that others touch. It belongs to the nearest Body on its object or above; without one it stands still.
/// Fields may be written at any time; they hold from the next step on.
class Collider : public Component {
public:
    bool isTrigger = false;  ///< a volume that notices others and stops nobody
    Ref<PhysicsMaterial> material;

    Collider();
    ~Collider() override;

    /// Null when it has none.
    Body* AttachedBody() const;
    Bounds WorldBounds() const;
    /// The nearest point of the shape; the point itself when inside. A hollow mesh answers for its bounds.
    Vector3 Nearest(const Vector3& point) const;

    /// Two that ignore each other neither touch nor notice each other, whatever is switched, until it is taken back.
    static void IgnorePair(Collider* a, Collider* b, bool on = true);
    static bool PairIgnored(const Collider& a, const Collider& b);

    /// Changes each time the collider joins or leaves the simulation.
    uint32_t Stint() const { return stint; }

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    virtual ColliderForm Form() const = 0;
    /// For the engine's own physics sources; null while the collider is out of the simulation.
    ColliderActor* Actor() const { return actor.get(); }

private:
    friend class Simulation;
    std::unique_ptr<ColliderActor> actor;
    std::vector<uint32_t> ignored;  ///< ids, which are never used again
    uint32_t stint = 0;
};

class BoxCollider : public Collider {
public:
    Vector3 centre;
    Vector3 size{1, 1, 1};
    ColliderForm Form() const override;
};

class SphereCollider : public Collider {
public:
    Vector3 centre;
    float radius = 0.5f;
    ColliderForm Form() const override;
};

class CapsuleCollider : public Collider {
public:
    Vector3 centre;
    float radius = 0.5f;
    float height = 2;  ///< with both round ends
    int axis = 1;      ///< 0 x, 1 y, 2 z
    ColliderForm Form() const override;
};

/// The triangles of a mesh, hit from both sides, or the convex hull around them.
/// As a trigger and on a body that moves freely it is always convex.
class MeshCollider : public Collider {
public:
    Ref<engine::Mesh> mesh;
    bool convex = false;

    /// False when the points span no volume; the collider stays as it was.
    bool TryMakeConvex();
    ColliderForm Form() const override;
};

}  // namespace engine
