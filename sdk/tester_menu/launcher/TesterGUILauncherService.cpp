/*
 * Waits for Core and the remote configuration, then follows the pointer every frame and opens the
 * menu once the corners have been visited in the configured order. OnInitialize leads to
 * WatchCorners, which subscribes OnUpdate if the settings allow it. From there CornerDrag reports
 * new drags and entered corners, and currentSequenceIndex holds the progress.
 */
#include "sdk/tester_menu/launcher/TesterGUILauncherService.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/IHostComponentService.h"
#include "sdk/foundation/core/ServiceAttributes.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/tester_menu/configuration/TesterGUIConfigNode.h"
#include "sdk/tester_menu/contract/ITesterGUIService.h"
#include "sdk/tester_menu/document/TesterGUIDocumentHandler.h"

using namespace engine;
using Quorvane::TesterGUI::Configuration::RemoteFlagState;
using Quorvane::TesterGUI::Configuration::TesterGUIConfigNode;

namespace Quorvane::TesterGUI::Launcher {

void TesterGUILauncherService::OnInitialize() {
    // Core may be up already, and then the service starts at once instead of waiting for the
    // event.
    if (Core::IsInitialized())
        OnCoreInitialized();
    else
        Core::InitializationSucceeded.Subscribe(this, &TesterGUILauncherService::OnCoreInitialized);
}

void TesterGUILauncherService::OnDeinitialize() {
    if (auto* host = Core::HostComponent()) host->FrameUpdate().Unsubscribe(this, &TesterGUILauncherService::OnUpdate);
}

void TesterGUILauncherService::OnCoreInitialized() {
    // Unsubscribing first keeps a later initialization of Core from starting a second watch
    // through this subscription.
    Core::InitializationSucceeded.Unsubscribe(this, &TesterGUILauncherService::OnCoreInitialized);
    (void)WatchCorners();
}

Task<> TesterGUILauncherService::WatchCorners() {
    const Ref<TesterGUILauncherService> self = this;
    try {
        const auto settings = Core::Config()->GetConfigNode<TesterGUIConfigNode>(TesterGUIConfigNode::ConfigKey);
        const RemoteFlagState flag = co_await settings->UpdateRemoteConfigAsync();
        // The service may have been destroyed during the wait, so self is tested before any member
        // is touched.
        if (!self || !Core::IsInitialized() || flag == RemoteFlagState::Disabled) co_return;

        configuration = settings->launcherConfiguration;
        // Besides asking for a real gesture, this ensures that EnterCorner can index the sequence
        // from 0.
        if (configuration.sequence.size() < 3) {
            Log::InfoFormat("[{0}] Not starting, sequence too short", "TesterGUILauncherService");
            co_return;
        }
        if (!settings->generalConfiguration.disableTesterGUI)
            Core::HostComponent()->FrameUpdate().Subscribe(this, &TesterGUILauncherService::OnUpdate);
    } catch (const std::exception& error) {
        Log::ErrorFormat("[TesterGUI] Failed to initialize launcher service: {0}", error.what());
    }
}

// The gesture

void TesterGUILauncherService::OnUpdate() {
    // A step carries a new drag or a corner, not both, so the order of the two checks below
    // doesn't matter.
    const auto [isNew, corner] = drag.Follow(configuration.cornerSize);
    if (isNew) ResetTracking();
    if (corner) EnterCorner(*corner);
}

void TesterGUILauncherService::ResetTracking() {
    currentSequenceIndex = 0;
    drag.Forget();
}

void TesterGUILauncherService::EnterCorner(ScreenCorner corner) {
    // With the sequence TopLeft, TopRight, BottomRight the index goes 0, 1, 2 and reaches 3 at the
    // last corner, which opens the menu and starts over.
    if (corner == configuration.sequence[currentSequenceIndex]) {
        if (++currentSequenceIndex < configuration.sequence.size()) return;
        ShowTesterGUI();
        ResetTracking();
    } else if (corner != ScreenCorner::None) {  // the way between two corners may lead through the middle
        // Resetting also makes CornerDrag forget the corner. While the drag goes on it is reported
        // again and tested as a first step, so a wrong corner can still begin a new attempt.
        ResetTracking();
    }
}

// The menu

void TesterGUILauncherService::ShowTesterGUI() {
    if (auto* service = Core::GetService<ITesterGUIService>()) service->Show();
}
void TesterGUILauncherService::HideTesterGUI() {
    if (auto* service = Core::GetService<ITesterGUIService>()) service->Hide();
}
void TesterGUILauncherService::ToggleTesterGUI() {
    TesterGUIDocumentHandler::isVisible ? HideTesterGUI() : ShowTesterGUI();
}

DESCRIBE(TesterGUILauncherService, ICoreService) {
    MARK(RequiredServicesAttribute());
    // The gesture needs the host's frame update and ends in the menu service, so both come up
    // before this one.
    MARK(InitializeAfterServicesAttribute{"Quorvane.Engine.IHostComponentService",
                                          "Quorvane.TesterGUI.ITesterGUIService"});
}

}  // namespace Quorvane::TesterGUI::Launcher
