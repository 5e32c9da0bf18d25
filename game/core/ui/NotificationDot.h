#pragma once
#include <string>

#include "engine/ui/UiText.h"

/// The dot with a number that tells how much waits behind a button; hidden at 0.
inline void ShowNotificationDot(engine::SceneObject* dot, engine::UiText* number, int count) {
    if (!dot) return;
    if (count != 0 && number) number->SetText(std::to_string(count));
    dot->SetActive(count != 0);
}
