/*
 * Turns the playing time of one animation clip into foot contacts. Update wraps the clip's time,
 * compares it with the next entry of eventTimes and returns true when a step is due, on which the
 * controller plays a step sound. The list has to stay ascending, since eventIndex waits for a
 * single entry at a time. The time of the last step is shared by all events.
 */
#include "game/characters/sound/FootAnimEvent.h"

#include "engine/animation/ClipPlayer.h"

using namespace engine;

bool FootAnimEvent::Init(SceneObject& object) {
    if (customAnimClip.HasClips()) {
        customAnimClipSource = object.Add<AudioSource>();
        customAnimClipSource->playOnActivate = false;
    }
    return !eventTimes.empty();
}

bool FootAnimEvent::Update(ClipPlayer& anim, float volumeMultiplier, float pitchMultiplier) {
    static constexpr float LeastWeight = 0.49f;   // of two clips that fade into each other one is heard
    static constexpr double LeastInterval = 0.1;  // seconds
    if (!anim.IsPlaying(clipName)) {
        StopCustomClip();
        ResetFiredStatus();
        return false;
    }
    const ClipState& state = *anim.State(clipName);
    const float time = Repeat(state.Time(), state.Length());
    // A time that runs backwards means that the clip has wrapped: with steps at 0.2 and 0.7, going
    // from 0.9 to 0.1 makes 0.2 the next one again.
    if (currentAnimTime > time) ResetFiredStatus();
    currentAnimTime = time;

    const bool isDue = eventIndex < eventTimes.size() && time >= eventTimes[eventIndex];
    // Leaving before eventIndex advances keeps the step due, so a later frame can still fire it.
    if (!isDue || state.Weight() < LeastWeight) return false;
    if (lastPlayedSoundTime != -1 && Clock::Time() - lastPlayedSoundTime < LeastInterval) return false;
    PlayCustomClip(volumeMultiplier, pitchMultiplier);
    ++eventIndex;
    lastPlayedSoundTime = Clock::Time();
    return true;
}

void FootAnimEvent::PlayCustomClip(float volumeMultiplier, float pitchMultiplier) {
    if (!customAnimClip.IsPlaying()) customAnimClip.PlayClip(customAnimClipSource, volumeMultiplier, pitchMultiplier);
}

void FootAnimEvent::UpdateCustomClip(ClipPlayer& anim, float volumeFactor, float pitchFactor, float volumeMultiplier,
                                     float pitchMultiplier) const {
    if (!customAnimClip.IsPlaying()) return;
    const ClipState* state = anim.State(clipName);
    customAnimClip.UpdateVolume(volumeFactor, volumeMultiplier * (state ? state->Weight() : 1));
    customAnimClip.UpdatePitch(pitchFactor, pitchMultiplier);
}

void FootAnimEvent::ResetFiredStatus() {
    eventIndex = 0;
    currentAnimTime = -1;
}

void FootAnimEvent::AddEventTime(float time) {
    const auto place = std::ranges::lower_bound(eventTimes, time);
    if (place == eventTimes.end() || *place != time) eventTimes.insert(place, time);
}

void FootAnimEvent::ClearEventTimes() {
    eventTimes.clear();
}

DESCRIBE(FootAnimEvent) {
    FIELDS(clipName, eventTimes, customAnimIgnoreJumpMute, customAnimClip);
}
