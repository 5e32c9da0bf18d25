#pragma once
#include "engine/text/TextLayout.h"
#include "engine/ui/UiGraphic.h"

namespace engine {

/// A text on a canvas. Characters are drawn from left to right as given.
/// Labels that prepare their text themselves derive it: the virtual members are what everybody reads and writes;
/// the same with `UiText::` in front reach what is drawn.
class UiText : public UiGraphic {
public:
    int fontSize = 14;
    FontStyle fontStyle = FontStyle::Normal;
    float lineSpacing = 1;
    Align align = Align::TopLeft;
    bool richText = true;
    bool wrap = true;         ///< breaks lines at the rectangle's width
    bool cutOverflow = true;  ///< leaves out the lines below the rectangle
    bool bestFit = false;     ///< takes the largest size up to `fontSize` with which all fits

    virtual std::string Text() const { return text; }
    virtual void SetText(const std::string& now) { text = now; }
    /// None: the built-in one.
    virtual engine::Font* Font() const { return font; }
    virtual void SetFont(engine::Font* now) { font = now; }
    /// Of the longest line without wrapping; of all lines at the present width.
    virtual float PreferredWidth() const;
    virtual float PreferredHeight() const;
    /// A layout is about to ask for the preferred width or height.
    virtual void OnMeasure(Axis axis) { (void)axis; }

    /// What a layout takes for the preferred length; worked out anew only after a change.
    float Measured(Axis axis);

    void Draw(const UiBrush& brush) const override;

private:
    DESCRIBED;

    TextStyle Style() const;
    /// Changes with everything that the look of the text depends on, but for its box and colour.
    uint64_t Looks() const;

    std::string text;
    Ref<engine::Font> font;

    struct Length {
        uint64_t looks = 0;
        float value = 0;
    };
    std::array<Length, 2> lengths;  ///< by axis
    struct Picture {
        uint64_t looks = 0;
        TextLayout layout;
    };
    mutable Picture picture;  ///< as last drawn
};

}  // namespace engine
