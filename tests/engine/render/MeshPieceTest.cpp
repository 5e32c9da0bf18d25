#include <gtest/gtest.h>

#include <map>

#include "engine/render/MeshPieces.h"

using namespace engine;

namespace {

using Point = std::array<float, 3>;
using Edge = std::pair<Point, Point>;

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

}  // namespace

TEST(MeshPieces, CoarserFormsMissNoMoreThanTheySayAndEndWhereTheTrueOneDoes) {
    constexpr float radius = 0.5f, flatness = 0.01f;  // of the true form's triangles
    Mesh* bowl = Mesh::Sphere();
    std::vector<uint32_t>& triangles = bowl->parts[0].triangles;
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
            EXPECT_GT(middle.Length(), radius - flatness - form.missed);
        }
    }
}
