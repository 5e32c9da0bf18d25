#include "engine/panels/TextElement.h"

#include <charconv>

#include "engine/core/Describe.h"
#include "engine/panels/PanelBrush.h"
#include "engine/ui/Fingerprint.h"

namespace engine::panels {

/// Panels are small and then shown large: the font is asked for so many pixels a unit, lest its whole pixels show.
static constexpr int Fineness = 4;

/// The sizes named in a text, in the pixels of the font.
static std::string Refined(const std::string& text) {
    static constexpr std::string_view tag = "<size=";
    std::string result;
    size_t done = 0;
    for (size_t at = text.find(tag); at != text.npos; at = text.find(tag, done)) {
        const char *begin = text.data() + at + tag.size(), *end = text.data() + text.size();
        int size = 0;
        const auto [behind, error] = std::from_chars(begin, end, size);
        result.append(text, done, at + tag.size() - done);
        const bool isSize = error == std::errc() && size > 0 && size <= 250;  // texts take up to 1000 pixels
        if (isSize) result += std::to_string(size * Fineness);
        done = isSize ? size_t(behind - text.data()) : at + tag.size();
    }
    return result.append(text, done);
}

const TextLayout& TextElement::LayOut(Memo& memo, Vector2 box) const {
    const TextLook& look = OwnLook();
    Fingerprint looksNow;
    looksNow.Add(text).Add(look.fontSize).Add(uint64_t(look.fontStyle)).Add(uint64_t(look.align)).Add(box.x).Add(box.y);
    looksNow.Add(look.color.r).Add(look.color.g).Add(look.color.b).Add(look.color.a);
    if (std::exchange(memo.looks, looksNow.value) == looksNow.value) return memo.layout;
    TextStyle style;
    style.size = std::max(RoundToInt(look.fontSize * Fineness), 1);
    style.fontStyle = look.fontStyle;
    style.color = look.color;
    style.align = look.align;
    style.box = box * Fineness;
    style.wrap = box.x > 0;
    // An empty text keeps the height of its line.
    return memo.layout = engine::LayOut(text.empty() ? " " : Refined(text), style);
}

Vector2 TextElement::OwnSize(float width) {
    const TextLayout* layout = &LayOut(unbroken, {});
    if (layout->width > width * Fineness) layout = &LayOut(broken, {std::max(width, 1.0f), 0});
    return Vector2(layout->width, layout->height) / Fineness;
}

void TextElement::PlaceChildren(Flow& flow, const Rect& inner) {
    place = inner;
    Element::PlaceChildren(flow, inner);
}

void TextElement::Draw(const PanelBrush& brush) const {
    Element::Draw(brush);
    if (!text.empty()) brush.Text(LayOut(drawn, place.Size()), place.Position(), 1.0f / Fineness);
}

DESCRIBE(TextElement, Element) {}

}  // namespace engine::panels
