/*
 * Describes Label and Button as kinds of TextElement, adding no fields.
 */
#include "engine/core/Describe.h"
#include "engine/panels/Button.h"
#include "engine/panels/Label.h"

namespace engine::panels {

DESCRIBE(Label, TextElement) {}
DESCRIBE(Button, TextElement) {}

}  // namespace engine::panels
