#pragma once
#include "engine/core/Event.h"
#include "engine/core/Static.h"
#include "engine/physics2d/Joints2D.h"

/// The player's car of the 2D jump levels.
class CarController : public engine::Component {
public:
    static inline engine::Static<engine::Event<>> TriggeredGameOverVelocityEvent, TriggeredGameOverUpsideDownEvent;
    static inline engine::Static<bool> IgnoreGameOverVelocity{false}, IgnoreGameOverUpsideDown{false};

    static CarController* Instance() {
        if (!instance) instance = engine::FindFirst<CarController>();
        return instance;
    }

    engine::Ref<engine::WheelJoint2D> frontwheel, backwheel;
    engine::Ref<engine::Body2D> carRigid;

    engine::Vector2 MyVelocity() const { return carRigid ? carRigid->Velocity() : engine::Vector2(); }
    void SetMyVelocity(engine::Vector2 velocity) {
        if (carRigid) carRigid->SetVelocity(velocity);
    }
    bool AnyWheelsTouchingSomething() const { return false; }
    bool IsOnGround() const { return true; }
    void TryGameOver() {}

private:
    static inline engine::Static<engine::Ref<CarController>> instance;
};
