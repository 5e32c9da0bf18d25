#pragma once
#include <vector>

#include "engine/audio/AudioSource.h"
#include "engine/core/Static.h"
#include "engine/scene/SceneEvent.h"

class RagdollController;

/// The voice of a character: it speaks at certain moments of the run, each with sounds of its own.
class RagdollAudio : public engine::Component {
public:
    struct AudioEntity {
        engine::Ref<engine::AudioClip> clip;
        bool loop = false;  ///< until the next hit or jump of a track race
        float rand1 = 1;    ///< chance to play when drawn, 0..1
        float volume = 1;
        bool playOnce = false;  ///< the first one to play silences all such entities of its set

        engine::Ref<engine::AudioSource> source;
        bool wasPlayed = false;

        bool CanPlay() const { return !playOnce || !wasPlayed; }
    };
    using AudioSet = std::vector<AudioEntity>;

    static inline engine::Static<engine::Ref<RagdollAudio>> Ins;  ///< the one created last

    float globalPitch = 1;
    float globalVolumeMultiplier = 1;
    bool useOnlyOwnOnCollisionEnter = false;  ///< hears only contacts of its own object

    // The start of the level. The first set goes before the others.
    AudioSet onStartLevelAnoyingTalkingAudio;
    bool LoopAndIntervalonStartLevelAnoying = false;  ///< talks on, with pauses
    AudioSet onStartLevelAudio, onStartNextAttemptAudio;
    bool waitWhileLoading = false;  ///< silent under the start logo
    bool disableStartLevelAudioInReview = false;
    bool stopStartLevelAudio = false;  ///< the jump cuts it short

    AudioSet onTapPlayAudio;
    engine::SceneEvent<> OnGameStartEvent;  ///< the tap
    AudioSet onJumpAudio, onJumpAlwaysAudio, whenFlyingAudio;
    bool stepsAudioEnabled = false;
    AudioSet stepsAudio;
    AudioSet onHitAudio;
    engine::Vector2 hitDelayRange{0.5f, 0.5f};  ///< seconds of silence after a cry
    int onHitPlayCount = -1;                    ///< cries in a level; below 1: any number
    AudioSet winAudio, loseAudio, onLoseMiniGame;
    AudioSet gettingUpAudio, gettingUpAudio2;  ///< at the end of the run, one after the other
    engine::Vector2 gettingUp2Delay{1, 2};     ///< seconds

    void Rc_onHitAction();
    void Rc_onStartJumpActon();
    /// A jump in a track race.
    void Rc_InGameJumpAction();
    void PlayLoseMiniGame() { PlayRandomAudio(onLoseMiniGame); }
    void PlayStartingSounds();
    /// True when something started. A start sound can be cut short by the jump.
    bool PlayRandomAudio(AudioSet& set, bool takeStartAudio = false, float delay = 0);
    void CreateAudioSources(AudioSet& set);
    /// Talks for ever, with pauses of so many seconds.
    engine::Routine AudioHandlerCoro(AudioSet set, float intMin, float intMax);

    void OnCreate() override;
    void OnUpdate() override;
    void OnContactEnter(const engine::Contact& contact) override;

private:
    void FollowRun();
    engine::Routine PlayStartingSoundsAfterLogo();
    void GameStarted();
    void TargetReached(engine::SceneObject* winner);
    void GameEnded();
    void StopLoops();
    /// From now on it is silent while the player's sound is off.
    void FollowSoundSwitch(const engine::Ref<engine::AudioSource>& source);
    void SoundSwitched();

    static inline engine::Static<bool> isFirstLevelStart{true};  ///< of this process

    std::vector<engine::Ref<engine::AudioSource>> activeAudio;  ///< loops that were started
    std::vector<engine::Ref<engine::AudioSource>> playedAudio;  ///< all that follow the sound switch
    engine::Ref<RagdollController> rc;                          ///< none: the vehicle's hits and jumps count
    engine::Ref<engine::AudioSource> startAudio;
    engine::RoutineHandle startLevelAnnoyingCoro;
    bool win = false;          ///< the goal was reached
    int onHitPlayedCount = 0;  ///< cries
    double hitInterval = 0;    ///< level time of the next cry at the earliest
    float runningTime = 0;     ///< seconds since the last step
};
