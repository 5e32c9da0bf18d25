#pragma once
#include "engine/physics/Collider.h"
#include "game/level/variants/ObjectsPerLevel.h"

/// Ground of its own: vehicles inside get its particles and its slide sound, and their own back when they leave it.
class ParticlesCustomTrigger : public engine::Component {
public:
    static inline engine::Static<int> playerTriggerCount{0};  ///< of these volumes that the player is inside

    bool forceShowParticles = false;
    float durationChangeTime = 1;       ///< seconds
    float durationChangeTimeExit = -1;  ///< 0 or less: the same
    bool setCustomParticles = true;
    ObjectsPerLevel::ParticleCustomTypeEnum particlesCustomType = ObjectsPerLevel::ParticleCustomTypeEnum::NONE;
    bool setCustomSound = false;
    SfxManager::ClipType clipType = SfxManager::ClipType::flag;
    float clipVolume = 0.8f;
    bool dontIgnoreCollisionWithPlayer = false;
    engine::SceneEvent<engine::Collider*> TriggerEnterEvent, TriggerExitEvent;

    void OnStart() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

private:
    void PlayerEnters(engine::Collider& other);
    void PlayerLeaves(engine::Collider& other);
    /// A volume without a ground of its own only takes the ground of a player who enters.
    void ChangeGround(ObjectsPerLevel& vehicle, bool revert, bool alsoToNone = false) const;

    engine::Ref<engine::Collider> coll;
    int playerState = -1;  ///< -1 never entered, 1 inside, 0 left
    engine::Ref<ObjectsPerLevel> playerObjectPerLevel;
};
