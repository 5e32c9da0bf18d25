/*
 * Keeps the latest events of a tracker and shows them in a panel for testers. AddToHistory may be
 * called from any thread and passes each entry to the main thread, where Add stores it, drops the
 * oldest beyond the limit and redraws the section. Entries are collected even while no panel has
 * asked for a section.
 */
#include "sdk/privacy_analytics/business_logic/EventHistory.h"

#include "engine/core/Clock.h"
#include "engine/text/Format.h"
#include "sdk/foundation/core/ThreadUtility.h"
#include "sdk/foundation/logging/Log.h"

using namespace engine;
using Quorvane::Utility::ThreadUtility;

namespace Quorvane::BusinessLogic {

/// "AdImpressionTracking" becomes "Ad Impression Tracking".
static std::string InWords(const std::string& name) {
    std::string words;
    for (const char letter : name) {
        // Each capital after the first letter starts a new word, so a run of capitals is split
        // too: "MyAPI" becomes "My A P I".
        if (letter >= 'A' && letter <= 'Z' && !words.empty()) words += ' ';
        words += letter;
    }
    return words;
}

EventHistory::EventHistory(std::string name) : EventHistory(name, InWords(name)) {}

void EventHistory::AddToHistory(const std::string& text) {
    // The time is taken here, so it tells when the event happened and not when the main thread got
    // to it. The shared pointer keeps the history alive until then; shared_from_this throws if no
    // shared_ptr owns the object.
    ThreadUtility::ExecuteOnMainThread([self = shared_from_this(), entry = Entry{text, Clock::LocalNow()}] {
        try {
            self->Add(entry);
        } catch (const std::exception& error) {
            Log::ErrorFormat("Error adding event {0} to history: {1}", entry.text, error.what());
        }
    });
}

void EventHistory::Add(Entry entry) {
    eventHistory.push_back(std::move(entry));
    ++totalEvents;
    // After 23 events, 20 entries are left, entriesRemoved is 3 and totalEvents is 23.
    while (eventHistory.size() > HistoryLength) {
        eventHistory.pop_front();
        ++entriesRemoved;
    }
    FillFoldout();
}

std::shared_ptr<panels::Element> EventHistory::GetVisualElement(TesterGUI::IElementFactory& factory) {
    elementFactory = &factory;
    contentsFoldout = factory.GetSubFoldout(name);
    FillFoldout();
    return contentsFoldout;
}

void EventHistory::FillFoldout() {
    // Without a panel there is nothing to draw; GetVisualElement fills the section from the stored
    // entries later.
    if (!contentsFoldout || !elementFactory) return;
    contentsFoldout->text = formattedName + " Event Log";
    if (totalEvents > 0) contentsFoldout->text.append(Format(" ({0})", totalEvents));
    // The rows are rebuilt from scratch each time, so without this the old ones would appear again
    // above the new.
    contentsFoldout->Clear();
    if (entriesRemoved > 0)
        elementFactory->AddLabelTo(Format("({0} earlier entries removed)", entriesRemoved), *contentsFoldout);
    if (eventHistory.empty()) elementFactory->AddLabelTo("Nothing logged yet.", *contentsFoldout);
    for (const Entry& entry : eventHistory) {
        const std::string time = ToText(entry.time, "yyyy-MM-dd  : HH:mm:ss", Locale::Invariant());
        contentsFoldout->Add(elementFactory->GetValueLabel(time, entry.text, false));
    }
}

}  // namespace Quorvane::BusinessLogic
