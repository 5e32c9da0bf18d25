/*
 * Once a frame, takes a picture of the canvases and lets each shown graphic draw itself through a
 * brush that turns its own coordinates into screen pixels. DrawCanvases first gathers the tints of
 * controls and the hosts of pressed buttons, then builds a brush for each graphic from its tint
 * and its shift. The graphic calls Fill or Text on it, which add quads to the canvas layer. A
 * brush refers to its ShownGraphic without copying it, so it must not outlive the picture.
 */
#include "engine/ui/UiBrush.h"

#include "engine/render/ScreenQuads.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasPicture.h"

namespace engine {

UiBrush::UiBrush(const ShownGraphic& shown, const Color& tint, Vector2 shift)
    : shown(shown),
      toPixels(shown.view->toPixels * shown.graphic->Host()->ToWorld()),
      tint(tint.WithAlpha(tint.a * shown.alpha)),
      shift(shift) {}

std::optional<Vector2> UiBrush::Pixel(Vector2 point) const {
    const Vector4 pixel = toPixels * Vector4{point.x, point.y, 0, 1};
    // Dividing by a w of zero or less would mirror the point or fail. The shift comes after the
    // division, so it counts in screen pixels.
    if (pixel.w <= 0) return std::nullopt;
    return Vector2(pixel.x / pixel.w, pixel.y / pixel.w) + shift;
}

static Color Clamped(const Color& c) {
    return {Clamp01(c.r), Clamp01(c.g), Clamp01(c.b), Clamp01(c.a)};
}

void UiBrush::Fill(const Rect& area, const Color& color, Texture* texture, const Rect& textureArea) const {
    const auto low = Pixel(area.Position()), left = Pixel({area.x, area.Top()}),
               high = Pixel({area.Right(), area.Top()}), right = Pixel({area.Right(), area.y});
    // One corner without a pixel drops the whole quad; nothing is clipped at the camera.
    if (!low || !left || !high || !right) return;
    // Clamped before the tint, so an overbright colour still darkens: 2 becomes 1 and then 0.78
    // under a pressed tint, where the other order would end at 1.
    ScreenQuad quad{{*low, *left, *high, *right}, Clamped(color) * tint};
    quad.texture = texture;
    quad.textureArea = textureArea;
    quad.cut = shown.cut;
    ScreenQuads::Add(ScreenLayer::Canvases, quad);
}

void UiBrush::Text(const TextLayout& text, const Font* font, float alpha, Vector2 offset) const {
    Rect area = shown.graphic->Area()->Area();
    area.x += offset.x;
    area.y += offset.y;
    constexpr float span = 100;  // one unit alone would drown in rounding
    // Three points give the top left corner and the pixels that one unit right and one unit up
    // come to. Glyphs are placed by these two steps alone, so a text on a tilted canvas is slanted
    // but not foreshortened.
    const auto origin = Pixel({area.x, area.Top()}), right = Pixel({area.x + span, area.Top()}),
               up = Pixel({area.x, area.Top() + span});
    if (!origin || !right || !up) return;
    ScreenQuads::AddText(ScreenLayer::Canvases, text, font,
                         {*origin, (*right - *origin) / span, (*up - *origin) / span},
                         tint.WithAlpha(tint.a * Clamp01(alpha)), shown.cut);
}

namespace {

const UiGraphic* TintedBy(const UiControl& control) {
    if (control.graphic) return control.graphic;
    const UiParts& parts = control.Area()->Parts();
    return parts.graphics.empty() ? nullptr : parts.graphics.front();
}

/// The graphics of controls that are pressed or can't be used.
std::vector<std::pair<const UiGraphic*, Color>> Tints(const std::vector<ShownControl>& controls) {
    constexpr Color pressed{0.78f, 0.78f, 0.78f, 1}, off{0.78f, 0.78f, 0.78f, 0.5f};
    std::vector<std::pair<const UiGraphic*, Color>> tints;
    for (const auto& [control, isAllowed] : controls) {
        const bool isUsable = isAllowed && control->interactable && control->IsEnabled();
        // Being unusable wins over being pressed, so a held control that is switched off gets the
        // half transparent tint.
        if (!isUsable || control->IsPressed()) tints.emplace_back(TintedBy(*control), isUsable ? pressed : off);
    }
    return tints;
}

/// What lies on a button sinks with the finger.
std::vector<const SceneObject*> PressedButtons(const std::vector<ShownControl>& controls) {
    std::vector<const SceneObject*> pressed;
    for (const auto& [control, isAllowed] : controls)
        if (isAllowed && control->interactable && control->IsPressed() && dynamic_cast<const Button*>(control))
            pressed.push_back(control->Host());
    return pressed;
}

Vector2 Sinking(const ShownGraphic& shown, const std::vector<const SceneObject*>& pressed) {
    constexpr float depth = 9;  // canvas units
    const SceneObject* host = shown.graphic->Host();
    // The button's own graphic stays in place; only objects below it move.
    const bool sinks = std::ranges::any_of(
        pressed, [&](const SceneObject* button) { return host != button && host->IsBelow(button); });
    // The brush shifts in pixels, so units are scaled by the root canvas: a scale of 2 makes it 18
    // pixels down.
    return sinks ? Vector2(0, -depth * shown.view->root->Host()->LocalScale().y) : Vector2();
}

void DrawCanvases() {
    const CanvasPicture picture = CanvasPicture::Take();
    const auto tints = Tints(picture.controls);
    const auto pressed = PressedButtons(picture.controls);
    for (const ShownGraphic& shown : picture.graphics) {
        // If several controls tint the same graphic, the first in the picture's order counts.
        const auto tint = std::ranges::find(tints, shown.graphic, [](const auto& entry) { return entry.first; });
        shown.graphic->Draw(UiBrush(shown, tint == tints.end() ? Color::White : tint->second, Sinking(shown, pressed)));
    }
}
PHASE_HOOK(Phase::Draw, DrawCanvases);

}  // namespace

}  // namespace engine
