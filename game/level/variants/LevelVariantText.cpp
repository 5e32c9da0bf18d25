#include "game/level/variants/LevelVariantText.h"

#include "game/level/variants/LevelVariants.h"
#include "game/services/bridge/LocalizeString.h"

using namespace engine;

void LevelVariantText::OnCreate() {
    LevelVariants::OnLevelVariantStart.Subscribe(this, &LevelVariantText::UpdateText);
}

void LevelVariantText::UpdateText(int currentVariant, int variantsCount) {
    using Utils::Localizations::LocalizeString;
    variantTxt->SetText(LocalizeString::GetStringFormat(
        "target_counter", "TARGET {0}/{1}", {std::to_string(currentVariant + 1), std::to_string(variantsCount)}));
}

DESCRIBE(LevelVariantText, Component) {
    FIELDS(variantTxt);
}
