#pragma once
#include "engine/scene/SceneEvent.h"
#include "game/level/animation/AnimatedFigure.h"

/// An animal that stands around or walks until it is struck.
class Sheep : public AnimatedFigure {
public:
    engine::SceneEvent<> OnTrigger;  ///< it was struck
    bool useMoveAnim = false;        ///< a body that walks
    std::string moveAnimName;
    float moveAnimSpeedFactor = 100;  ///< clip speed for each metre per second

    void OnStart() override { StartRoutine(Begin(), "Begin"); }
    void OnUpdate() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnContactEnter(const engine::Contact& contact) override;

private:
    engine::Routine Begin();
};
