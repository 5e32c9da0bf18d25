#pragma once
#include <string>
#include <string_view>

#include "engine/text/Locale.h"

namespace Quorvane::Utility {

/// Stored by number.
enum class TextCaseFormat {
    Raw,
    UpperCase,
    LowerCase,
    SentenceCase,  ///< one capital after each full stop
    TitleCase      ///< one capital for each word
};

/// Letter case and direction of texts.
class TextUtility {
    using Culture = engine::Locale;

public:
    /// Throws std::out_of_range for a format that does not exist.
    static std::string ToCase(std::string_view text, TextCaseFormat format,
                              const Culture& culture = Culture::Current());
    /// Without blanks around; what lies between two delimiters is a sentence.
    static std::string ToSentenceCase(std::string_view text, char32_t delimiter,
                                      const Culture& culture = Culture::Current());
    static std::string ToSentenceCase(std::string_view text, const Culture& culture = Culture::Current()) {
        return ToSentenceCase(text, U'.', culture);
    }
    static std::string ToTitleCase(std::string_view text, const Culture& culture = Culture::Current());
    /// Older form of ToCase; the direction does not matter.
    static std::string GetNonWrappedVisualStringFromBdiString(std::string_view text, bool rightToLeft,
                                                              TextCaseFormat caseFormat,
                                                              const Culture& culture = Culture::Current()) {
        return (void)rightToLeft, ToCase(text, caseFormat, culture);
    }

    /// Whether a letter runs from right to left by itself (bidirectional classes R and AL).
    static bool IsCharacterRAndAlCat(char32_t c);
    /// The position counts UTF-16 units.
    static bool IsCharacterRAndAlCat(std::string_view text, size_t position);
    static bool IsAnyCharacterRightToLeft(std::string_view text);

    /// For drawing from left to right. A text that begins with a right-to-left letter runs that way as a whole.
    static std::string ToVisualOrder(const std::string& text);

    static bool IsWhitespace(char32_t c);
    static std::string RemoveWhitespaces(std::string_view text);
    /// Characters count as UTF-16 units.
    static std::string Truncate(std::string_view text, size_t maxChars);
};

}  // namespace Quorvane::Utility
