/*
 * Plays an object's sound through a fixed set of voices, or through a throwaway object at a given
 * place. Trigger and contact calls meet in Enter, Stay and Leave, which filter the visitor and let
 * SoundFor choose the way of playing. Each way asks AllowToPlaySound, which keeps the interval and
 * the single play. For looped sounds Notice and OnPhysicsStep share a count of steps that ends the
 * sound when visits stop being reported. OnCreate has to run first, since it builds the voices and
 * the particle effects.
 */
#include "game/characters/sound/Add3DAudioSource.h"

#include "engine/render/effects/ParticleSystem.h"
#include "engine/text/Format.h"
#include "game/characters/runner_race/ThirdPersonController.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/utils/Touched.h"
#include "sdk/foundation/core/ExtensionMethods.h"

using namespace engine;

// Setting up

void Add3DAudioSource::OnCreate() {
    if (useTriggerZone) {
        auto* renderer = disableRendererOfTriggerZone ? Get<Renderer>() : nullptr;
        if (renderer) renderer->SetEnabled(false);
        if (auto* shape = Get<Collider>()) shape->isTrigger = true;
        // Comes before the voices are made, because AddSource copies the distances into each of
        // them.
        ScaleDistances();
        if (playAtTriggerPoint) MakeParticles();
    }
    // Each voice draws its clip here and keeps it, while PlaySoundAtPosition draws anew for each
    // play. Without a clip there are no voices, so PlaySound finds no index and returns.
    for (int i = 0; i < maxSimultaneousPlaysPerClip && !IsWithoutClip(); ++i) {
        AudioSource* source = AddSource(*Host(), GetRandomClip());
        source->loop = loopSound;
        audioSources.push_back({source, {}, {}});
    }
}

// The largest side counts: a scale of (1, 4, 2) turns distances of 2 and 15 into 8 and 60, and the
// limits bring the latter down to 30.
void Add3DAudioSource::ScaleDistances() {
    const Vector3& scale = Host()->LocalScale();
    const float largest = std::max({scale.x, scale.y, scale.z});
    minDistance = Clamp(largest * minDistance, 1.0f, 10.0f);
    maxDistance = Clamp(largest * maxDistance, 5.0f, 30.0f);
}

void Add3DAudioSource::MakeParticles() {
    SceneObject* child = Host()->Child(0);
    SceneObject* original = child ? child : optionalParticleAtTriggerPoint.Get();
    if (!original) return;
    for (int i = 0; i < maxSimultaneousPlaysPerClip; ++i) {
        SceneObject* effect = i == 0 ? original : Copy(original, Host());
        auto* particles = effect->Get<ParticleSystem>();
        if (!particles) return;
        particles->playOnActivate = false;
        particles->Stop();
        particleSystems.emplace_back(particles);
    }
}

AudioSource* Add3DAudioSource::AddSource(SceneObject& object, AudioClip* clip) const {
    auto* source = object.Add<AudioSource>();
    source->SetClip(clip);
    source->playOnActivate = false;
    source->spatialBlend = 1;
    source->rolloff = Rolloff::Linear;
    source->doppler = 0;
    source->volume = defaultVolume;
    source->minDistance = minDistance;
    source->maxDistance = maxDistance;
    return source;
}

AudioClip* Add3DAudioSource::GetRandomClip() const {
    return soundClip ? soundClip : Quorvane::PickRandom(soundClips).value_or(nullptr);
}

// Whether it sounds

bool Add3DAudioSource::AllowToPlaySound() {
    if (DEBUG)
        Log::Error(
            FormatList("AllowToPlaySound called, withoutSoundClip: {0}, playOnce: {1}, playCount: {2}, name: {3}",
                       {IsWithoutClip(), playOnce, playCount, ObjectName()}));
    if (Clock::Time() - lastPlaySoundTime < onPlaySoundInterval) return false;
    if (IsWithoutClip()) return Decide("1", false);
    if (!playOnce) return Decide("4", true);
    // The count rises on asking, not on playing. PlaySound therefore checks the sound setting and
    // a free voice beforehand.
    return playCount++ > 0 ? Decide("3", false) : Decide("2", true);
}

