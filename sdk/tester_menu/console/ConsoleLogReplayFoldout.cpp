/*
 * Lets a tester record the console to a file, place markers, and open recorded files in the
 * console in place of the live log. FillContent builds the buttons and sets them to the console's
 * present state, after which the button callbacks keep them in step. Writing and reading files is
 * left to OutputPanel; here a click is passed on and the buttons are updated.
 */
#include "sdk/tester_menu/console/ConsoleLogReplayFoldout.h"

#include <filesystem>

#include "engine/core/Clock.h"
#include "engine/core/Describe.h"
#include "engine/storage/Files.h"
#include "engine/storage/Paths.h"
#include "engine/text/Format.h"
#include "engine/text/Text.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/tester_menu/console/OutputPanel.h"
#include "sdk/tester_menu/contract/UIStyles.h"

using namespace engine;
using Quorvane::TesterGUI::Styles::UIStyles;

namespace Quorvane::TesterGUI::Output {

void ConsoleLogReplayFoldout::FillContent(IElementFactory& factory) {
    // Without a foldout nothing is built, and the members keep what they held before.
    if (!factory.Foldout()) return;
    service = Core::GetService<ITesterGUIService>();
    console = OutputPanel::Current();

    factory.AddLabel("Record control");
    recordAll = factory.AddButton("Save current and record", [this] { StartRecording(true); });
    record = factory.AddButton("Record from now on", [this] { StartRecording(false); });
    stop = factory.AddButton("Stop and back to live", [this] { StopRecording(); });
    marker = factory.AddButton("Log a marker",
                               [] { engine::Log::Info(Format("[Manual log marker placed] {0}", Clock::LocalNow())); });
    live = factory.AddButton("Switch to live console", [this] { console->StartLiveFeed(); });
    recordAll->AddClass(UIStyles::confirmButton);
    record->AddClass(UIStyles::confirmButton);
    live->AddClass(UIStyles::cancelButton);
    AddFiles(factory);

    // Both go on while the menu is closed.
    ShowRecording(console->IsRecording());
    live->SetEnabled(!console->IsLive());
}

void ConsoleLogReplayFoldout::StartRecording(bool previous) {
    console->StartRecordingLog(previous);
    ShowRecording(true);
    // Logged after recording has begun, so a console that listens to the log writes this line to
    // the file too.
    engine::Log::Info("Started writing log");
}

void ConsoleLogReplayFoldout::StopRecording() {
    console->StopRecordingLog();
    // The console may be showing a file at this point, so it is sent back to the live log as well.
    console->StartLiveFeed();
    ShowRecording(false);
}

// Either the two start buttons can be used or the stop and marker buttons, never both pairs.
// `live` does not depend on recording and is set elsewhere.
void ConsoleLogReplayFoldout::ShowRecording(bool isRecording) {
    recordAll->SetEnabled(!isRecording);
    record->SetEnabled(!isRecording);
    stop->SetEnabled(isRecording);
    marker->SetEnabled(isRecording);
}

void ConsoleLogReplayFoldout::AddFiles(IElementFactory& factory) {
    // A name of 20 characters keeps size 11 and one of 21 gets size 9. The group starts open with
    // 9 files and closed with 10.
    constexpr size_t longName = 20, many = 10;
    IElementFactory& list = factory.AddSubFactory("Log files");
    const std::string folder = Paths::Persistent();
    const std::vector<std::string> files = Files::List(folder, "*.log", true);
    for (const std::string& file : files) {
        // Only the last part is shown, but the whole path below the folder is kept for opening:
        // "old/a.log" appears as "a.log".
        const std::string name = std::filesystem::path(file).filename().string();
        // The path is captured by value because `files` is gone by the time the button is clicked.
        const auto button = list.AddButton(name, [this, path = folder + "/" + file] { ShowFile(path); });
        button->style.fontSize = Length16(name) > longName ? 9.0f : 11.0f;
        button->style.margin.left = -30;
    }
    list.AddLabel(Format("Found {0} *.log files in {1}", files.size(), folder));
    list.SetExpanded(files.size() < many);
}

void ConsoleLogReplayFoldout::ShowFile(const std::string& path) {
    service->DisplayStatus("Loading " + path);
    console->OpenFile(path);
    live->SetEnabled(true);
}

DESCRIBE(ConsoleLogReplayFoldout, ITesterGUIFoldout) {
    MARK(DefaultVisibilityAttribute{false});
}

}  // namespace Quorvane::TesterGUI::Output
