/*
 * Turns an element's boxes, borders and texts into quads of the panel layer. Lengths come in as
 * the element's own units counted from the top; the spot and the screen scale turn them into
 * pixels counted from the bottom. Fill and Border take their area from the same rounding, so they
 * line up. Opacity and cut are applied to whatever is drawn.
 */
#include "engine/panels/PanelBrush.h"

#include "engine/render/ScreenQuads.h"

namespace engine::panels {

Rect PanelBrush::Screen::Pixels(const Rect& units) const {
    // Edges are rounded, not sizes, so neighbours stay flush. At scale 1.5 a box from 1 to 2
    // covers pixels 2 to 3, and the next one starts at 3.
    const float left = std::round(units.x * scale), right = std::round(units.Right() * scale);
    const float top = std::round(units.y * scale), bottom = std::round((units.y + units.height) * scale);
    return {left, std::round(height) - bottom, right - left, bottom - top};
}

Rect Shared(const Rect& a, const Rect& b) {
    // Rectangles that lie apart would give a negative size: 0 to 10 and 20 to 30 give a width of 0
    // at 20.
    const float left = std::max(a.x, b.x), low = std::max(a.y, b.y);
    return {left, low, std::max(std::min(a.Right(), b.Right()) - left, 0.0f),
            std::max(std::min(a.Top(), b.Top()) - low, 0.0f)};
}

void PanelBrush::Fill(const Shape& shape, const Color& color, Texture* picture) const {
    if (color.a <= 0) return;
    const Rect area = screen.Pixels(spot.Of({0, 0, shape.size.x, shape.size.y}));
    const float unit = screen.scale * spot.scale.x;
    ScreenQuad quad{ScreenQuad::Corners(area), color.WithAlpha(color.a * opacity)};
    quad.texture = picture;
    quad.cut = cut;
    quad.radius = shape.radius[0] * unit;
    if (std::ranges::all_of(shape.radius, [&](float radius) { return radius == shape.radius[0]; }))
        return ScreenQuads::Add(ScreenLayer::Panels, quad);

    // A quad has one radius: each quarter is cut out of one of its own.
    const Vector2 middle{std::round(area.Center().x), std::round(area.Center().y)};
    // The middle is rounded so that the quarters meet on a whole pixel: a width of 101 from 0
    // splits into 51 and 50.
    const float right = area.Right() - middle.x, top = area.Top() - middle.y;
    const float left = middle.x - area.x, bottom = middle.y - area.y;
    // In the order of the radii. The origin is at the bottom, so the two upper quarters start at
    // the middle.
    const Rect quarters[] = {{area.x, middle.y, left, top},
                             {middle.x, middle.y, right, top},
                             {middle.x, area.y, right, bottom},
                             {area.x, area.y, left, bottom}};
    for (size_t i = 0; i < 4; ++i) {
        quad.radius = shape.radius[i] * unit;
        // The quad still has the full area; the cut leaves just the quarter whose corner has this
        // radius.
        quad.cut = cut ? Shared(*cut, quarters[i]) : quarters[i];
        ScreenQuads::Add(ScreenLayer::Panels, quad);
    }
}

/// A step of the way round a border: its outer and its inner edge.
struct BorderPoint {
    Vector2 outer, inner;
    int side;  ///< that begins here
};

/// Clockwise from the left side's end.
static std::vector<BorderPoint> WayRound(const PanelBrush::Shape& shape, const std::array<float, 4>& widths) {
    constexpr int steps = 6;
    std::vector<BorderPoint> way;
    const Vector2 size = shape.size;
    const Vector2 corners[] = {{0, 0}, {size.x, 0}, size, {0, size.y}};
    for (int i = 0; i < 4; ++i) {
        const float radius = std::min({shape.radius[size_t(i)], size.x / 2, size.y / 2});
        const Vector2 inward{i == 0 || i == 3 ? 1.0f : -1.0f, i < 2 ? 1.0f : -1.0f};
        // The widths of the two sides that meet here: left and top for corner 0, right and bottom
        // for corner 2.
        const Vector2 width{widths[i == 0 || i == 3 ? 0 : 2], widths[i < 2 ? 1 : 3]};
        // The inner edge is rounded less by the border's width, per axis: radius 8 with widths 3
        // and 10 leaves 5 and 0, a square inner corner.
        const Vector2 innerRadius{std::max(radius - width.x, 0.0f), std::max(radius - width.y, 0.0f)};
        const int count = radius > 0 ? steps : 0;
        for (int step = 0; step <= count; ++step) {
            // Corner 0 runs from half a turn to three quarters, which with y down leads from the
            // left edge to the top one.
            const float angle = Pi / 2 * (float(i) + 2 + (count > 0 ? float(step) / float(count) : 0.5f));
            const Vector2 toEdge = Vector2(std::cos(angle), std::sin(angle));
            const Vector2 outer = radius > 0 ? inward * radius + toEdge * radius : Vector2();
            const Vector2 inner = inward * (width + innerRadius) + toEdge * innerRadius;
            // The side changes halfway round the corner: of steps 0 to 6, the first three belong
            // to side `i`, the rest to the next.
            way.push_back({corners[i] + outer, corners[i] + inner, 2 * step < count ? i : (i + 1) % 4});
        }
    }
    // The first point again, so that the last stretch closes the ring.
    way.push_back(way.front());
    return way;
}

void PanelBrush::Border(const Shape& shape, std::array<float, 4> widths, const std::array<Color, 4>& colors) const {
    if (std::ranges::all_of(widths, [](float width) { return width <= 0; })) return;
    const Rect area = screen.Pixels(spot.Of({0, 0, shape.size.x, shape.size.y}));
    const float unit = screen.scale * spot.scale.x;
    Shape pixels{area.Size(), shape.radius};
    for (float& radius : pixels.radius) radius *= unit;
    // A thin border does not vanish: 0.4 pixels round to 0 and are raised to 1.
    for (float& width : widths) width = width > 0 ? std::max(std::round(width * unit), 1.0f) : 0;

    const std::vector<BorderPoint> way = WayRound(pixels, widths);
    // `WayRound` counts down from the top edge, the screen up from the bottom.
    const auto place = [&](Vector2 point) { return Vector2(area.x + point.x, area.Top() - point.y); };
    for (size_t i = 0; i + 1 < way.size(); ++i) {
        const Color& color = colors[size_t(way[i].side)];
        if (color.a <= 0 || widths[size_t(way[i].side)] <= 0) continue;
        ScreenQuad quad{{place(way[i].inner), place(way[i].outer), place(way[i + 1].outer), place(way[i + 1].inner)},
                        color.WithAlpha(color.a * opacity)};
        quad.cut = cut;
        ScreenQuads::Add(ScreenLayer::Panels, quad);
    }
}

void PanelBrush::Text(const TextLayout& text, Vector2 corner, float unit) const {
    // Unlike the boxes, the place is not rounded to whole pixels here.
    const Vector2 place = (spot.corner + corner * spot.scale) * screen.scale, pixel = spot.scale * screen.scale * unit;
    ScreenQuads::AddText(ScreenLayer::Panels, text, nullptr,
                         {{place.x, screen.height - place.y}, {pixel.x, 0}, {0, pixel.y}},
                         Color::White.WithAlpha(opacity), cut);
}

}  // namespace engine::panels
