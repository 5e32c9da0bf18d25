/*
 * Describes the launcher's settings and the names of the screen corners to the engine's type
 * system.
 */
#include "sdk/tester_menu/configuration/LauncherConfiguration.h"

#include "engine/core/Describe.h"

namespace Quorvane::TesterGUI::Launcher {

ENUM(ScreenCorner, TopLeft, BottomLeft, TopRight, BottomRight, None);
DESCRIBE(LauncherConfiguration) {
    FIELDS(sequence, cornerSize, allowClosingWithBack);
}

}  // namespace Quorvane::TesterGUI::Launcher
