/*
 * Holds a text that the player edits after a click and copies it to a label. While typing lasts,
 * OnUpdate runs the text through Typing and ends once the selection is lost, interaction stops or
 * Enter comes.
 */
#include "engine/ui/TextInput.h"

#include "engine/text/Text.h"
#include "engine/ui/Typing.h"
#include "engine/ui/UiInput.h"
#include "engine/ui/UiText.h"

namespace engine {

void TextInput::SetText(const std::string& now) {
    const std::string before = text;
    SetSilently(now);
    // Compared after the cut, so a difference beyond the limit raises nothing.
    if (text != before) changed.Raise(text);
}

void TextInput::SetSilently(const std::string& now) {
    text = limit > 0 ? Cut16(now, size_t(limit)) : now;
    if (UiText* shown = label ? label.Get() : Below<UiText>()) shown->SetText(text);
}

void TextInput::OnPointerClick(const PointerEvent&) {
    isSelected = !isTyping && CanInteract();  // a second tap leaves what was typed
    isTyping = CanInteract();
}

void TextInput::OnUpdate() {
    if (!isTyping) return;
    if (UiInput::Selected() != this || !CanInteract()) return EndTyping();
    const Typing typing(text);
    // The first change after selecting starts from an empty text: typing x over "abc" gives "x",
    // not "abcx".
    if (typing.text != text) SetText(std::exchange(isSelected, false) ? Typing("").text : typing.text);
    if (typing.isOver) EndTyping();
}

void TextInput::EndTyping() {
    if (std::exchange(isTyping, false)) ended.Raise(text);
}

DESCRIBE(TextInput, UiControl) {
    FIELDS(text, label, limit, changed, ended);
}

}  // namespace engine
