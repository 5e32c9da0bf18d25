#pragma once
#include <string>

#include "engine/panels/Foldout.h"
#include "sdk/tester_menu/contract/IGetVisualElement.h"

namespace Quorvane::TesterGUI::Foldouts {

/// A section with the last lines of a short log. It may be written to while the menu is hidden.
class ILogFoldout : public Elements::IGetVisualElement {
public:
    bool LogTimes = true;  ///< each line begins with the time since the start of the app
    int Capacity = 10;     ///< lines kept; older ones are dropped and counted

    virtual void Log(const std::string& message) = 0;
    virtual void Clear() = 0;
    void LogIncoming(const std::string& message) { Log("← " + message); }
    void LogSent(const std::string& message) { Log("→ " + message); }

    virtual std::shared_ptr<engine::panels::Foldout> Foldout() const = 0;
};

}  // namespace Quorvane::TesterGUI::Foldouts
