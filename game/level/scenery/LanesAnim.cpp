/*
 * Runs lane objects in repeated rounds with random gaps. LanesAnim collects the lanes among its
 * children and starts each one after a delay; the lane plays its clip, waits, and raises
 * OnAnimEnd, which makes LanesAnim schedule the next round. A lane that is knocked loose drops out
 * of this cycle for good.
 */
#include "game/level/scenery/LanesAnim.h"

#include "engine/math/Random.h"
#include "engine/physics/Collider.h"
#include "game/level/RunStart.h"
#include "game/level/props/AffectOnKinematicRigids.h"

using namespace engine;

void LaneAnim::Init() {
    if (std::exchange(initialized, true)) return;
    rigid = Get<Body>();
    if (rigid) rigid->mass = 500;
    anim = Get<ClipPlayer>();
    ClipState* clip = anim->State("Anim");
    if (!clip) return;
    animLength = clip->Length();
    clip->speed = 0.66f;
    // Shifts the first round by a twelfth of the clip per wave step: a 6 second clip with waveID 4
    // begins at 2 seconds.
    firstAnimTime = animLength * float(waveID) / 12;
}

void LaneAnim::EnableRigid() {
    // Set for PlayLater, which may still be waiting in LanesAnim: PlayAnim then returns at once.
    // Stopping the routines also keeps a pending OnAnimEnd from being raised.
    isLoose = true;
    StopRoutines();
    anim->Stop();
    if (rigid) rigid->kinematic = false;
}

void LaneAnim::PlayAnim() {
    if (isLoose) return;
    Init();
    anim->Play();
    if (std::exchange(firstPlay, false))
        if (ClipState* clip = anim->State("Anim")) clip->SetTime(firstAnimTime);
    StartRoutine(RestartCor(), "RestartCor");
}

Routine LaneAnim::RestartCor() {
    co_await Seconds(animLength + 0.1f);
    OnAnimEnd.Raise(this);
}

void LaneAnim::OnTriggerEnter(Collider& other) {
    if (other.Host()->Get<AffectOnKinematicRigids>()) EnableRigid();
}

void LanesAnim::OnStart() {
    for (SceneObject* child : Host()->Children())
        if (auto* lane = child->Get<LaneAnim>()) {
            lanes.push_back(lane);
            lane->OnAnimEnd.Subscribe(this, &LanesAnim::HandleAnimEnd);
        }
    AtRunStart(this, &LanesAnim::HandleGameplayStart);
}

void LanesAnim::HandleGameplayStart() {
    if (!Host()->IsActive()) return;
    Random& random = Random::Shared();
    for (LaneAnim* lane : lanes) {
        if (!lane) continue;
        const float first = random.Range(1.0f, 3.0f);
        // Higher waves start later on average: waveID 4 begins between 3 and 11 seconds after the
        // run starts, waveID 0 between 1 and 3.
        StartRoutine(PlayLater(lane, first + random.Range(0.5f, 2.0f) * float(lane->waveID)), "PlayLater");
    }
}

void LanesAnim::HandleAnimEnd(LaneAnim* lane) {
    if (Host()->IsActive()) StartRoutine(PlayLater(lane, Random::Shared().Range(1.0f, 3.0f)), "PlayLater");
}

Routine LanesAnim::PlayLater(Ref<LaneAnim> lane, float delay) {
    co_await Seconds(delay);
    // The lane is tested after the wait because it may have gone in the meantime.
    if (lane) lane->PlayAnim();
}

DESCRIBE(LaneAnim, Component) {
    FIELDS(waveID);
}
DESCRIBE(LanesAnim, Component) {}
