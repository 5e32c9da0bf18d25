#pragma once
#include <vector>

#include "engine/audio/AudioSource.h"
#include "engine/core/Static.h"

/// Plays short sounds once, at a place or everywhere alike. Its object outlives scene loads.
class AudioSourcePool : public engine::Component {
public:
    int poolSize = 10;                                     ///< sources to begin with
    engine::Ref<engine::SceneObject> audioSourceTemplate;  ///< none: a plain source

    /// Null until a scene has brought one.
    static AudioSourcePool* Instance() { return instance; }

    void PlayClip(engine::AudioClip* clip, const engine::Vector3& position, float volume, float pitch);
    void PlayClip2D(engine::AudioClip* clip, float volume, float pitch);
    /// One that is silent; a new one when all play.
    engine::AudioSource* GetAvailableSource();

    void OnCreate() override;

private:
    engine::AudioSource* AddSource();
    void Play(engine::AudioSource& source, engine::AudioClip* clip, float volume, float pitch, float spatialBlend);
    engine::Routine ReturnToPool(engine::Ref<engine::AudioSource> source);

    static inline engine::Static<engine::Ref<AudioSourcePool>> instance;

    std::vector<engine::Ref<engine::AudioSource>> pool;
};
