/*
 * Builds on FilterSubFoldout for the colours of console lines. The switch, `onChanged` and
 * `CurrentFilter` come from the base, and ConsoleFoldout turns colouring on while `CurrentFilter`
 * gives at least one text.
 */
#pragma once
#include "sdk/tester_menu/console/ConsoleLineHandlerConfiguration.h"
#include "sdk/tester_menu/console/FilterSubFoldout.h"

namespace Quorvane::TesterGUI::Output {

/// The colour filters of the configuration: which colours lines have.
class ColorSubFilter : public FilterSubFoldout {
public:
    ColorSubFilter(IElementFactory& factory, std::shared_ptr<const ConsoleLineHandlerConfiguration> config);

    std::vector<std::string> GetFilterOptions() const override;
    // The base's GetVisualElement titles the group with this and appends it to the toggles' keys,
    // so another name means other keys.
    std::string Name() const override { return "Custom colors"; }
    std::shared_ptr<engine::panels::Element> GetVisualElement() override;

private:
    void AddSwatches();
    void UpdatePresets();

    const std::shared_ptr<const ConsoleLineHandlerConfiguration> config;
};

}  // namespace Quorvane::TesterGUI::Output
