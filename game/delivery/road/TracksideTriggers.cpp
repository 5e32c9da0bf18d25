/*
 * Lets colliders that enter or leave a volume set off effects by the road: clips, ground that
 * gives way, bumps and turn signals. The trigger callbacks check who came and what is already
 * running, then act at once or start a routine that goes on over later frames. Flags on the
 * component link the two, so a repeated entry does not start the same effect twice.
 * AnimSimpleControler and AddScale have no volume and wait to be called.
 */
#include "game/delivery/road/TracksideTriggers.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Clock.h"
#include "engine/render/FigureRenderer.h"
#include "game/core/audio/SfxManager.h"
#include "game/delivery/DeliveryEditions.h"
#include "game/delivery/vehicle/PlayersVehicle.h"
#include "game/delivery/vehicle/RailcarController.h"

using namespace engine;

/// Volumes are shown in the level editor only.
static Renderer* HideOwnRenderer(const Component& trigger) {
    auto* shown = trigger.Get<Renderer>();
    if (shown) shown->SetEnabled(false);
    return shown;
}

/// Empty for a player without clips.
static std::string DefaultClipName(const ClipPlayer& player) {
    if (player.defaultClip) return player.defaultClip->name;
    // The first entry may be an empty reference, which gives an empty name as well.
    return !player.clips.empty() && player.clips[0] ? player.clips[0]->name : "";
}

// Something that moves when a vehicle passes

void AnimTrigger::OnStart() {
    rend = HideOwnRenderer(*this);
}

// The event does not depend on the clip: without a player it is still raised. It is raised once
// and then disarmed until a vehicle leaves or ResetInvokeEventFlag is called.
void AnimTrigger::OnTriggerEnter(Collider& other) {
    // While a clip runs, an entry is dropped whole, its event included.
    if (anim && anim->IsPlaying()) return;
    if (other.Host()->layer != VehicleLayers::CarLayerValue()) return;
    if (anim) PlayClip();
    if (invokeEvent) triggerEvent.Raise();
    invokeEvent = false;
    if (DEBUG) Log::Error("AnimTrigger " + ObjectName() + ", other.name = " + other.ObjectName());
}

// With `onlyOnce` the event stays disarmed after its first use, unless a wired event arms it
// again.
void AnimTrigger::OnTriggerExit(Collider& other) {
    if (!onlyOnce && other.Host()->layer == VehicleLayers::CarLayerValue()) ResetInvokeEventFlag();
}

std::string AnimTrigger::ClipName() const {
    // Reads `anim` unchecked, so call it only where a player is known to exist, as PlayClip does.
    return optionalAnimName.empty() ? DefaultClipName(*anim) : optionalAnimName;
}

void AnimTrigger::PlayClip() {
    // Lowered before the new wait starts, or WaitForEnd would leave without raising the end event.
    animationEndEventInvoked = false;
    const std::string name = ClipName();
    if (ClipState* clip = updateSpeed ? anim->State(name) : nullptr) clip->speed = animSpeed;
    anim->Play(name);
    if (!name.empty()) StartRoutine(WaitForEnd(name));
    auto* volume = Get<Collider>();
    if (onlyOnce && volume) volume->SetEnabled(false);
}

// Takes the name by value, since the caller's string is gone by the time the routine resumes. The
// wait also ends when the player disappears, and the event is raised then too.
Routine AnimTrigger::WaitForEnd(std::string clip) {
    while (anim && anim->IsPlaying(clip)) co_await NextFrame();
    // Two waits can overlap when a clip is started again; the first to finish raises the event and
    // the other stops here.
    if (animationEndEventInvoked) co_return;
    onAnimationEndEvent.Raise();
    animationEndEventInvoked = true;
}

// Soft ground

void BlendShapeTrigger::OnStart() {
    if (!skinnedMesh) skinnedMesh = Get<FigureRenderer>();
    collider = Get<BoxCollider>();
    // A size of (2, 1, 4) becomes (0.2, 0.1, 4): the length along z is kept.
    if (resizeBoxCollider && collider) collider->size = collider->size * Vector3(0.1f, 0.1f, 1);
    if (!skinnedMesh) Log::Error("Obiekt " + ObjectName() + " nie ma siatki ze skinningiem!");
}

void BlendShapeTrigger::OnTriggerEnter(Collider&) {
    Change(State::waitForCar, State::waitForDry, targetBlendShapeValue, animationDuration);
}

void BlendShapeTrigger::OnTriggerExit(Collider&) {
    constexpr float secondsToDry = 50;
    Change(State::waitForDry, State::waitForCar, 0, secondsToDry);
}

