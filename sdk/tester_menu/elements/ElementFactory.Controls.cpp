/*
 * Builds the basic controls: labels, buttons, toggles, text fields, sliders and dropdowns. The
 * short overloads fill in defaults and call a fuller one, so a change to the fullest reaches the
 * rest. A starting value is set before the caller's callback is subscribed, so building a control
 * doesn't call it. The variants with a preference key start from the stored value and write each
 * later change back.
 */
#include "sdk/tester_menu/elements/ElementFactory.h"
#include "engine/text/Format.h"
#include "sdk/tester_menu/configuration/PrefsParam.h"
#include "sdk/tester_menu/contract/UIStyles.h"
#include "sdk/tester_menu/elements/DropdownPopup.h"

using namespace engine;

namespace Quorvane::TesterGUI::Foldouts {

using Styles::UIStyles;

/// Tells of each later change.
template <class T, class Callback>
static void Report(panels::ValueElement<T>& element, Callback callback) {
    // The event gives the old and the new value, and the callback gets just the new one. An empty
    // callback isn't subscribed at all, as calling it would throw.
    if (callback) element.changed.Subscribe([callback](const T&, const T& now) { callback(now); });
}

std::shared_ptr<panels::Label> ElementFactory::GetLabel(const std::string& text) {
    return std::make_shared<panels::Label>(text);
}

std::shared_ptr<panels::Button> ElementFactory::GetButton(const std::string& label, std::function<void()> callback) {
    auto button = std::make_shared<panels::Button>(label);
    if (callback) button->clicked.Subscribe(std::move(callback));
    return button;
}

std::shared_ptr<panels::Toggle> ElementFactory::GetToggle(const std::string& label, std::function<void(bool)> callback,
                                                          bool defaultValue) {
    auto toggle = std::make_shared<panels::Toggle>(label);
    toggle->AddClass(UIStyles::toggleClass);
    toggle->SetValue(defaultValue);
    Report(*toggle, std::move(callback));
    return toggle;
}

// The same toggle with the last two arguments swapped.
std::shared_ptr<panels::Toggle> ElementFactory::GetToggle(const std::string& label, bool defaultValue,
                                                          std::function<void(bool)> callback) {
    return GetToggle(label, std::move(callback), defaultValue);
}

std::shared_ptr<panels::Toggle> ElementFactory::GetToggle(const std::string& label, const std::string& prefKey,
                                                          std::function<void(bool)> callback, bool defaultValue) {
    // The handler below shares ownership of the parameter, which keeps it alive after this method
    // returns.
    const auto stored = std::make_shared<Configuration::BoolParam>(prefKey, defaultValue);
    // Starts from the stored value, not from defaultValue. The caller's callback is subscribed in
    // here, ahead of the write to the store; the slider with a key does it the other way round.
    auto toggle = GetToggle(label, std::move(callback), stored->Value());
    toggle->changed.Subscribe([stored](bool, bool now) { stored->SetValue(now); });
    return toggle;
}

std::shared_ptr<panels::TextField> ElementFactory::GetTextField(const std::string& label) {
    return GetTextField(label, "", {});
}

std::shared_ptr<panels::TextField> ElementFactory::GetTextField(const std::string& label,
                                                                const std::string& initialValue,
                                                                std::function<void(const std::string&)> onChanged) {
    auto field = std::make_shared<panels::TextField>(label);
    field->SetValue(initialValue);
    Report(*field, std::move(onChanged));
    return field;
}

// The base of the other slider overloads: it has the looks and the number, but sets no range and
// no value.
std::shared_ptr<panels::Slider> ElementFactory::GetSlider(const std::string& label) {
    auto slider = std::make_shared<panels::Slider>(label);
    slider->AddClass(UIStyles::sliderClass);
    slider->label->AddClass(UIStyles::sliderLabelClass);
    // The text until the first change, so it fits a slider that starts at 0.
    const auto number = GetLabel("0");
    number->AddClass(UIStyles::sliderValueClass);
    slider->Add(number);
    // The invariant locale keeps the decimal point the same on every device: 0.5 doesn't turn into
    // 0,5. The handler shares ownership of the number label.
    slider->changed.Subscribe([number](float, float now) { number->text = ToText(now, "", Locale::Invariant()); });
    return slider;
}

std::shared_ptr<panels::Slider> ElementFactory::GetSlider(const std::string& label, float lowValue, float highValue,
                                                          float currentValue) {
    auto slider = GetSlider(label);
    // The range goes in before the value, so that the value is set against its final limits. The
    // number label is listening by now and can follow it.
    slider->SetLow(lowValue);
    slider->SetHigh(highValue);
    slider->SetValue(currentValue);
    return slider;
}

std::shared_ptr<panels::Slider> ElementFactory::GetSlider(const std::string& label, float defaultValue,
                                                          std::function<void(float)> callback) {
    // The range is 0 to 1, widened just enough to hold the default: 0.3 gives 0 to 1, 5 gives 0 to
    // 5, and -2 gives -2 to 1.
    return GetSlider(label, std::min(defaultValue, 0.0f), std::max(defaultValue, 1.0f), defaultValue,
                     std::move(callback));
}

std::shared_ptr<panels::Slider> ElementFactory::GetSlider(const std::string& label, const std::string& prefKey,
                                                          float defaultValue, std::function<void(float)> callback) {
    const auto stored = std::make_shared<Configuration::FloatParam>(prefKey, defaultValue);
    // The stored value takes the place of the default, so it also decides the range: a stored 4
    // gives a slider from 0 to 4. Writing to the store is this slider's first callback, and the
    // caller's is added after it.
    auto slider = GetSlider(label, stored->Value(), [stored](float now) { stored->SetValue(now); });
    Report(*slider, std::move(callback));
    return slider;
}

std::shared_ptr<panels::Slider> ElementFactory::GetSlider(const std::string& label, float lowValue, float highValue,
                                                          float currentValue, std::function<void(float)> callback) {
    auto slider = GetSlider(label, lowValue, highValue, currentValue);
    Report(*slider, std::move(callback));
    return slider;
}

std::shared_ptr<panels::Dropdown> ElementFactory::GetDropdownField(const std::string& label,
                                                                   std::function<void(const std::string&)> callback,
                                                                   const std::vector<std::string>& choices) {
    return GetDropdownField(label, std::move(callback), choices, 0);
}

std::shared_ptr<panels::Dropdown> ElementFactory::GetDropdownField(const std::string& label,
                                                                   std::function<void(const std::string&)> callback,
                                                                   const std::vector<std::string>& choices,
                                                                   const std::string& defaultValue) {
    // Turns the text into its index. Among "low", "mid" and "high", "high" gives 2 and an unknown
    // text gives 0, the first choice. Of equal choices the first one counts.
    const auto chosen = std::ranges::find(choices, defaultValue);
    return GetDropdownField(label, std::move(callback), choices,
                            chosen == choices.end() ? 0 : int(chosen - choices.begin()));
}

std::shared_ptr<panels::Dropdown> ElementFactory::GetDropdownField(const std::string& label,
                                                                   std::function<void(const std::string&)> callback,
                                                                   const std::vector<std::string>& choices,
                                                                   int defaultValueIndex) {
    auto dropdown = std::make_shared<panels::Dropdown>(label);
    dropdown->AddClass(UIStyles::dropdownFieldClass);
    // The choices have to be there before an index can select one of them.
    dropdown->choices = choices;
    dropdown->SetIndex(defaultValueIndex);
    // Subscribed after the index is set, so the caller hears of later choices and not of the
    // default.
    Report(*dropdown, std::move(callback));
    // The popup may not exist yet while the press is handled, so styling it is put off; StylePopup
    // copes with one that is gone by then. The plain pointer avoids a cycle, because the dropdown
    // owns this handler.
    dropdown->pressed.Subscribe([field = dropdown.get()] { field->Schedule([field] { StylePopup(*field); }); });
    return dropdown;
}

}  // namespace Quorvane::TesterGUI::Foldouts
