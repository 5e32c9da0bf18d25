#pragma once
#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/math/Shapes.h"

namespace engine {

/// A surface of triangles; readable at all times. Front faces are clockwise.
/// Resources: "Shapes/Box", Sphere, Capsule, Cylinder and Plane, or a file in Wavefront text.
class Mesh : public Asset {
public:
    struct Part {
        std::vector<uint32_t> triangles;  ///< three vertex numbers each
    };

    /// A way to bend the surface: how far each vertex moves and its normal turns at full weight.
    struct Shape {
        std::vector<Vector3> moves, turns;
    };

    std::vector<Vector3> vertices;
    std::vector<Vector3> normals;  ///< one for each vertex, or none
    std::vector<Vector2> uvs;      ///< one for each vertex, or none
    std::vector<Part> parts;       ///< sub-meshes: each takes the material of its number
    std::vector<Shape> shapes;     ///< shown by the weights of a FigureRenderer
    /// Of a box or cylinder: more triangles, without area until its edges are rounded where it is drawn.
    std::vector<uint32_t> edges;

    /// Of all vertices; measured again after `Changed`.
    const engine::Bounds& Bounds() const;
    /// To be called after writes to the lists above. Another form has no edges to round.
    void Changed();
    /// Rises with each change.
    uint32_t Version() const { return version; }
    /// The numbers of all parts' triangles, one after the other.
    std::vector<uint32_t> AllTriangles() const;
    /// Smooth normals from the faces around each vertex.
    void MakeNormals();
    /// One move for each vertex.
    void AddShape(std::vector<Vector3> moves);

    /// 1 unit in each direction, about the centre; the capsule is 2 units high, the plane 10 x 10.
    static Mesh* Box();
    static Mesh* Sphere();
    static Mesh* Capsule();
    static Mesh* Cylinder();
    static Mesh* Plane();
    /// A strip along +z for ramps and ground: one height for every `step` metres.
    static Mesh* HeightStrip(std::span<const float> heights, float width, float step);
    /// Three corners each, with flat shading.
    static Mesh* Triangles(std::span<const Vector3> corners);
    /// Wavefront text: v, vt, vn, f, and a part for each usemtl. Such files are right-handed: x is mirrored.
    /// A line "shape" begins a shape, with a line "move 5 0 -0.1 0" for each position that it moves, here the fifth.
    /// Null when there is no face.
    static Mesh* Read(std::string_view text);

private:
    std::vector<Vector3> SmoothNormals(const std::vector<Vector3>& places) const;

    mutable engine::Bounds bounds;
    mutable bool isMeasured = false;
    uint32_t version = 1;
};

}  // namespace engine
