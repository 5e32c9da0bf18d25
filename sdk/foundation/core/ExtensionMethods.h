#pragma once
#include <functional>
#include <optional>
#include <set>
#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

#include "engine/math/Random.h"
#include "engine/scene/Component.h"

/// What the SDK does with lists.
namespace Quorvane {

/// Nothing for an empty list.
template <class T>
std::optional<T> PickRandom(const std::vector<T>& list, engine::Random& randomizer = engine::Random::Shared()) {
    if (list.empty()) return {};
    return list[randomizer.Range(0, int(list.size()))];
}

template <class List>
void Shuffle(List& list, engine::Random& randomizer = engine::Random::Shared()) {
    for (int count = int(std::size(list)); count > 1; --count)
        std::swap(list[count - 1], list[randomizer.Range(0, count)]);
}

/// The first element for each key.
template <class T, class KeySelector>
std::vector<T> DistinctBy(const std::vector<T>& source, KeySelector keySelector) {
    std::set<std::decay_t<std::invoke_result_t<KeySelector&, const T&>>> seen;
    std::vector<T> distinct;
    for (const T& item : source)
        if (seen.insert(std::invoke(keySelector, item)).second) distinct.push_back(item);
    return distinct;
}

/// The components of a class below an object; nothing is looked for below one that has been found.
template <class T>
std::vector<T*> GetFirstComponents(const engine::SceneObject& object) {
    std::vector<T*> found;
    for (const engine::SceneObject* child : object.Children()) {
        if (T* component = child->Get<T>()) {
            found.push_back(component);
        } else {
            const std::vector<T*> below = GetFirstComponents<T>(*child);
            found.insert(found.end(), below.begin(), below.end());
        }
    }
    return found;
}

/// Each item behind its dependencies, else in the given order. Throws std::runtime_error for a circle.
template <class T, class Dependencies, class Describe>
std::vector<T> TopologicalSort(const std::vector<T>& source, Dependencies dependencies, Describe describe) {
    std::vector<T> placed;
    std::set<T> entered;
    const std::function<void(const T&)> visit = [&](const T& item) {
        if (!entered.insert(item).second) {
            if (std::find(placed.begin(), placed.end(), item) != placed.end()) return;
            throw std::runtime_error("Cyclic dependency found on item '" + describe(item) + "'");
        }
        for (const T& dependency : dependencies(item)) visit(dependency);
        placed.push_back(item);
    };
    for (const T& item : source) visit(item);
    return placed;
}

}  // namespace Quorvane
