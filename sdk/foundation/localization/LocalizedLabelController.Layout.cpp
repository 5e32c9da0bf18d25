/*
 * Turns the content of a label into what it shows. LayOut leads: it takes the final text from
 * GetText, chooses a font, has it prepare the characters, fits the text to the box and hands scale
 * and lines to the label. The font comes before the fitting because the line height depends on it.
 * The label and the localization service must both exist, which UpdateIfDirty checks before it
 * calls LayOut.
 */
#include <algorithm>

#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/localization/FontUtility.h"
#include "sdk/foundation/localization/ILocalizationService.h"
#include "sdk/foundation/localization/LocalizationConfigNode.h"
#include "sdk/foundation/localization/LocalizedEntry.h"
#include "sdk/foundation/localization/LocalizedLabelController.h"
#include "sdk/foundation/localization/WordLayout.h"
#include "sdk/foundation/logging/Log.h"

using Quorvane::Localization::Configuration::LocalizationConfigNode;
using Quorvane::Utility::FontUtility;
using Quorvane::Utility::TextUtility;

namespace Quorvane::Localization::Internal {

/// Words are found and lines broken in logical order; only then is each line put in the order in which it is drawn.
void LocalizedLabelController::LayOut() {
    const std::string text = GetText();
    const bool rightToLeft = TextUtility::IsAnyCharacterRightToLeft(text);
    const auto toVisual = [&](const std::string& logical) {
        return rightToLeft ? TextUtility::ToVisualOrder(logical) : logical;
    };
    // The whole text in drawing order serves the font check and the log. The shown lines are made
    // from the logical text further down, as breaking this one would put the end of a
    // right-to-left sentence on the first line.
    const std::string visualText = toVisual(text);
    if (!visualText.empty()) ChooseFont(visualText);

    // Read after ChooseFont, which may have given the label another font.
    const engine::Font& font = *label->Font();
    std::string drawnText = visualText;
    // Line breaks and tabs need no glyph, so the font is not asked for them.
    std::erase_if(drawnText, [](char c) { return c == '\n' || c == '\r' || c == '\t'; });
    // A failure is logged and the layout goes on with the same font.
    if (!font.Prepare(drawnText, label->FontSize(), label->FontStyle())) {
        Log::Error("Could not fetch characters in font. Requested string in next log.");
        Log::Error(visualText);
    }

    const FittedText shown = Fit(text, *label);
    preferredSize = WordLayout(*label, GetRealLineHeight(font)).CalculateBounds(shown.paragraph);
    label->ApplyScale(shown.scale);
    label->ShowText(toVisual(WordLayout::BuildText(shown.paragraph)));
    label->Updated();
}

FittedText LocalizedLabelController::Fit(const std::string& text, const ILocalizedLabel& box) const {
    const WordLayout layout(box, GetRealLineHeight(*box.Font()));
    FittedText fitted{1, layout.GetLogicalTextStructure(text)};
    // Scale 1 stands for labels that do not resize and for empty texts.
    if (!box.Resize() || text.empty()) return fitted;
    fitted.scale = layout.GetResizeScale(fitted.paragraph);
    // At 0.6 with wrapping allowed, the unbroken paragraph goes on to WrapText; without wrapping
    // the text shrinks to 0.6.
    if (fitted.scale >= 1 || wrapMode != WrapMode::Allowed) return fitted;
    return layout.WrapText(fitted.paragraph, maxWrapLines);
}

float LocalizedLabelController::ScaleOf(const std::string& text, const ILocalizedLabel& box) const {
    return Fit(text, box).scale;
}

/// Lines may break at any blank, also at those that forbid it.
static std::string WithPlainSpaces(std::string text) {
    // In UTF-8 these take two or three bytes and become one. The search resumes at the new blank,
    // which cannot match again.
    for (const std::string_view noBreakSpace : {"\u00A0", "\u2007", "\u202F"})
        for (size_t at = 0; (at = text.find(noBreakSpace, at)) != text.npos;)
            text.replace(at, noBreakSpace.size(), 1, ' ');
    return text;
}

std::string LocalizedLabelController::GetText() const {
    const ILanguage* language = Core::Localization()->ActiveLanguage();
    const engine::Locale& culture = language ? language->CultureInfo() : engine::Locale::Current();
    // Case is applied after translation and parameters, so inserted values change with the rest.
    // It takes the culture of the active language, since letters such as the Turkish i have their
    // own capitals.
    return WithPlainSpaces(TextUtility::ToCase(GetTranslatedString(), caseFormat, culture));
}

std::string LocalizedLabelController::GetTranslatedString() const {
    LocalizedEntry entry(localizedStringKey);
    entry.isValueLocalizedStringKey = !useNonLocalizedTextInput;
    entry.rawString = nonLocalizedText;
    return entry.Value(parameters,
                       "Incorrect parameters count ({0}) in label using translated string key \"{1}\". "
                       "FormatException message: {2}",
                       label->Context());
}

void LocalizedLabelController::ChooseFont(const std::string& visualText) {
    auto& localization = *Core::Localization();
    const ILanguage* language = localization.ActiveLanguage();
    // Starts from the font of the design, not the one on show, so that the original comes back
    // once the language allows it.
    engine::Font* font = initialFont;
    // A literal text needs just its own characters; otherwise the font must cover the whole
    // language, so that the choice does not vary from text to text.
    if (!language || (useNonLocalizedTextInput && !useLanguageFontForNonLocalized))
        font = FontUtility::ValidateText(font, visualText);
    else if (!localization.FontSupportsLanguage(font, language))
        font = FontUtility::DefaultFont();
    if (font == label->Font()) return;
    usingReplacementFont = initialFont != font;
    label->ShowFont(font);
}

float LocalizedLabelController::GetRealLineHeight(const engine::Font& font) {
    const auto node = Core::Config()->GetConfigNode<LocalizationConfigNode>(LocalizationConfigNode::ConfigKey);
    const auto* settings = node->FontSettings(font.name);
    // The configured offset replaces the 1 and is not added to it: a line height of 40 with an
    // offset of -3 gives 37, and without settings 41.
    return font.lineHeight + (settings ? settings->lineHeightOffset : 1);
}

}  // namespace Quorvane::Localization::Internal
