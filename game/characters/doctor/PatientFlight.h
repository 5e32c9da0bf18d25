#pragma once
#include "engine/scene/Component.h"

/// Beside the rider's controller: while the player holds the screen a patient doesn't tumble through the air but flies
/// head first, and leans to the side that he is steered to. Near the ground he is free to roll.
class PatientFlight : public engine::Component {
public:
    float pitch = 70;     ///< degrees forwards; 90 = level
    float dive = 0;       ///< degrees more for each metre per second that he falls, less as he rises
    float lean = 5;       ///< degrees to the side for each metre per second
    float steepest = 55;  ///< degrees to the side
    float rate = 9;       ///< share of the way to that attitude per second
    float height = 2.2f;  ///< metres over ground from which he flies

    void OnPhysicsStep() override;
};
