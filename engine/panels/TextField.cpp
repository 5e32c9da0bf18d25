/*
 * Takes keys for a clicked field through a call that runs in each frame until typing is over.
 */
#include "engine/panels/TextField.h"

#include "engine/core/Describe.h"
#include "engine/panels/Finger.h"
#include "engine/ui/Typing.h"

namespace engine::panels {

TextField::TextField(const std::string& title)
    : ValueElement(std::make_shared<Label>(title), ""), line(std::make_shared<TextElement>()) {
    AddPart(label);
    AddPart(line, "text-line");
    clicked.Subscribe([this] { BeginTyping(); });
}

void TextField::ShowValue() {
    // The cursor is added to the shown text only, so it never gets into the value.
    line->text = Value() + (isTyping ? "|" : "");
}

void TextField::BeginTyping() {
    // A second click while typing must not schedule a second reader.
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
    // A press outside ends typing before this frame's keys are read.
    if (pointer.down && point && !WorldArea().Contains(*point)) return EndTyping();

    const Typing typing(Value());
    if (typing.text != Value()) SetValue(typing.text);
    if (typing.isOver) EndTyping();
}

DESCRIBE(TextField, Element) {}

}  // namespace engine::panels
