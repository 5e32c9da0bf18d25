#pragma once
#include "game/level/volumes/SlowMotionZone.h"

/// Slows the game while the vehicle is right in front of the finish.
class FinishSlowMotionTrigger : public SlowMotionZone {
public:
    bool finishedLevel = false;

    void OnFinishTrigger();

    void OnStart() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

protected:
    bool IsOver() const override { return finishedLevel; }
    float LeastOnReturn() const override { return 0.2f; }
};
