/*
 * Reads the ways of a level from the scene tree and answers where a runner should run and where it
 * comes back to. OnCreate fills path, a row for each child and a point for each grandchild, and
 * the getters only read it, so before that they find no ways. An index or variant out of range is
 * logged and answered with something empty, null or the default position.
 */
#include "game/characters/runner_race/SpawnPointsController.h"

#include "engine/render/Renderer.h"

using namespace engine;

void SpawnPointsController::OnCreate() {
    SceneSingleton::OnCreate();
    for (const SceneObject* row : Host()->Children()) {
        Points& points = path.emplace_back();
        for (SceneObject* point : row->Children()) {
            points.emplace_back(point);
            if (auto* renderer = point->Get<Renderer>()) renderer->SetEnabled(false);
        }
    }
}

SpawnPointsController::Points SpawnPointsController::GetPath(int variant) const {
    if (variant < 0) {
        Log::Error("Variant index out of range.");
        return {};
    }
    // Variants wrap round: with 3 ways, variant 7 gets way 7 % 3 = 1. Negative ones must be gone
    // by here, since size() makes the sum unsigned.
    return path.empty() ? Points() : path[variant % path.size()];
}

SceneObject* SpawnPointsController::GetSpawnPoint(int index, int variant) const {
    const Points points = GetPath(variant);
    // GetPath has already logged this case, so it ends without a second message.
    if (variant < 0) return nullptr;
    if (index >= 0 && index < int(points.size())) return points[index];
    Log::Error("Index out of range.");
    return nullptr;
}

Vector3 SpawnPointsController::GetSpawnPointPosition(int index, int variant) const {
    const SceneObject* point = GetSpawnPoint(index, variant);
    return point ? point->Position() : defaultPos;
}

int SpawnPointsController::GetSpawnPointLength(int variant) const {
    if (variant >= 0) return int(GetPath(variant).size());
    const int count = int(path.size());
    Log::Error("Variant index out of range. variant = " + std::to_string(variant) + ", variant % pathCount = " +
               std::to_string(count ? variant % count : 0) + ", path.Length = " + std::to_string(count));
    return 0;
}

Vector3 SpawnPointsController::GetClosestSpawnPointForPlayer(const Vector3& playerPosition) const {
    Vector3 closest = defaultPos;
    float shortest = std::numeric_limits<float>::infinity();
    for (const Points& points : path)
        for (const SceneObject* point : points) {
            // The search covers the rows of all ways, so a player may come back on another one. A
            // point level with the player does not count as passed.
            if (!point || point->Position().z >= playerPosition.z) continue;
            const float distance = Distance(point->Position(), playerPosition);
            if (distance >= shortest) continue;
            shortest = distance;
            closest = point->Position();
        }
    return closest;
}

DESCRIBE(SpawnPointsController, Component) {
    FIELDS(defaultPos);
}
