/*
 * Connects a canvas text with its label controller: the label answers for its rectangle, font and
 * unscaled font size, and offers ShowFont, ApplyScale and ShowText for the result. The first
 * OnEnable sets the controller up and OnDestroy undoes that. Later changes of the rectangle mark
 * the layout dirty, and enabling the label brings it up to date.
 */
#include "sdk/foundation/localization/Label.h"

#include <algorithm>
#include <cmath>

#include "engine/text/Format.h"
#include "engine/text/Parse.h"
#include "sdk/foundation/logging/Log.h"

namespace Quorvane::UI {

Label::Label() {
    richText = false;
    takesPointer = false;
}

void Label::OnEnable() {
    Initialize();
    // Comes before the update, so that a size changed while the label was hidden is part of this
    // layout.
    TakeSize();
    labelController.UpdateIfDirty();
    StartRoutine(FollowFirstLayout());
}

void Label::Initialize() {
    if (isInitialized) return;
    if (!Font())
        Log::ErrorFormat(this, "Font is missing on label \"{0}\"! Please set default font in the inspector.",
                         ObjectName());
    if (fitToRect) wrap = cutOverflow = bestFit = false;  // only the controller fits the text
    labelController.Initialize(this);
    isInitialized = true;
}

/// OnRectChanged does not come for what the first layout changes, nor while the label is hidden.
engine::Routine Label::FollowFirstLayout() {
    co_await engine::EndOfFrame();
    TakeSize();
}

void Label::TakeSize() {
    if (Area()->Size() != size) OnRectChanged();
}

void Label::OnDestroy() {
    if (isInitialized) labelController.Deinitialize();
    isInitialized = false;
}

void Label::OnRectChanged() {
    size = Area()->Size();
    if (!Font()) return;
    labelController.MarkDirty();
}

void Label::OnMeasure(engine::Axis) {
    if (fitToRect && isInitialized) labelController.MarkDirty();
}

void Label::Draw(const engine::UiBrush& brush) const {
    if (Font()) UiText::Draw(brush);
}

void Label::SetFont(engine::Font* now) {
    if (now == Font()) return;
    UiText::SetFont(now);
    labelController.SetInitialFont(now);
}

void Label::ShowFont(engine::Font* font) {
    if (font == Font()) return;
    FontChanged.Raise(this);
    // Goes past Label::SetFont, which would make the substitute the controller's initial font.
    UiText::SetFont(font);
}

void Label::ApplyScale(float scale) {
    // Scales from defaultFontSize, so repeated calls do not add up: 24 at 0.73 gives 17.52, cut to
    // 17, and 1 at 0.4 gives 0, raised to 1.
    fontSize = int(std::floor(float(defaultFontSize) * scale));
    if (defaultFontSize > 0) fontSize = std::max(fontSize, 1);  // 0 would be the font's own size
}

float Label::PreferredWidth() const {
    const float base = UiText::PreferredWidth();
    return fitToRect ? std::max(labelController.PreferredWidth(), base) : base;
}
float Label::PreferredHeight() const {
    const float base = UiText::PreferredHeight();
    return fitToRect ? std::max(labelController.PreferredHeight(), base) : base;
}

void Label::SetContent(const int& content) {
    SetTextDirectly(std::to_string(content));
}
void Label::SetContent(const float& content) {
    // The invariant locale writes 2.5 with a point, whatever the player's language.
    SetTextDirectly(engine::ToText(content, "", engine::Locale::Invariant()));
}
void Label::ReadContent(int& content) const {
    // Text that does not parse as a whole number reads as 0, the same as a real 0.
    content = engine::ParseWhole<int>(Text()).value_or(0);
}
void Label::ReadContent(float& content) const {
    content = engine::ParseNumber<float>(Text()).value_or(0.0f);
}

DESCRIBE(Label, engine::UiText) {
    FIELDS(labelController, fitToRect, defaultFontSize);
}

}  // namespace Quorvane::UI
