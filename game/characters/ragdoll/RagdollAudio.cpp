/*
 * Gives a character sounds for the moments of a run: the start, the tap, jump, flight, steps, hits
 * and the end. On creation each sound gets a source of its own, then the run's events are
 * subscribed to, then the start sounds play, so sources exist before anything can ask for them.
 * Nearly all sounds go through PlayRandomAudio, which draws one entity of a set and notes loops
 * and start sounds, so that a later hit or jump can stop them. The sources used so far share one
 * list that follows the player's sound switch.
 */
#include "game/characters/ragdoll/RagdollAudio.h"

#include "engine/math/Random.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/ui/StartLogoController.h"
#include "game/level/RunStart.h"
#include "game/level/goals/SceneTarget.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "game/vehicles/car/VehicleEvents.h"

using namespace engine;

static float Within(Vector2 range) {
    return Random::Shared().Range(range.x, range.y);
}

void RagdollAudio::OnCreate() {
    Ins = this;
    for (AudioSet* set : {&onStartLevelAnoyingTalkingAudio, &onStartLevelAudio, &onStartNextAttemptAudio,
                          &onLoseMiniGame, &onTapPlayAudio, &onJumpAudio, &onJumpAlwaysAudio, &onHitAudio,
                          &whenFlyingAudio, &gettingUpAudio, &gettingUpAudio2, &winAudio, &loseAudio, &stepsAudio})
        CreateAudioSources(*set);
    FollowRun();
    if (waitWhileLoading)
        StartRoutine(PlayStartingSoundsAfterLogo());
    else
        PlayStartingSounds();
}

void RagdollAudio::CreateAudioSources(AudioSet& set) {
    for (AudioEntity& entity : set) {
        entity.source = Host()->Add<AudioSource>();
        entity.source->playOnActivate = false;
        entity.source->SetClip(entity.clip);
        entity.source->loop = entity.loop;
        entity.source->volume = entity.volume * globalVolumeMultiplier;
    }
}

void RagdollAudio::FollowRun() {
    // Hits and jumps come from one of three places: the controller on the same object, the
    // vehicle's events if there is none, or, with useOnlyOwnOnCollisionEnter, hits from
    // OnContactEnter alone and no jumps. Subscribing to two of them would count a hit twice.
    rc = useOnlyOwnOnCollisionEnter ? nullptr : Get<RagdollController>();
    if (rc) {
        rc->onHitAction.Subscribe(this, &RagdollAudio::Rc_onHitAction);
        rc->onStartJumpActon.Subscribe(this, &RagdollAudio::Rc_onStartJumpActon);
    } else if (!useOnlyOwnOnCollisionEnter) {
        VehicleEvents::OnCollisionEvent.Subscribe(this, &RagdollAudio::Rc_onHitAction);
        VehicleEvents::OnCarJumpEvent.Subscribe(this, &RagdollAudio::Rc_onStartJumpActon);
    }
    VehicleEvents::OnStartGameEvent.Subscribe(this, &RagdollAudio::GameStarted);
    VehicleEvents::OnDoEndGameEvent.Subscribe(this, &RagdollAudio::GameEnded);
    AtRunEnd(this, &RagdollAudio::StopLoops);  // who ends the run in the air may never hit anything
    SceneTarget::sceneWinEventStaticEvent.Subscribe(this, &RagdollAudio::TargetReached);
    SfxManager::SwitchAudioStateEvent.Subscribe(this, &RagdollAudio::SoundSwitched);
}

// The start of the level

Routine RagdollAudio::PlayStartingSoundsAfterLogo() {
    while (StartLogoController::IsShowed) co_await NextFrame();
    PlayStartingSounds();
}

void RagdollAudio::PlayStartingSounds() {
    // Read and cleared before the early return below, so the first start in the process uses up
    // the flag even when the talking set plays.
    const bool isFirst = std::exchange(isFirstLevelStart.Value(), false);
    if (!onStartLevelAnoyingTalkingAudio.empty()) {
        if (LoopAndIntervalonStartLevelAnoying)
            startLevelAnnoyingCoro = StartRoutine(AudioHandlerCoro(onStartLevelAnoyingTalkingAudio, 1, 2));
        else
            PlayRandomAudio(onStartLevelAnoyingTalkingAudio, true);
        return;
    }
    auto* game = GameManager::Instance();
    const bool isNextAttempt = !isFirst && game && game->AttemptsPerLevel() >= 1 && !onStartNextAttemptAudio.empty();
    // With both sets filled, a further attempt draws between them at even odds; with no ordinary
    // start sounds it takes the attempt set. The test for the review applies to the ordinary set
    // alone.
    if (isNextAttempt && (onStartLevelAudio.empty() || Random::Shared().Value() < 0.5f))
        PlayRandomAudio(onStartNextAttemptAudio, true);
    else if (!disableStartLevelAudioInReview || !TQPluginsBinding::IsInReview())
        PlayRandomAudio(onStartLevelAudio, true);
}

// The set is taken by value because the routine outlives the call: the entity it refers to across
// the waits lies in its own copy. With pauses of 1 to 2 seconds, a clip of 3 seconds is followed
// by the next one 4 to 5 seconds after its start.
Routine RagdollAudio::AudioHandlerCoro(AudioSet set, float intMin, float intMax) {
    if (set.empty()) co_return;
    while (true) {
        const AudioEntity& entity = set[Random::Shared().Range(0, int(set.size()))];
        startAudio = entity.source;
        FollowSoundSwitch(startAudio);
        startAudio->Play();
        co_await Seconds(entity.clip ? entity.clip->Length() : 0);
        co_await Seconds(Random::Shared().Range(intMin, intMax));
    }
}

