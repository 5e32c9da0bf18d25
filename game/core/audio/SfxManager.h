#pragma once
#include "engine/core/Static.h"
#include "engine/scene/Component.h"

/// Slots of the sound-effects manager. The numbers are stored in scenes.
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

/// Plays the game's sound effects by slot.
class SfxManager : public engine::Component {
public:
    using ClipType = SfxClipType;

    static SfxManager* Instance() {
        if (!instance) instance = engine::FindFirst<SfxManager>();
        return instance;
    }

    static bool SfxEnabled() { return true; }

    void PlaySound(ClipType clip) { (void)clip; }
    void PlaySound(ClipType clip, float volume, float pitch, float delay = 0, float startTime = 0, bool loop = false) {
        (void)clip, (void)volume, (void)pitch, (void)delay, (void)startTime, (void)loop;
    }
    void PlaySoundIfCan(ClipType clip, float volume = 1, float pitch = 1) { (void)clip, (void)volume, (void)pitch; }
    void PlaySoundLoop(ClipType clip, float pitch = 1, float volume = 1) { (void)clip, (void)pitch, (void)volume; }
    void PlayRagdollHit(float volume) { (void)volume; }
    bool IsPlaying(ClipType clip) const {
        (void)clip;
        return false;
    }
    float GetSoundPitch(ClipType clip) const {
        (void)clip;
        return 1;
    }
    float GetSoundVolume(ClipType clip, float defaultValue) const {
        (void)clip;
        return defaultValue;
    }
    void SetSoundPitch(ClipType clip, float value, bool forceInGameplay = false) {
        (void)clip, (void)value, (void)forceInGameplay;
    }
    void SetSoundVolume(ClipType clip, float value, bool forceInGameplay = false) {
        (void)clip, (void)value, (void)forceInGameplay;
    }
    void StopSound(ClipType clip) { (void)clip; }
    void IgnoreClipType(ClipType clip, bool stopSound) { (void)clip, (void)stopSound; }

private:
    static inline engine::Static<engine::Ref<SfxManager>> instance;
};
