#pragma once
#include "engine/scene/Component.h"

/// Knows whether a wheel of a 2D car touches anything, and tells the jumping car of it.
class WheelCollisions : public engine::Component {
public:
    bool IsTouching = false;
    bool IsActive = true;

    /// For good: nothing is noticed any more.
    void DisableCollisions() { IsTouching = IsActive = false; }

    void OnPhysicsStep() override;
    void OnContactEnter2D(const engine::Contact2D& contact) override;
    void OnContactStay2D(const engine::Contact2D& contact) override;
    void OnContactExit2D(const engine::Contact2D& contact) override;

private:
    /// The car to tell, or null.
    class CarController* Touch();

    bool wasTouched = false;  ///< since the last physics step began
};
