#pragma once
#include "sdk/tester_menu/contract/ITesterGUIFoldout.h"

namespace Quorvane::TesterGUI {

/// How fast the game runs and how many frames it aims at.
class TimeFoldout : public ITesterGUIFoldout {
public:
    std::string Name() const override { return "Time"; }
    void FillContent(IElementFactory& factory) override;

    void SetTime(float timeScale);
    void SetFrameRate(int framesPerSecond);

private:
    std::shared_ptr<engine::panels::Slider> slider = std::make_shared<engine::panels::Slider>();   ///< time scale
    std::shared_ptr<engine::panels::Slider> slider2 = std::make_shared<engine::panels::Slider>();  ///< frame rate
};

}  // namespace Quorvane::TesterGUI
