#pragma once
#include "sdk/tester_menu/contract/ITesterGUIFoldout.h"
#include "sdk/tester_menu/elements/ElementFactory.h"

namespace Quorvane::TesterGUI::Foldouts {

/// Fills the section of one panel of the menu.
class FoldoutFactory : public ElementFactory {
public:
    explicit FoldoutFactory(const ITesterGUIFoldout& source);
};

}  // namespace Quorvane::TesterGUI::Foldouts
