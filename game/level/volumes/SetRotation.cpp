/*
 * Turns its object step by step to a fixed local rotation and then switches itself off.
 */
#include "game/level/volumes/SetRotation.h"

#include "engine/input/Input.h"
#include "game/core/flow/GameManager.h"

using namespace engine;

void SetRotation::OnStart() {
    targetLocalRotation = Quaternion::Euler(targetLocalRotationEuler);
    if (!enableOnGameplayStart) return;
    if (auto* game = GameManager::Instance()) game->OnGameplayStart.Subscribe(this, &SetRotation::HandleGameplayStart);
    SetEnabled(false);
}

void SetRotation::OnUpdate() {
    if (enableOnInput && !Input::Pointer().held) return;
    // The first touch is enough; letting go does not stop the turn.
    enableOnInput = false;
    Quaternion rotation = TurnToward(Host()->LocalRotation(), targetLocalRotation, speed * Clock::FrameTime());
    // The last degree is covered in one jump, which ends the turn exactly on the target.
    if (AngleBetween(rotation, targetLocalRotation) < 1) {
        rotation = targetLocalRotation;
        SetEnabled(false);
    }
    Host()->SetLocalRotation(rotation);
}

DESCRIBE(SetRotation, Component) {
    FIELDS(targetLocalRotationEuler, speed, enableOnGameplayStart, enableOnInput);
}
