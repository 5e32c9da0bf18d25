#pragma once
#include "engine/math/Curve.h"
#include "game/characters/sound/FootAnimEvent.h"
#include "game/core/flow/SceneSingleton.h"
#include "game/core/utils/Extensions.h"

/// Sounds the steps of an animated runner or mount in the track race, and the ground that it runs on.
/// Sits beside the clip player whose clips it watches.
class FootSoundController : public Utils::SceneSingleton<FootSoundController> {
public:
    std::vector<FootAnimEvent> animEvents;
    int sourceCount = 3;  ///< sounds that play at the same time
    float globalVolumeMultiplier = 1, globalPitchMultiplier = 1;

    bool useDynamicVolumeAndPitch = false;  ///< follow the speed of the player's racer; silent in its jumps
    engine::Curve volumeFactorByGameplaySpeed =
        Extensions::AsLinear(engine::Curve::Flat({{0, 0}, {0.2f, 0.7f}, {1, 1}}));
    engine::Curve pitchFactorByGameplaySpeed = volumeFactorByGameplaySpeed;

    std::vector<FootClip> defaultFootClips{FootClip()};
    std::vector<CustomFootClip> customFootClips;  ///< go before those of a volume for the same ground

    void PlayFootSound();
    void PlayFootSoundLoop(bool revertToDefault);
    void SetCustomClips(const CustomFootClip& set);
    void ClearCustomClip();
    CustomFootClip CurrentCustomFootClip() const { return {usedCustomFootType, usedCustomFootClips}; }
    /// The first that is silent, or null.
    engine::AudioSource* AvailableSource() const;
    static bool IsAnyClipLooping(const std::vector<FootClip>& clips, bool andIsPlaying);
    static void StopLoopingSounds(std::vector<FootClip>& clips);

    // For the level's author
    void EDITOR_AddEventTime(const std::string& clipName, float time);
    void EDITOR_ClearEventTimes(const std::string& clipName);

    void OnCreate() override;
    void OnUpdate() override;

private:
    /// How much of the volume and where in the range of the pitch, 0..1.
    struct Factors {
        float volume = 0, pitch = 0;
    };
    void Ease(const std::vector<FootClip>& clips, const Factors& factors) const;
    bool PlayOneOf(std::vector<FootClip>& clips);
    bool ChangeLoop(std::vector<FootClip>& clips, engine::AudioSource* source);

    engine::Ref<engine::ClipPlayer> anim;
    std::vector<engine::Ref<engine::AudioSource>> sources;
    FootTypeEnum usedCustomFootType = FootTypeEnum::NONE;  ///< the ground below
    std::vector<FootClip> usedCustomFootClips;
};
