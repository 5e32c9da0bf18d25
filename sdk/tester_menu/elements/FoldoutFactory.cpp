#include "sdk/tester_menu/elements/FoldoutFactory.h"

namespace Quorvane::TesterGUI::Foldouts {

FoldoutFactory::FoldoutFactory(const ITesterGUIFoldout& source) : ElementFactory(source.Name()) {
    content = GetToolFoldout();
}

}  // namespace Quorvane::TesterGUI::Foldouts
