#pragma once
#include "engine/scene/Component.h"
#include "game/level/Refs.h"

namespace engine {
class ClipPlayer;
}

/// Fills a level with people who walk along its routes, all at one speed.
class PeopleSpawner : public engine::Component {
public:
    engine::Ref<engine::SceneObject> pathAnimsPrefabsParent;  ///< each child is a route: a clip that moves its object
    engine::Ref<engine::SceneObject> peoplePrefabsParent;     ///< each child is a person with several looks
    float randomizeFactor = 0.1f;                             ///< how uneven the gaps between the people are
    int peopleCountPerPath = 10;
    float defaultTranslateSpeed = 2.267396f;  ///< metres per second

    Refs<engine::SceneObject> pathAnimsPrefabs, peoplePrefabs;
    Refs<engine::SceneObject> peoplesPaths;  ///< the copies of one route after the other

    void OnStart() override;

private:
    engine::SceneObject* AddWalker(engine::SceneObject* route);
    void StartWalking(engine::SceneObject& path, int number) const;
    float CalculatePathAnimTranslateSpeed(engine::ClipPlayer* anim) const;
};
