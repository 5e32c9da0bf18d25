/*
 * Checks the section that lists events as they come: its limit on lines, its counter, its flash on
 * a new line and its lifetime. Lines go in through the log object, while the tests read the result
 * from the section it fills.
 */
#include "tests/sdk/tester_menu/elements/PanelSection.h"

using namespace engine;
using namespace Quorvane::TesterGUI;

namespace {

using LogFoldout = PanelSection;

// A line is either a bare label or an element that holds the text beside other labels, such as the
// time.
std::string TextOf(const std::shared_ptr<panels::Element>& line) {
    const auto label = std::dynamic_pointer_cast<panels::Label>(line);
    return label ? label->text : line->Find<panels::Label>("", "logLabel")->text;
}

}  // namespace

TEST_F(LogFoldout, KeepsTheLastLinesAndCountsTheOthers) {
    const auto log = factory.AddLogFoldout("Sent");
    const auto section = log->Foldout();
    log->LogTimes = false;
    for (int i = 1; i <= 12; ++i) log->Log("line " + std::to_string(i));
    EXPECT_EQ(section->text, "Sent (12)");
    ASSERT_EQ(section->Count(), 11);
    EXPECT_EQ(TextOf(section->Child(0)), "<color=#888888>2 lines removed</color>");
    EXPECT_EQ(TextOf(section->Child(1)), "line 3");
    EXPECT_EQ(TextOf(section->Child(10)), "line 12");

    Press("Clear");
    EXPECT_EQ(section->text, "Sent (0)");
    EXPECT_EQ(section->Count(), 0);
    EXPECT_FALSE(section->Value()) << "the button in the header does not open the section";
    RunFor(2);
    log->LogTimes = true;
    log->LogIncoming("ready");
    ASSERT_EQ(section->Count(), 1);
    EXPECT_EQ(TextOf(section->Child(0)), "← ready");
    EXPECT_EQ(section->Child(0)->Find<panels::Label>()->text.back(), 's') << "the time";
}

TEST_F(LogFoldout, LightsUpWithEachLineWhileItsPanelIsOpen) {
    const auto log = factory.AddLogFoldout("");
    const auto opacity = [&] { return *log->Foldout()->style.opacity; };
    log->Log("one");
    EXPECT_EQ(opacity(), 1);
    RunFor(0.25);
    // The fade runs from 1 to 0.7, so after a quarter of a second it is halfway, at 0.85.
    EXPECT_NEAR(opacity(), 0.85, 0.02);
    log->Log("two");
    EXPECT_EQ(opacity(), 1);
    RunFor(2);
    EXPECT_NEAR(opacity(), 0.7, 0.02);
    factory.SetExpanded(false);
    log->Log("three");
    // With the panel closed a new line does not light the section up again.
    EXPECT_LT(opacity(), 1);
}

TEST_F(LogFoldout, OutlivesTheMenu) {
    std::shared_ptr<Foldouts::ILogFoldout> log;
    {
        // The factory ends with this block, and the log must still take lines through its own
        // pointer.
        Foldouts::FoldoutFactory earlier{Cars()};
        earlier.SetExpanded(true);
        log = earlier.AddLogFoldout("Events");
    }
    log->Log("late");
    EXPECT_EQ(log->Foldout()->Count(), 1);
}
