#pragma once
#include "engine/core/Object.h"
#include "sdk/tester_menu/contract/ITesterGUIFoldout.h"

namespace Quorvane::WebConfigurator {

/// Downloads the configuration diff on demand and shows what came of it.
class RemoteConfigTesterGui : public TesterGUI::ITesterGUIFoldout, public engine::Object {
public:
    static constexpr const char *DownloadStatusLabel = "Download status: ", *ApplyStatusLabel = "Apply status: ";

    std::string Name() const override { return "Web Configurator"; }
    void FillContent(TesterGUI::IElementFactory& factory) override;

private:
    using Label = std::shared_ptr<engine::panels::Label>;

    void ToggleTesterMode();
    void Download();
    void OnConfigDiffApplied();
    void ShowTesterMode() const;
    static void ShowResult(engine::panels::Label& label, const char* title, std::optional<bool> result);

    Label testerModeStatusLabel, lastDownloadResultLabel, lastApplyResultLabel;
    std::optional<bool> lastManualDownloadResult, lastApplyResult;  ///< nothing until there was one
};

}  // namespace Quorvane::WebConfigurator
