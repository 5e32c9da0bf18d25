#include "sdk/privacy_analytics/web_configurator/RemoteConfigTesterGui.h"

#include "engine/core/Clock.h"
#include "engine/core/Describe.h"
#include "engine/text/Format.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/privacy_analytics/web_configurator/WebConfiguratorService.h"

using namespace engine;

namespace Quorvane::WebConfigurator {

static std::string Now() {
    return ToText(Clock::LocalNow(), "T");
}

void RemoteConfigTesterGui::FillContent(TesterGUI::IElementFactory& factory) {
    auto* service = Core::GetService<WebConfiguratorService>();
    if (!service) return void(factory.AddLabel("WebConfiguratorService not available."));
    service->ConfigDiffApplied.Unsubscribe(this, &RemoteConfigTesterGui::OnConfigDiffApplied);  // of an earlier opening
    service->ConfigDiffApplied.Subscribe(this, &RemoteConfigTesterGui::OnConfigDiffApplied);

    testerModeStatusLabel = factory.AddLabel("");
    factory.AddButton("Toggle Tester Mode", [this] { ToggleTesterMode(); });
    factory.AddButton("Download remote config", [this] { Download(); });
    lastDownloadResultLabel = factory.AddLabel("");
    lastApplyResultLabel = factory.AddLabel("");
    ShowTesterMode();
    ShowResult(*lastDownloadResultLabel, DownloadStatusLabel, lastManualDownloadResult);
    ShowResult(*lastApplyResultLabel, ApplyStatusLabel, lastApplyResult);
}

void RemoteConfigTesterGui::ShowTesterMode() const {
    const bool isOn = Core::GetService<WebConfiguratorService>()->TesterMode();
    testerModeStatusLabel->text = std::string("Tester Mode Status: ") + (isOn ? "On" : "Off");
}

void RemoteConfigTesterGui::ToggleTesterMode() {
    auto* service = Core::GetService<WebConfiguratorService>();
    service->SetTesterMode(!service->TesterMode());
    ShowTesterMode();
}

void RemoteConfigTesterGui::ShowResult(panels::Label& label, const char* title, std::optional<bool> result) {
    const std::string outcome = result ? Format("{0} ({1})", *result ? "Success" : "Failure", Now()) : "Unknown";
    label.text = Format("{0}: {1}", title, outcome);
}

void RemoteConfigTesterGui::Download() {
    lastDownloadResultLabel->text = Format("{0}: Downloading... (Started {1})", DownloadStatusLabel, Now());
    Core::GetService<WebConfiguratorService>()->DownloadConfigDiff(
        [self = Ref(this)](bool success, const std::string&) {
            if (!self) return;
            self->lastManualDownloadResult = success;
            ShowResult(*self->lastDownloadResultLabel, DownloadStatusLabel, success);
        });
}

void RemoteConfigTesterGui::OnConfigDiffApplied() {
    lastApplyResult = true;
    ShowResult(*lastApplyResultLabel, ApplyStatusLabel, lastApplyResult);
}

DESCRIBE(RemoteConfigTesterGui, TesterGUI::ITesterGUIFoldout) {}

}  // namespace Quorvane::WebConfigurator
