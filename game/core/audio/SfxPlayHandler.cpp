/*
 * Plays one configured sound at a time. InvokePlaySfx chooses it and draws its pitch, PlaySfx
 * starts it or leaves the start to OnUpdate, which also ends a limited duration, and StopSfx fades
 * it out or stops it at once. A source in playedSource goes before the slot in playedSfx, and a
 * single fade routine drives the tone of whichever is in use. Slots belong to the shared manager,
 * so other callers can change or stop the same sound.
 */
#include "game/core/audio/SfxPlayHandler.h"

#include "game/core/flow/GameManager.h"
#include "game/core/utils/Extensions.h"

using namespace engine;

void SfxPlayHandler::OnCreate() {
    if (startOnCreation) InvokePlaySfx();
}

float SfxPlayHandler::StartPosition() const {
    const bool isDrawn = normStartTimeRange.x >= 0 || normStartTimeRange.y >= 0;
    return isDrawn ? Extensions::Random(normStartTimeRange) : startTime;
}

bool SfxPlayHandler::ChooseSound() {
    Random& random = Random::Shared();
    // A source left from the last start would otherwise win over the slot drawn below.
    playedSource = nullptr;
    if (!audioSources.empty()) {
        playedSource = audioSources[random.Range(0, int(audioSources.size()))];
        // An empty entry means no sound this time; the slots are not tried instead.
        return playedSource != nullptr;
    }
    if (!clips.empty()) playedSfx = clips[random.Range(0, int(clips.size()))];
    return !clips.empty();
}

void SfxPlayHandler::InvokePlaySfx() {
    if (playOnlyInGameplay && !GameManager::inGameplay) return;
    if (playTossingCoinsSound) {
        // This path never reaches PlaySfx, which sets the flag for other sounds; without it
        // OnDisable would not stop the coins.
        canStopOnDisable = true;
        if (SfxManager* sounds = SfxManager::Instance()) sounds->PlayTossingCoins(playTossingDuration);
        return;
    }
    if (!ChooseSound()) return;
    const float drawn = pitchRandomEnd >= 0 ? Random::Shared().Range(pitch, pitchRandomEnd) : pitch;
    // The fallback slot only fills the argument when a source was chosen, and PlaySfx then ignores
    // it.
    PlaySfx(playedSfx.value_or(ClipType::flag), volume, drawn, delay, StartPosition(), loop);
}

void SfxPlayHandler::PlaySfx(ClipType sfx, float volume, float pitch, float delay, float startTime, bool loop) {
    const bool isTimed = useTimeForDelay && delay > 0;
    if (useStartDuration && !isTimed && !Host()->IsActive()) return;  // nothing would fade it in
    StopRoutine(fade);
    if (!playedSource) playedSfx = sfx;
    playedPitch = pitch;
    // Time at which the sound begins, from which the duration counts: a delay of 2 and a duration
    // of 3 stop it after 5 seconds. A negative delay counts as none.
    playTime = Clock::Time() + std::max(delay, 0.0f);
    waitForStop = playDuration > 0;
    waitForPlay = isTimed;
    if (waitForPlay) return;

    canStopOnDisable = true;
    const Tone full{volume, pitch}, first{startVolume, startPitch};
    Play(useStartDuration ? first : full, delay, startTime, loop);
    if (useStartDuration) fade = StartRoutine(Fade(startDuration, first, full, false));
}

void SfxPlayHandler::Play(Tone tone, float delay, float startTime, bool loop) {
    SfxManager* sounds = SfxManager::Instance();
    if (!sounds || !SfxManager::SfxEnabled()) return;
    // playedSfx has a value here, as PlaySfx fills it whenever there is no source.
    if (!playedSource) return sounds->PlaySound(*playedSfx, tone.volume, tone.pitch, delay, startTime, loop);
    SetTone(tone);
    playedSource->loop = loop;
    playedSource->SetPosition(startTime);
    if (delay > 0.001f)
        playedSource->PlayDelayed(delay);
    else
        playedSource->Play();
}

void SfxPlayHandler::OnUpdate() {
    const double now = Clock::Time();
    // The delay of -1 makes this call start the sound instead of waiting again. It also renews
    // playTime, so the duration runs from the actual start. The pitch drawn earlier is kept.
    if (waitForPlay && now >= playTime)
        PlaySfx(playedSfx.value_or(ClipType::flag), volume, playedPitch, -1, StartPosition(), loop);
    if (waitForStop && now >= playTime + playDuration) StopAtOnce();
}

