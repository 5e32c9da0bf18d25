#include "sdk/tester_menu/elements/RowFactory.h"

#include "sdk/tester_menu/contract/UIStyles.h"

namespace Quorvane::TesterGUI::Foldouts {

RowFactory::RowFactory(const std::string& name, IElementFactory* parent)
    : ElementFactory(std::make_shared<engine::panels::Element>(), dynamic_cast<ElementFactory*>(parent)),
      label(std::make_shared<engine::panels::Label>()) {
    SetText(name);
    content->Add(label);
    content->AddClass(Styles::UIStyles::rowClass);
    content->style.direction = engine::panels::Direction::Row;
}

void RowFactory::SetText(const std::string& text) {
    label->text = text;
    label->style.display = !text.empty();
}

}  // namespace Quorvane::TesterGUI::Foldouts
