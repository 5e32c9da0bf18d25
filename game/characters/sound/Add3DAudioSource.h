#pragma once
#include <vector>

#include "engine/audio/AudioSource.h"

namespace engine {
class ParticleSystem;
}

/// Gives an object of the level its own sound, heard from its place: played when somebody enters its volume or touches
/// it, or when another component asks.
class Add3DAudioSource : public engine::Component {
public:
    engine::Ref<engine::AudioClip> soundClip;                ///< goes before the others
    std::vector<engine::Ref<engine::AudioClip>> soundClips;  ///< one of them by chance
    float onPlaySoundInterval = 0;                           ///< least seconds between two plays
    float minDistance = 2, maxDistance = 15;                 ///< metres; a volume's size scales them
    int maxSimultaneousPlaysPerClip = 1;
    bool loopSound = false;
    float defaultVolume = 1;

    // Who makes it sound, and how
    bool interractOnlyWithCharactersTag = true;
    bool interractOnlyWithPlayer = true;  ///< the player's runner
    bool useTriggerZone = false;          ///< nobody does without it; turns the first shape into a volume
    bool useColliderInsteadOfTrigger = false;
    bool useOnStay = false;    ///< sounds again for who stays
    float onStayInterval = 0;  ///< least seconds between two such plays
    bool disableRendererOfTriggerZone = true;
    bool disableColliderAfterPlay = false;
    bool playOnce = false;
    bool playAtTriggerPoint = false;  ///< where the character is, with a particle effect
    bool useFadeInOut = false;
    bool DEBUG = false;
    engine::Ref<engine::SceneObject> optionalParticleAtTriggerPoint;  ///< a child goes before it
    std::string characterTag = "Character";

    void PlaySound();
    void PlaySoundSmoothly(float fadeDuration);
    void StopAllSoundsSmoothly(float fadeDuration);
    void PlaySoundAtPosition(const engine::Vector3& position);
    /// Counts as the single play of `playOnce`.
    bool AllowToPlaySound();
    /// -1 when all play.
    int GetAvailableAudioSourceIndex() const;
    engine::AudioClip* GetRandomClip() const;
    void EnableParticle(const engine::Vector3& pos);

    void OnCreate() override;
    void OnPhysicsStep() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerStay(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;
    void OnContactEnter(const engine::Contact& contact) override;
    void OnContactStay(const engine::Contact& contact) override;
    void OnContactExit(const engine::Contact& contact) override;

private:
    /// A source with what runs on it.
    struct Voice {
        engine::Ref<engine::AudioSource> source;
        engine::RoutineHandle fadeIn, fadeOut;
    };

    bool IsWithoutClip() const { return !soundClip && soundClips.empty(); }
    void ScaleDistances();
    void MakeParticles();
    engine::AudioSource* AddSource(engine::SceneObject& object, engine::AudioClip* clip) const;
    bool Decide(const char* reason, bool isAllowed) const;
    void SwitchShapeOff() const;
    engine::Routine FadeIn(engine::Ref<engine::AudioSource> source, float duration);
    engine::Routine FadeOut(engine::Ref<engine::AudioSource> source, float duration);

    bool Heeds(const engine::SceneObject& other) const;
    bool IsWanted(const engine::SceneObject& other) const;
    void Enter(const engine::SceneObject& other);
    void Stay(const engine::SceneObject& other);
    void Leave(const engine::SceneObject& other);
    void SoundFor(const engine::SceneObject& other);
    void Notice(const engine::SceneObject& other);
    void Hush();

    std::vector<Voice> audioSources;
    std::vector<engine::Ref<engine::ParticleSystem>> particleSystems;
    int particleIndex = 0;
    int playCount = 0;
    bool isVisited = false;
    int stepsAlone = 0;  ///< physics steps since somebody was noticed inside
    double lastPlaySoundTime = 0, lastOnStayTime = 0;
};
