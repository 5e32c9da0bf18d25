/*
 * Turns a message into the text and colour of one row. Both are worked out when a row is bound,
 * from the configuration shared with the panel, so a changed setting shows once the rows are
 * refreshed. The stored message is never altered.
 */
#include "sdk/tester_menu/console/ConsoleLineHandler.h"

#include "engine/panels/Label.h"
#include "engine/text/Locale.h"
#include "engine/text/Text.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/tester_menu/contract/UIStyles.h"

using namespace engine;
using Quorvane::TesterGUI::Styles::UIStyles;

namespace Quorvane::TesterGUI::Output {

std::shared_ptr<panels::Element> ConsoleLineHandler::MakeItem() const {
    return std::make_shared<panels::Label>();
}

void ConsoleLineHandler::BindItem(panels::Element& item, int index) const {
    if (index >= buffer->Count())
        return Log::ErrorFormat("requested index {0} is larger than {1}", index, buffer->Count());
    auto* label = dynamic_cast<panels::Label*>(&item);
    // MakeItem gives labels; a row of another kind is left as it is.
    if (!label) return;
    const ConsoleMessage& message = buffer->list[size_t(index)];
    label->text = LineOf(message);
    label->style.color = ColorOf(message);
}

std::string ConsoleLineHandler::LineOf(const ConsoleMessage& message) const {
    std::string line = message.message;
    if (settings->useMessageZoom) {
        // Start and length count UTF-16 units, not bytes: an "é" takes two bytes in UTF-8 but one
        // unit here.
        const std::u16string all = ToUtf16(line);
        // `substr` throws when the start lies past the end. A message of 12 units with a start of
        // 20 gives start 12 and an empty excerpt.
        const size_t start = std::min(size_t(settings->zoomStart), all.size());
        line = "〖  " + FromUtf16(std::u16string_view(all).substr(start, size_t(settings->zoomLength))) + " 〗";
    } else if (settings->maxMessageLen >= 0 && Length16(line) > size_t(settings->maxMessageLen)) {
        // The suffix comes on top of the limit. A negative limit turns trimming off, and zoomed
        // lines never get here.
        line = Cut16(line, size_t(settings->maxMessageLen)) + " (log trimmed)";
    }
    return settings->lineNumbers ? std::to_string(message.sequenceNumber) + " " + line : line;
}

Color ConsoleLineHandler::ColorOf(const ConsoleMessage& message) const {
    if (settings->enableColorFiltering) {
        const auto prepared = [this](const std::string& text) {
            return settings->caseInsensitive ? Lower(text, Locale::Invariant()) : text;
        };
        const std::string text = prepared(message.message);
        // The first enabled filter whose text occurs wins, so the order of `colorFilters` matters.
        // Severity plays no part in this mode.
        for (const auto& filter : settings->settings->colorFilters)
            if (filter.enabled && text.find(prepared(filter.filterString)) != std::string::npos) return filter.color;
        return UIStyles::dimColor;
    }
    switch (message.type) {
        case LogType::Error:
            return UIStyles::errorColor;
        case LogType::Warning:
            return UIStyles::warningColor;
        case LogType::Exception:
            return UIStyles::exceptionColor;
        case LogType::Assert:
        case LogType::Log:
            break;
    }
    return UIStyles::normalColor;
}

}  // namespace Quorvane::TesterGUI::Output
