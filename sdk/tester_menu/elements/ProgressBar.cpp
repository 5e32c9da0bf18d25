#include "sdk/tester_menu/elements/ProgressBar.h"

#include "engine/math/Numbers.h"
#include "sdk/tester_menu/contract/IElementFactory.h"

using namespace engine;

namespace Quorvane::TesterGUI::Elements {

ProgressBar::ProgressBar(IElementFactory& factory, const std::string& name)
    : label(factory.GetLabel("")), boxParent(factory.GetLabel("")), box(std::make_shared<Element>()) {
    boxParent->style.margin.bottom = 10;
    box->style.absolute = true;
    box->style.top = box->style.bottom = 1;
    SetText(name);
    SetWarning(false);
    SetRightToLeft(false);
    boxParent->Add(box);
    Add(label);
    Add(boxParent);
}

void ProgressBar::SetText(const std::string& text) {
    label->text = text;
    label->style.display = !text.empty();
}

void ProgressBar::SetRightToLeft(bool on) {
    rightToLeft = on;
    box->style.left.reset();
    box->style.right.reset();
    (on ? box->style.right : box->style.left) = 1;
    SetNormalizedValue(normalizedValue);
}

void ProgressBar::SetWarning(bool on) {
    constexpr Color fillColor{0, 0.65f, 0, 0.65f}, fillColorWarning{0.65f, 0.5990196f, 0.010196079f, 0.65f};
    constexpr Color fillBgColor{0, 0.3f, 0, 0.3f}, fillBgColorWarning{0.3f, 0.2764706f, 0.0047058826f, 0.3f};
    isWarning = on;
    box->style.background = on ? fillColorWarning : fillColor;
    boxParent->style.background = on ? fillBgColorWarning : fillBgColor;
}

int ProgressBar::Percent() const {
    return RoundToInt(normalizedValue * 100);
}

void ProgressBar::SetNormalizedValue(float value) {
    normalizedValue = Clamp01(value);
    const float percent = normalizedValue * 100;
    box->style.width = panels::Percent(rightToLeft ? 100 - percent : percent);
}

void ProgressBar::SetActive(bool on) {
    isActive = on;
    style.opacity = on ? 1 : 0.4f;
}

}  // namespace Quorvane::TesterGUI::Elements
