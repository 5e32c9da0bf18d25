#pragma once
#include <string>
#include <string_view>

namespace engine {

/// The engine's own log: one line for each event, on the console and in the journal. Any thread.
class Log {
public:
    enum class Severity { Info, Warning, Error, Nothing };

    struct Line {
        Severity severity;
        std::string text;
    };
    /// Gets every line; runs on the thread that logged.
    using Listener = void (*)(const Line& line);

    static void Info(std::string_view text) { Write(Severity::Info, text); }
    static void Warning(std::string_view text) { Write(Severity::Warning, text); }
    static void Error(std::string_view text) { Write(Severity::Error, text); }
    static void Write(Severity severity, std::string_view text);

    /// Inside a catch block: logs the exception in flight with the place where it came out.
    static void Failure(std::string_view where);

    static void AddListener(Listener listener);
    /// Only lines of at least this severity reach the console, none with `Nothing`; tests read the journal.
    static void ShowFrom(Severity severity);
};

}  // namespace engine
