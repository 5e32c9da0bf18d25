#pragma once
#include <vector>

namespace Quorvane::TesterGUI::Launcher {

enum class ScreenCorner { TopLeft, BottomLeft, TopRight, BottomRight, None };

/// How the menu is opened and closed without a button.
struct LauncherConfiguration {
    /// What one drag of a finger has to visit.
    std::vector<ScreenCorner> sequence{ScreenCorner::TopLeft, ScreenCorner::BottomRight, ScreenCorner::TopRight,
                                       ScreenCorner::BottomLeft, ScreenCorner::TopLeft};
    float cornerSize = 0.2f;  ///< share of the screen's width and of its height
    bool allowClosingWithBack = true;
};

}  // namespace Quorvane::TesterGUI::Launcher
