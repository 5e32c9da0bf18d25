/*
 * Measures and draws the characters of one font file with FreeType. Measure keeps sizes in the
 * units of the file and scales them at each call, while Draw keeps a finished picture for each
 * character, size and style. Both load into the one glyph slot of the face, which the next load
 * overwrites, so results are copied out at once.
 */
#include "engine/text/FontFace.h"

#include FT_OUTLINE_H

namespace engine {

namespace {

// One library serves all faces and is not closed. After a failed start the next call tries again.
FT_Library TheLibrary() {
    static const FT_Library library = [] {
        FT_Library made;
        if (FT_Init_FreeType(&made) != 0) throw std::runtime_error("Fonts can't be read");
        return made;
    }();
    return library;
}

// The styles are used as bits: BoldItalic is 3, which is Bold (1) and Italic (2) together. Their
// order in the enumeration matters.
bool IsBold(FontStyle style) {
    return int(style) & int(FontStyle::Bold);
}
bool IsItalic(FontStyle style) {
    return int(style) & int(FontStyle::Italic);
}

/// By how many pixels a bold character is wider than a normal one.
int BoldWidth(int size) {
    // At size 16 this is 1 pixel, at 48 it is 2.
    return std::max(1, int(std::lround(size / 24.0)));
}

}  // namespace

Font::Face::Face(std::string given) : content(std::move(given)) {
    const auto* bytes = reinterpret_cast<const FT_Byte*>(content.data());
    if (FT_New_Memory_Face(TheLibrary(), bytes, FT_Long(content.size()), 0, &face) != 0)
        throw std::invalid_argument("No font file");
    if (!FT_IS_SCALABLE(face)) {
        // The destructor does not run when the constructor throws, so the face is closed by hand.
        FT_Done_Face(face);
        throw std::invalid_argument("A font without outlines");
    }
}

Font::Face::~Face() {
    FT_Done_Face(face);
}

GlyphSize Font::Face::Measure(char32_t c, int size, FontStyle style) {
    // A character that fails to load keeps its entry of zeros and is not tried again. With 2048
    // units per em, an advance of 1229 at size 16 is 9.6, so 10 pixels, and 11 in bold.
    const auto [place, isNew] = sizes.try_emplace(c);
    if (isNew && FT_Load_Char(face, c, FT_LOAD_NO_SCALE) == 0)
        place->second = {int(face->glyph->metrics.horiAdvance), int(face->glyph->metrics.height)};
    const auto pixels = [&](int units) { return int(std::lround(double(units) * size / face->units_per_EM)); };
    GlyphSize measured{pixels(place->second.advance), pixels(place->second.height)};
    // Marks without an advance of their own stay on their letter.
    if (IsBold(style) && measured.advance > 0) measured.advance += BoldWidth(size);
    return measured;
}

const GlyphPicture& Font::Face::Draw(char32_t c, int size, FontStyle style) {
    // A code point needs 21 bits and so stays below the style at bit 24. The map does not move its
    // elements as it grows, so pictures handed out earlier stay valid. Empty pictures from failed
    // drawings are kept too.
    const uint64_t key = uint64_t(size) << 32 | uint64_t(style) << 24 | c;
    const auto place = pictures.find(key);
    return place != pictures.end() ? place->second : pictures.emplace(key, DrawNew(c, size, style)).first->second;
}

GlyphPicture Font::Face::DrawNew(char32_t c, int size, FontStyle style) {
    const FT_GlyphSlot glyph = face->glyph;
    if (FT_Set_Pixel_Sizes(face, 0, FT_UInt(size)) != 0 || FT_Load_Char(face, c, FT_LOAD_TARGET_LIGHT) != 0) return {};
    if (glyph->format == FT_GLYPH_FORMAT_OUTLINE) {
        // In 16.16 fixed point: x grows by about 0.21 of the height above the baseline. The
        // outline has to be changed before it is rendered.
        constexpr FT_Matrix slant{0x10000, 0x3600, 0, 0x10000};
        if (IsItalic(style)) FT_Outline_Transform(&glyph->outline, &slant);
        // Outlines are in 1/64 pixel, hence the 64. The height stays as it is.
        if (IsBold(style)) FT_Outline_EmboldenXY(&glyph->outline, BoldWidth(size) * 64, 0);
    }
    if (FT_Render_Glyph(glyph, FT_RENDER_MODE_NORMAL) != 0) return {};
    const FT_Bitmap& bitmap = glyph->bitmap;
    GlyphPicture picture{int(bitmap.width), int(bitmap.rows), glyph->bitmap_left, glyph->bitmap_top, {}};
    // Arabic marks are drawn for a pen that has their letter still before it. Here it has passed the letter.
    if (glyph->metrics.horiAdvance == 0 && picture.left >= 0) picture.left = -(picture.left + picture.width);
    picture.coverage.reserve(size_t(picture.width) * size_t(picture.height));
    for (int row = 0; row < picture.height; ++row) {
        // Rows lie `pitch` bytes apart, which may be more than the width, so they are copied one
        // by one without the padding.
        const uint8_t* begin = bitmap.buffer + row * bitmap.pitch;
        picture.coverage.insert(picture.coverage.end(), begin, begin + picture.width);
    }
    return picture;
}

}  // namespace engine
