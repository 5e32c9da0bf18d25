/*
 * Applies text filters to the console's messages. SetFilters prepares the texts and hands them to
 * the filter, then SetFilterEnabled rebuilds the filtered lists and puts the right one on show.
 * Messages that arrive later are tested one by one in HandleLog.
 */
#include "sdk/tester_menu/console/OutputPanel.h"
#include "engine/text/Format.h"
#include "engine/text/Locale.h"

using namespace engine;

namespace Quorvane::TesterGUI::Output {

void OutputPanel::SetFilters(std::vector<std::string> filters, bool inverted) {
    if (lineConfig->caseInsensitive) {
        std::erase(filters, "");
        // The filter lowers only the message, so its texts must be in small letters beforehand.
        for (std::string& text : filters) text = Lower(text, Locale::Invariant());
    }
    // Asked before the move below, which leaves `filters` without dependable content.
    const bool isAny = !filters.empty();
    filter.SetFilters(std::move(filters), inverted);
    SetFilterEnabled(isAny);
}

static std::string Joined(const std::vector<std::string>& texts) {
    std::string all;
    for (const std::string& text : texts) all += (all.empty() ? "" : ", ") + text;
    return all;
}

void OutputPanel::SetFilterEnabled(bool on) {
    filtersEnabled = on;
    // Must be set before the lists are filtered, or they would be tested with the old case rule.
    filter.ignoreCase = lineConfig->caseInsensitive;
    if (on) {
        FilterIncomingMessages();
        FilterFileMessages();
    }
    SetListView(GetList());
    DisplayStatusViaService(on ? Format("Filtered {0} vs {1} ({2})", filteredMessages->Count(), allMessages->Count(),
                                        Joined(filter.filterStrings))
                               : "Filters disabled. ");
}

void OutputPanel::Filter(const MessageList& all, MessageList& passed) const {
    passed.Clear();
    // Copies keep their sequence number, so a filtered line shows the same number as in the full
    // list.
    for (const ConsoleMessage& message : all.list)
        if (filter.ShouldDisplayMessage(message)) passed.Add(message);
}

void OutputPanel::SetFrameVisible(bool visible) {
    listView->style.borderColor = Color{7, 0, 0, 7};
    listView->style.borderWidth = visible ? 2.0f : 0.0f;
    listView->style.margin.top = 2;
}

}  // namespace Quorvane::TesterGUI::Output
