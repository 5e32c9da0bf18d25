#pragma once
#include "engine/physics/Body.h"
#include "game/core/utils/RandomListVector3.h"
#include "game/racing/rider/PlayerAnimController.h"

/// A rider on another racer than the player's. The player's vehicle can run into it, once: it falls off in loose
/// bodies. Until then its shapes notice others and stop nobody.
class RivalRider : public PlayerAnimController {
public:
    Refs<engine::Body> addVelocityOnCollision;  ///< thrown by the hit
    float addVelocityMultiplier = 0.625f;       ///< share of the vehicle's velocity
    RandomListVector3 addLocalVelocityRand;     ///< metres per second on top

    bool itsOpponent() const override { return true; }

    void OnStart() override;
    void OnTriggerEnter(engine::Collider& other) override;

protected:
    void InitGameplayAnim() override;
    /// Whether touching that shape may knock the rider off; shapes that never will are ignored from then on.
    virtual bool CanTriggerCollider(engine::Collider& shape) = 0;
    virtual void DoTrigger(engine::Collider& shape);
    virtual engine::Vector3 ExtraVelocity() const { return addLocalVelocityRand.Random(); }
    virtual engine::Vector3 ExtraSpin() const { return {}; }

    static bool IsOfVehicle(const engine::Collider& shape);
    void IgnoreContacts(engine::Collider& shape) const;

    std::string startAnimName = "Idle";  ///< before the race

private:
    void FallOff();

    bool wasTriggered = false;
    Refs<engine::Body> rigidbodies;
};
