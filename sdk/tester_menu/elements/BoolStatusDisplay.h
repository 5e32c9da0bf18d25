/*
 * Declares a status box that is both a panel element and the interface handed to callers.
 */
#pragma once
#include "sdk/tester_menu/contract/IBoolStatusDisplay.h"

namespace Quorvane::TesterGUI::Elements {

class BoolStatusDisplay : public engine::panels::Element, public IBoolStatusDisplay {
public:
    explicit BoolStatusDisplay(const std::string& text, bool value = false);

    bool Value() const override { return value; }
    void SetValue(bool now) override;
    // Works only while a shared_ptr owns the box, so not in its constructor.
    std::shared_ptr<Element> GetVisualElement() override { return shared_from_this(); }

private:
    bool value = false;
};

}  // namespace Quorvane::TesterGUI::Elements
