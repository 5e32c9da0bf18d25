/*
 * Plays a random clip when a rider or an empty vehicle enters. The source is added in OnCreate, so
 * PlayAudio, which is also a scene operation, must not run before that.
 */
#include "game/level/volumes/TriggerPlayAudio.h"

#include "engine/math/Random.h"
#include "engine/physics/Collider.h"
#include "engine/render/Renderer.h"
#include "game/core/audio/SfxManager.h"
#include "game/level/PlayerTests.h"

using namespace engine;

void TriggerPlayAudio::OnCreate() {
    audioSource = Host()->Add<AudioSource>();
    if (auto* renderer = Get<Renderer>()) renderer->SetEnabled(false);
}

void TriggerPlayAudio::OnTriggerEnter(Collider& other) {
    if (IsRiderOrEmptyVehicle(other)) PlayAudio();
}

void TriggerPlayAudio::PlayAudio() {
    // Comes before the sound checks, so with onlyOnce a touch uses up the volume even while audio
    // is off.
    if (auto* collider = Get<Collider>(); collider && onlyOnce) collider->SetEnabled(false);
    if (!SfxManager::AudioEnabled() || audioClips.empty()) return;
    audioSource->SetClip(audioClips[Random::Shared().Range(0, int(audioClips.size()))]);
    audioSource->Play();
}

DESCRIBE(TriggerPlayAudio, Component) {
    FIELDS(audioClips, onlyOnce);
    OPERATIONS(PlayAudio);
}
