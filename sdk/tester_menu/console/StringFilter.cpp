/*
 * Joins the texts picked from the configured options with one typed by the tester. Typing stores
 * the text, sets the toggle and raises onChanged; CurrentFilter then reads the controls
 * themselves. GetVisualElement has to run first, because the other methods use both controls
 * unchecked.
 */
#include "sdk/tester_menu/console/StringFilter.h"

namespace Quorvane::TesterGUI::Output {

std::vector<std::string> StringFilter::GetFilterOptions() const {
    std::vector<std::string> options = config->settings->predefinedFilters;
    std::erase(options, "");
    return options;
}

std::shared_ptr<engine::panels::Element> StringFilter::GetVisualElement() {
    // Starts off even if the field is filled from customFilter, so a kept text does not filter
    // until it is switched on or edited.
    useCustom = factory.GetToggle("Use Custom Filter", false, [this](bool) { onChanged.Raise(); });
    useCustom->style.margin.left = 4;
    customText =
        factory.GetTextField("Custom:", customFilter.Value(), [this](const std::string& text) { OnTyped(text); });
    FilterSubFoldout::GetVisualElement();
    content->text = label;
    content->Add(useCustom);
    content->Add(customText);
    return content;
}

void StringFilter::OnEnabled(bool on) {
    FilterSubFoldout::OnEnabled(on);
    useCustom->SetEnabled(on);
    customText->SetEnabled(on);
}

void StringFilter::OnTyped(const std::string& text) {
    useCustom->SetSilently(!text.empty());
    customFilter.SetValue(text);
    onChanged.Raise();
}

std::vector<std::string> StringFilter::CurrentFilter() const {
    std::vector<std::string> texts = FilterSubFoldout::CurrentFilter();
    const std::string& custom = customText->Value();
    const bool isWanted = IsEnabled() && useCustom->Value() && !custom.empty();
    // A custom text equal to a chosen option is not added twice: "Net" with {"Net"} stays {"Net"}.
    if (isWanted && std::ranges::find(texts, custom) == texts.end()) texts.push_back(custom);
    return texts;
}

}  // namespace Quorvane::TesterGUI::Output
