/*
 * Remembers objects of the rig by name, parent's name and local pose, and puts them to the same
 * places in another character. Places that keep their object move that very object; the others set
 * the character's own object of that name. Kept objects are taken off the old character first,
 * then restored in the new one.
 */
#include "game/characters/roster/CharacterContaigner.h"

using namespace engine;

namespace Game::Character {

TransformValues::TransformValues(SceneObject& object, bool useOriginTransform)
    : transName(object.name),
      parentName(object.Parent() ? object.Parent()->name.Text() : ""),
      localPosition(object.LocalPosition()),
      localScale(object.LocalScale()),
      localRotation(object.LocalRotation()),
      originTransform(useOriginTransform ? &object : nullptr) {}

void TransformValues::TrySafeParent(SceneObject* parent) const {
    // Does nothing for a place that is known by name alone.
    if (originTransform) originTransform->SetParent(parent);
}

void TransformValues::RestoreBelow(const SceneObject& root, bool useOriginTransform) const {
    SceneObject* object = useOriginTransform && originTransform ? originTransform.Get() : root.FindBelow(transName);
    SceneObject* parent = root.FindBelow(parentName);
    // If either is not found, the object keeps its parent and pose.
    if (object && parent) RestoreTransform(*object, parent);
}

void TransformValues::RestoreTransform(SceneObject& object, SceneObject* parent) const {
    // The parent comes first, because the stored pose is relative to it.
    object.SetParent(parent);
    object.SetLocalPose(localPosition, localRotation);
    object.SetLocalScale(localScale);
}

void CharacterContaigner::TryCustomReparent(const std::vector<TransformValues>& places) const {
    for (const TransformValues& place : places) {
        place.RestoreBelow(*character, true);
        // The second pose gets its own object of that name, since the kept one can hang in one
        // place only.
        place.RestoreBelow(*characterTpos, false);
    }
}

void CharacterContaigner::TrySaveCustomReparentes(const std::vector<TransformValues>& places, SceneObject* parent) {
    for (const TransformValues& place : places) place.TrySafeParent(parent);
}

DESCRIBE(CharacterContaigner, Component) {
    FIELDS(character, characterTpos, ragdollObject, ragdollMainRigid, ragdollChest, ragdollHead);
}

}  // namespace Game::Character
