/*
 * Keeps the quads and glyphs of the current frame in one list per layer, in the order they were
 * added. Adding and reading both go through Open, which empties all layers at the first access in
 * a new frame.
 */
#include "engine/render/ScreenQuads.h"

#include "engine/core/Clock.h"
#include "engine/core/Static.h"

namespace engine {

namespace {

struct Batch {
    std::array<std::vector<ScreenQuads::Entry>, size_t(ScreenLayer::Count)> layers;
    uint64_t frame = 0;
};
Static<Batch> batch;

/// The first entry of a frame takes the place of the last frame's.
std::vector<ScreenQuads::Entry>& Open(ScreenLayer layer) {
    // The exchange stores the current frame and yields the one last seen. Reading alone also
    // triggers the clearing, so a frame that adds nothing shows nothing old.
    if (std::exchange(batch.frame, Clock::FrameCount()) != Clock::FrameCount())
        for (auto& entries : batch.layers) entries.clear();
    return batch.layers[size_t(layer)];
}

}  // namespace

std::array<Vector2, 4> ScreenQuad::Corners(const Rect& area) {
    return {area.Position(), {area.x, area.Top()}, {area.Right(), area.Top()}, {area.Right(), area.y}};
}

void ScreenQuads::Add(ScreenLayer layer, const ScreenQuad& quad) {
    Open(layer).emplace_back(quad);
}

void ScreenQuads::AddText(ScreenLayer layer, const TextLayout& text, const Font* font, const TextPlace& place,
                          const Color& tint, const std::optional<Rect>& cut) {
    auto& entries = Open(layer);
    const Ref<const Font> used = font ? font : Font::BuiltIn();
    for (const PlacedGlyph& glyph : text.glyphs) {
        // The layout counts y downwards and the screen upwards: origin y 100 and glyph y 12 put an
        // upright pen at 88.
        const Vector2 pen = place.origin + place.right * glyph.position.x - place.up * glyph.position.y;
        entries.emplace_back(ScreenGlyph{used, glyph.character, glyph.size, glyph.style, pen, place.right, place.up,
                                         glyph.color * tint, cut});
    }
}

const std::vector<ScreenQuads::Entry>& ScreenQuads::Entries(ScreenLayer layer) {
    return Open(layer);
}

}  // namespace engine
