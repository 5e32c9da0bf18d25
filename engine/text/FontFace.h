#pragma once
#include <ft2build.h>
#include FT_FREETYPE_H

#include "engine/text/Font.h"

namespace engine {

/// One TTF file with what was read and drawn from it.
class Font::Face {
public:
    explicit Face(std::string content);
    Face(const Face&) = delete;
    ~Face();

    bool Has(char32_t c) const { return FT_Get_Char_Index(face, c) != 0; }
    GlyphSize Measure(char32_t c, int size, FontStyle style);
    const GlyphPicture& Draw(char32_t c, int size, FontStyle style);
    float LineHeight(int size) const { return float(face->height) * size / face->units_per_EM; }
    float Ascent(int size) const { return float(face->ascender) * size / face->units_per_EM; }

private:
    GlyphPicture DrawNew(char32_t c, int size, FontStyle style);

    std::string content;  // read by the library as long as the face is open
    FT_Face face = nullptr;
    std::unordered_map<char32_t, GlyphSize> sizes;  // in units of the file
    std::unordered_map<uint64_t, GlyphPicture> pictures;
};

}  // namespace engine
