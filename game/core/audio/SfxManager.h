#pragma once
#include <vector>

#include "engine/audio/AudioSource.h"
#include "engine/core/Static.h"
#include "engine/scene/Component.h"

/// Slots of the sound-effects manager. The numbers are stored in scenes.
// clang-format off
enum class SfxClipType : int32_t {
    flag, boostStart, boostLoop, buttonDown, crashCoins, resultPageTick, resultPageShow, pointsShow, pointsHide,
    skidmarksLoop, engineStart, engineLoop, upgrade, buttonSlide, carHit1, carHit2, carHit3, carHitHorn, flyLoop,
    resultPageTick2, szlabanCrack, waterSplash, buttonInactive, engineElectricLoop, ragdollHit1, ragdollHit2,
    ragdollHit3, ragdollHit4, ragdollHit5, ragdollHit6, ragdollHit7, enginePlaneLoop, pickupCoin, skateboardLoop,
    boostStartEdition04, flyLoopEdition04, rain, thunderShort, thunderLong, engineLoopMedium, pickupCoinShort,
    bikeEngineLoop, ragdollHitUgh, pizzaSay, hitmetal, gear1, gear2, gear3, gear4, gear5, gear6, glassBreak1,
    glassBreak2, glassBreak3, woodBreak1, woodBreak2, spikesHit, shredderLoop, shredderHit1, shredderHit2,
    shredderHit3, truckSirens, blender, resultPageMultiplierAnimStop, ticket1, ticket2, coin, brokenBone1,
    brokenBone2, bounceCartoon, fanfare, slap, hitbyCar, planeFalcon, planeCessna, planeHelicopter, eggTimer,
    universalHit1, universalHit2, universalHit3, wallBricks1, wallBricks2, wallCement, bush1, bush2, burnout
};
// clang-format on

/// Plays the game's sound effects by slot, and keeps the player's switches for effects and music.
/// A slot without a clip, or one that is ignored, is silent.
class SfxManager : public engine::Component {
public:
    using ClipType = SfxClipType;

    static inline engine::Static<engine::Event<>> SwitchAudioStateEvent;  ///< after either switch was turned

    struct OwnClip {
        ClipType slot = ClipType::flag;
        engine::Ref<engine::AudioClip> clip;
    };

    std::vector<engine::Ref<engine::AudioClip>> clips;  ///< by slot; may be shorter
    std::vector<OwnClip> ownClips;                      ///< what an edition plays in place of some of them
    std::vector<engine::Ref<engine::SceneObject>> sfxOnObjects, sfxOffObjects, musicOnObjects, musicOffObjects;
    std::vector<ClipType> ignoringClips;

    /// The scene's manager, set up on first use; null without one.
    static SfxManager* Instance();

    static bool SfxEnabled();
    static void SetSfxEnabled(bool on);
    static bool AudioEnabled() { return SfxEnabled(); }
    static bool MusicEnabled();
    static void SetMusicEnabled(bool on);
    bool sfxEnabled() const { return SfxEnabled(); }
    bool musicEnabled() const { return MusicEnabled(); }
    /// The buttons of the settings panel.
    void SwitchSoundEnabled();
    void SwitchMusicEnabled();

    bool IsClipAvailable(ClipType clip) const { return Source(clip) != nullptr; }
    void PlaySound(ClipType clip);
    /// A loop that plays already is left alone.
    void PlaySound(ClipType clip, float volume, float pitch, float delay = 0, float startTime = 0, bool loop = false);
    /// Only when the slot is silent.
    void PlaySoundIfCan(ClipType clip, float volume = 1, float pitch = 1, float delay = 0, float startTime = 0,
                        bool loop = false);
    void PlaySoundLoop(ClipType clip, float pitch = 1, float volume = 1);
    void PlayRandomSound(const std::vector<ClipType>& choices, float volume = 1, float pitch = 1, float delay = 0,
                         float startTime = 0, bool loop = false);
    void PlayButtonDownSound() { PlaySound(ClipType::buttonDown); }
    void PlayRagdollHit(float volume);
    void PlayTossingCoins(float duration);
    void StopTossingCoinsAudio();

    /// Also with effects off: a loop must not come back when they are switched on again.
    void StopSound(ClipType clip);
    void PauseSound(ClipType clip);
    bool IsPlaying(ClipType clip) const;
    float GetSoundPitch(ClipType clip) const;
    float GetSoundVolume(ClipType clip, float defaultValue) const;
    float GetSoundTime(ClipType clip) const;
    /// Of a playing slot, during a run or when forced.
    void SetSoundPitch(ClipType clip, float pitchVal, bool forceInGameplay = false);
    void SetSoundVolume(ClipType clip, float volumeVal, bool forceInGameplay = false);

    void IgnoreClipType(ClipType clip, bool stopSound);
    void UnignoreClipType(ClipType clip, bool playSound = false, float volume = 1, float pitch = 1, float delay = 0,
                          float startTime = 0, bool loop = false);

private:
    void Init();
    engine::AudioSource* Source(ClipType clip) const;
    engine::AudioSource* PlayingSource(ClipType clip) const;
    static bool CanChange(bool forceInGameplay);
    void UpdateSfxObject();
    void UpdateMusicObject();
    engine::Routine TossCoins(float duration);

    std::vector<engine::Ref<engine::AudioSource>> audioSources;
    std::vector<float> clipVolumes;  ///< to restore when effects are switched back on
    bool isTossing = false;          ///< until it is stopped, even when the coins have landed
    engine::RoutineHandle coinsTossCoro;

    static inline engine::Static<engine::Ref<SfxManager>> instance;
    static inline engine::Static<int> _sfxState{-1}, _musicState{-1};  ///< -1 = not read yet
};
