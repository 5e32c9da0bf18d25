#pragma once
#include <string>
#include <vector>

#include "sdk/tester_menu/console/ConsoleMessage.h"

namespace Quorvane::TesterGUI::Output {

/// Lets the messages through that contain one of its texts, or those that contain none.
class ConsoleMessageFilter {
public:
    std::vector<std::string> filterStrings;  ///< in small letters when case is ignored
    bool ignoreCase = false;
    bool invert = false;

    void SetFilters(std::vector<std::string> filters, bool inverted);
    bool ShouldDisplayMessage(const ConsoleMessage& message) const;
};

}  // namespace Quorvane::TesterGUI::Output
