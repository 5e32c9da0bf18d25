/*
 * Gives a sound its own source on the first play and uses that source again from then on. Clip,
 * loop and 3D settings are applied only when the source is made here, so later changes to them
 * don't reach it. The two Play methods differ in where a new source goes: on an object created for
 * it or on the caller's.
 */
#include "game/core/audio/AudioEntity.h"

#include "game/core/audio/SfxManager.h"

using namespace engine;

namespace {

AudioSource* AddSource(const AudioEntity& entity, SceneObject& parent) {
    auto* source = parent.Add<AudioSource>();
    source->playOnActivate = false;  // only on demand, also when the object comes back
    source->SetClip(entity.clip);
    source->loop = entity.loop;
    if (entity.sfx3d) {
        source->spatialBlend = 1;
        source->rolloff = Rolloff::Linear;
        source->minDistance = 1;
        source->maxDistance = 40;
        source->doppler = 0;
    }
    return source;
}

}  // namespace

void AudioEntity::Play() {
    if (!SfxManager::AudioEnabled()) return;
    if (!audioSource) audioSource = AddSource(*this, *SceneObject::Create("audio tmp"));
    audioSource->PlayDelayed(delay);
}

void AudioEntity::Play(SceneObject& parent, float pitch, float volume) {
    if (!SfxManager::AudioEnabled()) return;
    if (!audioSource) audioSource = AddSource(*this, parent);
    if (pitch > 0) audioSource->pitch = pitch;
    if (volume >= 0) audioSource->volume = volume;
    audioSource->PlayDelayed(delay);
}

void AudioEntity::Stop() {
    // Before the first play there may be no source yet.
    if (audioSource) audioSource->Stop();
}

DESCRIBE(AudioEntity) {
    FIELDS(clip, audioSource, delay, loop, sfx3d);
}
