#pragma once
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Static.h"
#include "sdk/tester_menu/console/ConsoleMessage.h"

namespace Quorvane::TesterGUI::Output {

/// The engine's log, heard on the main thread; lines of other threads follow in the frame's due work.
class MainThreadLog {
public:
    using EventType = engine::Event<const std::string&, const std::string&, LogType>;

    /// (text, stack trace, type). The engine's log is listened to from the first call on.
    static EventType& Received();

private:
    static inline engine::Static<EventType> received;
};

}  // namespace Quorvane::TesterGUI::Output
