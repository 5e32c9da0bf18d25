#pragma once
#include <vector>

#include "engine/animation/ClipPlayer.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneEvent.h"
#include "game/core/audio/SfxManager.h"

class RagdollController;
class RearWheelDrive;

/// Throws the vehicle or its rider back into the air.
class TrampolineTrigger : public engine::Component {
public:
    std::vector<SfxManager::ClipType> clipsOnTrigger;
    engine::Vector2 clipsPitchRandom{0.9f, 1.1f};
    bool setColliderCollision = false;  ///< after a throw it is solid, else nothing
    float trampolinePower = 1;          ///< share of the fall that comes back
    float trampolineForwardFactor = 1;  ///< metres per second along the vehicle
    float constantVelocityToAdd = 8;    ///< metres per second along the trampoline's up axis
    float somersault = 0;               ///< seconds in which the thrown vehicle turns over; 0: it doesn't

    engine::Vector3 ragdollVelocityAfterBounce;
    float ragdollVelocityRandomFactor = 1;  ///< most that a throw scales it by; 1 = none
    float ragdollAngularVelocityMultiplierFactor = 2;
    float ragdollSomersault = 0;      ///< radians per second that a throw turns the rider forwards
    float ragdollFallReturned = 0;    ///< share of the rider's fall that comes back on top
    float ragdollForwardSeconds = 0;  ///< so long his flying force has pushed him forward on top
    float ragdollSpeedKept = 0;       ///< share of his speed ahead that he keeps on top: the faster, the farther
    bool ragdollNeverSlower = false;  ///< whoever comes faster stays so
    float ragdollFaster = 0;          ///< metres per second ahead on top of that, felt at any speed
    float ragdollFallAhead = 0;       ///< share of the rider's fall that carries him ahead on top
    float ragdollGliding = 0;         ///< metres per second of falling that are no dive and carry nobody ahead
    float ragdollKickSeconds = 0;     ///< in which those two fade again; 0: they stay
    float ragdollShake = 0;           ///< seconds that a throw shakes the view
    float middleHalfWidth = 0;        ///< metres: whoever is steered so near to its middle is thrown further
    engine::Vector3 middlePush{0, 1, 3};
    engine::SceneEvent<> OnMiddleHitEvent;
    engine::Ref<engine::SceneObject> objectToEnableAfterBounce, objectToDisableAfterBounce;

    engine::Ref<engine::ClipPlayer> anim;
    engine::Ref<engine::Collider> collider;

    void OnStart() override;
    void OnTriggerEnter(engine::Collider& other) override;

private:
    void Spend();
    void Throw(const RearWheelDrive& vehicle);
    void Throw(RagdollController& rider);
    engine::Vector3 VelocityAfterBounce(const RagdollController& rider) const;
    float Kick(const RagdollController& rider) const;
    engine::Routine LetKickFade(engine::Ref<RagdollController> rider, float kick);
    bool IsMiddleHit(const RagdollController& rider) const;
    engine::Routine TrampolineCor(engine::Ref<engine::Body> body, engine::Vector3 velocity);
    engine::Routine EnableStaticColliderWithDelay(float delay);
};
