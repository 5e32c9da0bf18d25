/*
 * Finds the places where a run of text may be broken between lines, as counts of code points from
 * its start. ICU's line breaker gives the candidates by phrase; for text without kana they are
 * narrowed to those that also end a word. Both breakers are made on the first call and serve later
 * ones, each time set to the new text.
 */
#include <unicode/brkiter.h>

#include <algorithm>

#include "engine/text/Text.h"

namespace engine {

static bool IsKana(char32_t c) {
    return c >= 0x3041 && c <= 0x30FF;
}

/// In UTF-16 units.
static std::vector<int32_t> Ends(icu::BreakIterator& breaks, const icu::UnicodeString& text) {
    std::vector<int32_t> ends;
    breaks.setText(text);
    for (int32_t end; (end = breaks.next()) != icu::BreakIterator::DONE;) ends.push_back(end);
    return ends;
}

std::vector<size_t> PhraseEnds(std::u32string_view word) {
    UErrorCode error = U_ZERO_ERROR;
    const auto locale = icu::Locale::forLanguageTag("ja-u-lw-phrase", error);
    static const std::unique_ptr<icu::BreakIterator> lines(icu::BreakIterator::createLineInstance(locale, error)),
        words(icu::BreakIterator::createWordInstance(icu::Locale::getChinese(), error));
    // Without the breakers the word stays in one piece.
    if (!lines || !words) return {word.size()};

    const auto text =
        icu::UnicodeString::fromUTF32(reinterpret_cast<const UChar32*>(word.data()), int32_t(word.size()));
    std::vector<int32_t> ends = Ends(*lines, text);
    // Only Japanese comes in phrases; Chinese could break behind each character, also within a word.
    if (std::ranges::none_of(word, IsKana)) {
        std::vector<int32_t> both;
        std::ranges::set_intersection(ends, Ends(*words, text), std::back_inserter(both));
        ends = std::move(both);
    }
    std::vector<size_t> points;
    // ICU counts UTF-16 units: behind a single character above U+FFFF end is 2, but the point is
    // 1.
    for (const int32_t end : ends) points.push_back(size_t(text.countChar32(0, end)));
    return points;
}

}  // namespace engine
