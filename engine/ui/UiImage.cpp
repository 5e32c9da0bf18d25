/*
 * Draws pictures by cutting their rectangle in two ways and filling each overlap. Patches yields
 * one or nine pieces with the texture that belongs to them, Filled yields the parts that the fill
 * leaves visible, and Patch::Within joins a piece with a part. Slicing and filling therefore need
 * not know of each other. UiTexture does without all this and fills its rectangle with a single
 * quad.
 */
#include "engine/ui/UiImage.h"

#include "engine/ui/UiBrush.h"
#include "engine/ui/UiTexture.h"

namespace engine {

namespace {

/// The sprite's size that counts as one canvas unit for each pixel.
constexpr float UsualPixelsPerUnit = 100;

/// A part of the picture and the part of the texture that it shows.
struct Patch {
    Rect area, texture;

    /// What lies within other bounds.
    std::optional<Patch> Within(const Rect& bounds) const {
        const float left = std::max(area.x, bounds.x), right = std::min(area.Right(), bounds.Right());
        const float low = std::max(area.y, bounds.y), high = std::min(area.Top(), bounds.Top());
        // A patch without width or height also leaves here, before the division by its size.
        if (left >= right || low >= high) return std::nullopt;
        // Texture per canvas unit: if 100 units show 0.5 of the texture, a piece from 20 to 60
        // starts 0.1 further in and is 0.2 wide.
        const Vector2 scale = texture.Size() / area.Size();
        return Patch{{left, low, right - left, high - low},
                     {texture.x + (left - area.x) * scale.x, texture.y + (low - area.y) * scale.y,
                      (right - left) * scale.x, (high - low) * scale.y}};
    }
};

Rect WithAspect(const Rect& area, Vector2 size) {
    // The smaller scale fits both sides: a 50 by 50 sprite in 200 by 100 becomes 100 by 100, with
    // 50 units free on either side. Both sides of the size must be above zero, which Draw checks.
    const float scale = std::min(area.width / size.x, area.height / size.y);
    const Vector2 kept = size * scale;
    return {area.x + (area.width - kept.x) / 2, area.y + (area.height - kept.y) / 2, kept.x, kept.y};
}

/// From the middle of the outer pixels on: beyond it the picture's other edge would shine through.
Rect Inner(const Rect& texture, Vector2 pixels) {
    // Taking a whole pixel off a smaller side would turn its width negative.
    if (pixels.x < 1 || pixels.y < 1) return texture;
    const Vector2 pixel = texture.Size() / pixels;
    return {texture.x + pixel.x / 2, texture.y + pixel.y / 2, texture.width - pixel.x, texture.height - pixel.y};
}

/// The whole picture, or nine patches when the border is to keep its width.
std::vector<Patch> Patches(const UiImage& image, const Rect& area) {
    const Sprite* sprite = image.sprite;
    if (!sprite) return {{area, {0, 0, 1, 1}}};
    const Rect pixels = sprite->Area(), texture = Inner(sprite->TextureArea(), pixels.Size());
    if (!image.sliced || sprite->border == Vector4()) return {{area, texture}};

    const auto& [left, bottom, right, top] = sprite->border;
    // Canvas units for each border pixel: 200 pixels per unit and a factor of 1 give 0.5.
    const float unit = UsualPixelsPerUnit / sprite->pixelsPerUnit / image.pixelsPerUnitFactor;
    // A border too big for the rectangle shrinks instead of overlapping: 20 + 20 pixels in a width
    // of 20 get a scale of 0.5, and the middle column shrinks to nothing. One scale serves both
    // axes, so the corners keep their shape. The floor of 1 prevents a division by zero.
    const float scale =
        std::min({unit, area.width / std::max(left + right, 1.0f), area.height / std::max(bottom + top, 1.0f)});
    const float x[] = {area.x, area.x + left * scale, area.Right() - right * scale, area.Right()};
    const float y[] = {area.y, area.y + bottom * scale, area.Top() - top * scale, area.Top()};
    const Vector2 share = texture.Size() / pixels.Size();
    const float u[] = {texture.x, texture.x + left * share.x, texture.Right() - right * share.x, texture.Right()};
    const float v[] = {texture.y, texture.y + bottom * share.y, texture.Top() - top * share.y, texture.Top()};
    std::vector<Patch> patches;
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column)
            patches.push_back({{x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]},
                               {u[column], v[row], u[column + 1] - u[column], v[row + 1] - v[row]}});
    return patches;
}

