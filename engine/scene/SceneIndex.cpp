/*
 * Holds the lookup tables behind searches in the scenes, objects by name and living components by
 * class, all in one shared index.
 */
#include "engine/scene/SceneIndex.h"

#include <algorithm>

namespace engine {

SceneIndex& SceneIndex::Get() {
    static auto* index = new SceneIndex;
    return *index;
}

// Looks the entry up by the object's current name, so a rename must call this before it changes
// the text.
void SceneIndex::RemoveName(SceneObject& object) {
    CleanNames({object.name}, [&](const SceneObject* one) { return one == &object; });
}

const std::vector<SceneObject*>& SceneIndex::Named(std::string_view name) const {
    static const std::vector<SceneObject*> nobody;
    const auto entry = objectsByName.find(name);
    return entry == objectsByName.end() ? nobody : entry->second;
}

detail::LivingClass& SceneIndex::ClassOf(const Type& type) {
    auto& entry = classes[&type];
    if (!entry) {
        // Held by pointer, so that references handed out stay valid when the map grows.
        entry.reset(new detail::LivingClass{&type, {}});
        classesInOrder.push_back(entry.get());
    }
    return *entry;
}

const std::vector<detail::LivingClass*>& detail::LivingClasses() {
    return SceneIndex::Get().Classes();
}

bool detail::IsSearched(const Component& component, Inactive inactive) {
    return component.Host()->IsActive() || (inactive == Inactive::Include && component.Host()->GetScene());
}

void detail::SortByCreation(std::vector<Component*>& components) {
    std::ranges::sort(components, {}, &Component::Id);
}

SceneObject* FindObject(std::string_view name) {
    SceneObject* first = nullptr;
    // Renaming appends an object anew, so the list need not be in creation order and the smallest
    // Id has to be searched for.
    for (SceneObject* object : SceneIndex::Get().Named(name))
        if (object->IsActive() && (!first || object->Id() < first->Id())) first = object;
    return first;
}

}  // namespace engine
