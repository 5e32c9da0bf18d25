#pragma once
#include <vector>

#include "engine/physics/Body.h"

/// The bones of a figure. A rig and its ragdoll are trees of the same shape: walked alike, they pair up by place.
class Bones {
public:
    using List = std::vector<engine::Ref<engine::SceneObject>>;

    /// "CFXM" in the name.
    static bool IsEffect(const engine::SceneObject& object);
    /// Effects and other things of the rig that are no part of a character: "CFXM" also at the tag's end.
    static bool IsForeign(const engine::SceneObject& object);
    /// Everything below the root, parents before children; what is left out goes with all below it.
    static List Below(const engine::SceneObject& root, bool (*isLeftOut)(const engine::SceneObject&) = IsForeign);
    /// World poses, as far as both lists reach.
    static void CopyPose(const List& from, const List& to);
    /// Lets bodies fly off from where they are.
    static void Release(const std::vector<engine::Ref<engine::Body>>& bodies, const engine::Vector3& velocity,
                        const engine::Vector3& spin);
};
