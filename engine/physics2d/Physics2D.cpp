/*
 * Answers ray and point questions from the simulation's colliders. Each question first calls
 * Refresh, so that objects moved since the last step are found where they are now. RayAll gathers
 * hits through a library callback, then sorts them and thins them out; Ray takes the first of its
 * result.
 */
#include "engine/physics2d/Physics2D.h"

#include "engine/physics2d/Simulation2D.h"

namespace engine {

std::vector<Hit2D> Physics2D::RayAll(Vector2 origin, Vector2 direction, float length, LayerMask mask) {
    struct Collect : b2RayCastCallback {
        std::vector<Hit2D> hits;
        LayerMask mask;
        Vector2 origin;
        float ReportFixture(b2Fixture* fixture, const b2Vec2& point, const b2Vec2& normal, float) override {
            const ColliderActor2D& actor = ColliderActor2D::Of(*fixture);
            // Triggers pass this test like solid colliders; only the layer and a start inside the
            // fixture rule a hit out.
            if (mask.Has(actor.layer) && !fixture->TestPoint(ToLibrary(origin)))
                hits.push_back({FromLibrary(point), FromLibrary(normal), Distance(origin, FromLibrary(point)),
                                &actor.collider, actor.collider.AttachedBody()});
            // Returning 1 lets the ray go on at full length, so hits arrive in no useful order and
            // are sorted later.
            return 1;
        }
    } collect;
    // The default length is infinite, and infinity times a direction part of 0 would be no number.
    constexpr float WorldSize = 100000;
    const Vector2 way = Normalized(direction) * std::min(length, WorldSize);
    // The library can't cast a ray without length.
    if (way.SquaredLength() == 0) return {};
    collect.mask = mask;
    collect.origin = origin;
    Simulation2D::The().Refresh();
    Simulation2D::The().World().RayCast(&collect, ToLibrary(origin), ToLibrary(origin + way));
    std::ranges::stable_sort(collect.hits, {}, &Hit2D::distance);
    // A collider of several pieces is hit once.
    std::vector<Hit2D> nearest;
    // The hits are sorted, so the first one of a collider is its nearest: pieces hit at 2 and 5
    // metres leave the one at 2.
    for (const Hit2D& hit : collect.hits)
        if (std::ranges::find(nearest, hit.collider, &Hit2D::collider) == nearest.end()) nearest.push_back(hit);
    return nearest;
}

std::optional<Hit2D> Physics2D::Ray(Vector2 origin, Vector2 direction, float length, LayerMask mask) {
    const std::vector<Hit2D> hits = RayAll(origin, direction, length, mask);
    return hits.empty() ? std::nullopt : std::optional(hits.front());
}

Collider2D* Physics2D::OverlapPoint(Vector2 point, LayerMask mask) {
    Simulation2D::The().Refresh();
    // Where several colliders cover the point, the first in the simulation's list wins.
    for (const ColliderActor2D* actor : Simulation2D::The().Colliders())
        if (mask.Has(actor->layer) && actor->IsThere() &&
            std::ranges::any_of(actor->fixtures, [&](b2Fixture* one) { return one->TestPoint(ToLibrary(point)); }))
            return &actor->collider;
    return nullptr;
}

}  // namespace engine
