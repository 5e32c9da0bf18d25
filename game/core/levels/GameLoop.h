#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/SceneEvent.h"

/// Objects of a level that change once the player has passed through all levels some times.

/// Exists from a loop on.
class GameLoopActivator : public engine::Component {
public:
    int activeFromLoop = 1;
    bool useCreationInsteadOfStart = false;

    void OnCreate() override;
    void OnStart() override;

private:
    void Init();
};

/// Exists until a loop.
class GameLoopDeactivator : public engine::Component {
public:
    int deactiveFromLoop = 1;
    bool useCreationInsteadOfStart = false;

    void OnCreate() override;
    void OnStart() override;

private:
    void Init();
};

/// Moves objects and raises an event from a loop on.
class GameLoopEvent : public engine::Component {
public:
    struct GameLoopTrans {
        engine::Ref<engine::SceneObject> trans;
        engine::Vector3 posForLoop, rotForLoop, scaleForLoop = engine::Vector3::One;  ///< local; degrees
        engine::Vector3 defPos, defRot, defScale;                                     ///< as the scene had it
    };

    int activeFromLoop = 1;
    std::vector<GameLoopTrans> gameLoopTrans;
    engine::SceneEvent<> OnLoopActivated;

    void OnCreate() override;
};
