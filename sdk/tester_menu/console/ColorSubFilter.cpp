/*
 * Shows a toggle with a colour swatch for each colour preset of the console. The presets' texts
 * become the options of the base class, and the toggles' values are written back into `enabled` of
 * the shared settings, when the panel is built and after each change.
 */
#include "sdk/tester_menu/console/ColorSubFilter.h"

using namespace engine;

namespace Quorvane::TesterGUI::Output {

ColorSubFilter::ColorSubFilter(IElementFactory& factory, std::shared_ptr<const ConsoleLineHandlerConfiguration> config)
    : FilterSubFoldout(factory), config(std::move(config)) {
    onChanged.Subscribe([this] { UpdatePresets(); });  // first: the others show lines in these colours
}

std::vector<std::string> ColorSubFilter::GetFilterOptions() const {
    std::vector<std::string> options;
    for (const auto& preset : config->settings->colorFilters) options.push_back(preset.filterString);
    return options;
}

std::shared_ptr<panels::Element> ColorSubFilter::GetVisualElement() {
    // Has to run first: the code below works on the toggles and the content it leaves behind.
    FilterSubFoldout::GetVisualElement();
    if (createdToggles.empty()) {
        content->Add(factory.GetLabel("No color filtering presets found."));
        content->Add(factory.GetLabel("Please add color filters in config node"));
        // With no presets there is nothing to switch on.
        enableToggle->style.display = false;
    }
    AddSwatches();
    UpdatePresets();
    return content;
}

void ColorSubFilter::AddSwatches() {
    for (size_t i = 0; i < createdToggles.size(); ++i) {
        const auto swatch = std::make_shared<panels::Element>();
        panels::Style& style = swatch->style;
        style.absolute = true;
        style.left = 2;
        style.top = style.bottom = 1;
        style.width = 10;
        // Pairs by position, so this must run while the list still has the order the toggles were
        // made from.
        style.background = config->settings->colorFilters[i].color;
        createdToggles[i]->Add(swatch);
        // The swatch covers 2 to 12 from the left, so content starting at 20 stays clear of it.
        createdToggles[i]->style.padding.left = 20;
    }
}

/// Found by their texts: a patch of the configuration may have changed the list.
void ColorSubFilter::UpdatePresets() {
    auto& presets = config->settings->colorFilters;
    for (const auto& toggle : createdToggles) {
        const auto preset =
            std::ranges::find(presets, toggle->text, &Configuration::ColorFilterConfiguration::filterString);
        // A toggle whose preset is gone is passed over.
        if (preset != presets.end()) preset->enabled = toggle->Value();
    }
}

}  // namespace Quorvane::TesterGUI::Output
