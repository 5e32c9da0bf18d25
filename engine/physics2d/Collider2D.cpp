/*
 * Passes 2D colliders into and out of the simulation as they are enabled and disabled, and keeps
 * the lists of pairs that ignore each other. A pair is entered on both sides, so a lookup needs
 * only one of them.
 */
#include "engine/physics2d/Collider2D.h"

#include "engine/physics2d/Simulation2D.h"

namespace engine {

Collider2D::Collider2D() = default;
Collider2D::~Collider2D() = default;

Body2D* Collider2D::AttachedBody() const {
    return Above<Body2D>();
}

void Collider2D::OnEnable() {
    ++stint;
    Simulation2D::The().Join(*this);
}

void Collider2D::OnDisable() {
    ++stint;
    Simulation2D::The().Leave(*this);
}

void Collider2D::IgnorePair(Collider2D* a, Collider2D* b, bool on) {
    if (!a || !b || a == b) return;
    for (auto [one, other] : {std::pair(a, b), std::pair(b, a)}) {
        // Erasing first keeps a repeated call from adding an id twice, and is all that switching
        // off needs.
        std::erase(one->ignored, other->Id());
        if (on) one->ignored.push_back(other->Id());
    }
    // Both lists must agree before the simulation filters again.
    Simulation2D::The().Refilter(*a);
}

bool Collider2D::PairIgnored(const Collider2D& a, const Collider2D& b) {
    return std::ranges::find(a.ignored, b.Id()) != a.ignored.end();
}

}  // namespace engine

DESCRIBE(engine::SurfaceMaterial2D, engine::Asset) {
    FIELDS(friction, bounciness);
}
DESCRIBE(engine::Collider2D, engine::Component) {
    FIELDS(isTrigger, material);
}
DESCRIBE(engine::BoxCollider2D, engine::Collider2D) {
    FIELDS(offset, size);
}
DESCRIBE(engine::CircleCollider2D, engine::Collider2D) {
    FIELDS(offset, radius);
}
DESCRIBE(engine::CapsuleCollider2D, engine::Collider2D) {
    FIELDS(offset, size);
}
DESCRIBE(engine::PolygonCollider2D, engine::Collider2D) {
    FIELDS(offset, points);
}
DESCRIBE(engine::EdgeCollider2D, engine::Collider2D) {
    FIELDS(offset, points);
}
