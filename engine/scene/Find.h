#pragma once
#include <algorithm>
#include <vector>

#include "engine/scene/Component.h"

/// Searching all open scenes by class: an index, not a walk, since some ask every frame while nothing is there.
namespace engine {

namespace detail {
/// The components of one class that stand in open scenes, in order of creation.
struct LivingClass {
    const Type* type;
    std::vector<Component*> members;
};
/// One entry for each class ever seen in a scene; entries stay.
const std::vector<LivingClass*>& LivingClasses();
bool IsSearched(const Component& component, Inactive inactive);
void SortByCreation(std::vector<Component*>& components);

/// The classes that are a T, extended as new classes appear.
template <class T>
const std::vector<LivingClass*>& LivingClassesOf() {
    static std::vector<LivingClass*> matching;
    static std::vector<LivingClass*> undecided;
    static size_t seen = 0;
    const auto& all = LivingClasses();
    for (; seen < all.size(); ++seen) undecided.push_back(all[seen]);
    std::erase_if(undecided, [](LivingClass* one) {
        if (one->members.empty()) return false;
        if (dynamic_cast<T*>(one->members.front())) matching.push_back(one);
        return true;
    });
    return matching;
}
}  // namespace detail

/// All components of a class in the open scenes, in order of creation.
template <class T>
std::vector<T*> FindAll(Inactive inactive = Inactive::Skip) {
    std::vector<Component*> found;
    for (const auto* one : detail::LivingClassesOf<T>())
        for (Component* component : one->members)
            if (detail::IsSearched(*component, inactive)) found.push_back(component);
    detail::SortByCreation(found);
    std::vector<T*> all;
    all.reserve(found.size());
    for (Component* component : found) all.push_back(dynamic_cast<T*>(component));
    return all;
}

/// The first of them, or null.
template <class T>
T* FindFirst(Inactive inactive = Inactive::Skip) {
    Component* first = nullptr;
    for (const auto* one : detail::LivingClassesOf<T>()) {
        const auto isSearched = [&](Component* component) { return detail::IsSearched(*component, inactive); };
        const auto found = std::ranges::find_if(one->members, isSearched);
        if (found != one->members.end() && (!first || (*found)->Id() < first->Id())) first = *found;
    }
    return first ? dynamic_cast<T*>(first) : nullptr;
}

}  // namespace engine
