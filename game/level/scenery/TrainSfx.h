#pragma once
#include "engine/animation/ClipPlayer.h"
#include "engine/audio/AudioSource.h"
#include "engine/math/Curve.h"
#include "engine/render/effects/ParticleSystem.h"
#include "game/level/Refs.h"

class RearWheelDrive;

/// A locomotive's sounds and moving rods: it rolls on rails until it jumps, then blows its horn.
class TrainSfx : public engine::Component {
public:
    engine::Ref<engine::AudioClip> trainLoopAtRails;
    Refs<engine::AudioClip> trainHorns;
    engine::Ref<engine::ClipPlayer> locoAnim;
    float locoAnimMultiplier = 0.1f;  ///< clip speed for each metre per second
    engine::Ref<engine::ParticleSystem> hornParticle;
    bool useHornParticlePattern = false;                 ///< else it steams for as long as the horn sounds
    std::vector<engine::Curve> hornParticleAnimPattern;  ///< for each horn, over seconds: above 0.5 it steams

    engine::Ref<RearWheelDrive> rwd;
    engine::Ref<engine::AudioSource> trainLoopAtRailsAS;
    Refs<engine::AudioSource> trainHornsAS;
    engine::Ref<engine::ClipState> locoAnimState;
    bool updateLocoAnim = false;
    bool updatePlayingLoop = true, playingLoop = false;  ///< it has not jumped yet; it rolls

    void OnStart() override;
    void OnUpdate() override;
    void OnContactEnter(const engine::Contact& contact) override;

private:
    engine::AudioSource* AddSource(engine::AudioClip* clip) const;
    void StartRolling();
    void Roll(float speed);
    engine::Routine PlayHornCor(float delay);
    engine::Routine Steam(size_t horn);
};