bool Add3DAudioSource::Decide(const char* reason, bool isAllowed) const {
    if (DEBUG) Log::Error(reason);
    return isAllowed;
}

// A voice that is fading out still plays, so it is not free until FadeOut has stopped it.
int Add3DAudioSource::GetAvailableAudioSourceIndex() const {
    for (int i = 0; i < int(audioSources.size()); ++i)
        if (!audioSources[i].source->IsPlaying()) return i;
    return -1;
}

void Add3DAudioSource::SwitchShapeOff() const {
    auto* shape = disableColliderAfterPlay ? Get<Collider>() : nullptr;
    if (shape) shape->SetEnabled(false);
}

// Sounds

void Add3DAudioSource::PlaySound() {
    const int index = GetAvailableAudioSourceIndex();
    if (!SfxManager::SfxEnabled() || index < 0 || !AllowToPlaySound()) return;
    AudioSource& source = *audioSources[index].source;
    source.volume = defaultVolume;
    source.Play();
    lastPlaySoundTime = Clock::Time();
    SwitchShapeOff();
}

void Add3DAudioSource::PlaySoundSmoothly(float fadeDuration) {
    const int index = GetAvailableAudioSourceIndex();
    if (!SfxManager::SfxEnabled() || index < 0 || !AllowToPlaySound()) return;
    SwitchShapeOff();
    Voice& voice = audioSources[index];
    StopRoutine(voice.fadeIn);
    voice.fadeIn = StartRoutine(FadeIn(voice.source, fadeDuration));
}

Routine Add3DAudioSource::FadeIn(Ref<AudioSource> source, float duration) {
    source->volume = 0;
    source->Play();
    lastPlaySoundTime = Clock::Time();
    // With a duration of 2, half a second in gives a quarter of the default volume. A duration of
    // 0 skips the loop, and with it the division, and goes straight to full volume.
    for (float time = 0; time < duration; time += Clock::FrameTime()) {
        source->volume = Clamp01(time / duration) * defaultVolume;
        co_await NextFrame();
    }
    source->volume = defaultVolume;
    SwitchShapeOff();
}

void Add3DAudioSource::StopAllSoundsSmoothly(float fadeDuration) {
    for (Voice& voice : audioSources) {
        if (!voice.source->IsPlaying()) continue;
        StopRoutine(voice.fadeOut);
        voice.fadeOut = StartRoutine(FadeOut(voice.source, fadeDuration));
    }
}

Routine Add3DAudioSource::FadeOut(Ref<AudioSource> source, float duration) {
    const float from = source->volume;
    for (float time = 0; time < duration; time += Clock::FrameTime()) {
        source->volume = Lerp(from, 0, time / duration);
        co_await NextFrame();
    }
    // Stopped before the volume is restored, or the end would be heard at full volume.
    source->Stop();
    source->volume = defaultVolume;
}

// At a place

void Add3DAudioSource::PlaySoundAtPosition(const Vector3& position) {
    if (DEBUG)
        Log::Error(FormatList("PlaySoundAtPosition called at: ({0:F2}, {1:F2}, {2:F2})",
                              {position.x, position.y, position.z}));
    // The effect shows even when the sound is switched off or held back by the interval.
    EnableParticle(position);
    if (!SfxManager::SfxEnabled() || !AllowToPlaySound()) return;
    SwitchShapeOff();
    AudioClip* clip = GetRandomClip();
    if (!clip) return;
    SceneObject* place = SceneObject::Create("Temp3DSound");
    place->SetPosition(position);
    // This source is not among the voices, so such sounds may overlap, and Hush does not cut them
    // off.
    AddSource(*place, clip)->Play();
    lastPlaySoundTime = Clock::Time();
    DestroyAfter(place, clip->Length() + 0.1);
}

void Add3DAudioSource::EnableParticle(const Vector3& pos) {
    if (particleSystems.empty()) return;
    if (ParticleSystem* particles = particleSystems[particleIndex]) {
        particles->Host()->SetPosition(pos);
        particles->Play();
    }
    // The effects take turns: three of them are used as 0, 1, 2, 0, so an earlier one can play on
    // while the next starts.
    particleIndex = (particleIndex + 1) % int(particleSystems.size());
}

// Who comes and goes

