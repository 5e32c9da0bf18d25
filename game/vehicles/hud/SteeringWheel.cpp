/*
 * Turns a wheel on the screen with the input of the current vehicle and slides its panels in and
 * out. `CarSelected` connects it to a vehicle and to the events of the run, then enables the
 * updates. These go on until the run stops, the vehicle is gone or a hit ends the steering.
 */
#include "game/vehicles/hud/SteeringWheel.h"

#include "game/core/flow/GameManager.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/triggers/JumpTrigger.h"

using namespace engine;

void SteeringWheel::OnCreate() {
    for (GuiRectAnim* panel : AllBelow<GuiRectAnim>()) {
        guiAnims.push_back(panel);
        panel->HideImmediately();
    }
}

void SteeringWheel::OnStart() {
    auto* roster = NewCarCounterManager::Instance();
    SetEnabled(false);
    if (!rotTrans || !roster) return;
    // During a run the car is already chosen, so it is taken directly; otherwise the wheel waits
    // for the choice.
    if (GameManager::inGameplay)
        CarSelected(roster->SelectedCarSettings());
    else
        NewCarCounterManager::SelectedCarEvent.Subscribe(this, &SteeringWheel::CarSelected);
}

void SteeringWheel::OnUpdate() {
    if (!rearWheelDrive) return Hide();
    // Maps 0 to 1 onto both sides: with 90 degrees, 0 gives -90, 0.5 the middle and 0.75 gives 45.
    targetRot.z = minMaxRot * 2 * Clamp01(rearWheelDrive->targetInputRotationNorm()) - minMaxRot;
    rotTrans->SetLocalAngles(targetRot);
    if (useRotTrans2 && rotTrans2) rotTrans2->SetLocalAngles(targetRot * rotTrans2Multiplier);
    // With constant force the wheel stays in use after a hit.
    if (rearWheelDrive->useInputConstantForce) return;
    if (!rearWheelDrive->afterFirstHit && !rearWheelDrive->isOnWaterHit) return;
    if (hideOnHit)
        Hide();
    else
        Disable();
}

void SteeringWheel::CarSelected(const NewCarCounterManager::CarSettings&) {
    // Selection can happen again; without this, `Show` and `Hide` would be subscribed once more
    // for each car.
    StopListening();
    rearWheelDrive = CurrentVehicle();
    if (!forceShow && !(rearWheelDrive && rearWheelDrive->CanUseRotateOnInput())) return Disable();
    if (content && !dontDisableContent) content->SetActive(true);  // a vehicle before may have had no use for it
    auto* game = GameManager::Instance();
    if (showOnJump)
        JumpTrigger::OnJumpEvent.Subscribe(this, &SteeringWheel::Show);
    else if (game)
        game->OnGameplayStart.Subscribe(this, &SteeringWheel::Show);
    if (game) game->OnGameplayStop.Subscribe(this, &SteeringWheel::Hide);
    SetEnabled(true);
}

void SteeringWheel::StopListening() {
    // Comes before the check for the game, because this event doesn't depend on it.
    JumpTrigger::OnJumpEvent.Unsubscribe(this, &SteeringWheel::Show);
    auto* game = GameManager::Instance();
    if (!game) return;
    game->OnGameplayStart.Unsubscribe(this, &SteeringWheel::Show);
    game->OnGameplayStop.Unsubscribe(this, &SteeringWheel::Hide);
}

void SteeringWheel::Show() {
    for (GuiRectAnim* panel : guiAnims)
        if (panel) panel->Show();
}

// Stops the turning as well; `Show` alone doesn't start it again, only `CarSelected` does.
void SteeringWheel::Hide() {
    SetEnabled(false);
    for (GuiRectAnim* panel : guiAnims)
        if (panel) panel->Hide();
}

// Unlike `Hide`, doesn't slide the panels out but switches the content off at once, if that is
// allowed.
void SteeringWheel::Disable() {
    if (content && !dontDisableContent) content->SetActive(false);
    if (hitLoopAnim) hitLoopAnim->Enable();
    SetEnabled(false);
}

void SteeringWheel::OnDestroy() {
    StopListening();
}

DESCRIBE(SteeringWheel, engine::Component) {
    FIELDS(forceShow, showOnJump, hideOnHit, dontDisableContent, content, rotTrans, minMaxRot, useRotTrans2, rotTrans2,
           rotTrans2Multiplier, hitLoopAnim);
}
