#pragma once
#include "engine/panels/TextElement.h"

namespace engine::panels {

/// A text.
class Label : public TextElement {
public:
    using TextElement::TextElement;
};

}  // namespace engine::panels
