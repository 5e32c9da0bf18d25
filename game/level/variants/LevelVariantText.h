#pragma once
#include "engine/ui/UiText.h"

/// Says which variant of the level is played.
class LevelVariantText : public engine::Component {
public:
    engine::Ref<engine::UiText> variantTxt;

    void UpdateText(int currentVariant, int variantsCount);

    void OnCreate() override;

private:
    void HandleLanguage(const std::string&);

    int shownVariant = 0, shownCount = 0;
};
