/*
 * Gives the kinds of renderers their bounds and shapes. Mesh kinds report the box of their mesh,
 * while sprites and 3D text work out a box in the object's own axes from their size and pivot. On
 * AddShapes those two put corners or glyphs in world space into WorldShapes.
 */
#include "engine/core/Describe.h"
#include "engine/render/Billboard.h"
#include "engine/render/FigureRenderer.h"
#include "engine/render/Light.h"
#include "engine/render/LodGroup.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/Text3D.h"
#include "engine/render/WorldShapes.h"

namespace engine {

void WorldShapes::Triangle(const Corner& a, const Corner& b, const Corner& c) {
    corners.insert(corners.end(), {a, b, c});
}

void WorldShapes::Quad(const Corner& a, const Corner& b, const Corner& c, const Corner& d) {
    // Two triangles share the diagonal from a to c, so the corners must be given in order around
    // the edge.
    corners.insert(corners.end(), {a, b, c, a, c, d});
}

Bounds MeshRenderer::OwnBounds() const {
    return mesh ? mesh->Bounds() : Bounds();
}

float FigureRenderer::ShapeWeight(int index) const {
    return index >= 0 && index < int(shapeWeights.size()) ? shapeWeights[size_t(index)] : 0;
}

void FigureRenderer::SetShapeWeight(int index, float weight) {
    if (index < 0) return;
    // Grows the list just far enough and fills the gap with 0: setting index 3 in an empty list
    // leaves four weights.
    if (index >= int(shapeWeights.size())) shapeWeights.resize(size_t(index) + 1);
    shapeWeights[size_t(index)] = weight;
}

Rect SpriteRenderer::Area() const {
    // The size is divided by pixelsPerUnit below, so zero or less gives an empty area.
    if (!sprite || sprite->pixelsPerUnit <= 0) return {};
    const Vector2 size = sprite->Area().Size() / sprite->pixelsPerUnit;
    const Vector2 low = -(sprite->pivot * size);
    // Flipping mirrors the area about the pivot. With width 2 and pivot x 0.25 it spans -0.5 to
    // 1.5; flipped it starts at 0.5 - 2 = -1.5 and ends at 0.5.
    return {flipX ? -low.x - size.x : low.x, low.y, size.x, size.y};
}

Bounds SpriteRenderer::OwnBounds() const {
    const Rect area = Area();
    return {area.Center(), area.Size() / 2};
}

void SpriteRenderer::AddShapes(const Camera&, WorldShapes& shapes) const {
    if (!sprite) return;
    const Rect area = Area(), picture = sprite->TextureArea();
    const auto corner = [&](float x, float y) {
        const Vector2 place{area.x + x * area.width, area.y + y * area.height};
        // Area has already mirrored the place, so here only the picture runs backwards. The
        // corners keep their order either way.
        const float u = flipX ? 1 - x : x;
        return WorldShapes::Corner{
            Host()->PointToWorld(place), {picture.x + u * picture.width, picture.y + y * picture.height}, color};
    };
    shapes.texture = sprite->texture;
    shapes.Quad(corner(0, 0), corner(0, 1), corner(1, 1), corner(1, 0));
}

TextLayout Text3D::Layout() const {
    TextStyle style;
    style.font = font;
    style.size = fontSize;
    style.fontStyle = fontStyle;
    style.color = color;
    style.lineSpacing = lineSpacing;
    style.align = anchor;
    style.richText = richText;
    return LayOut(text, style);
}

constexpr float unitsPerPixel = 0.1f;

Bounds Text3D::OwnBounds() const {
    const TextLayout layout = Layout();
    const Vector2 size = Vector2(layout.width, layout.height) * (unitsPerPixel * characterSize);
    // Anchors count row by row from the upper left, three to a row: 5 is column 2 of row 1, which
    // gives the pivot (1, 0.5).
    const Vector2 pivot{float(int(anchor) % 3) / 2, 1 - float(int(anchor) / 3) / 2};
    // The object stands at the pivot, so the middle of the box is shifted against it: pivot (1,
    // 0.5) puts the middle half a width to the left.
    return {size * (Vector2(0.5f, 0.5f) - pivot), size / 2};
}

void Text3D::AddShapes(const Camera&, WorldShapes& shapes) const {
    const float pixel = unitsPerPixel * characterSize;
    const Font* used = font ? font.Get() : Font::BuiltIn();
    const Vector3 right = Host()->VectorToWorld({pixel, 0, 0}), up = Host()->VectorToWorld({0, pixel, 0});
    for (const PlacedGlyph& glyph : Layout().glyphs) {
        // Positions in the layout count downwards, hence the minus before up.
        const Vector3 pen = Host()->Position() + right * glyph.position.x - up * glyph.position.y;
        shapes.glyphs.push_back({used, glyph, pen, right, up});
    }
}

ENUM(Light::Kind, Sun, Point, Spot);
DESCRIBE(MeshRenderer, Renderer) {
    FIELDS(mesh);
}
DESCRIBE(FigureRenderer, MeshRenderer) {
    FIELDS(bones, rootBone, shapeWeights);
}
DESCRIBE(SpriteRenderer, Renderer) {
    FIELDS(sprite, color, flipX);
}
DESCRIBE(Text3D, Renderer) {
    FIELDS(text, font, fontSize, fontStyle, characterSize, lineSpacing, richText, color, anchor);
}
DESCRIBE(Billboard, Component) {}
DESCRIBE(Light, Component) {
    FIELDS(kind, color, intensity, range);
}
DESCRIBE(LodGroup::Level) {
    FIELDS(screenRelativeHeight, renderers);
}
DESCRIBE(LodGroup, Component) {
    FIELDS(referencePoint, size, levels);
}

}  // namespace engine
