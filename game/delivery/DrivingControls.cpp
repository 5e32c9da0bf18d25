/*
 * Holds the cruise control switch and the gauges of the driving screen. The switch keeps its state
 * in TrainGameManager, so the lamp and the delayed click follow what is stored there. A gauge gets
 * a target from SetValue and moves towards it in OnUpdate, redrawing whichever of its parts are
 * set until the two values are equal.
 */
#include <algorithm>

#include "engine/core/Clock.h"
#include "engine/text/Format.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "game/core/audio/SfxManager.h"
#include "game/delivery/CruiseControlButton.h"
#include "game/delivery/CustomIndicator.h"
#include "game/delivery/TrainGameManager.h"

using namespace engine;

// Cruise control

void CruiseControlButton::SetCruiseControl(bool state) {
    if (auto* game = TrainGameManager::Instance()) game->cruiseControllOn = state;
    if (enabledIndicator) enabledIndicator->SetActive(state);
}

void CruiseControlButton::SwitchCruiseControlState() {
    if (auto* sounds = SfxManager::Instance()) sounds->PlayButtonDownSound();
    const auto* game = TrainGameManager::Instance();
    // Without a game the result is false, so the lamp goes out.
    SetCruiseControl(game && !game->cruiseControllOn);
    // A second press within 0.2 seconds restarts the wait, so just one click answers, with the
    // sound of the latest state.
    CancelCalls(&CruiseControlButton::ActionWithDelay);
    CallAfter(0.2, &CruiseControlButton::ActionWithDelay);
}

void CruiseControlButton::ActionWithDelay() {
    const auto* game = TrainGameManager::Instance();
    if (auto* sounds = SfxManager::Instance(); sounds && game)
        sounds->PlaySound(game->cruiseControllOn ? SfxClipType::ticket1 : SfxClipType::ticket2);
}

// Gauges

void CustomIndicator::OnUpdate() {
    if (currentValue != targetValue) UpdateValue();
}

void CustomIndicator::UpdateValue() {
    // With a factor of 8 and a frame of 0.02 seconds the gauge covers 16% of what is left: from 0
    // towards 100 it shows 16, then 29.44.
    currentValue = Lerp(currentValue, targetValue, Clock::FrameTime() * updateFactor);
    // Such steps keep shrinking, so the last hundredth is jumped; OnUpdate then finds equal values
    // and stops redrawing.
    if (std::fabs(targetValue - currentValue) < 0.01f) currentValue = targetValue;

    // `maxValue` must not be 0; 25 of 100 gives 0.25 for bar, needle and warning.
    const float share = currentValue / maxValue;
    if (textValue) textValue->SetText(ValueText() + suffix);
    if (fillImage)
        fillImage->fill =
            useOnlyAllowedValues ? FindClosestAllowedValue(allowedValuesFill, currentValue) / maxValue : share;
    if (rotateTrans) rotateTrans->SetLocalAngles(Lerp(rotation0, rotation1, share));
    if (useWarningObject && warningObjectAnim) warningObjectAnim->SetActive(share > warningObjectTreshold);
}

std::string CustomIndicator::ValueText() const {
    // Words win over the other two settings, and their table needs an entry for each index the
    // search can return, or `at` throws.
    if (useWordsInsteadOfValues)
        return allowedValuesTxtToWordsTable.at(size_t(FindIndexClosestAllowedValue(allowedValuesTxt, currentValue)));
    if (useOnlyAllowedValues) return ToText(FindClosestAllowedValue(allowedValuesTxt, currentValue));
    return roundTxtToInt ? std::to_string(RoundToInt(currentValue)) : ToText(currentValue);
}

float CustomIndicator::FindClosestAllowedValue(const std::vector<float>& allowed, float value) {
    return allowed.at(size_t(FindIndexClosestAllowedValue(allowed, value)));
}

int CustomIndicator::FindIndexClosestAllowedValue(const std::vector<float>& allowed, float value) {
    const auto distance = [&](float entry) { return std::fabs(entry - value); };
    // For {0, 50, 100} and 60 the distances are 60, 10 and 40, which gives index 1; a tie goes to
    // the earlier entry. An empty list also gives 0, and `at` in the caller throws.
    return allowed.size() < 2 ? 0 : int(std::ranges::min_element(allowed, {}, distance) - allowed.begin());
}

DESCRIBE(CruiseControlButton, Component) {
    FIELDS(enabledIndicator);
    OPERATIONS(SwitchCruiseControlState);
}
DESCRIBE(CustomIndicator, Component) {
    FIELDS(indicatorMultiplier, fillImage, textValue, useOnlyAllowedValues, roundTxtToInt, allowedValuesFill,
           allowedValuesTxt, suffix, maxValue, updateFactor, rotation0, rotation1, rotateTrans, useWordsInsteadOfValues,
           allowedValuesTxtToWordsTable, useWarningObject, warningObjectAnim, warningObjectTreshold);
}
