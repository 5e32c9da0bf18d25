/*
 * Drives the console's panels through their controls and checks the effect on the lines, their
 * colours, the stored values and the status bar. Tests log lines, change a toggle, slider or text
 * field found by its title, and read the visible lines back. Most use one fixture with the default
 * settings; those that need other settings or an unfilled panel create their own object.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/storage/SettingsStore.h"
#include "tests/sdk/tester_menu/console/ShownConsole.h"

using namespace engine;
using testing::ElementsAre;

namespace {
struct ConsolePanel : ShownConsole, testing::Test {};

// While presets are in use, purple is expected for a line that contains a ticked one and dim for a
// line that contains none.
constexpr Color purple{0.6f, 0.4f, 0.8f, 1}, dim{0.7f, 0.7f, 0.7f, 0.7f};
}  // namespace

TEST(ConsoleMore, OpensThePanelBeforeItHasBeenFilled) {
    const ShownMenu shown;
    const auto panel = shown.Find<panels::Foldout>("Console");
    // The panel must still be closed here, or the press would close it instead of opening and
    // filling it.
    ASSERT_FALSE(panel->Value());
    shown.Press("More");
    EXPECT_TRUE(panel->Value());
    EXPECT_NO_THROW(shown.Find<panels::Toggle>("Line numbers"));
    shown.Press("More");
    EXPECT_FALSE(panel->Value());
}

TEST(ConsoleMore, TellsThatThePanelIsHidden) {
    // The entry has no "enabled" member, and that counts as hidden.
    const ShownMenu shown(R"("enabledStatusConfiguration": {"foldoutStatus": [{"foldoutName": "ConsoleFoldout"}]})");
    shown.Press("More");
    EXPECT_TRUE(Journal::Has("[TesterGUI:GetConsoleTop] Console Foldout not enabled? Exception "));
}

TEST_F(ConsolePanel, ShowsTheLinesWithAnActiveText) {
    Log::Info("Advertisements are ready");
    Log::Info("an ERROR");
    Log::Info("something else");
    // Kept for the count at the end: the 3 lines so far plus the 2 logged while the filter was on
    // make 5.
    const auto all = Lines();
    Enable("Text match");
    // One of three lines passes. "an ERROR" does not contain "error" until letter case is ignored
    // below.
    EXPECT_EQ(Status(), "Filtered 1 vs 3 (TqsdkSelector, Advertisements, CrossPromotion, engine, error)");
    EXPECT_THAT(Lines(), ElementsAre("Advertisements are ready"));
    Set("Case insensitive", true);
    EXPECT_THAT(Lines(), ElementsAre("Advertisements are ready", "an ERROR"));
    Log::Info("new error");
    Log::Info("new line");
    EXPECT_THAT(Lines(), ElementsAre("Advertisements are ready", "an ERROR", "new error"));
    // Inverting shows exactly the lines that were left out: 5 lines less the 3 matches gives 2.
    Set("Exclude (invert)", true);
    EXPECT_THAT(Lines(), ElementsAre("something else", "new line"));

    Enable("Text match", false);
    EXPECT_EQ(Status(), "Filters disabled. ");
    EXPECT_EQ(Lines().size(), all.size() + 2);
}

TEST_F(ConsolePanel, TakesATypedTextInPlaceOfTheLastOne) {
    for (const char* line : {"red car", "blue car", "an error"}) Log::Info(line);
    // "error" is among the active texts throughout, so "an error" stays in each result and the
    // typed text adds to it.
    Enable("Text match");
    const auto field = Find<panels::TextField>("Custom:");
    const auto isUsed = Find<panels::Toggle>("Use Custom Filter");
    field->SetValue("red");
    EXPECT_TRUE(isUsed->Value());
    EXPECT_THAT(Lines(), ElementsAre("red car", "an error"));
    // The new text replaces "red" rather than joining it, so the red car disappears.
    field->SetValue("blue");
    EXPECT_THAT(Lines(), ElementsAre("blue car", "an error"));
    Set("Use Custom Filter", false);
    EXPECT_THAT(Lines(), ElementsAre("an error"));
    field->SetValue("red");
    // Emptying the field also unticks the toggle; an empty text would otherwise be found in each
    // line.
    field->SetValue("");
    EXPECT_FALSE(isUsed->Value());
    EXPECT_THAT(Lines(), ElementsAre("an error"));
}

TEST_F(ConsolePanel, ColoursLinesWhileAPresetIsTicked) {
    Log::Error("Advertisements");
    // Looks up the first label on each call, so a row that the list has replaced is not read. The
    // colour must be set, as it is dereferenced without a check.
    const auto colour = [&] {
        Lines();
        return *console.content->Find<panels::ListView>()->content->Find<panels::Label>()->style.color;
    };
    const Color red = colour();
    const auto group = Find<panels::Foldout>("Custom colors");
    Enable("Custom colors");
    EXPECT_EQ(colour(), purple);
    Find<panels::Toggle>("Advertisements", group.get())->SetValue(false);
    // Other presets are still ticked, so the line now counts as one without a match.
    EXPECT_EQ(colour(), dim);
    for (const char* preset : {"TqsdkSelector", "engine", "CrossPromotion", "the"})
        Find<panels::Toggle>(preset, group.get())->SetValue(false);
    // With the last preset unticked the colouring ends, although its group is still enabled, and
    // the error line has its own red again.
    EXPECT_EQ(colour(), red) << "none is ticked";
    Find<panels::Toggle>("Advertisements", group.get())->SetValue(true);
    EXPECT_EQ(colour(), purple);
}

TEST(ConsoleWithoutPresets, SaysSo) {
    const ShownConsole shown(R"("console": {"colorFilters": []})");
    const auto group = shown.Find<panels::Foldout>("Custom colors");
    EXPECT_NO_THROW(shown.Find<panels::Label>("No color filtering presets found.", group.get()));
    // The switch still exists in the section but is not displayed, as there is nothing to enable.
    EXPECT_EQ(shown.Find<panels::Toggle>("Enabled", group.get())->style.display, false);
}

TEST_F(ConsolePanel, ZoomsIntoAtLeastTenCharacters) {
    const auto start = Find<panels::Slider>("〖    Start"), length = Find<panels::Slider>("       Len    〗");
    EXPECT_EQ(start->Value(), 20);
    EXPECT_EQ(length->Value(), 200);
    start->SetValue(50.7f);
    length->SetValue(25);
    // The second slider must stay at least 10 above the first: 25 is too low for a start of 50.7
    // and becomes 50.7 + 10 = 60.7.
    EXPECT_FLOAT_EQ(length->Value(), 60.7f);
    // The line settings and the store take whole numbers and cut off the fraction: 50.7 becomes 50
    // and 60.7 becomes 60.
    EXPECT_EQ(console.lineConfig->zoomStart, 50);
    EXPECT_EQ(console.lineConfig->zoomLength, 60);
    EXPECT_EQ(SettingsStore::GetText("TesterGuiPrefs_zoomTo"), "60");
}

TEST_F(ConsolePanel, ShowsItsStateWhenTheMenuIsOpenedAgain) {
    Set("Exclude (invert)", true);
    Set("Line numbers", true);
    Set("Show console", false);
    // Closing and opening builds the controls again, so their values must come from the state
    // behind them. "Show console" is the exception and returns to its configured value.
    menu->Hide();
    Show();
    EXPECT_TRUE(Find<panels::Toggle>("Exclude (invert)")->Value());
    EXPECT_TRUE(Find<panels::Toggle>("Line numbers")->Value());
    EXPECT_TRUE(Find<panels::Toggle>("Show console")->Value()) << "as configured";
}

TEST_F(ConsolePanel, LightsUpEachStatus) {
    const auto label = Root().Find("statusBar")->Find<panels::Label>();
    menu->DisplayStatus("one");
    RunFrames(10);
    // Arrives while the first status is still fading. One frame later the opacity is 1 - 0.04 *
    // 0.6 = 0.976, so the fade began again from 1 instead of going on.
    menu->DisplayStatus("two");
    EXPECT_EQ(label->text, "two");
    RunFrames(1);
    EXPECT_NEAR(*label->style.opacity, 1 - 0.04f * 0.6f, 0.001f);
    RunFor(0.6);
    EXPECT_FLOAT_EQ(*label->style.opacity, 0.4f);
    EXPECT_EQ(label->style.color, Color::White);

    menu->DisplayStatus("three");
    // The label was white before; this frame lets the new fade begin, so that the loop waits for
    // its end.
    RunFrames(1);
    while (label->style.color != Color::White) RunFrames(1);
    // Sent just as the colour is white again, to show that a status at this moment still gets a
    // full fade of its own.
    menu->DisplayStatus("right after the end");
    RunFrames(1);
    EXPECT_NEAR(*label->style.opacity, 1 - 0.04f * 0.6f, 0.001f);
}