// Moves on only from the expected state and only while no weight is changing. A call that comes
// too early is dropped, not queued: an exit during the pressing leaves the state at waitForDry,
// and a later exit starts the drying.
void BlendShapeTrigger::Change(State from, State to, float weight, float seconds) {
    if (myState != from || anyRoutineInProgress || !skinnedMesh) return;
    myState = to;
    StartRoutine(ChangeWeight(weight, seconds));
}

Routine BlendShapeTrigger::ChangeWeight(float target, float seconds) {
    anyRoutineInProgress = true;
    // Starts from the weight the mesh has now, so the shape does not jump.
    const float start = skinnedMesh->ShapeWeight(blendShapeIndex);
    // The mesh is checked again each frame as it may vanish during the wait. Drying from 100 to 0
    // in 50 seconds stands at 50 after 25; with 0 seconds the loop is skipped and nothing is
    // divided by zero.
    for (float time = 0; time < seconds && skinnedMesh; time += Clock::FrameTime()) {
        skinnedMesh->SetShapeWeight(blendShapeIndex, Lerp(start, target, time / seconds));
        co_await NextFrame();
    }
    // The loop ends before the share reaches 1, so the exact target is set here.
    if (skinnedMesh) skinnedMesh->SetShapeWeight(blendShapeIndex, target);
    anyRoutineInProgress = false;
}

// What only the player's vehicle feels and shows

void BumpTrigger::OnStart() {
    rend = HideOwnRenderer(*this);
    audioSource = Get<AudioSource>();
}

// The bump goes to the first unit, whichever part of the vehicle touched the volume.
void BumpTrigger::OnTriggerEnter(Collider& other) {
    if (!ServedOncePerStop() || !IsPlayersVehicle(other)) return;
    if (RailcarController* unit = PlayersVehicle()->FirstUnit()) unit->SetBump(bumpHeight);
    if (audioSource && SfxManager::SfxEnabled()) audioSource->Play();
}

void TurnSignalsTrigger::OnStart() {
    rend = HideOwnRenderer(*this);
}

// Entry and exit pass the same checks, so what may switch the lights on may also switch them off.
void TurnSignalsTrigger::Signal(Collider& other, bool on) const {
    if (!ServedOncePerStop() || !IsPlayersVehicle(other)) return;
    using Lights = RailcarController::CarLightsType;
    if (RailcarController* unit = PlayersVehicle()->FirstUnit())
        unit->UpdateCarLights(isLeftSignal ? Lights::left : Lights::right, on);
}

// For wired events

void AnimSimpleControler::OnStart() {
    if (playAnimOnStart && Player()) PlayAnim(DefaultClipName(*Player()));
}

// Looks the player up on first use, so a wired event may come before OnStart.
ClipPlayer* AnimSimpleControler::Player() {
    if (!player) player = Get<ClipPlayer>();
    return player;
}

// A name without a clip does nothing and leaves the current clip running. Speed and offset are set
// before the clip plays. `player` can be used directly at the end because Player() has filled it.
void AnimSimpleControler::PlayAnim(const std::string& name) {
    ClipState* clip = Player() ? Player()->State(name) : nullptr;
    if (!clip) return;
    if (updateSpeed) clip->speed = animSpeed;
    if (updateAnimTimeOffset) clip->SetTime(animTimeOffset);
    player->Play(name);
}

void AnimSimpleControler::StopAnim() {
    if (Player()) player->Stop();
}

DESCRIBE(AnimTrigger, Component) {
    FIELDS(anim, updateSpeed, animSpeed, onlyOnce, optionalAnimName, triggerEvent, onAnimationEndEvent, invokeEvent,
           DEBUG);
    OPERATIONS(ResetInvokeEventFlag);
}
ENUM(BlendShapeTrigger::State, waitForCar, waitForDry);
DESCRIBE(BlendShapeTrigger, Component) {
    FIELDS(skinnedMesh, blendShapeIndex, resizeBoxCollider, targetBlendShapeValue, animationDuration);
}
DESCRIBE(BumpTrigger, Component) {
    FIELDS(bumpHeight);
}
DESCRIBE(TurnSignalsTrigger, Component) {
    FIELDS(isLeftSignal);
}
DESCRIBE(AnimSimpleControler, Component) {
    FIELDS(playAnimOnStart, updateSpeed, updateAnimTimeOffset, animSpeed, animTimeOffset);
    OPERATIONS(PlayAnim, StopAnim);
}
DESCRIBE(AddScale, Component) {
    OPERATIONS(AddScaleX);
}
