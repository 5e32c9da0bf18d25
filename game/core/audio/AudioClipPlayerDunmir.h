#pragma once
#include <vector>

#include "engine/core/Static.h"
#include "game/core/audio/AudioEntity.h"

/// The sounds around a level: one at its start and one each at the start, the end and the win of a run.
class AudioClipPlayerDunmir : public engine::Component {
public:
    enum class State { waitingForGameplayStart, waitingForGameplayEnd, scriptDisabled };

    std::vector<AudioEntity> audioClipsOnLevelStart;
    float delayOnLevelStart = 0;  ///< seconds, as all delays
    bool disableOnLevelStartAfterGameplayStart = false;
    int forceOnLevelStartClipIndexAtFirstGame = -1;  ///< what the first run of a level begins with
    std::vector<AudioEntity> audioClipsOnGameplayStart;
    float delayOnGameplayStart = 0;
    std::vector<AudioEntity> audioClipsOnGameplayEnd;
    float delayOnGameplayEnd = 0;
    std::vector<AudioEntity> audioClipsOnGameplayEndLevelWin;
    float delayOnGameplayEndLevelWin = 0;

    void OnStart() override;
    void OnUpdate() override;

private:
    using Clips = std::vector<AudioEntity>;

    /// What sounds already, as the surf of a menu, falls silent with the effects.
    void SwitchAudio();
    void BeginRun();
    void EndRun();
    void Play(AudioEntity& entity) { entity.Play(*Host()); }
    /// Never the same twice in a row.
    void PlayAnother(Clips& clips, engine::Static<int>& last);
    engine::Routine PlayOnLevelStart();
    engine::Routine PlayOnGameplayStart();
    engine::Routine PlayOnGameplayEnd();
    engine::Routine PlayOnWin();

    State state = State::waitingForGameplayStart;
    engine::Ref<engine::AudioSource> onLevelStartAudioSource;

    // Of the last run: kept across scene loads.
    static inline engine::Static<int> lastOnLevelStartIndex{-1}, lastOnGameplayStartIndex{-1},
        lastOnGameplayEndIndex{-1};
};
