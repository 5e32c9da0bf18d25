/*
 * Describes the two panel interfaces to the engine's type system, both marked as interfaces.
 */
#include "sdk/tester_menu/contract/ITesterGUIFoldout.h"

#include "engine/core/Describe.h"

namespace Quorvane::TesterGUI {

DESCRIBE(ITesterGUIFoldout) {
    IS_INTERFACE;
}
DESCRIBE(IStartOnTesterGUIServiceInitialize) {
    IS_INTERFACE;
}

}  // namespace Quorvane::TesterGUI
