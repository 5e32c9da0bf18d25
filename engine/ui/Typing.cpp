#include "engine/ui/Typing.h"

#include "engine/input/Input.h"
#include "engine/text/Locale.h"
#include "engine/text/Text.h"

namespace engine {

static std::string WithKey(const std::string& text, int key, bool isCapital) {
    std::u32string points = ToPoints(text);
    if (key == Keys::Backspace) {
        if (!points.empty()) points.pop_back();
        return FromPoints(points);
    }
    if (key < Keys::Space || key >= Keys::Up || key == Keys::Delete) return text;
    const std::string letter = FromPoints(std::u32string(1, char32_t(key)));
    return text + (isCapital ? Upper(letter) : letter);
}

Typing::Typing(std::string before) : text(std::move(before)) {
    const KeyDevice* keyboard = Input::Keyboard();
    if (!keyboard) return;
    const bool isCapital = keyboard->Key(Keys::LeftShift).held || keyboard->Key(Keys::RightShift).held;
    for (const auto& [key, state] : keyboard->keys) {
        if (!state.down) continue;
        if ((isOver = key == Keys::Enter || key == Keys::PadEnter)) return;
        text = WithKey(text, key, isCapital);
    }
}

}  // namespace engine
