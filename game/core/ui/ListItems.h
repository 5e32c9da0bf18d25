#pragma once
#include <cmath>
#include <vector>

#include "engine/core/Static.h"
#include "engine/math/Curve.h"
#include "engine/scene/Component.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/core/ui/GuiRectAnim.h"

// What pages have in common that list their data as copies of one template.

/// The template, then its copies beside it. All are made before any is filled: each begins as plain as the template.
template <class Item>
std::vector<engine::Ref<Item>> MakeListItems(const engine::Ref<Item>& original, size_t count) {
    std::vector<engine::Ref<Item>> items;
    for (size_t i = 0; i < count; ++i)
        items.push_back(i == 0 ? original.Get() : engine::Copy(original, original->Host()->Parent()));
    return items;
}

/// Puts an item and its content, if that slides, in place: a board that hid the template first has moved them off the
/// screen. Without a curve the content keeps its speed.
inline void PlaceListItem(engine::SceneObject* item, const engine::Curve* speedByIndex, int index) {
    item->SetLocalPosition({});
    engine::SceneObject* content = item->Child(0);
    auto* panel = content ? content->Get<GuiRectAnim>() : nullptr;
    if (!panel) return;
    content->SetLocalPosition({});
    if (speedByIndex) panel->speed = speedByIndex->Evaluate(float(index));
}

/// Neighbours move a quarter of a second apart.
inline void ShiftIdleAnimation(AnimatedObject* anim, int index) {
    if (anim) anim->SetDeltaStartTime(anim->AnimDuration() - std::fmod(float(index) * 0.25f, anim->AnimDuration()));
}

/// The hidden holder of decorations that a page does not need. Made on first use, and again once its scene is gone.
inline engine::SceneObject* HiddenHolder(engine::Ref<engine::SceneObject>& holder, const engine::Component* page) {
    if (!holder) {
        holder = engine::SceneObject::Create("Trash", page ? page->Host() : nullptr);
        holder->SetActive(false);
    }
    return holder;
}

/// Below that of a page, which has `TrashParent`.
template <class Page>
void PutAway(const std::vector<engine::Ref<engine::SceneObject>>& objects) {
    for (const auto& object : objects)
        if (object) object->SetParent(Page::TrashParent());
}
