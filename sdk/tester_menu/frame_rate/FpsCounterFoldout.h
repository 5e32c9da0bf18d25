#pragma once
#include "engine/core/Object.h"
#include "sdk/tester_menu/contract/ITesterGUIFoldout.h"

namespace Quorvane::TesterGUI::FpsCounter {

class FpsCounterService;

/// Shows the graph of frame times and puts it into its place.
class FpsCounterFoldout : public ITesterGUIFoldout, public engine::Object {
public:
    std::string Name() const override { return "FPS Counter"; }
    void FillContent(IElementFactory& factory) override;

    void SetFrameRate(int framesPerSecond);

private:
    void AddVisibility(IElementFactory& factory);
    void AddPosition(IElementFactory& factory);
    void AddFrameRate(IElementFactory& factory);

    engine::Ref<FpsCounterService> counter;
    std::vector<engine::panels::Slider*> position;  ///< one for each edge
    std::shared_ptr<engine::panels::Slider> frameRate;
};

}  // namespace Quorvane::TesterGUI::FpsCounter