void SfxPlayHandler::SetTone(Tone tone) {
    if (playedSource) {
        playedSource->volume = tone.volume;
        playedSource->pitch = tone.pitch;
    } else if (SfxManager* sounds = SfxManager::Instance(); sounds && playedSfx) {
        // Forced, so that fades also work outside a run.
        sounds->SetSoundVolume(*playedSfx, tone.volume, true);
        sounds->SetSoundPitch(*playedSfx, tone.pitch, true);
    }
}

Routine SfxPlayHandler::Fade(float seconds, Tone from, Tone to, bool stopsThen) {
    const double start = Clock::Time();
    float share = 0;
    while (share < 1) {
        co_await EndOfFrame();
        const float passed = float(Clock::Time() - start);
        // A duration of 0 goes straight to 1 without dividing. Fading from 0.5 to 1 over one
        // second, a quarter second gives 0.25 and a volume of 0.625.
        share = passed < seconds ? passed / seconds : 1;
        SetTone({Lerp(from.volume, to.volume, share), Lerp(from.pitch, to.pitch, share)});
    }
    // Not StopAtOnce, which would stop the very routine that is running here.
    if (stopsThen) Silence();
}

void SfxPlayHandler::StopSfx() {
    StopSfx(useStopDuration ? stopDuration : 0, stopVolume, stopPitch);
}

void SfxPlayHandler::StopSfx(float stopDuration, float endVolume, float endPitch) {
    if (playTossingCoinsSound || stopDuration <= 0.001f || !Host()->IsActive()) return StopAtOnce();
    StopRoutine(fade);
    // With canStopOnDisable cleared, hiding the object does not cut the fade short, and IsPlaying
    // already answers false while it runs.
    waitForPlay = waitForStop = canStopOnDisable = false;
    // Goes on when the object is hidden: half faded, a loop would sound for ever.
    fade = StartRoutine(Fade(stopDuration, {volume, playedPitch}, {endVolume, endPitch}, true), "", WhenHidden::GoOn);
}

void SfxPlayHandler::StopAtOnce() {
    StopRoutine(fade);
    waitForPlay = waitForStop = canStopOnDisable = false;
    Silence();
}

void SfxPlayHandler::Silence() {
    SfxManager* sounds = SfxManager::Instance();
    if (playTossingCoinsSound && sounds)
        sounds->StopTossingCoinsAudio();
    else if (playedSource)
        playedSource->Stop();
    else if (playedSfx && sounds)
        sounds->StopSound(*playedSfx);
    // Forgotten so that a later direct call of PlaySfx uses the slot it is given.
    playedSource = nullptr;
}

bool SfxPlayHandler::IsPlaying() const {
    if (waitForPlay || waitForStop) return true;
    // Without a start of its own, a slot that someone else plays is not reported.
    if (!canStopOnDisable) return false;
    if (playedSource) return playedSource->IsPlaying();
    const SfxManager* sounds = SfxManager::Instance();
    return sounds && playedSfx && sounds->IsPlaying(*playedSfx);
}

void SfxPlayHandler::OnDisable() {
    // A pending start is dropped even when a sound already playing may go on.
    waitForPlay = false;
    if (canStopOnDisable && (stopOnDisable || loop)) StopAtOnce();
}

void SfxPlayHandler::OnDestroy() {
    // Does not ask canStopOnDisable, so a fade-out still under way is silenced too.
    if (stopOnDisable || loop) Silence();
}

DESCRIBE(SfxPlayHandler, Component) {
    FIELDS(startOnCreation, stopOnDisable, loop, playOnlyInGameplay, playDuration, volume, pitch, pitchRandomEnd, delay,
           startTime, useTimeForDelay, normStartTimeRange, clips, audioSources, useStartDuration, startDuration,
           startVolume, startPitch, useStopDuration, stopDuration, stopVolume, stopPitch, playTossingCoinsSound,
           playTossingDuration);
    OPERATIONS(InvokePlaySfx);
    // The cast picks the overload without arguments.
    OPERATION_AS(StopSfx, static_cast<void (SfxPlayHandler::*)()>(&SfxPlayHandler::StopSfx));
}
