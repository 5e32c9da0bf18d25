/*
 * Turns a collider's form and scale into a Bullet shape and measures the bounds, volume and
 * inertia that belong to it. Search trees and hulls are worked out when a mesh is first needed and
 * kept unscaled in a table by mesh id, so colliders of different scale share them and put their
 * scale on top. MakeShape builds its shapes with margins that BoundsOf takes off again, so both
 * have to change together. The table is a plain global without a lock, and a restart hook empties
 * it.
 */
#include "engine/physics/Shapes.h"

#include <BulletCollision/CollisionDispatch/btInternalEdgeUtility.h>
#include <BulletCollision/CollisionShapes/btScaledBvhTriangleMeshShape.h>
#include <LinearMath/btConvexHullComputer.h>

#include "engine/core/World.h"
#include "engine/render/Mesh.h"

namespace engine {

namespace {

constexpr float HullMargin = 0.005f;  // metres that the library adds all around
constexpr float BoundsMargin = 0.02f;

/// A convex shape with wider bounds: the library forgets the contacts of a part of a body as soon as its bounds lie a
/// hair's breadth above the ground, and lets it drop for a step.
template <class Shape>
struct Wide final : Shape {
    using Shape::Shape;
    // The margin goes on at both ends of an axis, so a box 1 m high reports 1.04 m.
    void getAabb(const btTransform& transform, btVector3& low, btVector3& high) const override {
        const btVector3 margin(BoundsMargin, BoundsMargin, BoundsMargin);
        Shape::getAabb(transform, low, high);
        low -= margin;
        high += margin;
    }
};

/// Triangles as the library reads them.
struct TriangleList {
    // The view keeps bare pointers into both vectors. They must therefore be declared before it,
    // keep their size afterwards, and the object must stay where it was built. There has to be at
    // least one point, since the address of the first is taken.
    TriangleList(std::vector<Vector3> givenPoints, const std::vector<uint32_t>& givenCorners)
        : points(std::move(givenPoints)),
          corners(givenCorners.begin(), givenCorners.end()),
          view(int(corners.size() / 3), corners.data(), 3 * sizeof(int), int(points.size()), &points[0].x,
               sizeof(Vector3)) {}

