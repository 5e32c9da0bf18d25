#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/Ref.h"

namespace engine {

enum class FontStyle { Normal, Bold, Italic, BoldItalic };

/// How much room one character takes, in whole pixels.
struct GlyphSize {
    int advance = 0;  ///< from this character's pen position to the next one's
    int height = 0;   ///< of the drawn shape
};

/// The drawn shape of one character: 8-bit coverage, rows from the top.
struct GlyphPicture {
    int width = 0, height = 0;
    int left = 0;  ///< from the pen to the left edge
    int top = 0;   ///< from the baseline up to the upper edge
    std::vector<uint8_t> coverage;
};

/// A typeface from a TTF resource. A character that its file lacks comes from the first fallback that has it.
/// Sizes are pixels, 0 = `ownSize`. Main thread.
class Font : public Asset {
public:
    const int ownSize;
    std::vector<Ref<Font>> fallbacks;
    /// Glyphs are made on demand in any size.
    static constexpr bool isDynamic = true;
    float lineHeight = 0;  ///< at own size
    float ascent = 0;      ///< from the upper edge of a line to its baseline, at own size

    /// Content of a TTF file; throws std::invalid_argument when it is none.
    explicit Font(std::string content, int ownSize = 16);
    ~Font() override;

    /// "LegacyRuntime.ttf": Latin, Greek, Cyrillic, Hebrew, Arabic, Chinese, Japanese, Korean.
    static Font* BuiltIn();

    bool HasGlyph(char32_t c) const;
    /// Nothing when neither the file nor a fallback has the character.
    std::optional<GlyphSize> Measure(char32_t c, int size = 0, FontStyle style = FontStyle::Normal) const;
    /// Draws all characters ahead; false when one is missing.
    bool Prepare(std::string_view text, int size = 0, FontStyle style = FontStyle::Normal) const;
    /// The same picture at each call, as long as the font lives. Null when the character is missing.
    const GlyphPicture* Coverage(char32_t c, int size = 0, FontStyle style = FontStyle::Normal) const;

private:
    class Face;
    /// The file that has the character, null when none does.
    Face* FaceFor(char32_t c) const;

    const std::unique_ptr<Face> face;
};

}  // namespace engine
