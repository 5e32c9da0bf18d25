/*
 * Starts the SDK with its tester menu on a simulated device and lets a test act on the menu as a
 * user would. The constructor sets up the screen and the resources, StartSdk adds the
 * configuration and starts Core, and Open shows the menu and runs the frames it needs. The lookups
 * read the live document, so they need an opened menu. Nothing is kept in the fixture itself:
 * service, document and elements are looked up on each call, which lets one test restart the SDK
 * or the world and go on.
 */
#pragma once
#include <gtest/gtest.h>

#include "engine/panels/Button.h"
#include "engine/panels/Foldout.h"
#include "engine/storage/Resources.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/tester_menu/TesterGUIService.h"
#include "sdk/tester_menu/document/TesterGUIDocumentHandler.h"
#include "tests/support/Screen.h"

/// The SDK with its tester menu, on a screen of 1000 x 2000 layout units, each one pixel.
struct Menu : testing::Test {
    Menu() {
        engine::Device::facts.screenSize = {1000, 2000};
        engine::Device::facts.dpi = 160;
        engine::Resources::Provide("TesterGUI_PanelSettings.json", R"({"asset": "PanelSettings"})");
        // The names are what Find and the menu look elements up by. The row puts OutputPanel and
        // ToolbarPanel side by side, so a change of the split shows up in their widths.
        engine::Resources::Provide("TesterGUI_Layout.json", R"({"asset": "Layout", "root": {"children": [
            {"name": "background"},
            {"kind": "Label", "name": "appHeader"},
            {"kind": "Button", "name": "CloseButton", "text": "Close"},
            {"kind": "Button", "name": "EventSystemActive", "text": "Touches"},
            {"kind": "Slider", "name": "ConsolePosSlider"},
            {"kind": "Slider", "name": "ScreenScaleSlider"},
            {"style": {"direction": "Row", "height": 1000}, "children": [
                {"name": "OutputPanel", "children": [{"kind": "ScrollView"}]},
                {"kind": "ScrollView", "name": "ToolbarPanel"}]},
            {"name": "statusBar", "children": [{"kind": "Label", "name": "status"}]}]}})");
    }

    /// `sections`: of the menu's settings, beside the general one.
    static void StartSdk(const std::string& general = "", const std::string& sections = "") {
        // Both arguments are bare JSON members without outer braces or a leading comma, since the
        // comma is added here when the text is not empty. With `"fillContentMoment": 1` as
        // `general`, the group becomes {"useFirebaseRemoteConfig": false,"fillContentMoment": 1}.
        engine::Resources::Provide("Core/config.json", R"({
            "servicesFacade": {"initializeCoreAutomatically": false},
            "logger": {"releaseBuildFilterSettings": {"typeFilter": 7, "autogenerateCategories": false}},
            "TesterGUIConfigNode": {"generalConfiguration": {"useFirebaseRemoteConfig": false)" +
                                                           (general.empty() ? "" : "," + general) + "}" +
                                                           (sections.empty() ? "" : "," + sections) + "}}");
        Core::Initialize();
        // A failed ASSERT leaves this function but not the test that called it.
        ASSERT_TRUE(Core::IsInitialized());
    }

    static Quorvane::TesterGUI::TesterGUIService& Service() {
        // The pointer is not checked, so StartSdk must have run before.
        return *Core::GetService<Quorvane::TesterGUI::TesterGUIService>();
    }
    /// Shown, bound and laid out.
    static void Open() {
        Service().Show();
        RunFrames(2);
    }

    template <class Kind = engine::panels::Element>
    static std::shared_ptr<Kind> Find(const char* name) {
        return Quorvane::TesterGUI::TesterGUIDocumentHandler::Instance().Doc().Root()->Find<Kind>(name);
    }
    /// Of a panel; null when it is not in the menu.
    static std::shared_ptr<engine::panels::Foldout> Section(const std::string& title) {
        const auto panels = Find("ToolbarPanel");
        // Looks at the direct children of the toolbar, not deeper. The cast skips children that
        // are no foldouts, and of two equal titles the first wins.
        for (int i = 0; i < panels->Count(); ++i)
            if (auto section = std::dynamic_pointer_cast<engine::panels::Foldout>(panels->Child(i));
                section && section->text == title)
                return section;
        return nullptr;
    }
    static void Click(const engine::panels::Element& element) {
        // The finger's y runs the other way from the layout's: a centre at y 300 is touched at
        // 2000 - 300 = 1700. The 2000 has to match the screen height set in the constructor.
        const engine::Vector2 middle = element.WorldArea().Center();
        Finger().At(middle.x, 2000 - middle.y).Down().Up();
    }
};
