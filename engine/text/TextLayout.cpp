/*
 * Places the glyphs of a styled text in a box. LayOut picks the font and the size and, with
 * bestFit, searches for the largest size that fits by building a new Layouter for each try. A
 * Layouter reads the tags, measures the characters and breaks the lines in its constructor; Fits
 * only looks at the result, while Place may break the lines anew and drop some before it sets the
 * glyphs. Breaking is steered by limit, which EvenOut narrows to make centred lines alike.
 */
#include "engine/text/TextLayout.h"

#include "engine/core/Enums.h"
#include "engine/text/RichText.h"
#include "engine/text/Text.h"

namespace engine {

namespace {

/// Part of the text that stands side by side. Blanks at a broken end belong to no line.
struct Line {
    size_t begin, end;
    float width = 0;
    int size = 0;  ///< the largest in it
};

bool IsBlank(char32_t c) {
    return c == U' ' || c == U'\t' || c == 0x3000;
}

/// Lays a text out in one size.
class Layouter {
public:
    Layouter(std::string_view text, const TextStyle& style, const Font& font, int size)
        : style(style), font(font), size(size) {
        const StyledCharacter plain{0, size, style.fontStyle, style.color};
        characters = ReadRichText(text, plain, style.richText);
        advances.reserve(characters.size());
        for (const StyledCharacter& c : characters) advances.push_back(Advance(c));
        BreakLines();
    }

    bool Fits() const {
        const auto isInside = [&](const Line& line) { return line.width <= style.box.x + Tolerance; };
        // A broken word counts as not fitting, so bestFit goes smaller rather than split it.
        return !hasBrokenWord && std::ranges::all_of(lines, isInside) && Height() <= style.box.y + Tolerance;
    }

    TextLayout Place() {
        // Comes before the cut, since it keeps the number of lines but changes what stands in
        // them.
        EvenOut();
        // Lines go from the end, and the first stays even when it is too high for the box.
        if (style.cutOverflow && style.box.y > 0)
            while (lines.size() > 1 && Height() > style.box.y + Tolerance) lines.pop_back();
        TextLayout result;
        result.size = size;
        result.lines = int(lines.size());
        result.height = Height();
        // Align runs in rows of three, so the quotient is the row and the remainder the column:
        // Center is 4, thus 1 and 1. With 40 pixels of room Shift gives 0, 20 or 40.
        float top = Shift(int(style.align) / 3, style.box.y - result.height);
        for (const Line& line : lines) {
            result.width = std::max(result.width, line.width);
            PlaceLine(line, top, result.glyphs);
            top += LineHeight(line);
        }
        return result;
    }

private:
    static constexpr float Tolerance = 0.01f;  ///< pixels; a box measured for its text must hold it

    /// Room left over goes behind, to both sides or in front.
    static float Shift(int place, float room) { return room * 0.5f * float(place); }

    float Advance(const StyledCharacter& c) const {
        const auto measured = font.Measure(c.character == U'\t' ? U' ' : c.character, c.size, c.style);
        return measured ? float(measured->advance) : 0;
    }

    float LineHeight(const Line& line) const {
        return font.lineHeight * float(line.size) / float(font.ownSize) * style.lineSpacing;
    }
    float Height() const {
        float height = 0;
        for (const Line& line : lines) height += LineHeight(line);
        return height;
    }

    /// Centred lines are made of like length, so that no word stands alone in the last one.
    void EvenOut() {
        const size_t count = lines.size();
        if (count < 2 || hasBrokenWord || !style.wrap || style.box.x <= 0 || int(style.align) % 3 != 1) return;
        float tooNarrow = 0, enough = limit;
        // enough always holds a width that keeps the line count without a broken word, tooNarrow
        // one that does not. About seven halvings bring them within a hundredth of the box.
        while (enough - tooNarrow > style.box.x / 100) {
            limit = (tooNarrow + enough) / 2;
            BreakLines();
            (lines.size() == count && !hasBrokenWord ? enough : tooNarrow) = limit;
        }
        limit = enough;
        BreakLines();
    }

    void BreakLines() {
        lines.clear();
        hasBrokenWord = false;
        // Running up to and including the size gives a text that is empty or ends with a line
        // break its last, empty line.
        for (size_t begin = 0; begin <= characters.size();) {
            size_t end = begin;
            while (end < characters.size() && characters[end].character != U'\n' && characters[end].character != U'\r')
                ++end;
            BreakParagraph(begin, end);
            const bool isPair = end + 1 < characters.size() && characters[end].character == U'\r' &&
                                characters[end + 1].character == U'\n';
            begin = end + (isPair ? 2 : 1);
        }
    }

