/*
 * Gives a train its rolling sound, engine animation and horn. OnUpdate starts the loop once
 * gameplay is on, then lets Roll match its pitch to the speed every frame. After the jump Roll
 * stops the loop for good and starts PlayHornCor, which sounds a random horn and lets Steam drive
 * the particles. The horn sources and clips share their indices, so both lists must keep the same
 * order.
 */
#include "game/level/scenery/TrainSfx.h"

#include "engine/math/Random.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/flow/GameManager.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void TrainSfx::OnStart() {
    rwd = Get<RearWheelDrive>();
    trainLoopAtRailsAS = AddSource(trainLoopAtRails);
    for (AudioClip* horn : trainHorns) trainHornsAS.push_back(AddSource(horn));
}

AudioSource* TrainSfx::AddSource(AudioClip* clip) const {
    // A source of its own for each clip lets them overlap and keeps the loop's pitch from changing
    // the horns.
    auto* source = Host()->Add<AudioSource>();
    source->playOnActivate = false;
    source->SetClip(clip);
    return source;
}

void TrainSfx::OnUpdate() {
    const bool isMuted = !SfxManager::AudioEnabled();
    trainLoopAtRailsAS->mute = isMuted;
    for (AudioSource* horn : trainHornsAS) horn->mute = isMuted;
    const float speed = rwd->rigid->Velocity().Length();
    // Once Roll clears updatePlayingLoop, neither branch runs and the loop can't start again.
    if (updatePlayingLoop && playingLoop)
        Roll(speed);
    else if (updatePlayingLoop && GameManager::inGameplay)
        StartRolling();
    if (updateLocoAnim && locoAnimState) locoAnimState->speed = speed * locoAnimMultiplier;
}

void TrainSfx::StartRolling() {
    playingLoop = true;
    trainLoopAtRailsAS->Play();
    if (!locoAnim) return;
    locoAnim->Play();
    locoAnimState = locoAnim->State("Anim");
    updateLocoAnim = true;
}

void TrainSfx::Roll(float speed) {
    // Rises with speed up to 10 and then stays: 5 gives a pitch of 0.6, 10 and more give 1.2.
    trainLoopAtRailsAS->pitch = 1.2f * Clamp01(speed * 0.1f);
    if (rwd->afterJump) {
        updatePlayingLoop = false;
        trainLoopAtRailsAS->Stop();
        StartRoutine(PlayHornCor(Random::Shared().Range(0.5f, 2.0f)), "PlayHornCor");
    } else if (!trainLoopAtRailsAS->IsPlaying()) {
        trainLoopAtRailsAS->Play();
    }
}

void TrainSfx::OnContactEnter(const Contact&) {
    if (rwd && rwd->afterJumpWithDelay && locoAnim) locoAnim->Stop();
}

Routine TrainSfx::PlayHornCor(float delay) {
    co_await RealSeconds(delay);
    if (trainHorns.empty()) co_return;
    const size_t horn = Random::Shared().Range(0, int(trainHorns.size()));
    trainHornsAS[horn]->Play();
    // Without any pattern there is no steam, even when useHornParticlePattern is off.
    if (hornParticleAnimPattern.empty() || !trainHorns[horn]) co_return;
    co_await Steam(horn);
    // Both ways through Steam can end with the particles still emitting, so they are switched off
    // here.
    hornParticle->emitting = false;
}

Routine TrainSfx::Steam(size_t horn) {
    const float length = trainHorns[horn]->Length();
    if (!useHornParticlePattern) {
        hornParticle->emitting = true;
        co_await Seconds(length);
        co_return;
    }
    const double start = Clock::Time();
    for (float time = 0; time < length; time = float(Clock::Time() - start)) {
        // The curve works as a switch over the horn's seconds, on above 0.5. The patterns need an
        // entry at the chosen horn's index.
        hornParticle->emitting = hornParticleAnimPattern.at(horn).Evaluate(time) > 0.5f;
        co_await NextFrame();
    }
}

DESCRIBE(TrainSfx, Component) {
    FIELDS(trainLoopAtRails, trainHorns, locoAnim, locoAnimMultiplier, hornParticle, useHornParticlePattern,
           hornParticleAnimPattern);
}
