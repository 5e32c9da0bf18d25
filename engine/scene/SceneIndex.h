#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/scene/Find.h"

namespace engine {

/// What is found and what is called in the open scenes. Entries leave only when their thing is deleted.
class SceneIndex {
public:
    static SceneIndex& Get();

    void AddName(SceneObject& object) { objectsByName[object.name].push_back(&object); }
    void RemoveName(SceneObject& object);
    const std::vector<SceneObject*>& Named(std::string_view name) const;
    /// Takes out all of these names' objects that are gone.
    template <class IsGone>
    void CleanNames(const std::unordered_set<std::string>& names, IsGone isGone) {
        for (const std::string& name : names) {
            const auto entry = objectsByName.find(name);
            if (entry == objectsByName.end()) continue;
            std::erase_if(entry->second, isGone);
            if (entry->second.empty()) objectsByName.erase(entry);
        }
    }

    detail::LivingClass& ClassOf(const Type& type);
    const std::vector<detail::LivingClass*>& Classes() const { return classesInOrder; }

    /// Who gets the calls of each frame, in order of creation.
    std::vector<Component*> steps, updates, lateCalls;
    std::vector<Component*> waitingForStart;

private:
    struct TextHash : std::hash<std::string_view> {
        using is_transparent = void;
    };
    std::unordered_map<std::string, std::vector<SceneObject*>, TextHash, std::equal_to<>> objectsByName;
    std::unordered_map<const Type*, std::unique_ptr<detail::LivingClass>> classes;
    std::vector<detail::LivingClass*> classesInOrder;
};

}  // namespace engine
