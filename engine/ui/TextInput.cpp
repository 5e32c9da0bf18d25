#include "engine/ui/TextInput.h"

#include "engine/input/Input.h"
#include "engine/text/Locale.h"
#include "engine/text/Text.h"
#include "engine/ui/UiInput.h"
#include "engine/ui/UiText.h"

namespace engine {

void TextInput::SetText(const std::string& now) {
    const std::string before = text;
    SetSilently(now);
    if (text != before) changed.Raise(text);
}

void TextInput::SetSilently(const std::string& now) {
    text = limit > 0 ? Cut16(now, size_t(limit)) : now;
    if (UiText* shown = label ? label.Get() : Below<UiText>()) shown->SetText(text);
}

void TextInput::OnPointerClick(const PointerEvent&) { isTyping = CanInteract(); }

void TextInput::OnUpdate() {
    if (!isTyping) return;
    if (UiInput::Selected() != this || !CanInteract()) return EndTyping();
    const KeyDevice* keyboard = Input::Keyboard();
    if (!keyboard) return;
    const bool isCapital = keyboard->Key(Keys::LeftShift).held || keyboard->Key(Keys::RightShift).held;
    std::vector<int> typed;
    for (const auto& [key, state] : keyboard->keys)
        if (state.down) typed.push_back(key);
    for (int key : typed) Type(key, isCapital);
}

void TextInput::Type(int key, bool isCapital) {
    if (key == Keys::Enter || key == Keys::PadEnter) return EndTyping();
    std::u32string points = ToPoints(text);
    if (key == Keys::Backspace && !points.empty()) {
        points.pop_back();
        SetText(FromPoints(points));
    } else if (key >= Keys::Space && key < Keys::Up && key != Keys::Delete) {
        const std::string letter = FromPoints(std::u32string(1, char32_t(key)));
        SetText(text + (isCapital ? Upper(letter) : letter));
    }
}

void TextInput::EndTyping() {
    if (std::exchange(isTyping, false)) ended.Raise(text);
}

DESCRIBE(TextInput, UiControl) { FIELDS(text, label, limit, changed, ended); }

}  // namespace engine
