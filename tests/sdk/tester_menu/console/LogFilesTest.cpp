/*
 * Checks recording the console to files and viewing such files in its place. The fixture stops the
 * clock question by setting a known time, from which the recordings get their names, and then the
 * tests press the panel's buttons and compare file contents or shown rows. Recording and viewing
 * share one console panel, which is either live or showing a file. Endings by the SDK and by the
 * app must both close a recording properly.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/Clock.h"
#include "engine/core/Loop.h"
#include "engine/storage/Files.h"
#include "engine/storage/Paths.h"
#include "tests/sdk/tester_menu/console/ShownConsole.h"

using namespace engine;
using namespace testing;

namespace {

/// The console with its panel of log files, at a known time.
struct LogFiles : ShownConsole, Test {
    // The replay section is enabled by the settings, which have to reach the menu before it is
    // built. Zone 0 makes local time equal UTC, so the file name follows exactly from the time set
    // here.
    LogFiles()
        : ShownConsole(R"("enabledStatusConfiguration": {"foldoutStatus": [
              {"foldoutName": "ConsoleLogReplayFoldout", "enabled": true}]})") {
        Clock::SetZone(0);
        Clock::SetUtc(DateTime::Of(2026, 12, 17, 23, 59, 46));
    }
    static std::string Text(const std::string& file) {
        return std::string(ByteView(Files::Read(Paths::Persistent() + "/" + file)).AsText());
    }
    bool IsEnabled(const std::string& button) const { return Find<panels::Button>(button)->IsEnabled(); }
};

}  // namespace

TEST_F(LogFiles, RecordWhatWasKeptAndWhatFollows) {
    Open("Console Log Files");
    Log::Info("one");
    Press("Save current and record");
    // The count covers the kept messages only; the line "Started writing log" comes after them and
    // is not counted.
    EXPECT_EQ(Status(), "Wrote 1 messages to Log 26-12-17 23-59-46.log, will carry on writing");
    EXPECT_FALSE(IsEnabled("Record from now on"));
    Log::Error("two");
    EXPECT_EQ(Text("Log 26-12-17 23-59-46.log"), "one\nStarted writing log\ntwo\n");

    Press("Stop and back to live");
    Log::Info("three");
    Press("Record from now on");
    // A recording without the kept messages gets the prefix "Partial", so it has a file of its own
    // even at the same second. "three" was logged between the two recordings and is in neither
    // file.
    EXPECT_EQ(Text("Partial 26-12-17 23-59-46.log"), "Started writing log\n");
    EXPECT_EQ(Text("Log 26-12-17 23-59-46.log"), "one\nStarted writing log\ntwo\n");
}

TEST_F(LogFiles, EndWithTheAppAndWithTheSdk) {
    const std::pair<const char*, void (*)()> ends[] = {{"sdk", [] { Core::Deinitialize([] { Core::Initialize(); }); }},
                                                       {"app", [] { Loop::Quit(); }}};
    for (const auto& [what, end] : ends) {
        // The service is fetched anew in each round, because the first ending takes the SDK down
        // and starts it again.
        Core::GetService<Quorvane::TesterGUI::TesterGUIService>()->console->StartRecordingLog(false);
        Log::Info("one");
        end();
        RunFrames(1);
        EXPECT_THAT(Text("Partial 26-12-17 23-59-46.log"), EndsWith("\nLog closed normally\n")) << what;
    }
}

TEST_F(LogFiles, AreShownInPlaceOfTheLiveLog) {
    // The file lies in a subfolder but is listed by its bare name. Its mixed line ends and the
    // missing last one must still give three lines, without a stray carriage return.
    Files::Write(Paths::Persistent() + "/old/Log 1.log", "first\nerror\r\nlast");
    Open("Console Log Files");
    Set("Line numbers", true);
    EXPECT_FALSE(IsEnabled("Switch to live console"));
    Press("Log 1.log");
    Log::Info("new error");
    EXPECT_THAT(Lines(), ElementsAre("1 first", "2 error", "3 last"));
    Enable("Text match");
    // A filtered line keeps its number in the file: "error" stays 2 though it is now the first
    // row.
    EXPECT_THAT(Lines(), ElementsAre("2 error"));

    Press("Switch to live console");
    // What was logged while the file was shown has been collected all the same.
    EXPECT_THAT(Lines(), AllOf(Contains(HasSubstr("new error")), Not(Contains("2 error"))));
}

TEST_F(LogFiles, LeaveTheConsoleAloneWhenTheyAreGone) {
    console.OpenFile("/nowhere.log");
    EXPECT_TRUE(Journal::Has("error: File not found: /nowhere.log"));
    EXPECT_TRUE(console.IsLive());
}
