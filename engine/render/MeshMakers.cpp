/*
 * Builds the basic meshes in code. Round bodies go through Turned, which sweeps a profile about
 * the y axis: Round makes the profile for the sphere and the capsule, while the cylinder brings
 * its own. The box is put together from six calls of AddBoxSide. Where faces meet at a crease,
 * vertices share a place but differ in their normals, and the strips without area between them go
 * to `edges` instead of a part's triangles.
 */
#include "engine/render/Mesh.h"

namespace engine {

namespace {

/// One point of a profile that is turned about the y axis; `slope` is its normal, outward and up.
struct ProfilePoint {
    float radius, height;
    Vector2 slope;
};

// The profile has to run from top to bottom and needs at least two points, as v is divided by
// their number less one. In that order the cross product of a triangle's sides, taken from its
// first corner, points outward.
Mesh* Turned(const std::vector<ProfilePoint>& profile) {
    constexpr int steps = 24;
    Mesh* mesh = Make<Mesh>();
    std::vector<uint32_t> triangles;
    for (size_t row = 0; row < profile.size(); ++row) {
        // Two points at one place are an edge: the surface goes on with another normal.
        const bool hasFaces = row > 0 && (profile[row - 1].radius != profile[row].radius ||
                                          profile[row - 1].height != profile[row].height);
        for (int step = 0; step <= steps; ++step) {
            // There are 25 columns for 24 steps: the first has u = 0 and the last u = 1. The
            // remainder gives both the same angle, so their places agree exactly and no gap opens
            // at the seam.
            const float angle = 2 * Pi * float(step % steps) / steps;
            const float x = std::cos(angle), z = std::sin(angle);
            const ProfilePoint& point = profile[row];
            mesh->vertices.push_back({x * point.radius, point.height, z * point.radius});
            mesh->normals.push_back({x * point.slope.x, point.slope.y, z * point.slope.x});
            mesh->uvs.push_back({float(step) / steps, 1 - float(row) / float(profile.size() - 1)});
            if (row == 0 || step == 0) continue;
            const uint32_t here = uint32_t(mesh->vertices.size()) - 1, above = here - steps - 1;
            if (!hasFaces) {
                for (const uint32_t corner : {above - 1, above, here, above - 1, here, here - 1})
                    mesh->edges.push_back(corner);
                continue;
            }
            // A row of radius 0 is a single point, so the triangle with two corners in that row
            // would have no area and is left out.
            if (profile[row - 1].radius > 0) triangles.insert(triangles.end(), {above - 1, above, here});
            if (point.radius > 0) triangles.insert(triangles.end(), {above - 1, here, here - 1});
        }
    }
    mesh->parts.push_back({std::move(triangles)});
    return mesh;
}

/// Half circles, the upper one raised and the lower one sunk by `stretch`.
Mesh* Round(float stretch) {
    constexpr int rows = 16;
    std::vector<ProfilePoint> profile;
    const auto add = [&](int row, float shift) {
        const float angle = Pi * float(row) / rows;
        // In floats the sine of Pi isn't quite 0. An exact 0 lets Turned recognise the pole by its
        // radius.
        const bool isPole = row == 0 || row == rows;
        const Vector2 slope{isPole ? 0 : std::sin(angle), std::cos(angle)};
        profile.push_back({slope.x / 2, slope.y / 2 + shift, slope});
    };
    for (int row = 0; row <= rows / 2; ++row) add(row, stretch);
    // Row 8 is the equator. The sphere has it once, which makes 17 points; the capsule has it at
    // about 0.5 and again at about -0.5, and Turned joins the two with a straight wall.
    for (int row = stretch > 0 ? rows / 2 : rows / 2 + 1; row <= rows; ++row) add(row, -stretch);
    return Turned(profile);
}

/// A flat rectangle with its normal toward whoever sees `right` and `up` that way.
void AddSide(Mesh& mesh, const Vector3& center, const Vector3& right, const Vector3& up) {
    const auto first = uint32_t(mesh.vertices.size());
    const Vector3 normal = Normalized(Cross(up, right));
    for (const Vector2 corner : {Vector2(0, 0), Vector2(0, 1), Vector2(1, 1), Vector2(1, 0)}) {
        mesh.vertices.push_back(center + right * (corner.x - 0.5f) + up * (corner.y - 0.5f));
        mesh.normals.push_back(normal);
        mesh.uvs.push_back(corner);
    }
    std::vector<uint32_t>& triangles = mesh.parts.front().triangles;
    for (const uint32_t corner : {0, 1, 2, 0, 2, 3}) triangles.push_back(first + corner);
}

/// Of a box of one unit: the side itself, and round it its part of the edges, whose normals turn half way.
void AddBoxSide(Mesh& mesh, const Vector3& normal, const Vector3& right, const Vector3& up) {
    const auto first = uint32_t(mesh.vertices.size());
    for (int column = 0; column < 4; ++column)
        for (int row = 0; row < 4; ++row) {
            // Columns 0 and 1 lie on the left, 2 and 3 on the right, and rows likewise, so 16
            // vertices share four places. The outer ones lean toward the neighbouring side: column
            // 0, row 1 gets normal + aside, which is 45 degrees off.
            const Vector2 corner(column < 2 ? 0 : 1, row < 2 ? 0 : 1);
            const Vector3 aside = right * (corner.x * 2 - 1), above = up * (corner.y * 2 - 1);
            mesh.vertices.push_back((normal + aside + above) / 2);
            mesh.normals.push_back(Normalized(normal + aside * (column % 3 == 0) + above * (row % 3 == 0)));
            mesh.uvs.push_back(corner);
        }
    for (uint32_t column = 0; column < 3; ++column)
        for (uint32_t row = 0; row < 3; ++row) {
            // Of the nine cells just the middle one has an area; its corners are first + 5, 6, 10
            // and 9. The eight around it are the creases.
            const bool isSide = column == 1 && row == 1;
            std::vector<uint32_t>& triangles = isSide ? mesh.parts.front().triangles : mesh.edges;
            const uint32_t here = first + column * 4 + row;
            for (const uint32_t corner : {0, 1, 5, 0, 5, 4}) triangles.push_back(here + corner);
        }
}

}  // namespace

Mesh* Mesh::Box() {
    Mesh* mesh = Make<Mesh>();
    mesh->parts.resize(1);
    for (int side = 0; side < 4; ++side) {
        const Quaternion turn = Quaternion::Euler(0, 90.0f * float(side), 0);
        AddBoxSide(*mesh, turn * Vector3::Back, turn * Vector3::Right, Vector3::Up);
    }
    // The winding follows from `right` and `up` and the shading from `normal`, so the three have
    // to agree: `normal` is the direction of Cross(up, right).
    AddBoxSide(*mesh, Vector3::Up, Vector3::Right, Vector3::Forward);
    AddBoxSide(*mesh, Vector3::Down, Vector3::Right, Vector3::Back);
    return mesh;
}

Mesh* Mesh::Sphere() {
    return Round(0);
}
Mesh* Mesh::Capsule() {
    return Round(0.5f);
}

Mesh* Mesh::Cylinder() {
    return Turned({{0, 0.5f, {0, 1}},
                   {0.5f, 0.5f, {0, 1}},
                   {0.5f, 0.5f, {1, 0}},
                   {0.5f, -0.5f, {1, 0}},
                   {0.5f, -0.5f, {0, -1}},
                   {0, -0.5f, {0, -1}}});
}

Mesh* Mesh::Plane() {
    Mesh* mesh = Make<Mesh>();
    mesh->parts.resize(1);
    AddSide(*mesh, {}, Vector3::Right * 10, Vector3::Forward * 10);
    return mesh;
}

Mesh* Mesh::HeightStrip(std::span<const float> heights, float width, float step) {
    Mesh* mesh = Make<Mesh>();
    std::vector<uint32_t> triangles;
    for (size_t i = 0; i < heights.size(); ++i) {
        const float z = float(i) * step;
        const auto left = uint32_t(mesh->vertices.size());
        for (const float side : {0.0f, 1.0f}) {
            mesh->vertices.push_back({(side - 0.5f) * width, heights[i], z});
            // Dividing by the width keeps a texture's proportions along the strip: at width 4, z =
            // 8 gives v = 2.
            mesh->uvs.push_back({side, width > 0 ? z / width : 0});
        }
        if (i > 0) triangles.insert(triangles.end(), {left - 2, left, left + 1, left - 2, left + 1, left - 1});
    }
    mesh->parts.push_back({std::move(triangles)});
    mesh->MakeNormals();
    return mesh;
}

Mesh* Mesh::Triangles(std::span<const Vector3> corners) {
    Mesh* mesh = Make<Mesh>();
    // Corners that don't fill a triangle are dropped: of 7 the first 6 stay. Corners aren't shared
    // between triangles, so the index list simply counts up.
    mesh->vertices.assign(corners.begin(), corners.end() - corners.size() % 3);
    mesh->parts.resize(1);
    for (uint32_t i = 0; i < mesh->vertices.size(); ++i) mesh->parts.front().triangles.push_back(i);
    mesh->MakeNormals();
    return mesh;
}

}  // namespace engine
