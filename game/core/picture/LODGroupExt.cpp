/*
 * Answers two questions: which level a camera needs, and which level an object belongs to. For the
 * first, world size and camera distance become a share of the picture's height, which is held
 * against the levels' thresholds. For the second, the group above the object is searched for the
 * object's renderer.
 */
#include "game/core/picture/LODGroupExt.h"

#include <algorithm>

#include "engine/render/Quality.h"

using namespace engine;

namespace {

/// -1 when none shows it.
int LevelOf(const LodGroup& group, const Renderer* renderer) {
    const auto shows = [renderer](const LodGroup::Level& level) {
        return std::ranges::find(level.renderers, renderer) != level.renderers.end();
    };
    const auto found = std::ranges::find_if(group.levels, shows);
    // An empty entry in a level's list would match a null renderer, so null gives -1 whatever the
    // search found.
    return renderer && found != group.levels.end() ? int(found - group.levels.begin()) : -1;
}

}  // namespace

int LODGroupExt::GetVisibleLOD(const LodGroup& lodGroup, const Camera* camera) {
    const float height = GetRelativeHeight(lodGroup, camera);
    // The first level that fits wins, so thresholds have to fall. With 0.6, 0.3 and 0.1, a height
    // of 0.4 gives level 1, and 0.05 fits none and gives the last, 2. A group without levels gives
    // -1.
    const auto enough = [height](const LodGroup::Level& level) { return level.screenRelativeHeight <= height; };
    const auto found = std::ranges::find_if(lodGroup.levels, enough);
    return found == lodGroup.levels.end() ? GetMaxLOD(lodGroup) : int(found - lodGroup.levels.begin());
}

float LODGroupExt::GetRelativeHeight(const LodGroup& lodGroup, const Camera* camera) {
    if (!camera) camera = Camera::Main();
    if (!camera) return 0;
    const float distance = Distance(lodGroup.Host()->PointToWorld(lodGroup.referencePoint), camera->Position());
    return DistanceToRelativeHeight(*camera, distance / Quality::lodBias, GetWorldSpaceSize(lodGroup));
}

float LODGroupExt::DistanceToRelativeHeight(const Camera& camera, float distance, float size) {
    if (camera.orthographic) return size / 2 / camera.orthographicSize;
    // Half the size over half the visible height at that distance: size 2, 10 metres away at 90
    // degrees, gives 1 / (1 * 10) = 0.1.
    return size / 2 / (std::tan(camera.fieldOfView * ToRadians / 2) * distance);
}

float LODGroupExt::GetWorldSpaceSize(const LodGroup& lodGroup) {
    return GetWorldSpaceScale(*lodGroup.Host()) * lodGroup.size;
}

float LODGroupExt::GetWorldSpaceScale(const SceneObject& t) {
    const Vector3 scale = t.WorldScale();
    return std::max({std::fabs(scale.x), std::fabs(scale.y), std::fabs(scale.z)});
}

int LODGroupExt::GetLODid(const SceneObject& GO) {
    const LodGroup* group = GetParentLODGroupComponent(GO);
    return group ? LevelOf(*group, GO.Get<Renderer>()) : -1;
}

LodGroup* LODGroupExt::GetParentLODGroupComponent(const SceneObject& GO) {
    auto* group = GO.Above<LodGroup>();
    return group && LevelOf(*group, GO.Get<Renderer>()) >= 0 ? group : nullptr;
}

SceneObject* LODGroupExt::GetParentLODGroupObject(const SceneObject& GO) {
    const LodGroup* group = GetParentLODGroupComponent(GO);
    return group ? group->Host() : nullptr;
}
