#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/math/Vector.h"
#include "sdk/foundation/localization/ILocalizedLabel.h"

namespace Quorvane::Localization::Internal {

/// A piece of text that is never broken. Lengths are advances of the font.
struct Word {
    std::string rawLogicalString;
    bool isNonWhitespace = false;
    int advance = 0;
    bool isNewLine = false;
    int maxHeight = 0;
    bool appendSpace = false;  ///< a space stands between this word and the next one in its line
};

/// Words in logical order, with a new-line word between lines.
struct Paragraph {
    std::vector<std::shared_ptr<const Word>> words;
    int lines = 0;
    int longestLineLength = 0;
    int longestWordLength = 0;
};

/// Words and the scale at which they fit.
struct FittedText {
    float scale = 1;
    Paragraph paragraph;
};

/// Fits a text to the box of a label: shrinks it, or breaks its lines where that lets it stay larger.
class WordLayout {
public:
    /// `lineHeight`: at the font's own size.
    WordLayout(const ILocalizedLabel& label, float lineHeight);

    Paragraph GetLogicalTextStructure(const std::string& text) const;
    /// At scale 1, in the label's units.
    engine::Vector2 CalculateBounds(const Paragraph& paragraph) const;
    /// At most 1.
    float GetResizeScale(const Paragraph& paragraph) const;
    /// `maxWrapLines`: 0 for any number.
    FittedText WrapText(const Paragraph& paragraph, int maxWrapLines) const;

    /// In logical order. Lines that follow a right-to-left beginning run that way too.
    static std::string BuildText(const Paragraph& paragraph);

private:
    std::shared_ptr<const Word> Measure(std::u32string_view characters, bool appendSpace) const;
    void AddLine(Paragraph& paragraph, std::u32string_view line) const;
    Paragraph GetWrappedText(const Paragraph& source, int targetLength) const;

    const ILocalizedLabel& label;
    const engine::Font& font;
    const float lineHeight;
    const int spaceLength;
};

}  // namespace Quorvane::Localization::Internal
