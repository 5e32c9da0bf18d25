#pragma once
#include <string>

#include "game/core/flow/SceneSingleton.h"
#include "game/level/Refs.h"

namespace engine {
class AudioClip;
class AudioSource;
}  // namespace engine

enum class GarbageModeSfxType : int32_t {
    TrashPickedUp,
    TrashThrownIntoTruck,
    TrashThrownIntoCrusher,
    JumpedOffTruck,
    JumpedOntoTruck
};
enum class GarbageModeSfxPlaybackMode : int32_t { Random, Sequential };

/// The sounds of collecting trash: for each kind of moment some clips, played in turn or at random. A special find has
/// a sound of its own, which follows the ordinary one. All is silent while sound effects are off.
class GarbageModeSfxController : public Utils::SceneSingleton<GarbageModeSfxController> {
public:
    /// The clips of one kind of moment.
    struct SfxCollection {
        GarbageModeSfxType sfxType = GarbageModeSfxType::TrashPickedUp;
        GarbageModeSfxPlaybackMode playbackMode = GarbageModeSfxPlaybackMode::Random;
        float volume = 1;  ///< 0..1
        Refs<engine::AudioClip> clips;

        Refs<engine::AudioClip> runtimeClips;  ///< those that are there, maybe shuffled
        int nextClipIndex = 0;
        int previousRandomIndex = -1;  ///< -1: none yet

        void Prepare();
        void Shuffle();
        /// Null without clips. By chance never the same twice in a row, unless it is the only one.
        engine::AudioClip* Next();
    };

    engine::Ref<engine::AudioSource> audioSource;  ///< none: the own object's
    bool shuffleClipsOnLevelStart = false;
    std::vector<SfxCollection> sfxCollections;  ///< the first of each kind counts
    float pawnShopItemPickupSfxDelay = 0.25f;   ///< seconds after the ordinary sound

    void PlaySfx(GarbageModeSfxType sfxType);
    void PlayPawnShopItemPickupSfxDelayed(const std::string& pawnShopItemId);
    void PrepareForLevelStart();
    void ShuffleAllClips();

    void OnCreate() override;

private:
    static bool IsSoundAllowed();
    void PrepareAudioSource();
    SfxCollection* Find(GarbageModeSfxType sfxType);
    void PlayClip(engine::AudioClip* clip, float volume) const;
    engine::Routine PlayLater(engine::Ref<engine::AudioClip> clip, float volume);
};
