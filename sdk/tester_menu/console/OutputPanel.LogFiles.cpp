/*
 * Writes the log to a file while it arrives and loads such files back as a list of lines.
 * StartRecordingLog opens the writer, HandleLog feeds it through Record, and StopRecordingLog or
 * Finish closes it; a set `logWriter` means that recording is on. Opening a file only changes
 * which list is shown, so the live log is still collected and recorded meanwhile.
 */
#include <sstream>

#include "engine/core/Clock.h"
#include "engine/storage/Files.h"
#include "engine/storage/Paths.h"
#include "engine/text/Format.h"
#include "engine/text/Text.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/tester_menu/console/OutputPanel.h"
#include "sdk/tester_menu/document/TesterGUIDocumentHandler.h"

using namespace engine;

namespace Quorvane::TesterGUI::Output {

void OutputPanel::StartRecordingLog(bool previous) {
    if (logWriter) return DisplayStatusViaService("Already in record");
    const std::string name = (previous ? "Log " : "Partial ") +
                             Format("{0:yy-MM-dd HH-mm-ss}", Clock::LocalNow(), Locale::Invariant()) + ".log";
    const std::string path = Paths::Persistent() + "/" + name;
    // The name is exact to the second, so a recording started twice within one second meets its
    // own earlier file.
    Files::Delete(path);
    auto writer = std::make_unique<LineWriter>(path);
    if (previous)
        for (const ConsoleMessage& message : allMessages->list) writer->Add(message.message);
    // Taken over only after the earlier messages are written: if that throws, recording does not
    // count as started.
    logWriter = std::move(writer);
    // Quitting then ends the file through Finish. CloseLog takes this subscription back.
    TesterGUIDocumentHandler::Instance().applicationQuitEvent.Subscribe(this, &OutputPanel::Finish);
    DisplayStatusViaService(
        Format("Wrote {0} messages to {1}, will carry on writing", previous ? allMessages->Count() : 0, name));
}

/// An error line of its own would come back here: the file is closed before it is told.
void OutputPanel::Record(const std::string& line) {
    if (!logWriter) return;
    try {
        logWriter->Add(line);
    } catch (const FileError& error) {
        CloseLog();
        Log::Error(std::string("[TesterGUI] Stopped recording log: ") + error.what());
    }
}

void OutputPanel::CloseLog() {
    logWriter.reset();
    TesterGUIDocumentHandler::Instance().applicationQuitEvent.Unsubscribe(this, &OutputPanel::Finish);
}

void OutputPanel::StopRecordingLog() {
    if (!logWriter) return DisplayStatusViaService("Was stopped already.");
    CloseLog();
    DisplayStatusViaService("Stopped recording log.");
}

void OutputPanel::Finish() {
    Record("Log closed normally");
    // Record closes the log itself when writing fails, so the writer may be gone by now.
    if (logWriter) CloseLog();
}

static std::vector<std::string> LinesOf(const std::string& text) {
    std::vector<std::string> lines;
    std::istringstream all(text);
    // "a\r\nb\n" gives "a" and "b": a line break at the end adds no empty line, and an empty text
    // gives no lines.
    for (std::string line; std::getline(all, line);) {
        if (line.ends_with('\r')) line.pop_back();
        lines.push_back(std::move(line));
    }
    return lines;
}

void OutputPanel::OpenFile(const std::string& path) {
    if (!Files::Exists(path)) return Log::Error("File not found: " + path);
    Log::Info("Opening file: " + path);
    fileMessages = std::make_shared<MessageList>(LinesOf(Text::Decode(ByteView(Files::Read(path)).AsText())));
    liveFeed = false;
    // The filtered copy still belongs to the file shown before, so it is rebuilt before GetList
    // picks it.
    if (filtersEnabled) FilterFileMessages();
    SetListView(GetList());
}

void OutputPanel::StartLiveFeed() {
    liveFeed = true;
    SetListView(GetList());
    DisplayStatusViaService("Live feed started");
}

}  // namespace Quorvane::TesterGUI::Output
