#pragma once
#include "sdk/foundation/core/CoreService.h"
#include "sdk/tester_menu/ITesterGUIService.h"

namespace Quorvane::TesterGUI {

/// There is no menu to show yet.
class TesterGUIService : public CoreService<ITesterGUIService> {
public:
    void AttachToDocument(engine::panels::Document&) override {}
    void Show() override {}
    void Hide() override {}
    bool IsVisible() const override { return false; }
    void ShowFPSCounter() override {}
    void HideFPSCounter() override {}
    void PlaceFPSMarker(const std::string&) override {}
    void SetFPSPosition(const engine::Rect&) override {}

protected:
    void OnInitialize() override {}
    void OnDeinitialize() override {}
};

namespace FpsCounter {
/// Will show how long frames take.
class FpsCounterService : public CoreService<> {
protected:
    void OnInitialize() override {}
    void OnDeinitialize() override {}
};
}  // namespace FpsCounter

namespace Launcher {
/// Will open the menu when a finger visits the corners of the screen.
class TesterGUILauncherService : public CoreService<> {
protected:
    void OnInitialize() override {}
    void OnDeinitialize() override {}
};
}  // namespace Launcher

}  // namespace Quorvane::TesterGUI
