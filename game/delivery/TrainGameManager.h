#pragma once
#include <vector>

#include "game/core/flow/SceneSingleton.h"

/// One railcar or unit of a delivery vehicle.
class RailcarController : public engine::Component {
public:
    engine::SceneObject* trans() const { return Host(); }
};

/// The delivery vehicle with its units, the lead one first.
class TrainContainer : public engine::Component {
public:
    std::vector<engine::Ref<RailcarController>> railcars;
};

/// The delivery game.
class TrainGameManager : public Utils::SceneSingleton<TrainGameManager> {
public:
    engine::Ref<TrainContainer> mainTrain;
    int currentLevelIndex = 0;

    bool IsAnyPopupShown() const { return false; }
};
