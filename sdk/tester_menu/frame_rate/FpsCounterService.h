#pragma once
#include "sdk/foundation/core/CoreService.h"
#include "sdk/tester_menu/frame_rate/FpsGraphDisplayer.h"

namespace Quorvane::TesterGUI::FpsCounter {

/// Measures how long frames take and shows it as a graph over the game.
class FpsCounterService : public CoreService<> {
public:
    std::shared_ptr<FpsGraphDisplayer> displayer;  ///< from the start of the service on

    bool IsVisible() const { return isVisible; }
    void SetVisbile(bool visible);
    void Show() { SetVisbile(true); }
    void Hide() { SetVisbile(false); }

    void StartMeasurements();
    void StopMeasurements();
    /// The description is shown nowhere.
    void PlaceFPSMarker(const std::string& description);
    /// Forgets what was measured.
    void Reset() { samples->Clear(); }
    /// In seconds.
    float GetAverageOfLastFrameTimes(int frameCount) const { return samples->GetAverageFrameTime(frameCount); }

protected:
    void OnInitialize() override;
    void OnDeinitialize() override { StopMeasurements(); }

private:
    void OnMenuVisibilityChanged(bool isMenuVisible);
    void OnUpdate();

    std::shared_ptr<FrameTimeBuffer> samples = std::make_shared<FrameTimeBuffer>(1);
    bool isVisible = false;
    bool isMeasuring = false;
};

}  // namespace Quorvane::TesterGUI::FpsCounter
