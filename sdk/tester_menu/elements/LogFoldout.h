#pragma once
#include "engine/core/Task.h"
#include "sdk/tester_menu/contract/IElementFactory.h"

namespace Quorvane::TesterGUI::Foldouts {

/// Its section lights up with each new line and fades again.
class LogFoldout : public ILogFoldout, public engine::Object {
public:
    /// Without a name its title is "Logs".
    LogFoldout(IElementFactory& factory, const std::string& name, bool startOpen);

    void Log(const std::string& message) override;
    void Clear() override;
    std::shared_ptr<engine::panels::Element> GetVisualElement() override { return root; }
    std::shared_ptr<engine::panels::Foldout> Foldout() const override { return root; }

private:
    void ShowCount() { root->text = title + " (" + std::to_string(logCount) + ")"; }
    void AddLine(const std::string& message);
    void DropOldLines();
    void LightUp();

    const engine::Ref<IElementFactory> factory;
    const std::string title;
    const std::shared_ptr<engine::panels::Foldout> root;
    int logCount = 0, removedCount = 0;                  // since the last clearing
    std::shared_ptr<engine::panels::Label> statusLabel;  ///< tells of dropped lines, above the others
    engine::CancelSource fade;
};

}  // namespace Quorvane::TesterGUI::Foldouts
