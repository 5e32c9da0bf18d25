#pragma once
#include <string>
#include <string_view>

namespace Quorvane::TesterGUI::Output {

/// How grave an entry of the log is.
enum class LogType { Error, Assert, Warning, Log, Exception };

/// One entry of the log as the console shows and records it.
struct ConsoleMessage {
    std::string message;
    LogType type;
    int sequenceNumber = 0;  ///< 1 for the first one that a console got

    /// Only exceptions show where they came from.
    ConsoleMessage(std::string_view text, std::string_view stackTrace, LogType type) : message(text), type(type) {
        if (type == LogType::Exception && !stackTrace.empty()) message.append("\n").append(stackTrace);
    }
};

}  // namespace Quorvane::TesterGUI::Output