/// A sector that begins at the top and runs clockwise, as upright strips.
std::vector<Rect> Sector(const Rect& area, float fill) {
    constexpr int rows = 64;
    // The slope tells how far sideways the sector's edge runs for each unit up from the centre.
    const float angle = fill * 360, slope = std::tan(angle * ToRadians);
    const float half = area.width / 2, height = area.height / rows;
    std::vector<Rect> strips;
    const auto add = [&](int row, float from, float to) {
        if (from < to) strips.push_back({area.Center().x + from, area.y + row * height, to - from, height});
    };
    for (int row = 0; row < rows; ++row) {
        // The height is measured in half widths, so the sector stretches with the rectangle and 45
        // degrees points at its corner in any shape.
        const float up = ((row + 0.5f) * 2 / rows - 1) * half;  // as seen in a square
        const float edge = Clamp(up * slope, -half, half);
        if (up > 0) {
            // Above the centre the right half fills during the first quarter turn. The left half
            // follows only after 270 degrees, from its outer side up to the edge.
            add(row, 0, angle < 90 ? edge : half);
            if (angle > 270) add(row, -half, edge);
        } else {
            // Below the centre the strip grows from the right side leftwards: at 135 degrees it
            // begins right of the middle, from 270 on it spans the full width.
            if (angle > 90) add(row, angle < 270 ? edge : -half, half);
        }
    }
    return strips;
}

/// The parts of the rectangle that the fill leaves to be seen.
std::vector<Rect> Filled(const UiImage& image, const Rect& area) {
    const float fill = Clamp01(image.fill);
    // A full picture stays one rectangle instead of 64 rows of strips.
    if (image.fillKind == FillKind::None || fill == 1) return {area};
    if (fill == 0) return {};
    std::vector<Rect> parts{area};
    if (image.fillKind == FillKind::Row) parts[0].width *= fill;
    if (image.fillKind == FillKind::Column) parts[0].height *= fill;
    if (image.fillKind == FillKind::Radial) parts = Sector(area, fill);
    if (image.fillFromEnd)
        for (Rect& part : parts) {
            // Mirrors each part within the rectangle: in 0..100, a part at 0..30 goes to 70..100.
            // For a radial fill the sideways mirroring is what turns clockwise into
            // counter-clockwise.
            if (image.fillKind == FillKind::Column)
                part.y = area.y + area.Top() - part.Top();
            else
                part.x = area.x + area.Right() - part.Right();
        }
    return parts;
}

}  // namespace

void UiImage::SetNativeSize() {
    // A sprite 64 pixels wide with 200 pixels per unit becomes 32 units wide. Without a sprite the
    // size stays.
    if (sprite) Area()->SetSize(sprite->Area().Size() * (UsualPixelsPerUnit / sprite->pixelsPerUnit));
}

void UiImage::Draw(const UiBrush& brush) const {
    const Rect pixels = sprite ? sprite->Area() : Rect();
    // WithAspect divides by the sprite's size, so an empty or absent sprite uses the whole
    // rectangle.
    const bool keepsAspect = keepAspect && pixels.width > 0 && pixels.height > 0;
    const Rect area = keepsAspect ? WithAspect(Area()->Area(), pixels.Size()) : Area()->Area();
    Texture* texture = sprite ? sprite->texture.Get() : nullptr;
    const std::vector<Rect> visible = Filled(*this, area);
    for (const Patch& patch : Patches(*this, area))
        for (const Rect& part : visible)
            if (const auto shown = patch.Within(part)) brush.Fill(shown->area, color, texture, shown->texture);
}

void UiTexture::Draw(const UiBrush& brush) const {
    // The last argument is the field that selects the part of the texture, not the own rectangle.
    brush.Fill(Area()->Area(), color, texture, area);
}

ENUM(FillKind, None, Row, Column, Radial);

DESCRIBE(UiGraphic, Component) {
    FIELDS(color, material, takesPointer);
    NEEDS(UiRect);
}
DESCRIBE(UiImage, UiGraphic) {
    FIELDS(sprite, fill, fillKind, fillFromEnd, keepAspect, sliced, pixelsPerUnitFactor);
}
DESCRIBE(UiTexture, UiGraphic) {
    FIELDS(texture, area);
}

}  // namespace engine
