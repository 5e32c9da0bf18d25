#pragma once
#include <memory>

#include "sdk/tester_menu/configuration/ConsoleConfiguration.h"

namespace Quorvane::TesterGUI::Output {

/// How the console shows its lines. The console and its panel share one.
struct ConsoleLineHandlerConfiguration {
    const std::shared_ptr<Configuration::ConsoleConfiguration> settings;
    bool enableColorFiltering = false;  ///< colours by the colour filters, not by severity
    bool lineNumbers = false;
    bool caseInsensitive = false;
    bool invertFilter = false;
    int maxMessageLen = settings->maxMessageLen;
    bool useMessageZoom = false;  ///< shows a part of each message, not its start
    int zoomStart = 20;           ///< characters
    int zoomLength = 200;
};

}  // namespace Quorvane::TesterGUI::Output
