#pragma once
#include <string>

#include "engine/scene/SceneObject.h"

namespace Game::Character {

/// The place of an object in the rig: found again in other characters by the names of the object and its parent.
class TransformValues {
public:
    TransformValues(engine::SceneObject& object, bool useOriginTransform);

    /// A recorded object moves below `parent`, where it outlives the character that it is on.
    void TrySafeParent(engine::SceneObject* parent) const;
    /// Puts the object that belongs there, or the recorded one, to the same place below `root`.
    void RestoreBelow(const engine::SceneObject& root, bool useOriginTransform) const;

private:
    void RestoreTransform(engine::SceneObject& object, engine::SceneObject* parent) const;

    std::string transName, parentName;
    engine::Vector3 localPosition, localScale;
    engine::Quaternion localRotation;
    engine::Ref<engine::SceneObject> originTransform;  ///< none: each character has an object of that name
};

}  // namespace Game::Character
