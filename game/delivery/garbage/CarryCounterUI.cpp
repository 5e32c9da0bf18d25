/*
 * Shows a count and its maximum as two texts and an optional bar. SetValue writes the texts at
 * once and switches the component on; OnUpdate then moves the bar and switches the component off
 * when it has arrived.
 */
#include "game/delivery/garbage/CarryCounterUI.h"

#include <algorithm>
#include <charconv>

#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"

using namespace engine;

static constexpr float FillSpeed = 10;  ///< share of the rest per second

void CarryCounterUI::SetValue(int current, int newMax) {
    if (!counterValueText || !counterMaxText) return;
    max = newMax;
    counterValueText->SetText(std::to_string(current));
    counterMaxText->SetText(std::to_string(max));
    if (counterFillImage && max > 0) {
        targetFillAmount = float(current) / float(max);
        // OnUpdate does the gliding, so the bar of an inactive host is set directly.
        if (Host()->IsActive())
            SetEnabled(true);
        else
            counterFillImage->fill = targetFillAmount;
    }
    // Passes the value down a chain of counters, which must not lead back here.
    if (linkedCounter) linkedCounter->SetValue(current, max);
}

void CarryCounterUI::AddValue(int amount) {
    if (!counterValueText || !counterMaxText) return;
    const std::string shown = counterValueText->Text();
    int value = 0;
    // The shown text is the stored count; text that is no number counts as 0. With 3 of 5 shown,
    // adding 4 gives 5.
    std::from_chars(shown.data(), shown.data() + shown.size(), value);
    SetValue(std::min(std::max(value + amount, 0), max), max);
}

void CarryCounterUI::OnUpdate() {
    if (counterFillImage) {
        float& fill = counterFillImage->fill;
        fill = Lerp(fill, targetFillAmount, Clock::FrameTime() * FillSpeed);
        if (!Approximately(fill, targetFillAmount)) return;
    }
    SetEnabled(false);
}

DESCRIBE(CarryCounterUI, Component) {
    FIELDS(counterValueText, counterMaxText, counterFillImage, linkedCounter);
}
