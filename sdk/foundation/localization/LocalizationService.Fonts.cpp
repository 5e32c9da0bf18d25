/*
 * Decides whether a font can show a language, and puts the default font in its place where it
 * cannot. Exclusions in the settings come first; otherwise the texts of the language are searched
 * for characters that the font lacks, and the verdict is kept per font and language in
 * fontSupport. ValidateFontForCurrentLanguage asks the same question for the active language.
 */
#include <algorithm>
#include <stdexcept>

#include "engine/text/Text.h"
#include "sdk/foundation/config/Exceptions.h"
#include "sdk/foundation/localization/FontUtility.h"
#include "sdk/foundation/localization/LocalizationService.h"
#include "sdk/foundation/logging/Log.h"

using Quorvane::Utility::FontUtility;

namespace Quorvane::Localization {

bool LocalizationService::FontSupportsLanguage(const engine::Font* font, const ILanguage* language) {
    if (!language) return Exceptions::Throw(std::invalid_argument("language: Language cannot be null")), false;
    if (!font) return Exceptions::Throw(std::invalid_argument("font: Font to validate cannot be null")), false;
    const std::string& name = language->Name();
    const auto* settings = controller.configNode ? controller.configNode->FontSettings(font->name) : nullptr;
    // An exclusion in the settings wins over a verdict that is already kept.
    if (settings && std::ranges::count(settings->unsupportedLanguages, name) > 0) return false;

    FontValidationData& known = fontSupport[font->Id()];
    // The insertion succeeds the first time a name comes in, so later questions skip the search
    // through the texts.
    if (known.checkedLanguages.insert(name).second && HasAllCharacters(*font, *language))
        known.supportedLanguage.insert(name);
    return known.supportedLanguage.contains(name);
}

bool LocalizationService::HasAllCharacters(const engine::Font& font, const ILanguage& language) const {
    // Stops at the first text that fails; a language without texts passes.
    return std::ranges::all_of(GetAllStrings(&language),
                               [&](const std::string& phrase) { return HasAllCharacters(font, phrase); });
}

/// Places for values, such as {0}, are left out. Two brackets side by side stand for one that is shown.
bool LocalizationService::HasAllCharacters(const engine::Font& font, const std::string& phrase) const {
    const auto warnOfBrackets = [&] {
        Log::WarningFormat("Incorrect curly brackets sequence in phrase '{0}'", phrase);
    };
    const std::u32string characters = engine::ToPoints(phrase);
    bool isInPlace = false;
    for (size_t i = 0; i < characters.size(); ++i) {
        const char32_t c = characters[i];
        const bool isBracket = c == U'{' || c == U'}';
        const bool isDouble = isBracket && i + 1 < characters.size() && characters[i + 1] == c;
        // Outside a place "{{" counts as one "{", which the font must have; the extra step passes
        // over its twin.
        if (isDouble) {
            ++i;
            if (isInPlace) warnOfBrackets();
        } else if (isBracket) {
            // Warns of "{" inside a place and of "}" outside one, without failing the font. In
            // "{0} km" the brackets and the 0 are skipped and " km" is looked up.
            if (isInPlace == (c == U'{')) warnOfBrackets();
            isInPlace = c == U'{';
            continue;
        }
        if (isInPlace || FontUtility::FontHasCharacter(font, c)) continue;
        Log::WarningFormat("Unsupported character '{0}' ({1}) in text \"{2}\"", c, uint32_t(c), phrase);
        return false;
    }
    return true;
}

engine::Font* LocalizationService::ValidateFontForCurrentLanguage(engine::Font* font) {
    return FontSupportsLanguage(font, ActiveLanguage()) ? font : FontUtility::DefaultFont();
}

}  // namespace Quorvane::Localization
