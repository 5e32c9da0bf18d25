#pragma once
#include "engine/physics/Contact.h"
#include "game/vehicles/triggers/VehicleFollower.h"

/// A zone that takes speed from the vehicle once, and maybe power from the power bar.
class SlowDownTrigger : public VehicleFollower {
public:
    bool useVibrations = false;
    float slowDownPercent = 0.05f;  ///< share of the speed
    bool decreasePower = false;
    bool decreaseAutoCalculate = true;  ///< all zones of the level together use up the power
    float decreasePowerPercent = 0.1f;

    /// Active zones in the own level scene.
    int AllSlowDownTrigger() const;
    float calculatedDecreasePowerPercent() const;
    void SlowDown();

    void OnStart() override;
    void OnTriggerEnter(engine::Collider& other) override { Touch(other); }
    void OnContactEnter(const engine::Contact& contact) override { Touch(*contact.other); }

private:
    void Touch(const engine::Collider& other);

    bool wasTriggered = false;
};
