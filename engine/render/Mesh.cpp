/*
 * Derives bounds, smooth normals and shapes from a mesh's vertices and triangles. MakeNormals and
 * AddShape both rest on SmoothNormals, so vertices and parts must be filled in before either is
 * called.
 */
#include "engine/render/Mesh.h"

#include "engine/core/Describe.h"

namespace engine {

const engine::Bounds& Mesh::Bounds() const {
    if (isMeasured) return bounds;
    isMeasured = true;
    bounds = {};
    // Without vertices the default bounds stand, since front() needs one.
    if (vertices.empty()) return bounds;
    Vector3 low = vertices.front(), high = low;
    for (const Vector3& v : vertices) {
        low = {std::fmin(low.x, v.x), std::fmin(low.y, v.y), std::fmin(low.z, v.z)};
        high = {std::fmax(high.x, v.x), std::fmax(high.y, v.y), std::fmax(high.z, v.z)};
    }
    return bounds = engine::Bounds::Between(low, high);
}

void Mesh::Changed() {
    isMeasured = false;
    edges.clear();
    ++version;
}

std::vector<uint32_t> Mesh::AllTriangles() const {
    std::vector<uint32_t> all;
    for (const Part& part : parts) all.insert(all.end(), part.triangles.begin(), part.triangles.end());
    return all;
}

void Mesh::MakeNormals() {
    normals = SmoothNormals(vertices);
}

void Mesh::AddShape(std::vector<Vector3> moves) {
    std::vector<Vector3> moved = vertices;
    for (size_t i = 0; i < moved.size(); ++i) moved[i] += moves[i];
    std::vector<Vector3> turns = SmoothNormals(moved);
    const std::vector<Vector3> before = SmoothNormals(vertices);
    // The turn is the bent normal less the unbent one, so adding all of it to the unbent one gives
    // the bent one.
    for (size_t i = 0; i < turns.size(); ++i) turns[i] -= before[i];
    shapes.push_back({std::move(moves), std::move(turns)});
}

std::vector<Vector3> Mesh::SmoothNormals(const std::vector<Vector3>& places) const {
    std::vector<Vector3> found(places.size());
    for (const Part& part : parts)
        for (size_t i = 0; i + 2 < part.triangles.size(); i += 3) {
            const uint32_t* corner = &part.triangles[i];
            const Vector3& a = places[corner[0]];
            // As long as twice the face's area, so in the sum large faces weigh more than small
            // ones.
            const Vector3 face = Cross(places[corner[1]] - a, places[corner[2]] - a);
            for (int k = 0; k < 3; ++k) found[corner[k]] += face;
        }
    // A vertex that no face uses keeps a zero normal, as dividing by its length would give NaN.
    for (Vector3& normal : found)  // areas: tiny ones count too
        if (const float length = normal.Length(); length > 0) normal = normal / length;
    return found;
}

DESCRIBE(Mesh, Asset) {}

}  // namespace engine
