#pragma once
#include <cstdint>
#include <vector>

#include "engine/render/GpuProgram.h"
#include "engine/render/ScreenQuads.h"

namespace engine {

/// Draws what ScreenQuads has collected into the framebuffer that is bound.
class ScreenPicture {
public:
    ScreenPicture();  ///< throws when the device refuses its program
    void Draw(Vector2 screenSize);

private:
    struct Vertex {
        Vector2 position, uv;
        Color32 color;
        Vector2 fromMiddle, halfSize;
        float radius, kind;
        Vector2 cutLow, cutHigh;
    };

    static void Cut(Vertex& vertex, const std::optional<Rect>& cut);
    void Add(const ScreenQuad& quad);
    void Add(const ScreenGlyph& glyph);
    void AddQuad(const std::array<Vector2, 4>& corners, const Rect& uv, const Vertex& common);
    /// Draws what has gathered; another picture or the end asks for it.
    void Flush();

    GpuProgram program;
    uint32_t vertexArray = 0, buffer = 0;
    std::vector<Vertex> vertices;
    Ref<Texture> picture;
};

}  // namespace engine
