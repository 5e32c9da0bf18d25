/*
 * Gives each entry of the clip list its own audio source on the manager's object, and plays,
 * changes and stops effects through it. Requests reach a source through Source, which answers null
 * for a slot that is out of range, ignored or without a clip, so a caller may name any slot and at
 * worst gets silence. The two switches are static and cached from the settings store, whereas
 * sources and remembered volumes belong to the manager that Init has set up.
 */
#include "game/core/audio/SfxManager.h"

#include "engine/audio/Audio.h"
#include "engine/math/Random.h"
#include "engine/storage/SettingsStore.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/GameManager.h"
#include "game/economy/offers/FortuneWheelPopup.h"

using namespace engine;

namespace {

/// Editions whose sounds may change outside a run too.
constexpr EditionSet alwaysChangingEditions{Edition05, Edition10};

void Show(const std::vector<Ref<SceneObject>>& objects, bool on) {
    for (SceneObject* object : objects)
        if (object) object->SetActive(on);
}

// The store is asked only while the cache holds -1, with on as the fallback. Any value other than
// 1 reads as off.
bool ReadSwitch(Static<int>& state, const char* key) {
    if (state == -1) state = SettingsStore::GetInt(key, 1);
    return state == 1;
}

void WriteSwitch(Static<int>& state, const char* key, bool on) {
    // Reading first fills the cache, so an unchanged setting is neither written again nor resets
    // the master volume.
    if (ReadSwitch(state, key) == on) return;
    state = on ? 1 : 0;
    SettingsStore::SetInt(key, state);
    // Turning on either switch, effects or music, brings the master volume back to full; turning
    // one off leaves it alone.
    if (on) Audio::masterVolume = 1.0f;
}

}  // namespace

SfxManager* SfxManager::Instance() {
    // The search repeats on each call while the scene has no manager. The reference is set before
    // Init, which thus runs once for the manager found.
    if (!instance) {
        instance = FindFirst<SfxManager>();
        if (instance) instance->Init();
    }
    return instance;
}

void SfxManager::Init() {
    audioSources.clear();
    clipVolumes.clear();
    // Replacements go in before the sources are built, so they get a source like any other clip. A
    // slot past the end lengthens the list: slot 70 with 60 clips resizes it to 71 and leaves 60
    // to 69 empty.
    for (const OwnClip& own : ownClips) {
        if (size_t(own.slot) >= clips.size()) clips.resize(size_t(own.slot) + 1);
        clips[size_t(own.slot)] = own.clip;
    }
    // Even an empty clip gets a source and a volume, which keeps the index in both lists equal to
    // the slot number.
    for (AudioClip* clip : clips) {
        auto* source = Host()->Add<AudioSource>();
        source->playOnActivate = false;
        source->SetClip(clip);
        audioSources.emplace_back(source);
        clipVolumes.push_back(source->volume);
    }
    UpdateSfxObject();
    UpdateMusicObject();
}

void SfxManager::UpdateSfxObject() {
    Show(sfxOnObjects, SfxEnabled());
    Show(sfxOffObjects, !SfxEnabled());
}

void SfxManager::UpdateMusicObject() {
    Show(musicOnObjects, MusicEnabled());
    Show(musicOffObjects, !MusicEnabled());
}

AudioSource* SfxManager::Source(ClipType clip) const {
    const size_t slot = size_t(clip);
    // The range check also covers calls made before Init has filled the list.
    if (slot >= audioSources.size() || std::ranges::find(ignoringClips, clip) != ignoringClips.end()) return nullptr;
    AudioSource* source = audioSources[slot];
    return source && source->Clip() ? source : nullptr;
}

AudioSource* SfxManager::PlayingSource(ClipType clip) const {
    AudioSource* source = Source(clip);
    return source && source->IsPlaying() ? source : nullptr;
}

// Switches

bool SfxManager::SfxEnabled() {
    return ReadSwitch(_sfxState, "sfxEnabled");
}
void SfxManager::SetSfxEnabled(bool on) {
    WriteSwitch(_sfxState, "sfxEnabled", on);
}
bool SfxManager::MusicEnabled() {
    return ReadSwitch(_musicState, "musicEnabled");
}
void SfxManager::SetMusicEnabled(bool on) {
    WriteSwitch(_musicState, "musicEnabled", on);
}

