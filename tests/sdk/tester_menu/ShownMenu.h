/*
 * Brings up the SDK and the menu in one constructor, for tests that care about the panels rather
 * than about opening and closing. It is no test fixture itself, so a test can create it as a local
 * object with settings of its own. The device, the configuration and the resources are put in
 * place first, then Core is asked for the service, and Show runs the frames in which the menu is
 * built. Afterwards elements are found by their visible title, and a missing one throws.
 */
#pragma once
#include "engine/core/Journal.h"
#include "engine/device/Device.h"
#include "engine/panels/ScrollView.h"
#include "engine/storage/Resources.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/tester_menu/TesterGUIService.h"
#include "sdk/tester_menu/document/TesterGUIDocumentHandler.h"
#include "tests/support/Frames.h"

namespace panels = engine::panels;

/// The SDK has started and the tester menu is on a screen of 1000 x 2000 layout units.
struct ShownMenu {
    /// `settings`: members of the menu's settings.
    explicit ShownMenu(const std::string& settings = "") {
        using engine::Resources;
        engine::Device::facts.screenSize = {1000, 2000};
        engine::Device::facts.dpi = 160;
        // `settings` lands between the braces of the menu's group, so it is a list of members
        // without braces of its own; an empty text leaves {}.
        Resources::Provide("Core/config.json", R"({"TesterGUIConfigNode": {)" + settings + R"(},
            "logger": {"releaseBuildFilterSettings": {"typeFilter": 7, "autogenerateCategories": false}}})");
        Resources::Provide("TesterGUI_PanelSettings.json", R"({"asset": "PanelSettings"})");
        // Just the elements needed here, without header and sliders. The label that Status reads
        // is not part of this layout; it is there once the menu is up.
        Resources::Provide("TesterGUI_Layout.json", R"({"asset": "Layout", "root": {"children": [
            {"name": "background"},
            {"kind": "Button", "name": "CloseButton"},
            {"name": "OutputPanel", "style": {"height": 500}},
            {"kind": "ScrollView", "name": "ToolbarPanel", "style": {"height": 1300}},
            {"name": "statusBar"}]}})");
        menu = Core::GetService<Quorvane::TesterGUI::TesterGUIService>();
        RunFrames(2);
        Show();
    }

    void Show() {
        // Tests also call this to open the menu again after Hide. The frames are needed because
        // the content is built after the call returns.
        menu->Show();
        RunFrames(3);
    }
    panels::Element& Root() const { return *Quorvane::TesterGUI::TesterGUIDocumentHandler::Instance().Doc().Root(); }

    /// The first control with this title, in an open section or not.
    template <class Kind>
    std::shared_ptr<Kind> Find(const std::string& title, const panels::Element* below = nullptr) const {
        // `below` limits the search to one section, which matters when a title may occur in
        // several. Without it the whole menu is searched and the first match wins.
        for (const auto& found : (below ? *below : Root()).template FindAll<Kind>())
            if (found->text == title) return found;
        // Throwing instead of returning null lets callers use the result at once, and lets a test
        // check presence with EXPECT_NO_THROW.
        throw std::runtime_error("The menu has no \"" + title + "\"");
    }
    /// Opens a panel, which fills it.
    panels::Foldout& Open(const std::string& panel) const {
        const auto section = Find<panels::Foldout>(panel);
        section->SetValue(true);
        // The reference stays valid as long as the menu keeps this section; the local pointer ends
        // here.
        return *section;
    }
    // Raises the event directly instead of touching the screen, so the button's place and a closed
    // section around it do not matter.
    void Press(const std::string& button) const { Find<panels::Button>(button)->clicked.Raise(); }
    std::string Status() const { return Root().Find("statusBar")->Find<panels::Label>()->text; }

    Quorvane::TesterGUI::TesterGUIService* menu;
};
