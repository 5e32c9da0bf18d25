#pragma once
#include "engine/core/Static.h"
#include "engine/physics/Collider.h"
#include "engine/physics2d/Collider2D.h"
#include "engine/scene/SceneEvent.h"

class CarController;

/// The finish zone of a level: the level is finished while the vehicle, its rider or the 2D car is inside.
class FinishTrigger : public engine::Component {
public:
    static inline engine::Static<bool> IsDone{false};
    static inline engine::Static<engine::Ref<engine::SceneObject>> Trans;          ///< the current level's zone
    static inline engine::Static<engine::Ref<engine::SceneObject>> OverrideTrans;  ///< counts in its place

    engine::Ref<engine::SceneObject> overrideEndPosition;
    bool ignoreExitTrigger = false;                ///< once finished, always finished
    bool disableCarRigidOnTrigger = false;         ///< stops what enters
    engine::Ref<engine::SceneObject> endPosTrans;  ///< where a vehicle is put at the end; none: the zone
    engine::Vector3 particlesPosOffset;
    engine::SceneEvent<> OnFinishEnterEvent, OnFinishExitEvent;

    /// Zero without a zone.
    static engine::Vector3 FinishWorldPos();
    /// `body` is what entered and is to stop; may be null.
    void SetDone(engine::Body* body);
    /// Brakes the car to a stop while no finger holds it rolling.
    static engine::Routine CheckVelocityCor(engine::Ref<CarController> car);

    void OnCreate() override;
    void OnDestroy() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;
    void OnTriggerEnter2D(engine::Collider2D& other) override;
    void OnTriggerExit2D(engine::Collider2D& other) override;

private:
    void Mark(bool isDone);
    void Celebrate(bool on) const;
    void Stop(CarController& car);

    bool done = false;
    engine::RoutineHandle velocityCheck;
};
