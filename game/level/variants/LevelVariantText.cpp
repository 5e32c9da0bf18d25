/*
 * Writes the number of the played variant and the total into a text, when a variant starts and
 * again when the language changes. The last numbers are kept, since the language event does not
 * carry them.
 */
#include "game/level/variants/LevelVariantText.h"

#include "game/economy/menus/LanguagesPanel.h"
#include "game/level/variants/LevelVariants.h"
#include "game/services/bridge/LocalizeString.h"

using namespace engine;

void LevelVariantText::OnCreate() {
    LevelVariants::OnLevelVariantStart.Subscribe(this, &LevelVariantText::UpdateText);
    UI::Languages::LanguagesPanel::LanguageChangedEvent.Subscribe(this, &LevelVariantText::HandleLanguage);
}

void LevelVariantText::HandleLanguage(const std::string&) {
    // A count of 0 means that no variant has been announced yet.
    if (shownCount > 0) UpdateText(shownVariant, shownCount);
}

void LevelVariantText::UpdateText(int currentVariant, int variantsCount) {
    using Utils::Localizations::LocalizeString;
    shownVariant = currentVariant;
    shownCount = variantsCount;
    // The index counts from 0 and the text from 1: index 0 of 3 gives "1" and "3".
    variantTxt->SetText(LocalizeString::GetStringFormat(
        "target_counter", "TARGET {0}/{1}", {std::to_string(currentVariant + 1), std::to_string(variantsCount)}));
}

DESCRIBE(LevelVariantText, Component) {
    FIELDS(variantTxt);
}
