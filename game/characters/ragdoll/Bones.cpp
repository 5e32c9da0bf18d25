/*
 * Flattens a tree of scene objects into a list, depth first, and copies poses between two such
 * lists by index. It also tells which objects to leave out and hands bodies over to physics.
 */
#include "game/characters/ragdoll/Bones.h"

using namespace engine;

bool Bones::IsEffect(const SceneObject& object) {
    return object.name.Text().find("CFXM") != std::string::npos;
}

bool Bones::IsForeign(const SceneObject& object) {
    return IsEffect(object) || object.tag.ends_with("CFXM");
}

static void Collect(const SceneObject& parent, bool (*isLeftOut)(const SceneObject&), Bones::List& bones) {
    for (SceneObject* child : parent.Children()) {
        // Both trees need the same filter: one extra object would shift the pairs after it.
        if (isLeftOut(*child)) continue;
        bones.push_back(child);
        Collect(*child, isLeftOut, bones);
    }
}

Bones::List Bones::Below(const SceneObject& root, bool (*isLeftOut)(const SceneObject&)) {
    List bones;
    Collect(root, isLeftOut, bones);
    return bones;
}

void Bones::CopyPose(const List& from, const List& to) {
    // Parents come first in the lists, so moving one doesn't disturb a child already placed.
    for (size_t i = 0; i < std::min(from.size(), to.size()); ++i)
        if (from[i] && to[i]) to[i]->SetPose(from[i]->Position(), from[i]->Rotation());
}

void Bones::Release(const std::vector<Ref<Body>>& bodies, const Vector3& velocity, const Vector3& spin) {
    for (Body* body : bodies) {
        if (!body) continue;
        // Freed before the speeds are set, as velocity doesn't drive a kinematic body.
        body->kinematic = false;
        body->interpolation = Interpolation::Interpolate;
        body->SetVelocity(velocity);
        body->SetSpin(spin);
    }
}
