/*
 * Describes the menu service as an interface based on ICoreService.
 */
#include "sdk/tester_menu/contract/ITesterGUIService.h"

#include "engine/core/Describe.h"

namespace Quorvane::TesterGUI {

DESCRIBE(ITesterGUIService, ICoreService) {
    IS_INTERFACE;
}

}  // namespace Quorvane::TesterGUI