// The setting changes first, because the objects, the volumes and the click all depend on its new
// value. The event comes last, so listeners find everything already switched.
void SfxManager::SwitchSoundEnabled() {
    SetSfxEnabled(!SfxEnabled());
    UpdateSfxObject();
    // Sources are muted, not stopped, so a running loop goes on silently and is heard again once
    // its remembered volume returns.
    for (size_t slot = 0; slot < audioSources.size(); ++slot)
        if (audioSources[slot]) audioSources[slot]->volume = SfxEnabled() ? clipVolumes[slot] : 0;
    if (SfxEnabled()) PlaySound(ClipType::buttonDown);
    SwitchAudioStateEvent.Raise();
}

void SfxManager::SwitchMusicEnabled() {
    SetMusicEnabled(!MusicEnabled());
    UpdateMusicObject();
    // The click is an effect, so it stays silent here while effects are off, whichever way music
    // was switched.
    PlaySound(ClipType::buttonDown);
    SwitchAudioStateEvent.Raise();
}

// Playing

void SfxManager::PlaySound(ClipType clip) {
    PlaySound(clip, 1, 1);
}

void SfxManager::PlaySound(ClipType clip, float volume, float pitch, float delay, float startTime, bool loop) {
    AudioSource* source = Source(clip);
    // A slot has a single source: a one-shot takes it over even while it plays, and only a request
    // for a loop gives way.
    if (!source || !SfxEnabled() || (loop && source->IsPlaying())) return;
    source->loop = loop;
    source->volume = volume;
    source->pitch = pitch;
    source->SetPosition(startTime);
    // Delays of up to a millisecond count as none.
    if (delay > 0.001f)
        source->PlayDelayed(delay);
    else
        source->Play();
}

void SfxManager::PlaySoundIfCan(ClipType clip, float volume, float pitch, float delay, float startTime, bool loop) {
    if (!IsPlaying(clip)) PlaySound(clip, volume, pitch, delay, startTime, loop);
}

// Pitch comes before volume here, the reverse of PlaySound, so check the order when changing a
// call from one to the other.
void SfxManager::PlaySoundLoop(ClipType clip, float pitch, float volume) {
    AudioSource* source = Source(clip);
    if (!source || !SfxEnabled() || source->IsPlaying()) return;
    source->loop = true;
    source->volume = volume;
    source->pitch = pitch;
    source->Play();
}

void SfxManager::PlayRandomSound(const std::vector<ClipType>& choices, float volume, float pitch, float delay,
                                 float startTime, bool loop) {
    if (choices.empty()) return;
    // The upper bound is exclusive: three choices give an index from 0 to 2.
    PlaySound(choices[Random::Shared().Range(0, int(choices.size()))], volume, pitch, delay, startTime, loop);
}

void SfxManager::PlayRagdollHit(float volume) {
    // Adding 1 brings ragdollHit7 into the draw. The seven hits must stay next to each other in
    // the enum, or other sounds would be drawn.
    const int hit = Random::Shared().Range(int(ClipType::ragdollHit1), int(ClipType::ragdollHit7) + 1);
    PlaySound(ClipType(hit), volume, Random::Shared().Range(0.95f, 1.05f));
}

void SfxManager::PlayTossingCoins(float duration) {
    // Sets the flag and tests its former value in one step; a further call is dropped along with
    // its duration.
    if (std::exchange(isTossing, true)) return;
    coinsTossCoro = StartRoutine(TossCoins(duration), "TossCoins");
}

void SfxManager::StopTossingCoinsAudio() {
    StopRoutine(coinsTossCoro);
    isTossing = false;
}

Routine SfxManager::TossCoins(float duration) {
    if (!IsClipAvailable(ClipType::coin)) co_return;
    // The wait is taken off before the test, so even a duration of 0 gives one coin, and 0.5
    // seconds give two or three.
    do {
        const float wait = Random::Shared().Range(0.2f, 0.3f);
        duration -= wait;
        co_await Seconds(wait);
        // The volume lies between 0.2 and 0.5.
        PlaySound(ClipType::coin, Random::Shared().Range(0.4f, 1.0f) * 0.5f, 1);
    } while (duration > 0);
}

void SfxManager::StopSound(ClipType clip) {
    if (AudioSource* source = PlayingSource(clip)) source->Stop();
}
void SfxManager::PauseSound(ClipType clip) {
    if (AudioSource* source = PlayingSource(clip)) source->Pause();
}

// What a slot does now

