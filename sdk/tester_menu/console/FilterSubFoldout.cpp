/*
 * Builds a group of option toggles under one common switch and reports which options are ticked.
 * GetVisualElement has to run before CurrentFilter, which reads the switch it creates.
 */
#include "sdk/tester_menu/console/FilterSubFoldout.h"

namespace Quorvane::TesterGUI::Output {

std::shared_ptr<engine::panels::Element> FilterSubFoldout::GetVisualElement() {
    content = factory.GetSubFoldout(Name());
    enableToggle = factory.GetToggle("Enabled", false, [this](bool on) {
        OnEnabled(on);
        onChanged.Raise();
    });
    content->Add(enableToggle);
    content->Add(factory.GetLabel("Filters:"));
    for (const std::string& option : GetFilterOptions()) {
        const auto toggle = factory.GetToggle(
            option, option + Name(), [this](bool) { onChanged.Raise(); }, true);
        createdToggles.push_back(toggle);
        content->Add(toggle);
    }
    // The switch starts off, so the options start disabled. This must follow the loop, since
    // OnEnabled walks the toggles created there.
    OnEnabled(false);
    return content;
}

void FilterSubFoldout::OnEnabled(bool on) {
    for (const auto& toggle : createdToggles) toggle->SetEnabled(on);
}

std::vector<std::string> FilterSubFoldout::CurrentFilter() const {
    std::vector<std::string> texts;
    if (!IsEnabled()) return texts;
    // The toggle's own label serves as the filter text.
    for (const auto& toggle : createdToggles)
        if (toggle->Value()) texts.push_back(toggle->text);
    return texts;
}

}  // namespace Quorvane::TesterGUI::Output
