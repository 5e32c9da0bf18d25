/*
 * Cuts the triangles of a mesh part into pieces of at most 1000 and gives each piece coarser
 * forms. MeshPiece::Of copies the indices and weighs the part once; Split then halves the copy in
 * place until a piece is small enough, and FormsOf runs the coarsening for it.
 */
#include "engine/render/MeshPieces.h"

#include <algorithm>

#include "engine/render/Coarsening.h"

namespace engine {

namespace {

using Triangle = std::array<uint32_t, 3>;
constexpr size_t mostInAPiece = 1000;

// Needs at least one triangle: the bounds start as a point at its first corner, so that the origin
// isn't taken in by mistake.
Bounds BoundsOf(const Mesh& mesh, std::span<const Triangle> triangles) {
    Bounds bounds{mesh.vertices[triangles.front().front()], {}};
    for (const Triangle& triangle : triangles)
        for (const uint32_t vertex : triangle) bounds.Include(mesh.vertices[vertex]);
    return bounds;
}

/// Such as a ball or a cloud: little of it is flat.
bool IsRound(const Mesh& mesh, std::span<const Triangle> triangles) {
    float flat = 0, all = 0;
    for (const auto& [a, b, c] : triangles) {
        // The length of `up` is twice the area, which doesn't matter where only shares are
        // compared.
        const Vector3 up = Cross(mesh.vertices[b] - mesh.vertices[a], mesh.vertices[c] - mesh.vertices[a]);
        const float area = up.Length();
        // With normals of length one, 0.998 is the cosine of about 3.6 degrees.
        const auto isAlong = [&](uint32_t vertex) { return Dot(mesh.normals[vertex], up) > 0.998f * area; };
        all += area;
        // Without normals everything counts as flat, and the test comes first because isAlong
        // would read from the empty list.
        if (mesh.normals.empty() || (isAlong(a) && isAlong(b) && isAlong(c))) flat += area;
    }
    return flat < 0.4f * all;
}

/// How much one notices what is missed. Where things lie closely on each other, such as the stripes on a bus, one would
/// sink into the next; nothing lies so on a landscape of clouds.
float WeightOf(const Mesh& mesh, std::span<const Triangle> triangles) {
    if (mesh.parts.size() > 1 || !IsRound(mesh, triangles)) return 8;
    return triangles.size() > mostInAPiece ? 0.5f : 1;
}

/// Each form has to spare a quarter of the one before.
std::vector<MeshPiece::Form> FormsOf(const Mesh& mesh, std::span<const Triangle> triangles, float size, float weight) {
    std::vector<MeshPiece::Form> forms{{0, {}}};
    for (const Triangle& triangle : triangles)
        forms[0].triangles.insert(forms[0].triangles.end(), triangle.begin(), triangle.end());
    constexpr size_t fewest = 16;
    if (triangles.size() < fewest) return forms;
    Coarsening coarsening(mesh, forms[0].triangles);
    for (const float share : {0.004f, 0.007f, 0.012f, 0.02f, 0.035f, 0.06f, 0.1f, 0.17f}) {
        // One coarsening goes on from step to step, so the shares have to grow.
        coarsening.GoOn(share * size);
        std::vector<uint32_t> left = coarsening.Triangles();
        // Measured against the last form that was kept: after 1800 indices, 1400 are passed over
        // and 1300 are taken.
        if (left.size() < forms.back().triangles.size() * 3 / 4)
            forms.push_back({weight * share * size, std::move(left)});
    }
    return forms;
}

void Split(const Mesh& mesh, std::span<Triangle> triangles, float weight, std::vector<MeshPiece>& pieces) {
    const Bounds bounds = BoundsOf(mesh, triangles);
    if (triangles.size() <= mostInAPiece) {
        pieces.push_back({bounds, FormsOf(mesh, triangles, bounds.extents.Length(), weight)});
        return;
    }
    const Vector3& size = bounds.extents;
    // The longest side; where sides are equal, z goes before y and y before x.
    const auto axis = size.x > std::max(size.y, size.z) ? &Vector3::x : size.y > size.z ? &Vector3::y : &Vector3::z;
    const auto half = triangles.begin() + ptrdiff_t(triangles.size() / 2);
    // The sum of three corners orders triangles as their centre would. Halving by count ends even
    // when they all lie in one place: 2500 become 1250 and 1250, then four times 625.
    std::ranges::nth_element(triangles, half, {}, [&](const Triangle& triangle) {
        return mesh.vertices[triangle[0]].*axis + mesh.vertices[triangle[1]].*axis + mesh.vertices[triangle[2]].*axis;
    });
    Split(mesh, {triangles.begin(), half}, weight, pieces);
    Split(mesh, {half, triangles.end()}, weight, pieces);
}

}  // namespace

std::vector<MeshPiece> MeshPiece::Of(const Mesh& mesh, const Mesh::Part& part) {
    std::vector<Triangle> triangles(part.triangles.size() / 3);
    for (size_t i = 0; i < triangles.size() * 3; ++i) triangles[i / 3][i % 3] = part.triangles[i];
    std::vector<MeshPiece> pieces;
    if (!triangles.empty()) Split(mesh, triangles, WeightOf(mesh, triangles), pieces);
    return pieces;
}

}  // namespace engine
