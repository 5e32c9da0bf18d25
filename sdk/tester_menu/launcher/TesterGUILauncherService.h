#pragma once
#include "engine/core/Task.h"
#include "sdk/foundation/core/CoreService.h"
#include "sdk/tester_menu/launcher/CornerDrag.h"

namespace Quorvane::TesterGUI::Launcher {

/// Opens the menu when one drag of a finger has visited the corners of the screen in the configured order.
class TesterGUILauncherService : public CoreService<> {
public:
    void ShowTesterGUI();
    void HideTesterGUI();
    void ToggleTesterGUI();

protected:
    void OnInitialize() override;
    void OnDeinitialize() override;

private:
    void OnCoreInitialized();
    engine::Task<> WatchCorners();
    void OnUpdate();
    void ResetTracking();
    void EnterCorner(ScreenCorner corner);

    LauncherConfiguration configuration;
    CornerDrag drag;
    size_t currentSequenceIndex = 0;  ///< corners visited so far
};

}  // namespace Quorvane::TesterGUI::Launcher
