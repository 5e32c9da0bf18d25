/*
 * Restyles the popup of an open dropdown from code: StylePopup finds the popup in the element tree
 * and passes its items to StyleItem one by one.
 */
#include "sdk/tester_menu/elements/DropdownPopup.h"

using namespace engine;
using namespace engine::panels;

namespace Quorvane::TesterGUI::Foldouts {

static void StyleItem(Element& item) {
    constexpr Color side{0.5f, 0.5f, 0.5f, 1}, edge{0.5f, 0.5f, 0.5f, 0.5f};
    Style& style = item.style;
    style.color = Color::White;
    style.margin = 0;
    style.padding = 0;
    // Must follow the general padding, which would reset it. The label below copies the result: 4
    // at top and bottom, 0 at the sides.
    style.padding.top = style.padding.bottom = 4;
    style.borderWidth = 1;
    style.borderColor.left = style.borderColor.right = side;
    style.borderColor.top = style.borderColor.bottom = edge;
    if (const auto label = item.Find<Label>()) {
        label->style.margin = style.margin;
        label->style.padding = style.padding;
    }
    if (const auto check = item.Find("", "popup-check")) {
        Style& mark = check->style;
        mark.minWidth = mark.minHeight = mark.width = mark.height = 14;
        mark.margin.left = 2;
        mark.tint = Color::White;
    }
}

void StylePopup(const Dropdown& dropdown) {
    const Element* top = dropdown.Top();
    // An open popup is the second child of the top element, so any other count means that there is
    // nothing to style.
    if (top->Count() != 2) return;  // it has been closed again
    const auto popup = top->Child(1);
    if (const auto inner = popup->Find("", "popup-inner")) {
        inner->style.padding.top = inner->style.padding.bottom = 0;
        inner->style.background = Color(0, 0.15f, 0.07f, 1);
    }
    for (const auto& item : popup->FindAll("", "popup-item")) StyleItem(*item);
}

}  // namespace Quorvane::TesterGUI::Foldouts
