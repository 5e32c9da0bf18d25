#pragma once
#include "engine/core/Task.h"
#include "engine/math/Vector.h"
#include "sdk/foundation/core/CoreService.h"
#include "sdk/tester_menu/launcher/LauncherConfiguration.h"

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
    void TrackTouch(engine::Vector2 position);
    ScreenCorner GetCorner(engine::Vector2 position) const;
    void CalculateScreenCorners();

    LauncherConfiguration configuration;
    engine::Vector2 screen;                                          ///< that the corners were measured for
    engine::Vector2 vTopLeft, vBottomLeft, vTopRight, vBottomRight;  ///< their inner ends; pixels, y up

    size_t currentSequenceIndex = 0;  ///< corners visited so far
    ScreenCorner lastCorner = ScreenCorner::None;
};

}  // namespace Quorvane::TesterGUI::Launcher
