#pragma once
#include <unordered_map>
#include <vector>

#include "engine/scene/SceneObject.h"

namespace engine {

/// Quiet copies of whole trees: they belong to no scene yet. References between the originals lead to the copies.
class TreeCopy {
public:
    explicit TreeCopy(const std::vector<SceneObject*>& originals);

    std::vector<SceneObject*> roots;
    Object* TwinOf(const Object* original) const { return twins.at(original); }

private:
    SceneObject* CopyObject(const SceneObject& from, SceneObject* parent);
    void CopyComponent(const Component& from, SceneObject& host);
    /// Points every reference within a copied value at the twin of what it names.
    void TurnToTwins(const ValueType& type, void* value) const;
    void TurnCalls(std::vector<WiredCall>& calls) const;
    void TurnOwned(const ValueType& type, void* pointer) const;
    Object* FindTwin(const Object* original) const;

    std::unordered_map<const Object*, Object*> twins;
    std::vector<Component*> withReferences;
};

}  // namespace engine
