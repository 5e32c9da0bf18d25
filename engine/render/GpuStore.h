#pragma once
#include <cstdint>
#include <vector>

#include "engine/render/Mesh.h"
#include "engine/render/RenderTexture.h"

namespace engine {

/// A mesh in graphics memory.
struct GpuMesh {
    /// A row of vertex numbers.
    struct Row {
        size_t first;
        int count;
    };
    struct Form {
        float missed;  ///< as in MeshPiece
        Row triangles;
    };
    struct Piece {
        Bounds bounds;
        std::vector<Form> forms;  ///< the true one first
    };
    struct Part {
        Row all;
        std::vector<Piece> pieces;
    };
    uint32_t vertexArray = 0, vertices = 0, triangles = 0;
    uint32_t shapes = 0;  ///< a texture of moves and turns; 0: no shapes
    int vertexCount = 0, shapeCount = 0;
    int edgeCount = 0;  ///< vertex numbers of its edges, after those of the last part
    std::vector<Part> parts;
};

/// Where a camera draws: a framebuffer with colour and depth.
struct GpuTarget {
    uint32_t framebuffer = 0, color = 0, depth = 0;
};

/// Textures and meshes in graphics memory, brought there when first drawn and again after each change.
class GpuStore {
public:
    /// Null: white. Binds it to the active unit.
    static void BindTexture(const Texture* texture);
    static const GpuMesh& Get(const Mesh& mesh);
    static const GpuTarget& Get(const RenderTexture& target);
    static bool Has(const RenderTexture& target);
    /// Row 0 at the bottom.
    static std::vector<Color32> Read(uint32_t framebuffer, int width, int height);

    static void Drop(const RenderTexture& target);
    /// Drops what belongs to destroyed assets.
    static void DropUnused();
    /// The device is gone, and all with it.
    static void Forget();
};

}  // namespace engine