    void BreakParagraph(size_t begin, size_t end) {
        size_t wordBegin = begin;  // where the line can be broken
        float width = 0;
        for (size_t i = begin; i < end; ++i) {
            width += advances[i];
            if (IsBlank(characters[i].character)) {
                wordBegin = i + 1;
            } else if (width > limit && i > begin) {
                // A word that is wider than the box is broken where it must be.
                const bool isWholeWord = wordBegin > begin;
                hasBrokenWord |= !isWholeWord;
                const size_t next = isWholeWord ? wordBegin : i;
                AddLine(begin, next, true);
                begin = wordBegin = next;
                width = 0;
                // The characters from the break up to i move to the new line and count there. With
                // a limit of 10 and 3 for each character, "ab cd" overflows at c with 12; the line
                // "ab" is added and width starts again at 3.
                for (size_t k = next; k <= i; ++k) width += advances[k];
            }
        }
        AddLine(begin, end, false);
    }

    void AddLine(size_t begin, size_t end, bool isBroken) {
        while (isBroken && end > begin && IsBlank(characters[end - 1].character)) --end;
        Line line{begin, end};
        for (size_t i = begin; i < end; ++i) {
            line.width += advances[i];
            line.size = std::max(line.size, characters[i].size);
        }
        // An empty line has no character to take its size from, but still needs a height.
        if (begin == end) line.size = size;
        lines.push_back(line);
    }

    void PlaceLine(const Line& line, float top, std::vector<PlacedGlyph>& glyphs) const {
        const float scale = float(line.size) / float(font.ownSize);
        // Line spacing beyond the font's own height is split above and below: height 20 with
        // spacing 1.5 gives 30 and moves the baseline down by 5.
        const float spare = LineHeight(line) - font.lineHeight * scale;
        const float baseline = top + spare / 2 + font.ascent * scale;
        float pen = Shift(int(style.align) % 3, style.box.x - line.width);
        for (size_t i = line.begin; i < line.end; ++i) {
            const StyledCharacter& c = characters[i];
            if (!IsBlank(c.character) && font.HasGlyph(c.character))
                glyphs.push_back({c.character, {pen, baseline}, c.size, c.style, c.color});
            pen += advances[i];
        }
    }

    const TextStyle& style;
    const Font& font;
    const int size;
    // Set before the constructor's body runs BreakLines. Without wrapping, the largest float
    // stands for no limit.
    float limit = style.wrap && style.box.x > 0 ? style.box.x + Tolerance : std::numeric_limits<float>::max();
    std::vector<StyledCharacter> characters;
    std::vector<float> advances;
    std::vector<Line> lines;
    bool hasBrokenWord = false;
};

}  // namespace

/// Arabic as it is written down; what is ready to be drawn has other characters, one for each shape of a letter. Only
/// the hamza (0621) has one shape and stays as it is.
static bool AwaitsVisualOrder(std::string_view text) {
    // D8 and D9 begin the UTF-8 form of U+0600 to U+067F and occur nowhere else in valid text, so
    // other texts are spared the conversion.
    if (text.find_first_of("\xD8\xD9") == text.npos) return false;  // no byte of such a letter
    return std::ranges::any_of(ToPoints(text), [](char32_t c) { return c > 0x0621 && c <= 0x064A && c != 0x0640; });
}

TextLayout LayOut(std::string_view text, const TextStyle& style) {
    const Font* font = style.font ? style.font : Font::BuiltIn();
    if (!font || text.empty()) return {};
    // Keeps the ordered string alive, as text only points into it.
    std::string ordered;
    if (AwaitsVisualOrder(text)) text = ordered = VisualOrder(text);
    const int size = style.size > 0 ? style.size : font->ownSize;
    if (!style.bestFit || Layouter(text, style, *font, size).Fits()) return Layouter(text, style, *font, size).Place();

    // size is known not to fit, and 1 is taken without a test. From 20, with 12 as the largest
    // that fits, the tries are 10, 15, 12 and 13.
    int fitting = 1, tooLarge = size;
    while (tooLarge - fitting > 1) {
        const int middle = (fitting + tooLarge) / 2;
        (Layouter(text, style, *font, middle).Fits() ? fitting : tooLarge) = middle;
    }
    return Layouter(text, style, *font, fitting).Place();
}

ENUM(FontStyle, Normal, Bold, Italic, BoldItalic);
ENUM(Align, TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight);

}  // namespace engine
