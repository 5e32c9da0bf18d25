#pragma once
#include "engine/panels/Element.h"
#include "engine/panels/Layout.h"

namespace engine::panels {

/// Finds the rules that hold for elements: first those of every panel, then those of the layout.
class StyleSheet {
public:
    /// Brings an element and what is shown below it up to date. `layout` may be null.
    static void Dress(Element& element, const Layout* layout);

private:
    static bool Fits(const Element& element, std::string_view selector);
    static const std::vector<StyleRule>& OfEveryPanel();
};

}  // namespace engine::panels
