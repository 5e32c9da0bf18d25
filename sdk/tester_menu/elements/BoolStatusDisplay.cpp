/*
 * Builds a labelled box that shows a bool by its style: the base class stays on, and SetValue adds
 * or removes the active class over it.
 */
#include "sdk/tester_menu/elements/BoolStatusDisplay.h"

#include "engine/panels/Label.h"
#include "sdk/tester_menu/contract/UIStyles.h"

namespace Quorvane::TesterGUI::Elements {

using Styles::UIStyles;

BoolStatusDisplay::BoolStatusDisplay(const std::string& text, bool value) {
    AddClass(UIStyles::statusBoxInactive);
    Add(std::make_shared<engine::panels::Label>(text));
    SetValue(value);
}

void BoolStatusDisplay::SetValue(bool now) {
    value = now;
    now ? AddClass(UIStyles::statusBoxActive) : RemoveClass(UIStyles::statusBoxActive);
}

}  // namespace Quorvane::TesterGUI::Elements
