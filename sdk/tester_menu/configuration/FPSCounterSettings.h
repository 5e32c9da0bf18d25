#pragma once
#include "engine/math/Color.h"
#include "engine/math/Shapes.h"

namespace Quorvane::TesterGUI::Configuration {

/// The graph of frame times.
struct FPSCounterSettings {
    bool captureInTheBackground = true;  ///< measure before the menu has been shown
    int sampleCount = 240;               ///< frames kept, one column each
    int textureHeight = 40;              ///< texels
    engine::Color32 plotColor{0, 255, 0, 255}, guidesColor{51, 178, 178, 128}, bgColor{31, 102, 76, 153},
        bgColorAlt{102, 128, 128, 153}, markerColor{230, 51, 51, 255};
    engine::Rect initialRectNormalized{0.01f, 0.01f, 0.98f, 0.2f};  ///< in fractions of the screen
    int fontSize = 20;
    float opacity = 0.6f;                 ///< 0.3 to 1
    float textureRefreshInterval = 0.1f;  ///< seconds, at least
};

}  // namespace Quorvane::TesterGUI::Configuration
