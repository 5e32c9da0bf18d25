#pragma once
#include "engine/ui/UiControl.h"

namespace engine {

class UiText;

/// A line of text that the player types after a click on it. Return or a press elsewhere ends the typing.
class TextInput : public UiControl {
public:
    Ref<UiText> label;  ///< shows the text; none: the first one below
    int limit = 0;      ///< most characters, in UTF-16 units; 0 = any number
    /// Raised inside the write, by code as by typing, and only when the text differs.
    SceneEvent<std::string> changed;
    SceneEvent<std::string> ended;

    std::string Text() const { return text; }
    void SetText(const std::string& now);
    void SetSilently(const std::string& now);

    void OnEnable() override { SetSilently(text); }
    void OnUpdate() override;
    void OnDisable() override { EndTyping(); }
    void OnPointerClick(const PointerEvent&) override;

private:
    DESCRIBED;
    void EndTyping();

    std::string text;
    bool isTyping = false;
    bool isSelected = false;  ///< what is typed first replaces all of it
};

}  // namespace engine
