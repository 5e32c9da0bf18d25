#pragma once
#include <memory>

#include "engine/panels/Element.h"

namespace Quorvane::TesterGUI::Elements {

/// Something that can be put into the menu.
class IGetVisualElement {
public:
    virtual ~IGetVisualElement() = default;

    virtual std::shared_ptr<engine::panels::Element> GetVisualElement() = 0;
};

}  // namespace Quorvane::TesterGUI::Elements
