#pragma once
#include "sdk/tester_menu/contract/IGetVisualElement.h"

namespace Quorvane::TesterGUI::Elements {

/// A titled box that is marked while its value is true.
class IBoolStatusDisplay : public IGetVisualElement {
public:
    virtual bool Value() const = 0;
    virtual void SetValue(bool value) = 0;
};

}  // namespace Quorvane::TesterGUI::Elements
