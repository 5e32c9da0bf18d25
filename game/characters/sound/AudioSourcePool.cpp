/*
 * Keeps a stock of sound sources for reuse. A play takes a silent one, sets it up, switches its
 * object on and starts a routine that clears the clip and switches the object off once the sound
 * has ended. The first pool stays as the shared instance.
 */
#include "game/characters/sound/AudioSourcePool.h"

#include "engine/scene/Scenes.h"
#include "game/core/audio/SfxManager.h"

using namespace engine;

void AudioSourcePool::OnCreate() {
    // A later scene may bring another pool; that one removes its own object and the first goes on.
    if (instance) return Destroy(Host());
    instance = this;
    Scenes::Keep(Host());
    for (int i = 0; i < poolSize; ++i) AddSource();
}

AudioSource* AudioSourcePool::AddSource() {
    if (!audioSourceTemplate) {
        SceneObject* plain = SceneObject::Create("PooledAudioSource", Host());
        plain->SetActive(false);
        plain->Add<AudioSource>();
        audioSourceTemplate = plain;
    }
    SceneObject* object = Copy(audioSourceTemplate, Host());
    object->SetActive(false);
    auto* source = object->GetOrAdd<AudioSource>();
    // Otherwise switching the object on in Play could start the sound by itself.
    source->playOnActivate = false;
    pool.emplace_back(source);
    return source;
}

AudioSource* AudioSourcePool::GetAvailableSource() {
    for (AudioSource* source : pool)
        if (source && !source->IsPlaying()) return source;
    // With ten sources playing, the eleventh sound adds one, which then stays in the pool.
    return AddSource();
}

void AudioSourcePool::PlayClip(AudioClip* clip, const Vector3& position, float volume, float pitch) {
    if (!SfxManager::SfxEnabled() || !clip) return;
    AudioSource& source = *GetAvailableSource();
    source.Host()->SetPosition(position);
    Play(source, clip, volume, pitch, 1);
}

void AudioSourcePool::PlayClip2D(AudioClip* clip, float volume, float pitch) {
    if (SfxManager::SfxEnabled() && clip) Play(*GetAvailableSource(), clip, volume, pitch, 0);
}

void AudioSourcePool::Play(AudioSource& source, AudioClip* clip, float volume, float pitch, float spatialBlend) {
    source.SetClip(clip);
    source.volume = volume;
    source.pitch = pitch;
    source.spatialBlend = spatialBlend;
    source.Host()->SetActive(true);
    source.Play();
    StartRoutine(ReturnToPool(&source));
}

Routine AudioSourcePool::ReturnToPool(Ref<AudioSource> source) {
    while (source && source->IsPlaying()) co_await NextFrame();
    // The source may have been destroyed during the wait.
    if (!source) co_return;
    source->SetClip(nullptr);
    source->Host()->SetActive(false);
}

DESCRIBE(AudioSourcePool, Component) {
    FIELDS(poolSize, audioSourceTemplate);
}
