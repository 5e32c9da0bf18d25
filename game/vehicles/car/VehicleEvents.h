#pragma once
#include "engine/core/Static.h"
#include "engine/scene/SceneEvent.h"

/// What happens to a vehicle during a run: each event once for the scene's own wiring and once for everybody.
/// Others that follow the vehicle hold a set of their own and raise only its wired part.
struct VehicleEvents {
    engine::SceneEvent<> ParametersSetEvent, CarJumpEvent, FirstCollisionEvent, CollisionEvent, TriggerEvent,
        StartVehicleEvent, StopVehicleEvent;

    static inline engine::Static<engine::Event<>> OnParametersSetEvent, OnCarJumpEvent, OnFirstCollisionEvent,
        OnCollisionEvent, OnTriggerEvent, OnStartGameEvent, OnDoEndGameEvent;

    void OnParametersSet(bool global) const { Raise(ParametersSetEvent, OnParametersSetEvent, global); }
    void OnCarJump(bool global) const { Raise(CarJumpEvent, OnCarJumpEvent, global); }
    void OnFirstCollision(bool global) const { Raise(FirstCollisionEvent, OnFirstCollisionEvent, global); }
    void OnCollision(bool global) const { Raise(CollisionEvent, OnCollisionEvent, global); }
    void OnTrigger(bool global) const { Raise(TriggerEvent, OnTriggerEvent, global); }
    void OnStartGame(bool global) const { Raise(StartVehicleEvent, OnStartGameEvent, global); }
    void OnDoEndGame(bool global) const { Raise(StopVehicleEvent, OnDoEndGameEvent, global); }

private:
    static void Raise(const engine::SceneEvent<>& wired, const engine::Event<>& everybody, bool global) {
        wired.Raise();
        if (global) everybody.Raise();
    }
};