    std::vector<Vector3> points;
    std::vector<int> corners;
    btTriangleIndexVertexArray view;
    // The tree keeps a pointer to this map, so it has to live as long as the tree.
    btTriangleInfoMap edges;
};

/// Triangles with the search tree over them; colliders of one mesh share it.
class TriangleTree final : TriangleList, public btBvhTriangleMeshShape {
public:
    // The list is the first base, so its view is filled before the second base builds the search
    // tree from it.
    TriangleTree(std::vector<Vector3> points, const std::vector<uint32_t>& corners)
        : TriangleList(std::move(points), corners), btBvhTriangleMeshShape(&view, true) {
        // Records how neighbouring triangles meet, which the library needs to correct contact
        // normals at inner edges.
        btGenerateInternalEdgeInfo(this, &edges);
    }
};

// One collider's scale over a shared tree; the triangles themselves are not copied.
class ScaledTriangles final : public btScaledBvhTriangleMeshShape {
public:
    // The base is built before the member, so it reads the pointer before the parameter is moved
    // from.
    ScaledTriangles(std::shared_ptr<TriangleTree> tree, const Vector3& scale)
        : btScaledBvhTriangleMeshShape(tree.get(), ToLibrary(scale)), tree(std::move(tree)) {
        setMargin(HullMargin);
    }

private:
    // The base holds only a bare pointer. This share keeps the tree alive when the table drops or
    // replaces its entry.
    std::shared_ptr<TriangleTree> tree;
};

/// What was worked out for a mesh once; kept while the mesh lives, since levels are loaded again and again.
struct PreparedMesh {
    Ref<const Mesh> mesh;
    // The mesh version that tree and hull were made from; another version makes both out of date.
    uint32_t version = 0;
    std::shared_ptr<TriangleTree> tree;
    std::vector<btVector3> hull;
};
std::unordered_map<uint32_t, PreparedMesh> prepared;

// Takes away only the table's share of each tree; shapes in use keep theirs.
void ForgetMeshes() {
    prepared.clear();
}
RESTART_HOOK(RestartStage::Device, ForgetMeshes);

// Finds or makes the entry of a mesh and empties it when the mesh has changed: an entry made at
// version 3 loses tree and hull once the mesh is at version 4, and TreeOf or HullOf then builds
// what it needs again.
PreparedMesh& Prepared(const Mesh& mesh) {
    PreparedMesh& entry = prepared[mesh.Id()];
    // An entry without a mesh is new or left over, a good moment to sweep out dead ones. This
    // entry is spared, because it is still empty itself and the reference to it is used below.
    if (!entry.mesh)
        std::erase_if(prepared, [&](const auto& one) { return &one.second != &entry && !one.second.mesh; });
    if (!entry.mesh || entry.version != mesh.Version()) entry = {&mesh, mesh.Version(), nullptr, {}};
    return entry;
}

const std::shared_ptr<TriangleTree>& TreeOf(const Mesh& mesh) {
    PreparedMesh& entry = Prepared(mesh);
    if (!entry.tree) entry.tree = std::make_shared<TriangleTree>(mesh.vertices, mesh.AllTriangles());
    return entry.tree;
}

const std::vector<btVector3>& HullOf(const Mesh& mesh) {
    PreparedMesh& entry = Prepared(mesh);
    // An empty hull stands for one not worked out yet. The two zeros in the call ask for no
    // shrinking.
    if (entry.hull.empty()) {
        btConvexHullComputer computer;
        computer.compute(&mesh.vertices[0].x, sizeof(Vector3), int(mesh.vertices.size()), 0, 0);
        for (int i = 0; i < computer.vertices.size(); ++i) entry.hull.push_back(computer.vertices[i]);
    }
    return entry.hull;
}

Vector3 Absolute(const Vector3& v) {
    return {std::fabs(v.x), std::fabs(v.y), std::fabs(v.z)};
}
float Largest(const Vector3& v) {
    return std::fmax(v.x, std::fmax(v.y, v.z));
}

/// Radius and the way between the centres of the round ends.
struct CapsuleSize {
    float radius, way;
};
// The size holds radius, full height with both round ends, and axis number. The larger scale
// across the axis sets the radius. Radius 0.5, height 2 along y and scale (1, 2, 3) give radius
// 1.5 and way 2 * 2 - 3 = 1. A capsule too short for its radius gets way 0 and becomes a sphere.
CapsuleSize Scaled(const ColliderForm& capsule, const Vector3& scale) {
    const int axis = int(capsule.size.z);
    Vector3 across = Absolute(scale);
    const float along = across[axis];
    // With the axis at zero, the largest value comes from the other two.
    across[axis] = 0;
    const float radius = capsule.size.x * Largest(across);
    return {radius, std::fmax(capsule.size.y * along - 2 * radius, 0.0f)};
}

std::unique_ptr<btCollisionShape> MakeCapsule(const CapsuleSize& size, int axis) {
    if (axis == 0) return std::make_unique<Wide<btCapsuleShapeX>>(size.radius, size.way);
    if (axis == 2) return std::make_unique<Wide<btCapsuleShapeZ>>(size.radius, size.way);
    return std::make_unique<Wide<btCapsuleShape>>(size.radius, size.way);
}

// The shape copies the points, so the scale set here leaves the shared hull as it is. There must
// be at least one point.
std::unique_ptr<btCollisionShape> MakeHull(const Mesh& mesh, const Vector3& scale) {
    const auto& points = HullOf(mesh);
    auto hull = std::make_unique<Wide<btConvexHullShape>>(&points[0].x(), int(points.size()), int(sizeof(btVector3)));
    hull->setLocalScaling(ToLibrary(scale));
    hull->setMargin(HullMargin);
    return hull;
}

}  // namespace

std::unique_ptr<btCollisionShape> MakeShape(const ColliderForm& form, const Vector3& scale) {
    switch (form.kind) {
        case ColliderForm::Kind::Box:
            // The library takes half edges: edge 2 at scale 3 gives 3. A mirrored object has a
            // negative scale, hence the absolute value.
            return std::make_unique<Wide<btBoxShape>>(ToLibrary(Absolute(form.size * scale) / 2));
        case ColliderForm::Kind::Sphere:
            return std::make_unique<Wide<btSphereShape>>(form.size.x * Largest(Absolute(scale)));
        case ColliderForm::Kind::Capsule:
            return MakeCapsule(Scaled(form, scale), int(form.size.z));
        case ColliderForm::Kind::Hull:
            if (!form.mesh || form.mesh->vertices.empty()) return nullptr;
            return MakeHull(*form.mesh, scale);
        case ColliderForm::Kind::Mesh:
            // Fewer than three corners make no triangle, and a tree needs one.
            if (!form.mesh || form.mesh->AllTriangles().size() < 3) return nullptr;
            return std::make_unique<ScaledTriangles>(TreeOf(*form.mesh), scale);
    }
    return nullptr;
}

// Takes off what the shape added: 0.02 for a convex shape, 0.025 for a hull, 0.005 for triangles.
// Extents are half sizes, so one subtraction serves both ends. This relies on convex shapes being
// the wide ones made here.
Bounds BoundsOf(const btCollisionShape& shape, const btTransform& transform) {
    btVector3 low, high;
    shape.getAabb(transform, low, high);
    Bounds bounds = Bounds::Between(FromLibrary(low), FromLibrary(high));
    float margin = shape.isConvex() ? BoundsMargin : 0;
    if (!shape.isConvex() || shape.getShapeType() == CONVEX_HULL_SHAPE_PROXYTYPE) margin += HullMargin;
    bounds.extents -= Vector3::One * margin;
    return bounds;
}

// Picks the point farthest from the first, then the one farthest from the line through both, then
// the one farthest from the plane of all three. The depth must exceed a share of the length:
// points 10 m apart need more than 1 mm. Coinciding points fail, as the comparison is strict.
bool SpanVolume(const std::vector<Vector3>& points) {
    if (points.size() < 4) return false;
    const auto farthest = [&](auto measure) { return *std::ranges::max_element(points, {}, measure); };
    const Vector3 a = points[0];
    const Vector3 b = farthest([&](const Vector3& p) { return (p - a).Length(); });
    const Vector3 line = Normalized(b - a);
    const Vector3 c = farthest([&](const Vector3& p) { return Cross(line, p - a).Length(); });
    const Vector3 normal = Normalized(Cross(line, c - a));
    const Vector3 d = farthest([&](const Vector3& p) { return std::fabs(Dot(normal, p - a)); });
    return std::fabs(Dot(normal, d - a)) > 1e-4f * (b - a).Length();
}

MassOfForm MeasureMass(const ColliderForm& form, const Vector3& scale) {
    const auto box = [](const Vector3& size, const Vector3& centre) {
        const float volume = size.x * size.y * size.z;
        const Vector3 square = size * size;
        // Size (1, 2, 3) has volume 6 and inertia (13, 10, 5) * 0.5 = (6.5, 5, 2.5).
        const Vector3 inertia = Vector3(square.y + square.z, square.x + square.z, square.x + square.y) * (volume / 12);
        return MassOfForm{volume, centre, inertia};
    };
    switch (form.kind) {
        case ColliderForm::Kind::Sphere: {
            const float r = form.size.x * Largest(Absolute(scale));
            const float volume = 4 / 3.0f * Pi * r * r * r;
            return {volume, {}, Vector3::One * (0.4f * volume * r * r)};
        }
        case ColliderForm::Kind::Capsule: {
            const auto [r, way] = Scaled(form, scale);
            const float tube = Pi * r * r * way, ball = 4 / 3.0f * Pi * r * r * r;
            const float along = tube * r * r / 2 + ball * 0.4f * r * r;
            // Each half ball sits way / 2 from the middle with its own centre of mass 3/8 r
            // further out; that offset gives the last term. With way 0 the result is that of a
            // sphere.
            const float across =
                tube * (r * r / 4 + way * way / 12) + ball * (0.4f * r * r + way * way / 4 + 3 / 8.0f * way * r);
            Vector3 inertia = Vector3::One * across;
            inertia[int(form.size.z)] = along;
            return {tube + ball, {}, inertia};
        }
        case ColliderForm::Kind::Hull:
        case ColliderForm::Kind::Mesh: {
            if (!form.mesh) return {0, {}, {}};
            const Bounds& bounds = form.mesh->Bounds();
            // The size loses its sign so that a mirrored mesh keeps a positive volume; the centre
            // keeps it, because it does move to the other side.
            return box(Absolute(bounds.Size() * scale), bounds.center * scale);
        }
        case ColliderForm::Kind::Box:
            break;
    }
    return box(Absolute(form.size * scale), {});
}

}  // namespace engine
