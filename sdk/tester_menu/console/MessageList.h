/*
 * Stores log entries with a size limit, or a file's lines without one.
 */
#pragma once
#include "sdk/tester_menu/console/ConsoleMessage.h"
#include "sdk/tester_menu/console/LimitedList.h"

namespace Quorvane::TesterGUI::Output {

class MessageList : public LimitedList<ConsoleMessage> {
public:
    using LimitedList::LimitedList;
    /// One message for each line, without a limit.
    explicit MessageList(const std::vector<std::string>& lines) : LimitedList(0, 0) {
        for (const std::string& line : lines) {
            Add({line, "", LogType::Log});
            // Read after Add, so the first line gets 1; with no limit nothing is dropped and
            // numbers match line positions.
            list.back().sequenceNumber = Count();
        }
    }
};

}  // namespace Quorvane::TesterGUI::Output
