/*
 * Keeps drawn glyphs in one square texture and tells where each lies. A lookup rounds the wanted
 * size to a drawn size, returns the remembered place or packs the font's picture into the current
 * row, and scales the box back to the size asked for. Texture, places and packing position are one
 * shared state that is thrown away as a whole; the next bind makes a new texture.
 */
#include "engine/render/GlyphAtlas.h"

#include <GLES3/gl3.h>

#include <map>
#include <tuple>

namespace engine {

namespace {

constexpr int atlasSide = 2048;
constexpr int gap = 1;  // keeps neighbours out of smoothed edges

using Key = std::tuple<uint32_t, char32_t, int, FontStyle>;

struct Atlas {
    uint32_t name = 0;
    std::map<Key, std::optional<GlyphAtlas::Place>> places;
    int x = gap, y = gap, rowHeight = 0;  ///< where the next glyph goes
    bool isFull = false;
} atlas;

void MakeTexture() {
    glGenTextures(1, &atlas.name);
    glBindTexture(GL_TEXTURE_2D, atlas.name);
    // The zeros matter: glyphs never cover the gaps between them, and smoothed edges read those.
    const std::vector<uint8_t> empty(size_t(atlasSide) * atlasSide);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_R8, atlasSide, atlasSide, 0, GL_RED, GL_UNSIGNED_BYTE, empty.data());
    // White with the coverage as alpha.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_A, GL_RED);
    for (const int channel : {GL_TEXTURE_SWIZZLE_R, GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B})
        glTexParameteri(GL_TEXTURE_2D, uint32_t(channel), GL_ONE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
}

/// Few sizes when text grows and shrinks, exact ones where every pixel shows.
int DrawnSize(float size) {
    const int rounded = std::max(1, int(size + 0.5f));
    // 33 becomes 36 and 70 becomes 80; above 256 a glyph is enlarged instead.
    const int step = rounded <= 32 ? 1 : rounded <= 64 ? 4 : 16;
    return std::min((rounded + step - 1) / step * step, 256);
}

/// False when no room is left.
bool Pack(const GlyphPicture& picture) {
    if (atlas.x + picture.width + gap > atlasSide) {
        atlas.x = gap;
        atlas.y += atlas.rowHeight + gap;
        atlas.rowHeight = 0;
    }
    if (atlas.y + picture.height + gap > atlasSide) return false;
    GlyphAtlas::Bind();
    // Rows of coverage follow each other without padding; GL's default alignment of 4 would skew a
    // glyph 5 wide.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage2D(GL_TEXTURE_2D, 0, atlas.x, atlas.y, picture.width, picture.height, GL_RED, GL_UNSIGNED_BYTE,
                    picture.coverage.data());
    return true;
}

}  // namespace

std::optional<GlyphAtlas::Place> GlyphAtlas::Find(const Font& font, char32_t character, int size, FontStyle style,
                                                  float scale) {
    if (size <= 0) size = font.ownSize;
    const int drawn = DrawnSize(float(size) * scale);
    // A character without a shape keeps its empty entry, so the font isn't asked again.
    const auto [entry, isNew] = atlas.places.try_emplace({font.Id(), character, drawn, style});
    std::optional<Place>& place = entry->second;
    if (isNew) {
        const GlyphPicture* picture = font.Coverage(character, drawn, style);
        if (!picture || picture->width <= 0 || picture->height <= 0) return {};
        if (!Pack(*picture)) {
            atlas.isFull = true;
            // Left in place, the empty entry would pass for a character without a shape.
            atlas.places.erase(entry);
            return {};
        }
        // The file's rows run down, so the glyph's upper edge has the smaller row in the atlas.
        const float side = atlasSide, width = float(picture->width), height = float(picture->height);
        // With y = 1 and height 10, the area starts at 11/2048 and runs by -10/2048; a top of 8
        // puts the lower edge of the box at -2.
        place = {{float(atlas.x) / side, float(atlas.y) / side + height / side, width / side, -height / side},
                 {float(picture->left), float(picture->top) - height, width, height}};
        atlas.x += picture->width + gap;
        atlas.rowHeight = std::max(atlas.rowHeight, picture->height);
    }
    if (!place) return {};
    // Sizes that round alike share an entry, so its box stays in drawn pixels: size 20 at scale 2
    // is drawn at 40 and halved here.
    const float shrink = float(size) / float(drawn);
    const Rect& box = place->box;
    return Place{place->area, {box.x * shrink, box.y * shrink, box.width * shrink, box.height * shrink}};
}

void GlyphAtlas::Bind() {
    if (atlas.name)
        glBindTexture(GL_TEXTURE_2D, atlas.name);
    else
        MakeTexture();
}

void GlyphAtlas::Tidy() {
    if (!atlas.isFull) return;
    glDeleteTextures(1, &atlas.name);
    atlas = {};
}

void GlyphAtlas::Forget() {
    // Nothing is deleted, since the name went with the device.
    atlas = {};
}

}  // namespace engine
