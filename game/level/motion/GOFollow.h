#pragma once
#include <string>

#include "game/economy/roster/NewCarCounterManager.h"

/// Marks a place that others find by its key.
class GOTarget : public engine::Component {
public:
    std::string key;

    /// The first marker's object, hidden ones included; null when there is none.
    static engine::SceneObject* FindTarget(std::string_view key);
};

/// Keeps its object at a target, maybe a marked place of the selected vehicle.
class GOFollow : public engine::Component {
public:
    engine::Ref<engine::SceneObject> target;
    bool findByKey = false;
    std::string key;

    void OnStart() override;
    void OnUpdate() override;

private:
    void HandleSelectedCar(const NewCarCounterManager::CarSettings& settings);
};