void Add3DAudioSource::OnTriggerEnter(Collider& other) {
    // The flag lets either the trigger calls or the contact calls through, so one visit is not
    // handled twice.
    if (!useColliderInsteadOfTrigger) Enter(*other.Host());
}
void Add3DAudioSource::OnTriggerStay(Collider& other) {
    if (!useColliderInsteadOfTrigger) Stay(*other.Host());
}
void Add3DAudioSource::OnTriggerExit(Collider& other) {
    if (!useColliderInsteadOfTrigger) Leave(*other.Host());
}
void Add3DAudioSource::OnContactEnter(const Contact& contact) {
    if (useColliderInsteadOfTrigger) Enter(Touched(contact));
}
void Add3DAudioSource::OnContactStay(const Contact& contact) {
    if (useColliderInsteadOfTrigger) Stay(Touched(contact));
}
void Add3DAudioSource::OnContactExit(const Contact& contact) {
    if (useColliderInsteadOfTrigger) Leave(Touched(contact));
}

// False while sounds are off, which also makes Leave do nothing; a watched loop then ends through
// OnPhysicsStep, as Notice no longer resets the count.
bool Add3DAudioSource::Heeds(const SceneObject& other) const {
    return useTriggerZone && SfxManager::SfxEnabled() && (!interractOnlyWithCharactersTag || other.tag == characterTag);
}

bool Add3DAudioSource::IsWanted(const SceneObject& other) const {
    if (!interractOnlyWithPlayer) return true;
    const auto* runner = other.Get<ThirdPersonController>();
    return runner && !runner->opponentAI;
}

/// Who is sent back or falls limp is gone without a call.
void Add3DAudioSource::OnPhysicsStep() {
    // A noticed visitor resets the count; the third step in a row without one ends the sound.
    if (isVisited && ++stepsAlone > 2) Hush();
}

void Add3DAudioSource::Notice(const SceneObject& other) {
    // A shape that is switched off after the play reports no more visitors to reset the count, so
    // watching it would cut its loop short.
    if (!loopSound || disableColliderAfterPlay || !Heeds(other) || !IsWanted(other)) return;
    isVisited = true;
    stepsAlone = 0;
}

void Add3DAudioSource::Enter(const SceneObject& other) {
    Notice(other);
    if (Heeds(other)) SoundFor(other);
}

void Add3DAudioSource::Stay(const SceneObject& other) {
    Notice(other);
    // One time serves all visitors: with an interval of 0.5, a second character that touches 0.2
    // seconds after the first one's play has to wait too.
    if (!useOnStay || !Heeds(other) || Clock::Time() - lastOnStayTime <= onStayInterval) return;
    lastOnStayTime = Clock::Time();
    SoundFor(other);
}

void Add3DAudioSource::SoundFor(const SceneObject& other) {
    if (!IsWanted(other)) return;
    if (playAtTriggerPoint)
        PlaySoundAtPosition(other.Position());
    else if (useFadeInOut)
        PlaySoundSmoothly(1);
    else
        PlaySound();
}

void Add3DAudioSource::Leave(const SceneObject& other) {
    if (Heeds(other) && IsWanted(other)) Hush();
}

void Add3DAudioSource::Hush() {
    // Cleared before the early return, so that the watch in OnPhysicsStep ends the sound once and
    // not again at each step.
    isVisited = false;
    if (useFadeInOut) return StopAllSoundsSmoothly(1);
    for (Voice& voice : audioSources) voice.source->Stop();
}

DESCRIBE(Add3DAudioSource, Component) {
    FIELDS(soundClip, soundClips, onPlaySoundInterval, minDistance, maxDistance, maxSimultaneousPlaysPerClip, loopSound,
           defaultVolume, interractOnlyWithCharactersTag, interractOnlyWithPlayer, useTriggerZone,
           useColliderInsteadOfTrigger, useOnStay, onStayInterval, disableRendererOfTriggerZone,
           disableColliderAfterPlay, playOnce, playAtTriggerPoint, useFadeInOut, DEBUG, optionalParticleAtTriggerPoint,
           characterTag);
    OPERATIONS(PlaySound, PlaySoundSmoothly, StopAllSoundsSmoothly, PlaySoundAtPosition);
}