bool RagdollAudio::PlayRandomAudio(AudioSet& set, bool takeStartAudio, float delay) {
    if (!SfxManager::SfxEnabled() || set.empty()) return false;
    AudioEntity& entity = set[Random::Shared().Range(0, int(set.size()))];
    if (!entity.CanPlay() || Random::Shared().Value() >= entity.rand1) return false;
    // Marks the whole set, but CanPlay looks at the mark just for entities with playOnce, so the
    // others remain free to play.
    if (entity.playOnce)
        for (AudioEntity& other : set) other.wasPlayed = true;
    entity.wasPlayed = true;

    if (entity.loop) activeAudio.push_back(entity.source);
    FollowSoundSwitch(entity.source);
    if (takeStartAudio) startAudio = entity.source;
    entity.source->pitch = globalPitch;
    if (delay > 0)
        entity.source->PlayDelayed(delay);
    else
        entity.source->Play();
    return true;
}

void RagdollAudio::StopLoops() {
    for (AudioSource* source : activeAudio) source->Stop();
}

// A source enters the list once, however often it plays. The switch is applied right away, so a
// sound that starts while audio is off starts mute.
void RagdollAudio::FollowSoundSwitch(const Ref<AudioSource>& source) {
    if (!std::ranges::count(playedAudio, source)) playedAudio.push_back(source);
    SoundSwitched();
}

// Muting leaves the sources running, so a loop is heard again when audio comes back on.
void RagdollAudio::SoundSwitched() {
    for (AudioSource* source : playedAudio) source->mute = !SfxManager::AudioEnabled();
}

// The run

void RagdollAudio::GameStarted() {
    OnGameStartEvent.Raise();
    PlayRandomAudio(onTapPlayAudio);
}

void RagdollAudio::OnUpdate() {
    if (!rc || !stepsAudioEnabled) return;
    // Standing still clears the time, so a new run needs more than 0.3 seconds before its first
    // step is heard.
    if (!rc->isRunning) {
        runningTime = 0;
        return;
    }
    if (runningTime > 0.3f) {
        runningTime = 0;
        PlayRandomAudio(stepsAudio);
    }
    runningTime += Clock::FrameTime();
}

void RagdollAudio::Rc_onStartJumpActon() {
    PlayRandomAudio(onJumpAudio);
    PlayRandomAudio(onJumpAlwaysAudio);
    PlayRandomAudio(whenFlyingAudio);
    if (stepsAudioEnabled) PlayRandomAudio(stepsAudio);
    // The source alone isn't enough: the talking routine would start the next sentence after its
    // pause, so it is stopped as well.
    if (!stopStartLevelAudio || !startAudio) return;
    startAudio->Stop();
    StopRoutine(startLevelAnnoyingCoro);
}

void RagdollAudio::Rc_InGameJumpAction() {
    PlayRandomAudio(onJumpAlwaysAudio);
    PlayRandomAudio(onJumpAudio);
    StopLoops();
}

void RagdollAudio::OnContactEnter(const Contact&) {
    if (useOnlyOwnOnCollisionEnter) Rc_onHitAction();
}

void RagdollAudio::Rc_onHitAction() {
    // The limit counts cries that really played. At the default of -1 this test never holds.
    if (onHitPlayCount >= 1 && onHitPlayedCount >= onHitPlayCount) return;
    if (!GameManager::win && hitInterval < Clock::LevelTime()) {
        // The pause begins even if the draw stays silent. With the default range, a hit at level
        // time 10 keeps further cries back until after 10.5.
        hitInterval = Clock::LevelTime() + Within(hitDelayRange);
        if (PlayRandomAudio(onHitAudio)) ++onHitPlayedCount;
    }
    StopLoops();
}

void RagdollAudio::TargetReached(SceneObject*) {
    PlayRandomAudio(winAudio);
    // This field belongs to the voice itself and decides in GameEnded which set is heard; the
    // cries on hits ask GameManager::win instead.
    win = true;
}

void RagdollAudio::GameEnded() {
    // A lost run without lose sounds falls back to the getting-up set. The second set follows
    // after a random delay, so that the two come one after the other.
    PlayRandomAudio(win || loseAudio.empty() ? gettingUpAudio : loseAudio);
    PlayRandomAudio(gettingUpAudio2, false, Within(gettingUp2Delay));
}

DESCRIBE(RagdollAudio::AudioEntity) {
    FIELDS(clip, loop, rand1, volume, playOnce);
}
DESCRIBE(RagdollAudio, Component) {
    FIELDS(globalPitch, globalVolumeMultiplier, useOnlyOwnOnCollisionEnter, onStartLevelAnoyingTalkingAudio,
           LoopAndIntervalonStartLevelAnoying, onStartLevelAudio, onStartNextAttemptAudio, waitWhileLoading,
           disableStartLevelAudioInReview, stopStartLevelAudio, onTapPlayAudio, OnGameStartEvent, onJumpAudio,
           onJumpAlwaysAudio, whenFlyingAudio, stepsAudioEnabled, stepsAudio, onHitAudio, hitDelayRange, onHitPlayCount,
           winAudio, loseAudio, onLoseMiniGame, gettingUpAudio, gettingUpAudio2, gettingUp2Delay);
    OPERATIONS(PlayLoseMiniGame, PlayStartingSounds);
}
