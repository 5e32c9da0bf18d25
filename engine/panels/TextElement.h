#pragma once
#include "engine/panels/Element.h"

namespace engine::panels {

/// An element that shows a text within its padding, broken where it gets too wide. Tags as on a canvas.
class TextElement : public Element {
public:
    std::string text;

    explicit TextElement(std::string text = "") : text(std::move(text)) {}

protected:
    Vector2 OwnSize(float width) override;
    void PlaceChildren(Flow& flow, const Rect& inner) override;
    void Draw(const PanelBrush& brush) const override;
    bool TakesPointer() const override { return !text.empty() || Element::TakesPointer(); }
    std::string* OwnText() override { return &text; }

private:
    /// A text that is laid out already, and what it was laid out for.
    struct Memo {
        uint64_t looks = 0;
        TextLayout layout;
    };
    const TextLayout& LayOut(Memo& memo, Vector2 box) const;

    Rect place;  ///< of the text
    Memo unbroken, broken;
    mutable Memo drawn;
};

}  // namespace engine::panels
