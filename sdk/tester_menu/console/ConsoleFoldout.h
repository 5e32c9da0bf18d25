/*
 * Keeps what the menu's callbacks need after FillContent has returned: the service, the console,
 * its shared line configuration and the two filter groups. These members are empty until
 * FillContent runs, and running it again replaces them.
 */
#pragma once
#include "engine/core/Object.h"
#include "sdk/tester_menu/console/ColorSubFilter.h"
#include "sdk/tester_menu/console/StringFilter.h"
#include "sdk/tester_menu/contract/ITesterGUIFoldout.h"
#include "sdk/tester_menu/contract/ITesterGUIService.h"

namespace Quorvane::TesterGUI::Output {

class OutputPanel;

/// The switches of the console.
class ConsoleFoldout : public ITesterGUIFoldout, public engine::Object {
public:
    // OutputPanel finds this section in the menu by comparing its title with this name, so the two
    // must stay equal.
    std::string Name() const override { return "Console"; }
    void FillContent(IElementFactory& factory) override;

private:
    void AddActions(IElementFactory& factory);
    void AddLineSwitches(IElementFactory& factory);
    void AddFilters(IElementFactory& factory);
    void AddZoom(IElementFactory& factory);

    void UpdateFilters();
    void OnColorFiltersUpdated();

    engine::Ref<ITesterGUIService> service;
    engine::Ref<OutputPanel> console;
    std::shared_ptr<ConsoleLineHandlerConfiguration> lines;  ///< the console's
    Configuration::BoolParam storedNumbers{"Line numbers"};
    Configuration::FloatParam zoomFrom{"zoomFrom", 20}, zoomTo{"zoomTo", 200};  ///< start and length
    // Made in AddFilters; UpdateFilters and OnColorFiltersUpdated use both groups without a null
    // check.
    std::unique_ptr<ColorSubFilter> colorFilter;
    std::unique_ptr<StringFilter> textFilter;
};

}  // namespace Quorvane::TesterGUI::Output
