/*
 * Extends the option list of FilterSubFoldout with a free text and its own toggle. The
 * configuration supplies the options, the base class handles their selection, and the overrides
 * add the custom text to the controls and to the resulting filter.
 */
#pragma once
#include "sdk/tester_menu/configuration/PrefsParam.h"
#include "sdk/tester_menu/console/ConsoleLineHandlerConfiguration.h"
#include "sdk/tester_menu/console/FilterSubFoldout.h"

namespace Quorvane::TesterGUI::Output {

/// Texts from the configuration and one that the tester types: which lines show.
class StringFilter : public FilterSubFoldout {
public:
    /// `label`: the group's title.
    StringFilter(IElementFactory& factory, std::shared_ptr<const ConsoleLineHandlerConfiguration> config,
                 std::string label)
        : FilterSubFoldout(factory), config(std::move(config)), label(std::move(label)) {}

    std::vector<std::string> GetFilterOptions() const override;
    std::string Name() const override { return "Preconfigured Filters"; }
    std::shared_ptr<engine::panels::Element> GetVisualElement() override;
    // The custom text comes last, and only while the group and its toggle are on and the text is
    // not empty.
    std::vector<std::string> CurrentFilter() const override;

protected:
    void OnEnabled(bool on) override;

private:
    void OnTyped(const std::string& text);

    const std::shared_ptr<const ConsoleLineHandlerConfiguration> config;
    const std::string label;
    // Fills the text field when it is built; afterwards the field's own text decides the filter.
    Configuration::StringParam customFilter{"Custom Filter"};
    // Null until GetVisualElement has run, like customText.
    std::shared_ptr<engine::panels::Toggle> useCustom;
    std::shared_ptr<engine::panels::TextField> customText;
};

}  // namespace Quorvane::TesterGUI::Output
