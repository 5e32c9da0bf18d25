#pragma once
#include "engine/render/Mesh.h"

namespace engine {

/// Triangles of a mesh that lie together, also in coarser forms for who sees them from afar.
struct MeshPiece {
    struct Form {
        float missed;  ///< how far it seems to lie from the true surface, in the mesh's own units
        std::vector<uint32_t> triangles;
    };
    Bounds bounds;
    std::vector<Form> forms;  ///< the true one first

    /// Of a long road only what is near has to be drawn, and little of it finely.
    static std::vector<MeshPiece> Of(const Mesh& mesh, const Mesh::Part& part);
};

}  // namespace engine
