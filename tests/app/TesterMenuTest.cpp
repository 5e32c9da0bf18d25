/*
 * Opens the tester menu as a player would and presses what it offers, panel by panel, checking
 * that the game still runs after each. The panels are found by name in the live document each
 * time, because a press can close the menu or rebuild it.
 */
#include "PackagedGame.h"
#include "engine/panels/Button.h"
#include "engine/panels/Foldout.h"
#include "engine/panels/Toggle.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/tester_menu/TesterGUIService.h"
#include "sdk/tester_menu/document/TesterGUIDocumentHandler.h"
#include "sdk/tester_menu/launcher/OpenTesterGUIButton.h"

using namespace engine;
using Quorvane::TesterGUI::TesterGUIDocumentHandler;

using TesterMenu = PackagedGame;

using Buttons = std::vector<std::shared_ptr<panels::Button>>;

/// All but those that end the game.
static Buttons HarmlessButtons(const panels::Element& section) {
    Buttons buttons = section.FindAll<panels::Button>();
    std::erase_if(buttons, [](const auto& button) { return button->text == "Crash"; });
    // Buttons in these two sections are left out whatever their text is; the comparison is by
    // pointer, so buttons of the same text elsewhere stay.
    for (const auto& inner : section.FindAll<panels::Foldout>())
        if (inner->text == "Quit" || inner->text == "CrashTest")
            for (const auto& end : inner->FindAll<panels::Button>()) std::erase(buttons, end);
    return buttons;
}

/// What a tester can press in an open section, sections within it included.
static void PressAll(const panels::Element& section) {
    // Inner sections are opened first and given two frames before their toggles and buttons are
    // looked up.
    for (const auto& inner : section.FindAll<panels::Foldout>()) inner->SetValue(true);
    RunFrames(2);
    for (const auto& toggle : section.FindAll<panels::Toggle>()) toggle->SetValue(!toggle->Value());
    // The list is gathered once, after the toggles have been flipped. It shares ownership of the
    // buttons, so they outlive a press that rebuilds the section, and buttons that a press adds
    // are not pressed.
    for (const auto& button : HarmlessButtons(section)) {
        button->clicked.Raise();
        RunFrames(5);
    }
}

static Quorvane::TesterGUI::TesterGUIService& Menu() {
    return *Core::GetService<Quorvane::TesterGUI::TesterGUIService>();
}

static std::shared_ptr<panels::Foldout> Open(const std::string& panel) {
    Menu().Show();  // a button may have closed it or started the SDK anew
    RunFrames(10);
    const auto tools = TesterGUIDocumentHandler::Instance().Doc().Root()->Find("ToolbarPanel");
    for (const auto& section : tools->FindAll<panels::Foldout>())
        if (section->text == panel) {
            section->SetValue(true);
            return section;
        }
    return nullptr;
}

TEST_F(TesterMenu, EveryButtonOfEveryPanelCanBePressed) {
    Install("Edition00");
    Start();
    FindFirst<Quorvane::TesterGUI::Launcher::OpenTesterGUIButton>(Inactive::Include)->OnButtonClick();
    RunFrames(5);
    ASSERT_TRUE(TesterGUIDocumentHandler::isVisible);

    // Names are kept instead of panels, which may be replaced when a press starts the SDK anew.
    std::vector<std::string> names;
    for (const auto& panel : *Menu().toolFoldouts) names.push_back(panel->Name());
    // Without this an empty or short list would let the loop below pass with little or nothing
    // tested.
    EXPECT_THAT(names, testing::IsSupersetOf({"Inspector", "Console Log Files", "Mediation Debug"}));
    for (const std::string& name : names) {
        const auto panel = Open(name);
        ASSERT_TRUE(panel) << name;
        PressAll(*panel);
        ASSERT_TRUE(Loop::IsRunning()) << name;
    }
}
