#pragma once
#include "sdk/ads/tester/AdUnitElement.h"
#include "sdk/ads/tester/EventNotes.h"

namespace Quorvane::Advertisements::TesterGUI {

/// A log that notes the events of an ad unit by itself. Its title counts all lines, also those that were cleared.
class AdUnitControllerLogFoldout : public AdUnitElement {
public:
    /// `parent` may be null.
    AdUnitControllerLogFoldout(const engine::Type& adResultType, Quorvane::TesterGUI::IElementFactory& factory,
                               engine::panels::Foldout* parent, bool startOpen);

    void Log(const std::string& message);
    void LogIncoming(const std::string& message) { Log("← " + message); }
    void LogSent(const std::string& message) { Log("→ " + message); }
    void Clear();
    std::shared_ptr<engine::panels::Element> GetVisualElement() override { return lines->GetVisualElement(); }

private:
    void ShowCount();
    void OnFinished(const IAdResult& result);

    const std::shared_ptr<Quorvane::TesterGUI::Foldouts::ILogFoldout> lines;
    int logCount = 0;
    EventNotes notes{[this](const std::string& line) { LogIncoming(line); }};
};

}  // namespace Quorvane::Advertisements::TesterGUI
