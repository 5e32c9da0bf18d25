#include "engine/panels/TextField.h"

#include "engine/core/Describe.h"
#include "engine/panels/Finger.h"
#include "engine/text/Locale.h"
#include "engine/text/Text.h"

namespace engine::panels {

TextField::TextField(const std::string& title)
    : ValueElement(std::make_shared<Label>(title), ""), line(std::make_shared<TextElement>()) {
    AddPart(label);
    AddPart(line, "text-line");
    clicked.Subscribe([this] { BeginTyping(); });
}

void TextField::ShowValue() { line->text = Value() + (isTyping ? "|" : ""); }

void TextField::BeginTyping() {
    if (std::exchange(isTyping, true)) return;
    ShowValue();
    Schedule([this] { ReadKeys(); }).Until([this] { return !isTyping; });
}

void TextField::EndTyping() {
    isTyping = false;
    ShowValue();
}

void TextField::ReadKeys() {
    const PrimaryPointer pointer = Input::Pointer();
    const std::optional<Vector2> point = ScreenToPanel(FromTop(pointer.position));
    if (pointer.down && point && !WorldArea().Contains(*point)) return EndTyping();

    const KeyDevice* keyboard = Input::Keyboard();
    if (!keyboard) return;
    const bool isCapital = keyboard->Key(Keys::LeftShift).held || keyboard->Key(Keys::RightShift).held;
    std::vector<int> typed;
    for (const auto& [key, state] : keyboard->keys)
        if (state.down) typed.push_back(key);
    for (const int key : typed) Type(key, isCapital);
}

void TextField::Type(int key, bool isCapital) {
    if (key == Keys::Enter || key == Keys::PadEnter) return EndTyping();
    std::u32string points = ToPoints(Value());
    if (key == Keys::Backspace && !points.empty()) {
        points.pop_back();
        SetValue(FromPoints(points));
    } else if (key >= Keys::Space && key < Keys::Up && key != Keys::Delete) {
        const std::string letter = FromPoints(std::u32string(1, char32_t(key)));
        SetValue(Value() + (isCapital ? Upper(letter) : letter));
    }
}

DESCRIBE(TextField, Element) {}

}  // namespace engine::panels
