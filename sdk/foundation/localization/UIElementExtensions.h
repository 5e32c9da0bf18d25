/*
 * Offers shared sizes and small styling helpers for panels. Functions that create elements return
 * shared pointers, so the caller can go on styling what already hangs in the panel. Those that
 * take a reference change the style in place and return nothing.
 */
#pragma once
#include "engine/panels/Label.h"

namespace Quorvane::Utility {

/// The common look of the SDK's panels.
class UIElementExtensions {
    using Element = engine::panels::Element;
    using LabelRef = std::shared_ptr<engine::panels::Label>;
    using ElementRef = std::shared_ptr<Element>;

public:
    // The helpers read these at each call, so a change here affects every label and bubble built
    // with them.
    static constexpr float BubbleRoundness = 5, HorizontalPadding = 4, HeaderLabelFontSize = 16,
                           SmallLabelFontSize = 10;

    // Gives back the label it was passed, not a copy, and reads it without a check, so it must not
    // be null.
    static LabelRef SetFontSize(LabelRef label, float size);
    static ElementRef SetOpacity(ElementRef element, float opacity);
    static LabelRef SetColor(LabelRef label, const engine::Color& color);

    /// Without a parent the label stands alone.
    static LabelRef AddLabel(Element* parent, const std::string& text);
    static LabelRef AddLabelSmall(Element* parent, const std::string& text);
    static LabelRef AddLabelHeader(Element* parent, const std::string& text);
    // Sets the height alone; the width is left as a new element has it.
    static ElementRef AddSpace(Element& parent, float height);

    /// A rounded grey area.
    static void MakeElementBubble(Element& element);
    static void SetBorderRadius(Element& element, float radius) { element.style.radius = radius; }
    static void SetPadding(Element& element, float padding) { element.style.padding = padding; }
    static void SetMargin(Element& element, float margin) { element.style.margin = margin; }
    // Writes the same field as SetBorderWidth, so the later of the two calls counts.
    static void SetBorder(Element& element, int width) { element.style.borderWidth = float(width); }
    static void SetBorderWidth(Element& element, float width) { element.style.borderWidth = width; }
    static void SetBorderColor(Element& element, const engine::Color& color) { element.style.borderColor = color; }
};

}  // namespace Quorvane::Utility
