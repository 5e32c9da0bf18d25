#pragma once
#include "engine/scene/SceneObject.h"
#include "engine/ui/UiText.h"
#include "game/core/ui/GuiRectAnim.h"

// A scene may leave out parts of a board: nothing happens to what is not there.

inline void SetActive(engine::SceneObject* object, bool on) {
    if (object) object->SetActive(on);
}

/// In or out.
inline void Slide(GuiRectAnim* panel, bool isIn) {
    if (panel) isIn ? panel->Show() : panel->Hide();
}

inline void Write(engine::UiText* text, const std::string& now) {
    if (text) text->SetText(now);
}
