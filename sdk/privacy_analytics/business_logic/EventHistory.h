#pragma once
#include <deque>

#include "engine/core/DateTime.h"
#include "sdk/tester_menu/contract/IElementFactory.h"

namespace Quorvane::BusinessLogic {

/// The last events of one tracker, for testers. Held by a shared_ptr.
class EventHistory : public std::enable_shared_from_this<EventHistory> {
public:
    static constexpr int HistoryLength = 20;

    /// The name of the tracker's class; it is shown in words.
    explicit EventHistory(std::string name);
    EventHistory(std::string name, std::string formattedName)
        : name(std::move(name)), formattedName(std::move(formattedName)) {}

    /// Any thread.
    void AddToHistory(const std::string& text);
    /// A new section for a panel, filled from now on in place of the one before.
    std::shared_ptr<engine::panels::Element> GetVisualElement(TesterGUI::IElementFactory& factory);

private:
    struct Entry {
        std::string text;
        engine::DateTime time;
    };

    void Add(Entry entry);
    void FillFoldout();

    std::string name, formattedName;
    std::deque<Entry> eventHistory;
    int entriesRemoved = 0, totalEvents = 0;
    std::shared_ptr<engine::panels::Foldout> contentsFoldout;
    engine::Ref<TesterGUI::IElementFactory> elementFactory;
};

}  // namespace Quorvane::BusinessLogic
