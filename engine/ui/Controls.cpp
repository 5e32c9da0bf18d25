/*
 * Turns pointer events into clicks and new values of the controls. Input first has to pass
 * CanInteract. Toggles and bars then go through SetOn or SetValue, which let SetSilently store the
 * value and move the visible parts, and raise `changed` only when the value is a different one.
 */
#include "engine/ui/Button.h"
#include "engine/ui/PointerCalls.h"
#include "engine/ui/ScrollBar.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/UiGraphic.h"

namespace engine {

void Button::OnPointerClick(const PointerEvent&) {
    if (CanInteract()) clicked.Raise();
}

void Toggle::SetOn(bool now) {
    if (now == isOn) return;
    // The state is stored before the event, so handlers already read the new one.
    SetSilently(now);
    changed.Raise(now);
}

void Toggle::SetSilently(bool now) {
    isOn = now;
    if (mark) mark->SetEnabled(now);
}

void Toggle::OnPointerClick(const PointerEvent&) {
    if (CanInteract()) SetOn(!isOn);
}

// Limits come after rounding, so a limit that isn't whole can still be the result: with a minimum
// of 0.5, 0.2 rounds to 0 and ends at 0.5.
float Slider::Allowed(float wanted) const {
    const float rounded = wholeNumbers ? std::nearbyint(wanted) : wanted;
    return Clamp(rounded, minValue, maxValue);
}

// Limited on reading too, since the limits can change after the value was stored.
float Slider::Value() const {
    return Allowed(value);
}

void Slider::SetValue(float now) {
    const float before = Value();
    SetSilently(now);
    if (Value() != before) changed.Raise(Value());
}

void Slider::SetSilently(float now) {
    value = Allowed(now);
    const float share = InverseLerp(minValue, maxValue, value);
    Stretch(handle, share, share);
    Stretch(bar, 0, share);
}

void Slider::OnPointerDown(const PointerEvent& event) {
    OnPointerDrag(event);
}

void Slider::OnPointerDrag(const PointerEvent& event) {
    if (CanInteract()) SetValue(LerpFree(minValue, maxValue, ShareAt(event.position)));
}

void ScrollBar::SetValue(float now) {
    const float before = value;
    SetSilently(now);
    if (value != before) changed.Raise(value);
}

// The handle covers `size` of the track and moves over the rest: size 0.2 and value 0.5 put it
// from 0.4 to 0.6.
void ScrollBar::SetSilently(float now) {
    value = Clamp01(now);
    const float low = value * (1 - size);
    Stretch(handle, low, low + size);
}

void ScrollBar::OnPointerDown(const PointerEvent& event) {
    const float low = value * (1 - size), share = ShareAt(event.position);
    // On the handle the grip keeps its place under the pointer, so pressing alone moves nothing;
    // beside it the handle's middle jumps to the pointer.
    grip = share >= low && share <= low + size ? share - low : size / 2;
    OnPointerDrag(event);
}

void ScrollBar::OnPointerDrag(const PointerEvent& event) {
    // A handle of full size has no way to go, and the divisor would be 0.
    if (CanInteract() && size < 1) SetValue((ShareAt(event.position) - grip) / (1 - size));
}

DESCRIBE(Button, UiControl) {
    FIELDS(clicked);
}
DESCRIBE(Toggle, UiControl) {
    FIELD(isOn).Private();
    FIELDS(mark, changed);
}
DESCRIBE(Slider, UiControl) {
    FIELDS(minValue, maxValue, wholeNumbers);
    FIELD(value).Private();
    FIELDS(handle, bar, changed);
}
DESCRIBE(ScrollBar, UiControl) {
    FIELD(value).Private();
    FIELDS(size, handle, changed);
}
DESCRIBE(PointerCalls, Component) {
    FIELDS(down, up, clicked);
}

}  // namespace engine
