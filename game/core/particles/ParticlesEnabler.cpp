/*
 * Collects the particle systems below its object once and switches them as a group, with the
 * object itself shown or hidden along with them. A second use follows the play time of a sound and
 * fires a burst as each listed time is passed. `OnUpdate` serves that second use alone, so the
 * component switches itself off when there is no clip to follow. The public switches call `Init`
 * first, because they can run before `OnCreate` on an object that starts hidden.
 */
#include "game/core/particles/ParticlesEnabler.h"

#include "game/core/flow/GameManager.h"
#include "game/core/utils/InputWrapper.h"
#include "game/racing/track_race/GameplayAnimController.h"

using namespace engine;

void ParticlesEnabler::Init() {
    if (std::exchange(inited, true)) return;
    // Systems on inactive objects count too, as the whole group may still be hidden; systems added
    // later are not picked up.
    for (ParticleSystem* system : AllBelow<ParticleSystem>(Inactive::Include)) particles.emplace_back(system);
}

void ParticlesEnabler::OnCreate() {
    Init();
    const bool isWanted = isEnabled == 1;  // a hidden object is created when it is first switched on
    if (disableObjectAtCreation && !useParticlesForClip && !isWanted) Host()->SetActive(false);
}

void ParticlesEnabler::OnStart() {
    if (startParticlesAtStart) EnableParticles();
    SetEnabled(useParticlesForClip);
}

void ParticlesEnabler::EnableParticles() {
    Init();
    if (isEnabled == 1) return;
    // Must come before `SetActive`, which can run `OnCreate` at once: that would find the object
    // unwanted and hide it again.
    isEnabled = 1;
    CancelCalls(&ParticlesEnabler::DisableObject);  // of a switch-off that is not through yet
    Host()->SetActive(true);
    PlayParticles(false);
}

void ParticlesEnabler::PlayParticles(bool onlyWhenNotPlaying) {
    const auto isPlaying = [](const Ref<ParticleSystem>& system) { return system && system->IsPlaying(); };
    // One system still playing holds back the whole group.
    if (onlyWhenNotPlaying && std::ranges::any_of(particles, isPlaying)) return;
    for (ParticleSystem* system : particles)
        if (system) system->Play(false);
}

void ParticlesEnabler::HideObject(bool hide, float delay) {
    if (!hide) return;
    if (delay < 0.001f)
        DisableObject();
    else
        CallAfter(delay, &ParticlesEnabler::DisableObject);
}

void ParticlesEnabler::DisableParticles(bool disbaleObject, float disableDelay) {
    Init();
    // When already off, this leaves the object as it is, even if asked to hide it. The state -1
    // passes, so a first call stops systems that play by themselves.
    if (isEnabled == 0) return;
    isEnabled = 0;
    for (ParticleSystem* system : particles)
        if (system) system->Stop(false);
    HideObject(disbaleObject, disableDelay);
}

void ParticlesEnabler::DisableAndClearParticles(bool disbaleObject, float disableDelay) {
    Init();
    // Unlike `DisableParticles`, this goes on when already off: particles left over from an
    // earlier stop are still cleared, and the object can still be hidden.
    const bool wasOff = std::exchange(isEnabled, 0) == 0;
    for (ParticleSystem* system : particles) {
        if (!system) continue;
        if (!wasOff) system->Stop(false);
        system->Clear(false);
    }
    HideObject(disbaleObject, disableDelay);
}

void ParticlesEnabler::SetColor(const Color& c) {
    Init();
    for (ParticleSystem* system : particles)
        if (system) system->startColor = c;
}

bool ParticlesEnabler::CanPlayParticlesOnPitStop() const {
    return !(ignoreOnPitStopArea && GameplayAnimController::IsInstanceNotNull() &&
             GameplayAnimController::Instance()->isInPitStopArea);
}
bool ParticlesEnabler::CanPlayParticlesForTime() const {
    return CanPlayParticlesOnPitStop() && (!useOnlyWhenInputDown || InputWrapper::GetMouseButton(0));
}
bool ParticlesEnabler::CanPlayParticlesForInputUp() const {
    return CanPlayParticlesOnPitStop() && playParticlesOnReleaseInput && InputWrapper::GetMouseButtonUp(0);
}

void ParticlesEnabler::OnUpdate() {
    if (!useParticlesForClip || !GameManager::inGameplay) return;
    // `FollowClip` relies on this check, as it reads the manager and the list without one of its
    // own.
    if (!SfxManager::Instance() || timeForParticles.empty()) return SetEnabled(false);
    FollowClip();
    if (CanPlayParticlesForInputUp()) PlayParticles(true);
}

// With times 1 and 3, passing 1 fires and moves the index to 1; passing 3 fires, returns it to 0
// and sets the wait. A sound that starts anew after only the first time fires once more for the
// part cut short; after a full round it just ends the wait.
void ParticlesEnabler::FollowClip() {
    const float time = SfxManager::Instance()->GetSoundTime(clipForParticles);
    bool waits = waitingForEndOfClip;
    if (time < 0.5f) {  // the sound began anew
        if (waits || currentClipIndex > 0) {
            if (currentClipIndex > 0 && CanPlayParticlesForTime()) PlayParticles(true);
            currentClipIndex = 0;
            waitingForEndOfClip = false;
        }
        waits = false;
    }
    if (waits || time < timeForParticles[currentClipIndex]) return;
    // The index moves on even if the burst is then held back, so a missed time is not made up for
    // later.
    currentClipIndex = (currentClipIndex + 1) % timeForParticles.size();
    // Without the wait, the play time would still be past the first entry and the round would
    // begin again at once.
    if (currentClipIndex == 0) waitingForEndOfClip = true;
    if (CanPlayParticlesForTime()) PlayParticles(true);
}

DESCRIBE(ParticlesEnabler, Component) {
    FIELDS(disableObjectAtCreation, startParticlesAtStart, useParticlesForClip, useOnlyWhenInputDown,
           ignoreOnPitStopArea, playParticlesOnReleaseInput, clipForParticles, timeForParticles);
    OPERATIONS(EnableParticles, DisableObject);
    // The cast picks the overload without arguments, which stops the particles but leaves the
    // object active.
    OPERATION_AS(DisableParticles, static_cast<void (ParticlesEnabler::*)()>(&ParticlesEnabler::DisableParticles));
    OPERATION_AS(DisableAndClearParticles,
                 static_cast<void (ParticlesEnabler::*)()>(&ParticlesEnabler::DisableAndClearParticles));
}
