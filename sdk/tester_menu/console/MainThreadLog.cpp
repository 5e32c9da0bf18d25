/*
 * Passes the engine's log lines on to subscribers as an event raised on the main thread.
 */
#include "sdk/tester_menu/console/MainThreadLog.h"

#include "engine/core/Threads.h"

using namespace engine;

namespace Quorvane::TesterGUI::Output {

static LogType TypeOf(engine::Log::Severity severity) {
    if (severity == engine::Log::Severity::Error) return LogType::Error;
    if (severity == engine::Log::Severity::Warning) return LogType::Warning;
    return LogType::Log;
}

static void Pass(const engine::Log::Line& line) {
    MainThreadLog::EventType& received = MainThreadLog::Received();
    // Without subscribers nothing is posted to the main queue.
    if (received.IsEmpty()) return;
    const LogType type = TypeOf(line.severity);
    if (IsMainThread()) return received.Raise(line.text, "", type);
    // The event is a static member, so the reference still holds when the queued work runs.
    MainQueue::Post([&received, text = line.text, type] { received.Raise(text, "", type); });
}

MainThreadLog::EventType& MainThreadLog::Received() {
    // A static local is initialised once, so further calls do not add the listener again.
    [[maybe_unused]] static const bool isListening = (engine::Log::AddListener(&Pass), true);
    return received;
}

}  // namespace Quorvane::TesterGUI::Output
