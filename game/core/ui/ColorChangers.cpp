/*
 * Recolours UI text and images from a list and can put the initial colour back. That colour is
 * captured on the first set or revert call, before anything here overwrites it.
 */
#include "game/core/ui/ColorChangers.h"

#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"

using namespace engine;

namespace {
/// The entry nearest to the index; white when there is none.
Color Nearest(const std::vector<Color>& colors, int index) {
    // With three colours, index 5 gives the third and -1 the first.
    return colors.empty() ? Color::White : colors[size_t(Clamp(index, 0, int(colors.size()) - 1))];
}
}  // namespace

void TextColorChanger::Init() {
    // The exchange returns the old flag, so the capture runs once; a second one would take a
    // changed colour for the default.
    if (std::exchange(isInited, true)) return;
    text = Get<UiText>();
    if (text) defaultColor = text->color;
}

void TextColorChanger::SetNewColor(int index) {
    Init();
    if (text) text->color = Nearest(newColors, index);
}

void TextColorChanger::RevertDefColor() {
    Init();
    if (text) text->color = defaultColor;
}

DESCRIBE(TextColorChanger, Component) {
    FIELDS(newColors);
    OPERATION_AS(SetNewColor, static_cast<void (TextColorChanger::*)()>(&TextColorChanger::SetNewColor));
    OPERATION_AS(SetNewColor, static_cast<void (TextColorChanger::*)(int)>(&TextColorChanger::SetNewColor));
    OPERATIONS(RevertDefColor);
}

void UIColorChanger::Init() {
    if (std::exchange(isInited, true)) return;
    // The own object is searched only when neither target was assigned.
    if (!text && !img) {
        text = Get<UiText>();
        img = Get<UiImage>();
    }
    // One default serves both targets, and the text's colour wins when both exist.
    if (text)
        defaultColor = text->color;
    else if (img)
        defaultColor = img->color;
}

void UIColorChanger::Apply(const Color& color) const {
    if (text) text->color = color;
    if (img) img->color = color;
}

void UIColorChanger::SetNewColor(int index) {
    Init();
    Apply(Nearest(newColors, index));
}

void UIColorChanger::RevertDefColor() {
    Init();
    Apply(defaultColor);
}

DESCRIBE(UIColorChanger, Component) {
    FIELDS(newColors, text, img);
    OPERATION_AS(SetNewColor, static_cast<void (UIColorChanger::*)()>(&UIColorChanger::SetNewColor));
    OPERATION_AS(SetNewColor, static_cast<void (UIColorChanger::*)(int)>(&UIColorChanger::SetNewColor));
    OPERATIONS(SetState, Active, Disable, RevertDefColor);
}
