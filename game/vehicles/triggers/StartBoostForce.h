#pragma once
#include "game/vehicles/triggers/VehicleFollower.h"

/// Shoots the vehicle off at the first press of a run.
class StartBoostForce : public VehicleFollower {
public:
    int power = 100;

    /// The level's own, found once; may be null.
    static StartBoostForce* Instance();
    void HandleGameplayStart() { boostEnabled = true; }
    void DoBoost();

    void OnStart() override;
    void OnUpdate() override;

private:
    static inline engine::Static<engine::Ref<StartBoostForce>> instance;

    bool boostEnabled = false, pointerDown = false;
};
