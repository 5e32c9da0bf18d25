/*
 * Builds two meshes, has MeshPiece::Of cut them into pieces, and measures the simplified forms
 * each piece offers against the full triangle list. The forms index the same vertex array as the
 * mesh, so one pair of helpers can measure both. The first test checks the outline and the depth
 * of a bowl, the second the area of a thin star.
 */
#include <gtest/gtest.h>

#include <map>

#include "engine/render/MeshPieces.h"

using namespace engine;

namespace {

using Point = std::array<float, 3>;
using Edge = std::pair<Point, Point>;

// Counts each edge by the positions of its ends, smaller one first, so neither its direction nor a
// doubled vertex along a seam matters. An edge counted once belongs to a single triangle and so
// lies on the rim. The third corner pairs with the first: corner 5 goes back to 3.
std::vector<Edge> OpenEdges(const Mesh& mesh, const std::vector<uint32_t>& triangles) {
    const auto at = [&](size_t corner) {
        const Vector3& v = mesh.vertices[triangles[corner]];
        return Point{v.x, v.y, v.z};
    };
    std::map<Edge, int> edges;
    for (size_t i = 0; i < triangles.size(); ++i) ++edges[std::minmax(at(i), at(i % 3 == 2 ? i - 2 : i + 1))];
    std::vector<Edge> open;
    for (const auto& [edge, count] : edges)
        if (count == 1) open.push_back(edge);
    return open;
}

float AreaOf(const Mesh& mesh, const std::vector<uint32_t>& triangles) {
    float area = 0;
    for (size_t i = 0; i < triangles.size(); i += 3) {
        const Vector3& a = mesh.vertices[triangles[i]];
        area += Cross(mesh.vertices[triangles[i + 1]] - a, mesh.vertices[triangles[i + 2]] - a).Length() / 2;
    }
    return area;
}

}  // namespace

TEST(MeshPieces, CoarserFormsMissNoMoreThanTheySayAndEndWhereTheTrueOneDoes) {
    constexpr float radius = 0.5f, flatness = 0.01f;  // of the true form's triangles
    Mesh* bowl = Mesh::Sphere();
    std::vector<uint32_t>& triangles = bowl->parts[0].triangles;
    // Going backwards keeps the positions still to be visited valid while triangles are erased.
    // Only the last corner of each triangle is tested.
    for (size_t i = triangles.size(); i > 0; i -= 3)
        if (bowl->vertices[triangles[i - 1]].x > 0.1f)
            triangles.erase(triangles.begin() + ptrdiff_t(i) - 3, triangles.begin() + ptrdiff_t(i));

    const std::vector<MeshPiece> pieces = MeshPiece::Of(*bowl, bowl->parts[0]);
    ASSERT_EQ(pieces.size(), 1);
    const std::vector<MeshPiece::Form>& forms = pieces[0].forms;
    EXPECT_EQ(forms[0].triangles.size(), triangles.size());
    EXPECT_LT(forms.back().triangles.size(), triangles.size() / 4);
    for (const MeshPiece::Form& form : forms) {
        EXPECT_EQ(OpenEdges(*bowl, form.triangles), OpenEdges(*bowl, triangles));
        for (size_t i = 0; i < form.triangles.size(); i += 3) {
            Vector3 middle;
            for (size_t k = i; k < i + 3; ++k) middle += bowl->vertices[form.triangles[k]] / 3;
            // A flat triangle's middle lies inside the round surface. The full form may sink by
            // flatness, a coarser one also by what it says it missed: with missed at 0.02 the
            // middle must stay beyond 0.47.
            EXPECT_GT(middle.Length(), radius - flatness - form.missed);
        }
    }
}

TEST(MeshPieces, CoarserFormsFillNoSpaceBetweenThePointsOfAStar) {
    Mesh* star = Make<Mesh>();  // a sheet with two sides
    std::vector<uint32_t>& triangles = star->parts.emplace_back().triangles;
    // Each side adds a centre and 16 rim points, so the second begins at 17. It swaps two corners
    // to face the other way, and the % 16 closes the ring.
    for (const uint32_t first : {0, 17}) {
        star->vertices.push_back({});
        for (uint32_t i = 0; i < 16; ++i) {
            const float angle = float(i) * Pi / 8, radius = i % 2 == 0 ? 0.5f : 0.2f;
            star->vertices.push_back(Vector3(std::cos(angle), std::sin(angle), 0) * radius);
            const uint32_t one = first + 1 + i, next = first + 1 + (i + 1) % 16;
            triangles.insert(triangles.end(), {first, first ? next : one, first ? one : next});
        }
    }
    const MeshPiece piece = MeshPiece::Of(*star, star->parts[0]).front();
    // One side of the star covers about 0.31, while an octagon through its tips would cover 0.71.
    // Filling the notches would thus go far beyond the tenth allowed here.
    for (const MeshPiece::Form& form : piece.forms)
        EXPECT_LT(AreaOf(*star, form.triangles), 1.1f * AreaOf(*star, triangles)) << form.missed;
}
