/*
 * Sends a line first to stderr, if its severity reaches the threshold, then to the journal
 * whatever the threshold, and last to the listeners in the order they were added.
 */
#include "engine/core/Log.h"

#include <atomic>
#include <cstdio>
#include <mutex>
#include <vector>

#include "engine/core/Journal.h"

namespace engine {

namespace {
std::atomic<Log::Severity> shownFrom{Log::Severity::Warning};
std::mutex listenerLock;
std::vector<Log::Listener>& Listeners() {
    static auto* listeners = new std::vector<Log::Listener>;
    return *listeners;
}
}  // namespace

void Log::Write(Severity severity, std::string_view text) {
    static constexpr const char* names[] = {"info", "warning", "error"};
    if (severity >= shownFrom) std::fprintf(stderr, "%s: %.*s\n", names[int(severity)], int(text.size()), text.data());
    Journal::Add(Journal::Kind::Log, std::string(names[int(severity)]) + ": " + std::string(text));

    std::vector<Listener> listeners;
    {
        std::lock_guard guard(listenerLock);
        // Copied so that the listeners run without the lock: one of them may call AddListener
        // without a deadlock, and the newcomer hears from the next line on.
        listeners = Listeners();
    }
    const Line line{severity, std::string(text)};
    for (Listener listener : listeners) listener(line);
}

void Log::Failure(std::string_view where) {
    std::string what = "unknown failure";
    try {
        // Throws the current exception again just to learn its type; with none in flight this ends
        // the program through std::terminate.
        throw;
    } catch (const std::exception& error) {
        what = error.what();
    } catch (...) {
    }
    Error(std::string(where) + ": " + what);
}

void Log::AddListener(Listener listener) {
    std::lock_guard guard(listenerLock);
    Listeners().push_back(listener);
}

void Log::ShowFrom(Severity severity) {
    shownFrom = severity;
}

}  // namespace engine
