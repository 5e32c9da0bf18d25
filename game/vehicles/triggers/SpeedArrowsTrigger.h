#pragma once
#include "game/vehicles/triggers/BoostPad.h"

/// A boost pad of arrows, along which a light runs.
class SpeedArrowsTrigger : public BoostPad {
public:
    float animStepInterval = 0.066f;  ///< seconds, real time

    void NextAnimStep();
    engine::Routine ArrowsCor();

    void OnStart() override;
    void OnUpdate() override;

protected:
    void OnThrown() override;

private:
    void LightAll(bool on) const;

    Lamps renderers;
    double nextAnimStepTime = 0;
    size_t animIndex = 0;
};
