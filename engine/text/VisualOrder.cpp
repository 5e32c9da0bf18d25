/*
 * Brings text from reading order into the order in which its characters are drawn from left to
 * right. VisualOrder cuts the text into paragraphs and sends each through Compose, Shape and
 * Reorder. That order matters: shaping looks at the neighbours of a letter in reading order, which
 * reordering destroys. Each step hands back its input when ICU reports an error.
 */
#include <unicode/normalizer2.h>
#include <unicode/ubidi.h>
#include <unicode/unistr.h>
#include <unicode/ushape.h>

#include "engine/core/Log.h"
#include "engine/text/Text.h"

namespace engine {

namespace {

// These are the characters of bidirectional class B, so a paragraph given to Reorder holds no
// separator.
bool EndsParagraph(char16_t c) {
    return c == u'\n' || c == u'\r' || c == 0x85 || (c >= 0x1C && c <= 0x1E) || c == 0x2029;
}

std::u16string Compose(const std::u16string& text) {
    UErrorCode error = U_ZERO_ERROR;
    const icu::Normalizer2* nfc = icu::Normalizer2::getNFCInstance(error);
    if (U_FAILURE(error)) return text;
    const icu::UnicodeString composed = nfc->normalize(icu::UnicodeString(text.data(), int32_t(text.size())), error);
    return U_FAILURE(error) ? text : std::u16string(composed.getBuffer(), size_t(composed.length()));
}

/// Arabic letters take the shape that their neighbours ask for.
std::u16string Shape(const std::u16string& text) {
    std::u16string shaped(text.size(), 0);  // ligatures only shorten
    UErrorCode error = U_ZERO_ERROR;
    const int32_t length =
        u_shapeArabic(text.data(), int32_t(text.size()), shaped.data(), int32_t(shaped.size()),
                      U_SHAPE_LETTERS_SHAPE | U_SHAPE_TEXT_DIRECTION_LOGICAL | U_SHAPE_LENGTH_GROW_SHRINK, &error);
    if (U_FAILURE(error)) return text;
    // Marks come in pairs of forms, so 0xFE76 and 0xFE77 both become 0x064B + 3 = 0x064E.
    shaped.resize(size_t(length));
    // Vowel marks came out as characters that take room of their own; they belong above and below their letter.
    for (char16_t& c : shaped)
        if (c >= 0xFE70 && c <= 0xFE7F) c = char16_t(0x064B + (c - 0xFE70) / 2);
    return shaped;
}

std::u16string Reorder(const std::u16string& text) {
    const std::unique_ptr<UBiDi, decltype(&ubidi_close)> bidi(ubidi_open(), &ubidi_close);
    std::u16string ordered(text.size(), 0);
    UErrorCode error = U_ZERO_ERROR;
    // The first strong character decides the paragraph's direction; without one it runs left to
    // right. ICU calls do nothing once an error is set, so one check after both is enough.
    ubidi_setPara(bidi.get(), text.data(), int32_t(text.size()), UBIDI_DEFAULT_LTR, nullptr, &error);
    const int32_t length =
        ubidi_writeReordered(bidi.get(), ordered.data(), int32_t(ordered.size()),
                             UBIDI_DO_MIRRORING | UBIDI_KEEP_BASE_COMBINING | UBIDI_REMOVE_BIDI_CONTROLS, &error);
    if (U_FAILURE(error)) {
        Log::Error(std::string("Text can't be put in visual order: ") + u_errorName(error));
        return text;
    }
    // Removed direction controls make the result shorter than the input.
    ordered.resize(size_t(length));
    return ordered;
}

}  // namespace

std::string VisualOrder(std::string_view text) {
    std::u16string result, paragraph;
    const auto finish = [&] {
        if (!paragraph.empty()) result += Reorder(Shape(Compose(paragraph)));
        paragraph.clear();
    };
    // Separators are copied between the reordered paragraphs, so lines keep their sequence.
    for (char16_t c : ToUtf16(text)) {
        if (EndsParagraph(c)) {
            finish();
            result += c;
        } else {
            paragraph += c;
        }
    }
    // The last paragraph has no separator to finish it.
    finish();
    return FromUtf16(result);
}

}  // namespace engine
