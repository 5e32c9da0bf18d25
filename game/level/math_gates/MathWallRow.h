#pragma once
#include <vector>

#include "game/level/math_gates/MathWall.h"

/// A row of math gates across the run-up, of which only one counts.
class MathWallRow : public engine::Component {
public:
    using MathActionMethod = engine::Handler<const MathMultiplierController::MathActionParams&>;

    std::vector<engine::Ref<MathWall>> walls;

    /// Once. The handler gets the operation of the gate that counts.
    void Init(MathActionMethod method);
    /// The vehicle has entered a gate: the one nearest to it counts, and the row is gone.
    void DoMath(const MathMultiplierController::MathActionParams& action, engine::SceneObject* vehicle);

private:
    bool isInited = false, isTriggered = false;
    MathActionMethod mathActionMethod;
};
