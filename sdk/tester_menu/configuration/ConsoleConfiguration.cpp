/*
 * Lists the stored fields of the console's settings; `enabled` of a colour filter is left out and
 * starts from its default.
 */
#include "sdk/tester_menu/configuration/ConsoleConfiguration.h"

#include "engine/core/Describe.h"

namespace Quorvane::TesterGUI::Configuration {

DESCRIBE(ColorFilterConfiguration) {
    FIELDS(filterString, color);
}
DESCRIBE(ConsoleConfiguration) {
    FIELDS(showConsole, bufferLength, bufferRemoveChunk, maxMessageLen, colorFilters, predefinedFilters);
}

}  // namespace Quorvane::TesterGUI::Configuration
