#pragma once
#include "engine/panels/Dropdown.h"

namespace Quorvane::TesterGUI::Foldouts {

/// Gives the open popup of a dropdown the look of the tester menu.
void StylePopup(const engine::panels::Dropdown& dropdown);

}  // namespace Quorvane::TesterGUI::Foldouts
