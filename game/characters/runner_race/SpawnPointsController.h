#pragma once
#include <vector>

#include "game/core/flow/SceneSingleton.h"

/// The ways through a level of the runner race: each child is a row of invisible points along the course.
/// More runners than ways share them.
class SpawnPointsController : public Utils::SceneSingleton<SpawnPointsController> {
public:
    using Points = std::vector<engine::Ref<engine::SceneObject>>;

    engine::Vector3 defaultPos;  ///< the answer when no point will do

    /// Empty when there is none.
    Points GetPath(int variant) const;
    engine::SceneObject* GetSpawnPoint(int index, int variant) const;
    engine::Vector3 GetSpawnPointPosition(int index, int variant) const;
    int GetSpawnPointLength(int variant) const;
    /// The nearest one that the player has passed; the course runs toward the world's z.
    engine::Vector3 GetClosestSpawnPointForPlayer(const engine::Vector3& playerPosition) const;

    void OnCreate() override;

private:
    std::vector<Points> path;
};
