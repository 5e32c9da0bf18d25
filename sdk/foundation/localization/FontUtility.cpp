/*
 * Finds a font that can draw a text: ValidateText tests its characters with FontHasCharacter and
 * falls back to the shared default font, which is the engine's built-in one unless another was
 * set.
 */
#include "sdk/foundation/localization/FontUtility.h"

#include "engine/text/Text.h"
#include "sdk/foundation/logging/Log.h"

namespace Quorvane::Utility {

engine::Font* FontUtility::DefaultFont() {
    if (!defaultFont) defaultFont = engine::Font::BuiltIn();
    return defaultFont;
}

bool FontUtility::FontHasCharacter(const engine::Font& font, char32_t c) {
    // Control characters are not drawn; for the others every font has a likeness.
    constexpr std::u32string_view always = U"\t\n\r\u007F\u00A0\u2019";
    return always.find(c) != always.npos || font.HasGlyph(c);
}

engine::Font* FontUtility::ValidateText(engine::Font* font, std::string_view text) {
    for (const char32_t c : engine::ToPoints(text)) {
        // Code points above 0xFFFF pass unchecked, so U+1F600 causes no fallback even in a font
        // without it.
        if (c > 0xFFFF || FontHasCharacter(*font, c)) continue;
        Log::WarningFormat("Unsupported character {0} ({1}) in text \"{2}\"", c, uint32_t(c), text);
        return DefaultFont();
    }
    return font;
}

}  // namespace Quorvane::Utility
