/*
 * Turns four game over events of the 2D car into playback on a list of animated objects. The two
 * zone events tell whether the zone was entered or left and go through Play, while the two game
 * over events go through PlayOnce. A switch for each event decides whether it counts, and both
 * paths share a single state flag.
 */
#include "game/core/ui/IgnoreGameOverAnim.h"

#include "game/core/ui/AnimatedObject.h"
#include "game/core/utils/Collider2DTriggerEvent.h"
#include "game/vehicles/car_2d/CarController.h"

using namespace engine;

void IgnoreGameOverAnim::OnCreate() {
    Collider2DTriggerEvent::IgnoreGameOverVelocityEvent.Subscribe(this, &IgnoreGameOverAnim::HandleIgnoreVelocity);
    Collider2DTriggerEvent::IgnoreGameOverUpsideDownEvent.Subscribe(this, &IgnoreGameOverAnim::HandleIgnoreUpsideDown);
    CarController::TriggeredGameOverVelocityEvent.Subscribe(this, &IgnoreGameOverAnim::HandleGameOverVelocity);
    CarController::TriggeredGameOverUpsideDownEvent.Subscribe(this, &IgnoreGameOverAnim::HandleGameOverUpsideDown);
}

void IgnoreGameOverAnim::HandleIgnoreVelocity(bool entered) {
    if (animOnEnterIgnoreGameOverVelocity) Play(entered);
}
void IgnoreGameOverAnim::HandleIgnoreUpsideDown(bool entered) {
    if (animOnEnterIgnoreGameOverUpsideDown) Play(entered);
}
void IgnoreGameOverAnim::HandleGameOverVelocity() {
    if (animOnTryGameOverVelocity) PlayOnce();
}
void IgnoreGameOverAnim::HandleGameOverUpsideDown() {
    if (animOnTryGameOverUpsideDown) PlayOnce();
}

void IgnoreGameOverAnim::Play(bool entered) {
    // The exchange stores the new state and returns the old one, so a repeated event changes
    // nothing. Both kinds of zone share the flag: entering one while inside the other starts
    // nothing new.
    if (std::exchange(state, entered) == entered) return;
    for (const auto& anim : anims)
        if (anim) {
            anim->SetLoop(entered);
            anim->Enable(!entered);
        }
}

void IgnoreGameOverAnim::PlayOnce() {
    // With the flag cleared, the next entering starts the loop again, and a leaving that follows
    // is ignored.
    state = false;
    for (const auto& anim : anims)
        if (anim) {
            anim->DisableLoop();
            anim->Enable();
        }
}

DESCRIBE(IgnoreGameOverAnim, Component) {
    FIELDS(animOnEnterIgnoreGameOverVelocity, animOnEnterIgnoreGameOverUpsideDown, animOnTryGameOverVelocity,
           animOnTryGameOverUpsideDown, anims);
}
