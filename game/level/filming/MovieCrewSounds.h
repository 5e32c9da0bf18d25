#pragma once
#include "engine/audio/AudioSource.h"
#include "game/level/Refs.h"

/// The crew of a film set: it calls at the start of some levels and cheers or moans at the end of a run.
class MovieCrewSounds : public engine::Component {
public:
    Refs<engine::AudioClip> levelStart, levelFail, levelWin;
    std::vector<uint8_t> useStartSound;  ///< for each level: 1 = it has the call

    engine::Ref<engine::AudioSource> audioSource;

    void OnStart() override { StartRoutine(CallAtStart(), "CallAtStart"); }

private:
    engine::Routine CallAtStart();
    bool HasStartSound() const;
    void PickClip(const Refs<engine::AudioClip>& clips) const;
    void HandleGameplayStop();
};
