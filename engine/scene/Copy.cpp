/*
 * Clones a scene object with its tree and hands back the twin of whatever was asked for, object or
 * component. The public functions turn away null and choose how the copy is placed. The shared
 * template then copies, renames, places, enters the copy into a scene and wakes it, in that order,
 * so that waking components already find it in its place.
 */
#include "engine/scene/SceneWork.h"
#include "engine/scene/TreeCopy.h"

namespace engine {

namespace {

/// Copies a tree, lets `place` put it where it belongs and wakes it up. Gives the copy of `wanted`.
template <class Place>
Object* CopyTree(SceneObject& original, const Object& wanted, SceneObject* parent, Place place) {
    const TreeCopy made({&original});
    SceneObject& copy = *made.roots.front();
    copy.name = copy.name + "(Clone)";
    place(copy);
    Scene* scene = parent ? parent->GetScene() : Scenes::Active().Get();
    // With neither a parent nor an active scene, a new scene is made. Under a parent that stands
    // in no scene, the copy is neither entered nor woken.
    if (!scene && !parent) scene = Scenes::Create("").Get();
    if (scene) {
        SceneWork::Enter(*scene, {&copy});
        SceneWork::WakeUp({&copy});
    }
    return made.TwinOf(&wanted);
}

Object* CopyTree(SceneObject& original, const Object& wanted, SceneObject* parent, Keep keep) {
    return CopyTree(original, wanted, parent, [&](SceneObject& copy) {
        // The copy hangs beside the original first, so that the second call has the original's
        // place in the world to keep.
        if (keep == Keep::World) SceneWork::HangQuietly(copy, original.Parent());
        SceneWork::HangQuietly(copy, parent, keep);
    });
}

Object* CopyTreeAt(SceneObject& original, const Object& wanted, const Vector3& position, const Quaternion& rotation,
                   SceneObject* parent) {
    return CopyTree(original, wanted, parent, [&](SceneObject& copy) {
        SceneWork::HangQuietly(copy, parent);
        copy.SetPose(position, rotation);
    });
}

}  // namespace

SceneObject* Copy(SceneObject* original, SceneObject* parent, Keep keep) {
    return original ? static_cast<SceneObject*>(CopyTree(*original, *original, parent, keep)) : nullptr;
}
SceneObject* CopyAt(SceneObject* original, const Vector3& position, const Quaternion& rotation, SceneObject* parent) {
    if (!original) return nullptr;
    return static_cast<SceneObject*>(CopyTreeAt(*original, *original, position, rotation, parent));
}
Component* Copy(Component* original, SceneObject* parent, Keep keep) {
    // The host's whole tree is copied; TwinOf then picks the component that matches the original.
    return original ? static_cast<Component*>(CopyTree(*original->Host(), *original, parent, keep)) : nullptr;
}
Component* CopyAt(Component* original, const Vector3& position, const Quaternion& rotation, SceneObject* parent) {
    if (!original) return nullptr;
    return static_cast<Component*>(CopyTreeAt(*original->Host(), *original, position, rotation, parent));
}

}  // namespace engine
