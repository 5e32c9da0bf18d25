/*
 * Shows one ability of a vehicle as bar fill and text, and tints the card's graphics by whether
 * the entry is usable and whether it is special. The choice of colour lies in ColorState, one for
 * each group of images. Empty references in the lists are skipped.
 */
#include "game/economy/vehicle_store/CarValueBar.h"

#include "engine/text/Format.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"

using namespace engine;

namespace UI::CarSelect {

void ColorState::SetColor(bool state, bool itsIAP) const {
    if (useIapColors && itsIAP)
        SetColor(state ? iapNormalColor : iapLockedColor);
    else
        SetColor(state ? normalColor : lockedColor);
}

void ColorState::SetColor(const Color& color) const {
    for (const auto& image : images)
        if (image) image->color = color;
}

void CarValueBar::RefreshBar(float progress) {
    // With limits of 0.2 and 1, a progress of 0.5 gives 0.6. The text shows this fill too, not the
    // raw progress.
    const float fill = Lerp(minProgressBarValue, maxProgressBarValue, progress);
    for (const auto& bar : progressBar)
        if (bar) bar->fill = fill;
    for (const auto& text : progressText)
        if (text) text->SetText(ToText(fill, "P"));
}

void CarValueBar::RefreshState(bool state, bool itsIAP) {
    for (const ColorState& colors : coloredImages) colors.SetColor(state, itsIAP);
}

DESCRIBE(ColorState) {
    FIELDS(normalColor, lockedColor, useIapColors, iapNormalColor, iapLockedColor, images);
}
DESCRIBE(CarValueBar, Component) {
    FIELDS(minProgressBarValue, maxProgressBarValue, progressBar, progressText, coloredImages);
}

}  // namespace UI::CarSelect
