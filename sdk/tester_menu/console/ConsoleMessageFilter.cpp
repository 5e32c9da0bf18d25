/*
 * Decides for one message at a time whether it passes, by plain substring search.
 */
#include "sdk/tester_menu/console/ConsoleMessageFilter.h"

#include "engine/text/Locale.h"

namespace Quorvane::TesterGUI::Output {

void ConsoleMessageFilter::SetFilters(std::vector<std::string> filters, bool inverted) {
    filterStrings = std::move(filters);
    invert = inverted;
}

bool ConsoleMessageFilter::ShouldDisplayMessage(const ConsoleMessage& message) const {
    const std::string text = ignoreCase ? engine::Lower(message.message, engine::Locale::Invariant()) : message.message;
    const bool isFound = std::ranges::any_of(filterStrings, [&](const std::string& filter) {
        // An empty text would be found in every message, so it never counts as a match.
        return !filter.empty() && text.find(filter) != std::string::npos;
    });
    // With `invert` set, a found text gives false and no match gives true.
    return isFound != invert;
}

}  // namespace Quorvane::TesterGUI::Output
