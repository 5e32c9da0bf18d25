/*
 * Plays a random call shortly after the level starts and a random reaction when the run ends, both
 * through one audio source that it adds to its own object. PickClip loads a clip into that source
 * and a later Play sounds it.
 */
#include "game/level/filming/MovieCrewSounds.h"

#include "engine/math/Random.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/level/RunStart.h"

using namespace engine;

Routine MovieCrewSounds::CallAtStart() {
    audioSource = Host()->Add<AudioSource>();
    audioSource->playOnActivate = false;
    PickClip(levelStart);
    // Subscribed before the wait, so a run that ends within those seconds still gets its reaction.
    AtRunEnd(this, &MovieCrewSounds::HandleGameplayStop);
    co_await RealSeconds(Random::Shared().Range(1.0f, 2.0f));
    if (SfxManager::SfxEnabled() && HasStartSound()) audioSource->Play();
}

bool MovieCrewSounds::HasStartSound() const {
    const auto* levels = LevelSelectController::Instance();
    // A list that covers fewer levels than exist turns the call off for all of them.
    return levels && !useStartSound.empty() && useStartSound.size() >= levels->levelParameters.size() &&
           useStartSound[LevelSelectController::CurrentLevelIndex()];
}

void MovieCrewSounds::PickClip(const Refs<AudioClip>& clips) const {
    // An empty list leaves the source's clip as it was.
    if (!clips.empty()) audioSource->SetClip(clips[Random::Shared().Range(0, int(clips.size()))]);
}

void MovieCrewSounds::HandleGameplayStop() {
    PickClip(GameManager::IsRunWon() ? levelWin : levelFail);
    if (SfxManager::SfxEnabled()) audioSource->Play();
}

DESCRIBE(MovieCrewSounds, Component) {
    FIELDS(levelStart, levelFail, levelWin, useStartSound);
}
