#pragma once
#include <string>
#include <vector>

#include "engine/core/Static.h"
#include "engine/scene/Component.h"

/// Where the vehicle waits for the run. The vehicle belongs to the main scene and is only lent to the level.
class StartingPlayerLocation : public engine::Component {
public:
    engine::Ref<engine::SceneObject> player;     ///< who stands here
    engine::Ref<engine::SceneObject> defParent;  ///< where it comes from
    engine::Vector3 defPos;                      ///< its place there
    engine::Quaternion defRot;

    /// The level's start, or none.
    static StartingPlayerLocation* Instance();
    void SetPlayerTransform(engine::SceneObject* newPlayer);

    void LevelLoaded(const std::string& levelName, bool success, const std::vector<engine::SceneObject*>& roots);
    void LevelUnloading(const std::string& levelName);

    void OnCreate() override;

private:
    void TakeVehicle();

    static inline engine::Static<engine::Ref<StartingPlayerLocation>> instance;
};
