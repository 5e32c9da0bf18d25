/*
 * Measures a text for layouts and draws it, laying it out anew only when something that shapes it
 * has changed. Looks makes a fingerprint of text and style; Measured and Draw add what else their
 * result depends on and compare it with the one kept beside the last result. A new field that
 * affects the layout must therefore go into Looks as well.
 */
#include "engine/ui/UiText.h"

#include "engine/ui/Fingerprint.h"
#include "engine/ui/UiBrush.h"
#include "engine/ui/UiOutline.h"

namespace engine {

TextStyle UiText::Style() const {
    TextStyle style;
    style.font = font;
    style.size = fontSize;
    style.fontStyle = fontStyle;
    style.lineSpacing = lineSpacing;
    style.richText = richText;
    return style;
}

float UiText::PreferredWidth() const {
    // Neither wrap nor box is set, so this is the width without wrapping.
    return LayOut(text, Style()).width;
}

float UiText::PreferredHeight() const {
    TextStyle style = Style();
    style.wrap = wrap;
    // The height depends on the current width, so the width has to be settled first.
    style.box.x = Area()->Width();
    return LayOut(text, style).height;
}

uint64_t UiText::Looks() const {
    // Each setting has its own bits; align has four, so its values must stay below 16.
    const uint64_t flags =
        richText | wrap << 1 | cutOverflow << 2 | bestFit << 3 | int(align) << 4 | int(fontStyle) << 8;
    return Fingerprint()
        .Add(text)
        .Add(uint64_t(font ? font->Id() : 0))
        .Add(uint64_t(fontSize))
        .Add(lineSpacing)
        .Add(flags)
        .value;
}

float UiText::Measured(Axis axis) {
    const auto looks = [&] {
        return Fingerprint().Add(Looks()).Add(axis == Axis::Height ? Area()->Width() : 0.0f).value;
    };
    Length& length = lengths[int(axis)];
    if (length.looks != looks()) {
        OnMeasure(axis);
        // The fingerprint is taken again, because OnMeasure may have changed what it covers.
        length = {looks(), axis == Axis::Width ? PreferredWidth() : PreferredHeight()};
    }
    return length.value;
}

static void Surround(TextLayout shape, const Font* font, const UiOutline& outline, float alpha, const UiBrush& brush) {
    // The layout is a copy, so the cached one keeps its colours. Transparency comes from the brush
    // alone.
    for (PlacedGlyph& glyph : shape.glyphs) glyph.color = outline.color.WithAlpha(1);
    constexpr float side = 1, corner = 0.75f;                    // round, as far in every direction
    // An outline alpha of 0.5 behind a text at 0.5 gives 0.5 * 0.125 = 0.0625 for each copy.
    const float copy = outline.color.a * alpha * alpha * alpha;  // they add up behind letters that fade
    for (const Vector2 way :
         {Vector2(side, 0), Vector2(-side, 0), Vector2(0, side), Vector2(0, -side), Vector2(corner, corner),
          Vector2(corner, -corner), Vector2(-corner, corner), Vector2(-corner, -corner)})
        brush.Text(shape, font, copy, outline.distance * way);
}

void UiText::Draw(const UiBrush& brush) const {
    const Vector2 box = Area()->Size();
    // Alpha stays out of the fingerprint and goes to the brush, so a fading text isn't laid out
    // anew every frame.
    const Color solid = color.WithAlpha(1);
    const uint64_t looks =
        Fingerprint().Add(Looks()).Add(box.x).Add(box.y).Add(solid.r).Add(solid.g).Add(solid.b).value;
    if (picture.looks != looks) {
        TextStyle style = Style();
        style.color = solid;
        style.align = align;
        style.box = box;
        style.wrap = wrap;
        style.cutOverflow = cutOverflow;
        style.bestFit = bestFit;
        picture = {looks, LayOut(text, style)};
    }
    // Added before the text itself, so that the letters lie on top.
    if (const auto* outline = Get<UiOutline>(); outline && outline->IsEnabled())
        Surround(picture.layout, font, *outline, color.a, brush);
    brush.Text(picture.layout, font, color.a);
}

DESCRIBE(UiText, UiGraphic) {
    FIELD(text).Private();
    FIELD(font).Private();
    FIELDS(fontSize, fontStyle, lineSpacing, align, richText, wrap, cutOverflow, bestFit);
}

}  // namespace engine