bool SfxManager::IsPlaying(ClipType clip) const {
    return PlayingSource(clip) != nullptr;
}
float SfxManager::GetSoundPitch(ClipType clip) const {
    const AudioSource* source = Source(clip);
    return source ? source->pitch : 1;
}
float SfxManager::GetSoundVolume(ClipType clip, float defaultValue) const {
    const AudioSource* source = Source(clip);
    return source ? source->volume : defaultValue;
}
float SfxManager::GetSoundTime(ClipType clip) const {
    const AudioSource* source = Source(clip);
    return source ? source->Position() : 0;
}

// Keeps changes of pitch and volume to a run, unless the caller forces them, the fortune wheel is
// showing or the edition allows them at any time.
bool SfxManager::CanChange(bool forceInGameplay) {
    return forceInGameplay || FortuneWheelPopup::IsShowed || ProjectTypeHelper::Is(alwaysChangingEditions) ||
           GameManager::inGameplay;
}

void SfxManager::SetSoundPitch(ClipType clip, float pitchVal, bool forceInGameplay) {
    AudioSource* source = PlayingSource(clip);
    if (source && SfxEnabled() && CanChange(forceInGameplay)) source->pitch = pitchVal;
}

void SfxManager::SetSoundVolume(ClipType clip, float volumeVal, bool forceInGameplay) {
    AudioSource* source = PlayingSource(clip);
    if (!source || !CanChange(forceInGameplay)) return;
    // The index is valid because PlayingSource found a source there and both lists have the same
    // length. With effects off the volume is only remembered, since setting it on the source would
    // make a muted loop audible.
    clipVolumes[size_t(clip)] = volumeVal;
    if (SfxEnabled()) source->volume = volumeVal;
}

void SfxManager::IgnoreClipType(ClipType clip, bool stopSound) {
    // Must come before the slot is listed: from then on Source answers null for it, and StopSound
    // could no longer reach the sound.
    if (stopSound) StopSound(clip);
    if (std::ranges::find(ignoringClips, clip) == ignoringClips.end()) ignoringClips.push_back(clip);
}

void SfxManager::UnignoreClipType(ClipType clip, bool playSound, float volume, float pitch, float delay,
                                  float startTime, bool loop) {
    // Removes every copy of the slot, and does so before playing, as PlaySound would otherwise
    // still find it ignored.
    std::erase(ignoringClips, clip);
    if (playSound) PlaySound(clip, volume, pitch, delay, startTime, loop);
}

// Same order as the enum in the header. Scenes store the numbers, so a slot inserted in the middle
// would shift the meaning of all that follow; add new ones at the end of both lists.
ENUM(SfxClipType, flag, boostStart, boostLoop, buttonDown, crashCoins, resultPageTick, resultPageShow, pointsShow,
     pointsHide, skidmarksLoop, engineStart, engineLoop, upgrade, buttonSlide, carHit1, carHit2, carHit3, carHitHorn,
     flyLoop, resultPageTick2, szlabanCrack, waterSplash, buttonInactive, engineElectricLoop, ragdollHit1, ragdollHit2,
     ragdollHit3, ragdollHit4, ragdollHit5, ragdollHit6, ragdollHit7, enginePlaneLoop, pickupCoin, skateboardLoop,
     boostStartEdition04, flyLoopEdition04, rain, thunderShort, thunderLong, engineLoopMedium, pickupCoinShort,
     bikeEngineLoop, ragdollHitUgh, pizzaSay, hitmetal, gear1, gear2, gear3, gear4, gear5, gear6, glassBreak1,
     glassBreak2, glassBreak3, woodBreak1, woodBreak2, spikesHit, shredderLoop, shredderHit1, shredderHit2,
     shredderHit3, truckSirens, blender, resultPageMultiplierAnimStop, ticket1, ticket2, coin, brokenBone1, brokenBone2,
     bounceCartoon, fanfare, slap, hitbyCar, planeFalcon, planeCessna, planeHelicopter, eggTimer, universalHit1,
     universalHit2, universalHit3, wallBricks1, wallBricks2, wallCement, bush1, bush2, burnout);

DESCRIBE(SfxManager::OwnClip) {
    FIELDS(slot, clip);
}

DESCRIBE(SfxManager, Component) {
    FIELDS(clips, ownClips, sfxOnObjects, sfxOffObjects, musicOnObjects, musicOffObjects, ignoringClips);
    OPERATIONS(SwitchSoundEnabled, SwitchMusicEnabled, PlayButtonDownSound, StopTossingCoinsAudio);
}
