#pragma once
#include <string_view>

#include "engine/core/Static.h"
#include "engine/text/Font.h"

namespace Quorvane::Utility {

/// Which font can draw what.
class FontUtility {
public:
    /// Stands in for fonts that lack characters.
    static engine::Font* DefaultFont();
    static void SetDefaultFont(engine::Font* font) { defaultFont = font; }

    static bool FontHasCharacter(const engine::Font& font, char32_t c);
    /// The font itself, or the default one, after a warning, when it lacks a character of the text.
    static engine::Font* ValidateText(engine::Font* font, std::string_view text);

private:
    static inline engine::Static<engine::Ref<engine::Font>> defaultFont;
};

}  // namespace Quorvane::Utility
