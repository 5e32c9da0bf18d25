#pragma once
#include <vector>

#include "engine/scene/SceneObject.h"

// The same for every panel, image or object of a list; empty entries are passed over.
// The lists come by value: what a panel wakes may change the list it stands in.

template <class Anim>
void ShowAll(std::vector<engine::Ref<Anim>> anims) {
    for (const auto& anim : anims)
        if (anim) anim->Show();
}
template <class Anim>
void ShowAllImmediately(std::vector<engine::Ref<Anim>> anims) {
    for (const auto& anim : anims)
        if (anim) anim->ShowImmediately();
}
template <class Anim>
void HideAll(std::vector<engine::Ref<Anim>> anims) {
    for (const auto& anim : anims)
        if (anim) anim->Hide();
}
template <class Anim>
void HideAllImmediately(std::vector<engine::Ref<Anim>> anims) {
    for (const auto& anim : anims)
        if (anim) anim->HideImmediately();
}
inline void SetAllActive(std::vector<engine::Ref<engine::SceneObject>> objects, bool on) {
    for (const auto& object : objects)
        if (object) object->SetActive(on);
}
