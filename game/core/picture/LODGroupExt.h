#pragma once
#include "engine/render/Camera.h"
#include "engine/render/LodGroup.h"

/// Which level of detail a camera would need. Without a camera it is the main one.
class LODGroupExt {
public:
    static int GetVisibleLOD(const engine::LodGroup& lodGroup, const engine::Camera* camera = nullptr);
    /// The group's share of the picture's height.
    static float GetRelativeHeight(const engine::LodGroup& lodGroup, const engine::Camera* camera = nullptr);
    static float DistanceToRelativeHeight(const engine::Camera& camera, float distance, float size);
    static float GetWorldSpaceSize(const engine::LodGroup& lodGroup);
    static float GetWorldSpaceScale(const engine::SceneObject& t);
    static int GetMaxLOD(const engine::LodGroup& lodGroup) { return int(lodGroup.levels.size()) - 1; }

    /// The first level that shows the object; -1 when no group above it does.
    static int GetLODid(const engine::SceneObject& GO);
    static engine::LodGroup* GetParentLODGroupComponent(const engine::SceneObject& GO);
    static engine::SceneObject* GetParentLODGroupObject(const engine::SceneObject& GO);
};
