#pragma once
#include <vector>

#include "engine/animation/ClipPlayer.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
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

    engine::Vector3 ragdollVelocityAfterBounce;
    float ragdollVelocityRandomFactor = 1;  ///< most that a throw scales it by; 1 = none
    float ragdollAngularVelocityMultiplierFactor = 2;
    engine::Ref<engine::SceneObject> objectToEnableAfterBounce, objectToDisableAfterBounce;

    engine::Ref<engine::ClipPlayer> anim;
    engine::Ref<engine::Collider> collider;

    void OnStart() override;
    void OnTriggerEnter(engine::Collider& other) override;

private:
    void Spend();
    void Throw(const RearWheelDrive& vehicle);
    void Throw(RagdollController& rider);
    engine::Routine TrampolineCor(engine::Ref<engine::Body> body, engine::Vector3 velocity);
    engine::Routine EnableStaticColliderWithDelay(float delay);
};
