/*
 * Gives the menu panels of its own and checks when it makes, sorts, fills, reopens and leaves out
 * panels. The menu finds the Trial classes through their DESCRIBE lines; no test registers them by
 * hand. The panels write to one shared list as they are made, filled and stopped, and the tests
 * compare that list with the sections on the screen. Some panels fail on purpose, in the
 * constructor or while filling, to show that the others still appear.
 */
#include <gmock/gmock.h>

#include "Menu.h"
#include "engine/core/Describe.h"
#include "engine/core/Journal.h"
#include "engine/panels/Label.h"
#include "sdk/tester_menu/contract/UIStyles.h"

using namespace engine;

/// Panels of an app; what happens to them is written down.
namespace Trial {

// The tests compare the whole list in order, so an additional fill or a second creation makes them
// fail.
static Static<std::vector<std::string>> events;

// The second interface brings the calls at creation and at the stop of the SDK. The small first
// letter is deliberate: compared by character codes, "Beta" would come before "alpha".
class AlphaPanel : public Quorvane::TesterGUI::ITesterGUIFoldout,
                   public Quorvane::TesterGUI::IStartOnTesterGUIServiceInitialize {
public:
    std::string Name() const override { return "alpha"; }
    void FillContent(Quorvane::TesterGUI::IElementFactory& factory) override {
        events.push_back("fill alpha");
        factory.AddLabel("content");
    }
    void OnInitialize() override { events.push_back("make alpha"); }
    void OnDeinitialize() override { events.push_back("stop alpha"); }
};

// Adds a label before it throws, so a test can see that the part filled so far stays in the
// section.
class BetaPanel : public Quorvane::TesterGUI::ITesterGUIFoldout {
public:
    std::string Name() const override { return "Beta"; }
    void FillContent(Quorvane::TesterGUI::IElementFactory& factory) override {
        events.push_back("fill Beta");
        factory.AddLabel("first part");
        throw std::runtime_error("no luck");
    }
};

// Throws while it is being constructed, so there is no object to take a title from and no section
// for it. It would otherwise inherit the title "Beta".
class BrokenPanel : public BetaPanel {
public:
    BrokenPanel() { throw std::runtime_error("never made"); }
};

// Opens its own section as it is filled, which competes with the menu's memory of the panel opened
// last.
class EagerPanel : public Quorvane::TesterGUI::ITesterGUIFoldout {
public:
    std::string Name() const override { return "Eager"; }
    void FillContent(Quorvane::TesterGUI::IElementFactory& factory) override { factory.SetExpanded(true); }
};

// The bases are repeated here because standard C++ has no list of a class's bases to search at run
// time. They have to agree with the class declaration.
DESCRIBE(AlphaPanel, Quorvane::TesterGUI::ITesterGUIFoldout, Quorvane::TesterGUI::IStartOnTesterGUIServiceInitialize) {}
DESCRIBE(BetaPanel, Quorvane::TesterGUI::ITesterGUIFoldout) {}
DESCRIBE(BrokenPanel, BetaPanel) {}
DESCRIBE(EagerPanel, Quorvane::TesterGUI::ITesterGUIFoldout) {}

}  // namespace Trial

using testing::ElementsAre;

TEST_F(Menu, MakesItsPanelsOnceAndFillsThemWhenTheyAreOpened) {
    StartSdk();
    EXPECT_TRUE(Trial::events.empty()) << "nothing is made before the menu is opened";
    Open();
    // A panel that cannot be made is logged by type name, and the menu goes on with the rest.
    EXPECT_TRUE(Journal::Has("Error while  creating foldout of type Trial.BrokenPanel: never made."));
    ASSERT_TRUE(Section("alpha") && Section("Beta") && Section("Console"));
    EXPECT_EQ(Find("ToolbarPanel")->Child(0), Section("alpha")) << "the case of letters does not matter";
    EXPECT_EQ(Find("ToolbarPanel")->Child(1), Section("Beta"));

    // Opened twice but filled once: closing a section does not throw its content away while the
    // menu stays open.
    Section("alpha")->SetValue(true);
    Section("alpha")->SetValue(false);
    Section("alpha")->SetValue(true);
    EXPECT_THAT(Trial::events.Value(), ElementsAre("make alpha", "fill alpha"));

    Service().Hide();
    Open();
    // Reopening the menu fills alpha a second time but does not make it again, so panel objects
    // outlive the menu's document.
    EXPECT_THAT(Trial::events.Value(), ElementsAre("make alpha", "fill alpha", "fill alpha"))
        << "the one opened last is open again";
    // The second fill went into an empty section; otherwise there would be two labels.
    EXPECT_EQ(Section("alpha")->Count(), 1);
    EXPECT_FALSE(Section("Beta")->Value());
    Core::Deinitialize();
    EXPECT_EQ(Trial::events.back(), "stop alpha");
}

TEST_F(Menu, OpensThePanelThatWasOpenedLastAlthoughOthersOpenThemselves) {
    // With moment 1 the panels are filled as the menu opens, so EagerPanel expands itself during
    // Open, without a click.
    StartSdk(R"("fillContentMoment": 1)");
    Open();
    Section("alpha")->SetValue(true);
    Section("FPS Counter")->SetValue(true);
    Service().Hide();
    Open();
    // Of the two sections opened by hand just the later one comes back. Eager is open by its own
    // doing and does not push the remembered one aside.
    EXPECT_TRUE(Section("FPS Counter")->Value());
    EXPECT_TRUE(Section("Eager")->Value());
    EXPECT_FALSE(Section("alpha")->Value());
}

TEST_F(Menu, ShowsInAPanelWhyItCouldNotBeFilled) {
    StartSdk(R"("fillContentMoment": 1)");
    Open();
    // Filled without a section being opened, in the order of the titles. Beta reported before it
    // threw.
    EXPECT_THAT(Trial::events.Value(), ElementsAre("make alpha", "fill alpha", "fill Beta"));
    const auto section = Section("Beta");
    // The label added before the exception, then the heading, the message, and one more child that
    // is not looked at here.
    ASSERT_EQ(section->Count(), 4);
    const auto text = [&](int child) { return std::dynamic_pointer_cast<panels::Label>(section->Child(child))->text; };
    EXPECT_EQ(text(0), "first part");
    EXPECT_EQ(text(1), "Exception when filling content:");
    EXPECT_EQ(text(2), "no luck");
    EXPECT_EQ(section->Child(2)->style.color, Quorvane::TesterGUI::Styles::UIStyles::exceptionColor);
    EXPECT_TRUE(Journal::Has("[TesterGUI:FillContent] Exception while getting foldout content for Beta: "));
}

TEST_F(Menu, LeavesOutPanelsThatTheSettingsHide) {
    // The entries use class names, not titles: "AlphaPanel" rather than "alpha". The third entry
    // is enabled, so the log counts 2 hidden panels.
    StartSdk("", R"("enabledStatusConfiguration": {"foldoutStatus": [
        {"foldoutName": "AlphaPanel", "enabled": false}, {"foldoutName": "BrokenPanel", "enabled": false},
        {"foldoutName": "ConsoleLogReplayFoldout", "enabled": true}]})");
    Open();
    EXPECT_FALSE(Section("alpha"));
    EXPECT_TRUE(Section("Beta"));
    // A hidden panel is not even made, or "make alpha" would be here. Beta is shown but closed, so
    // it has not been filled.
    EXPECT_TRUE(Trial::events.empty());
    EXPECT_TRUE(
        Journal::Has("[TesterGUI] not displaying 2 foldouts set to hidden in ConfigNode: "
                     "AlphaPanel,  BrokenPanel). Generation took "));
}
