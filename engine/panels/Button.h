#pragma once
#include "engine/panels/TextElement.h"

namespace engine::panels {

/// A text to be clicked.
class Button : public TextElement {
public:
    using TextElement::TextElement;
};

}  // namespace engine::panels
