#pragma once
#include <memory>
#include <vector>

#include "engine/physics2d/SurfaceMaterial2D.h"
#include "engine/scene/Component.h"

namespace engine {

class Body2D;
struct ColliderActor2D;

/// One convex piece of a collider, in the own frame: a circle (one point) or a polygon of up to 8 corners,
/// or an open line of any number of points.
struct Piece2D {
    std::vector<Vector2> points;
    float radius = 0;
    bool isLine = false;

    bool operator==(const Piece2D&) const = default;
};

/// A flat shape that others touch. It belongs to the nearest Body2D on its object or above; without one it stands
/// still.
class Collider2D : public Component {
public:
    bool isTrigger = false;
    Ref<SurfaceMaterial2D> material;

    Collider2D();
    ~Collider2D() override;

    Body2D* AttachedBody() const;

    /// Two that ignore each other neither touch nor notice each other until it is taken back.
    static void IgnorePair(Collider2D* a, Collider2D* b, bool on = true);
    static bool PairIgnored(const Collider2D& a, const Collider2D& b);
    /// Changes each time the collider joins or leaves the simulation.
    uint32_t Stint() const { return stint; }

    void OnEnable() override;
    void OnDisable() override;

    virtual std::vector<Piece2D> Pieces() const = 0;
    /// For the engine's own physics sources; null while out of the simulation.
    ColliderActor2D* Actor() const { return actor.get(); }

private:
    friend class Simulation2D;
    std::unique_ptr<ColliderActor2D> actor;
    std::vector<uint32_t> ignored;  ///< ids, which are never used again
    uint32_t stint = 0;
};

class BoxCollider2D : public Collider2D {
public:
    Vector2 offset;
    Vector2 size{1, 1};
    std::vector<Piece2D> Pieces() const override;
};

class CircleCollider2D : public Collider2D {
public:
    Vector2 offset;
    float radius = 0.5f;
    std::vector<Piece2D> Pieces() const override;
};

class CapsuleCollider2D : public Collider2D {
public:
    Vector2 offset;
    Vector2 size{1, 2};  ///< the longer side has the round ends
    std::vector<Piece2D> Pieces() const override;
};

/// Any simple outline.
class PolygonCollider2D : public Collider2D {
public:
    Vector2 offset;
    std::vector<Vector2> points;
    std::vector<Piece2D> Pieces() const override;

private:
    mutable std::vector<Vector2> cutOutline;  ///< what `cut` was made from: cutting is costly
    mutable std::vector<Piece2D> cut;
};

/// An open line, for standing ground and triggers.
class EdgeCollider2D : public Collider2D {
public:
    Vector2 offset;
    std::vector<Vector2> points;
    std::vector<Piece2D> Pieces() const override;
};

/// Cuts a simple outline into convex pieces of at most 8 corners.
std::vector<std::vector<Vector2>> CutIntoConvex(std::vector<Vector2> outline);

}  // namespace engine
