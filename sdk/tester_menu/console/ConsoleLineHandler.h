/*
 * Joins a list of messages with the settings for showing them, and serves as the source of the
 * panel's list view. SetBuffer must come first: Count and BindItem use `buffer`, which starts out
 * null.
 */
#pragma once
#include "engine/panels/Element.h"
#include "sdk/tester_menu/console/ConsoleLineHandlerConfiguration.h"
#include "sdk/tester_menu/console/MessageList.h"

namespace Quorvane::TesterGUI::Output {

/// Writes messages into the rows of the console's list.
class ConsoleLineHandler {
public:
    explicit ConsoleLineHandler(std::shared_ptr<const ConsoleLineHandlerConfiguration> settings)
        : settings(std::move(settings)) {}

    // The list is shared, not copied, so messages added to it later are counted without another
    // call.
    void SetBuffer(std::shared_ptr<const MessageList> shown) { buffer = std::move(shown); }
    int Count() const { return buffer->Count(); }

    std::shared_ptr<engine::panels::Element> MakeItem() const;
    void BindItem(engine::panels::Element& item, int index) const;

private:
    std::string LineOf(const ConsoleMessage& message) const;
    engine::Color ColorOf(const ConsoleMessage& message) const;

    const std::shared_ptr<const ConsoleLineHandlerConfiguration> settings;
    std::shared_ptr<const MessageList> buffer;
};

}  // namespace Quorvane::TesterGUI::Output
