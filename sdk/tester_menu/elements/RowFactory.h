#pragma once
#include "sdk/tester_menu/elements/ElementFactory.h"

namespace Quorvane::TesterGUI::Foldouts {

/// Fills a row from left to right. Its title stands at the beginning and is hidden while it is empty.
class RowFactory : public ElementFactory {
public:
    RowFactory(const std::string& name, IElementFactory* parent);

    std::string Text() const override { return label->text; }
    void SetText(const std::string& text) override;

private:
    const std::shared_ptr<engine::panels::Label> label;
};

}  // namespace Quorvane::TesterGUI::Foldouts
