#pragma once
#include <vector>

#include "engine/core/Ref.h"
#include "engine/math/Color.h"
#include "engine/math/Vector.h"
#include "engine/render/Texture.h"
#include "engine/text/TextLayout.h"

namespace engine {

/// Surfaces in world space that are made anew for each picture: sprites, texts, particles, trails, lines, marks.
/// They are drawn with the material of the renderer that adds them, seen from both sides.
class WorldShapes {
public:
    struct Corner {
        Vector3 position;
        Vector2 uv;
        Color color = Color::White;
    };
    struct Glyph {
        Ref<const Font> font;
        PlacedGlyph glyph;
        Vector3 pen;        ///< on the baseline
        Vector3 right, up;  ///< one pixel of the font in the world
    };

    std::vector<Corner> corners;  ///< three for each triangle
    Ref<Texture> texture;         ///< of the triangles; none: the material's
    std::vector<Glyph> glyphs;

    void Triangle(const Corner& a, const Corner& b, const Corner& c);
    /// Corners in order around the edge.
    void Quad(const Corner& a, const Corner& b, const Corner& c, const Corner& d);
    bool IsEmpty() const { return corners.empty() && glyphs.empty(); }
};

}  // namespace engine
