#pragma once
#include <string>
#include <vector>

#include "engine/math/Color.h"

namespace Quorvane::TesterGUI::Configuration {

/// Lines with this text get this colour.
struct ColorFilterConfiguration {
    std::string filterString = "TqsdkSelector";
    engine::Color color{0, 1, 0, 1};
    bool enabled = true;  ///< ticked in the console's panel; not stored
};

/// The section `console` of the menu's settings.
struct ConsoleConfiguration {
    bool showConsole = true;      ///< when the menu is built
    int bufferLength = 3000;      ///< messages kept
    int bufferRemoveChunk = 100;  ///< dropped at once when there are more
    int maxMessageLen = 300;      ///< characters of a line; negative: all
    /// The first that fits a line counts.
    std::vector<ColorFilterConfiguration> colorFilters = {
        {"TqsdkSelector", {0.2f, 0.7f, 0.2f, 1}, false}, {"Advertisements", {0.6f, 0.4f, 0.8f, 1}, false},
        {"engine", {0.8f, 0.2f, 0.7f, 1}, false},        {"CrossPromotion", {0.6f, 0.4f, 0.4f, 1}, false},
        {"the", {0.6f, 0.7f, 0.4f, 1}, false},
    };
    std::vector<std::string> predefinedFilters = {"TqsdkSelector", "Advertisements", "CrossPromotion", "engine",
                                                  "error"};
};

}  // namespace Quorvane::TesterGUI::Configuration
