#pragma once
#include "engine/scene/SceneObject.h"
#include "engine/ui/UiText.h"

// A scene may leave out parts of a board: nothing happens to what is not there.

inline void SetActive(engine::SceneObject* object, bool on) {
    if (object) object->SetActive(on);
}

inline void Write(engine::UiText* text, const std::string& now) {
    if (text) text->SetText(now);
}
