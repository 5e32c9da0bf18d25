/*
 * Waits for the win event of a goal on its own object and, if the winner belongs to the rider,
 * brings the camera near and lowers the time scale for a while. Without a goal there, only the
 * operation of the scene starts it.
 */
#include "game/characters/ragdoll/SlowMotionTimerTrigger.h"

#include "game/characters/ragdoll/RagdollController.h"
#include "game/characters/ragdoll/RagdollSoundController.h"
#include "game/level/goals/SceneTarget.h"
#include "game/level/volumes/SlowMotionZone.h"
#include "game/vehicles/cameras/CameraMove.h"

using namespace engine;

void SlowMotionTimerTrigger::OnStart() {
    if (auto* goal = Get<SceneTarget>()) goal->sceneWinEvent.Subscribe(this, &SlowMotionTimerTrigger::TargetReached);
}

void SlowMotionTimerTrigger::TargetReached(SceneObject* winner) {
    // The ragdoll that has left its rider no longer hangs below him.
    if (winner && (winner->Above<RagdollController>() || winner->Above<RagdollSoundController>())) EnableSlowMotion();
}

void SlowMotionTimerTrigger::EnableSlowMotion() {
    if (auto* camera = CameraMove::Instance()) camera->SetState(CameraMove::State::closeToTarget);
    // A second call restarts the time instead of letting two routines set the time scale side by
    // side.
    StopRoutine("EnableSloMoCor");
    // The goal may be hidden by now.
    StartRoutine(SlowMotionZone::HoldTimeScale(duration, newTimeScale), "EnableSloMoCor", WhenHidden::GoOn);
}

DESCRIBE(SlowMotionTimerTrigger, Component) {
    FIELDS(duration, newTimeScale);
    OPERATIONS(EnableSlowMotion);
}
