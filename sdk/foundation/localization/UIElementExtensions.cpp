/*
 * Builds and styles labels, gaps and bubbles for panels. The Add functions create an element, hang
 * it under its parent and return it. The setters for labels and opacity return the pointer they
 * were given, so calls can be nested.
 */
#include "sdk/foundation/localization/UIElementExtensions.h"

namespace Quorvane::Utility {

static void SetHorizontalPadding(engine::panels::Element& element) {
    element.style.padding.left = element.style.padding.right = UIElementExtensions::HorizontalPadding;
}

UIElementExtensions::LabelRef UIElementExtensions::SetFontSize(LabelRef label, float size) {
    label->style.fontSize = size;
    return label;
}

UIElementExtensions::ElementRef UIElementExtensions::SetOpacity(ElementRef element, float opacity) {
    element->style.opacity = opacity;
    return element;
}

UIElementExtensions::LabelRef UIElementExtensions::SetColor(LabelRef label, const engine::Color& color) {
    label->style.color = color;
    return label;
}

UIElementExtensions::LabelRef UIElementExtensions::AddLabel(Element* parent, const std::string& text) {
    auto label = std::make_shared<engine::panels::Label>(text);
    // The caller holds the only reference to a label without a parent and has to keep it.
    if (parent) parent->Add(label);
    return label;
}

UIElementExtensions::LabelRef UIElementExtensions::AddLabelSmall(Element* parent, const std::string& text) {
    const LabelRef label = SetFontSize(AddLabel(parent, text), SmallLabelFontSize);
    // The result can be ignored, since the setter changes the shared label itself.
    SetOpacity(label, 0.65f);
    SetHorizontalPadding(*label);
    return label;
}

UIElementExtensions::LabelRef UIElementExtensions::AddLabelHeader(Element* parent, const std::string& text) {
    return SetFontSize(AddLabel(parent, text), HeaderLabelFontSize);
}

UIElementExtensions::ElementRef UIElementExtensions::AddSpace(Element& parent, float height) {
    auto space = std::make_shared<Element>();
    space->style.height = height;
    parent.Add(space);
    // Returned after it was added, so the caller can still change the height of the gap in place.
    return space;
}

void UIElementExtensions::MakeElementBubble(Element& element) {
    element.style.background = engine::Color(0.35f, 0.35f, 0.35f, 0.35f);
    SetBorderRadius(element, BubbleRoundness);
    SetPadding(element, 5);
    SetMargin(element, 5);
    // Keeps children from being drawn beyond the edge of the bubble.
    element.style.overflow = engine::panels::Overflow::Hidden;
    // Has to follow SetPadding, which would overwrite it: the bubble ends with 5 above and below
    // and 4 at the sides.
    SetHorizontalPadding(element);
}

}  // namespace Quorvane::Utility
