/*
 * Builds a track with a line and a knob, and places the knob by the share of the way from low to
 * high.
 */
#include "engine/panels/Slider.h"

#include "engine/core/Describe.h"

namespace engine::panels {

Slider::Slider(const std::string& title)
    : ValueElement(std::make_shared<Label>(title), 0),
      track(std::make_shared<Element>()),
      knob(std::make_shared<Element>()) {
    AddPart(label);
    AddPart(track, "slider-track");
    track->Add(std::make_shared<Element>());
    track->Child(0)->AddClass("slider-line");
    track->Add(knob);
    knob->AddClass("slider-knob");
    ShowValue();
}

void Slider::SetLow(float now) {
    low = now;
    SetValue(Value());
}

void Slider::SetHigh(float now) {
    high = now;
    SetValue(Value());
}

// NaN keeps the present value, and ends in reverse order still make a valid range.
float Slider::Allowed(float wanted) const {
    return std::isnan(wanted) ? Value() : Clamp(wanted, std::min(low, high), std::max(low, high));
}

void Slider::ShowValue() {
    // From 10 down to 0, a value of 4 stands at 60 percent.
    knob->style.left = Percent(100 * InverseLerp(low, high, Value()));
}

DESCRIBE(Slider, Element) {}

}  // namespace engine::panels
