/*
 * Gathers small scene behaviours that do not call each other: one shows the figure of the selected
 * character, one pulls a player toward its place, and one steers the camera through a level's
 * intro. The first works once per enabling, the second from a trigger until the win, the third
 * from the events of AnimationBeginningGame.
 */
#include "game/characters/ragdoll/RagdollController.h"
#include "game/core/flow/GameManager.h"
#include "game/level/PlayerTests.h"
#include "game/level/goals/KingKongLevel.h"
#include "game/level/goals/SuperheroActivator.h"
#include "game/level/goals/TargetTriggerForce.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/cameras/CameraMove.h"
#include "game/vehicles/intro/AnimationBeginningGame.h"

using namespace engine;

// The figure of the selected character

void SuperheroActivator::OnEnable() {
    auto* roster = NewCarCounterManager::Instance();
    const std::string selected = roster ? roster->SelectedCarSettings().name : "";
    bool isShown = false;
    for (SceneObject* figure : childs) {
        if (!figure) continue;
        const bool isSelected = figure->name == selected;
        // A figure that does not match is switched off here, one named "Other" included.
        figure->SetActive(isSelected);
        isShown |= isSelected;
    }
    if (isShown) return;
    // The fallback needs a second pass, as a match may stand anywhere in the list and is known to
    // be missing only after the last entry.
    for (SceneObject* figure : childs)
        if (figure && figure->name == "Other") figure->SetActive(true);
}

// A place that pulls

void TargetTriggerForce::OnTriggerEnter(Collider& other) {
    // The first player body is kept for good, so the pull does not start again after a win has
    // disabled the component.
    if (playerRigid) return;
    playerRigid = PlayerBodyOf(other);
    // OnStart disables the component, so OnUpdate has no work until a player is known.
    if (playerRigid) SetEnabled(true);
}

void TargetTriggerForce::OnUpdate() {
    if (!playerRigid) return;
    // The direction has length 1, so the pull is equally strong at any distance; with force 1 each
    // frame adds 1 m/s.
    playerRigid->AddForce(Normalized(Position() - playerRigid->Position()) * force, ForceMode::VelocityChange);
    if (GameManager::win) SetEnabled(false);
}

// The great ape

static void Follow(SceneObject* target) {
    if (auto* camera = CameraMove::Instance()) camera->target = target;
}

void KingKongLevel::OnStart() {
    AnimationBeginningGame::OnAnimationStarting.Subscribe(this,
                                                          &KingKongLevel::AnimationBeginningGame_OnAnimationStarting);
    AnimationBeginningGame::OnAnimationEnded.Subscribe(this, &KingKongLevel::AnimationBeginningGame_OnAnimationEnded);
    // The first view is of kingKong; OnUpdate then hands the camera to cameraTarget until the
    // starting event.
    Follow(kingKong);
}

void KingKongLevel::OnUpdate() {
    if (!animationEnded) Follow(cameraTarget);
}

void KingKongLevel::AnimationBeginningGame_OnAnimationStarting() {
    // The flag is set by the starting event, not by the ended one. Without it OnUpdate would take
    // the camera back from the rider in the next frame.
    animationEnded = true;
    const RearWheelDrive* vehicle = CurrentVehicle();
    if (vehicle && vehicle->ragdollController) Follow(vehicle->ragdollController->ragdollMainRigid->Host());
}

void KingKongLevel::AnimationBeginningGame_OnAnimationEnded() {
    // The vehicle is looked up anew for this event, as none is stored between the two handlers.
    const RearWheelDrive* vehicle = CurrentVehicle();
    if (vehicle && vehicle->happyEndingObject) vehicle->happyEndingObject->SetRotation({});
}

DESCRIBE(SuperheroActivator, Component) {
    FIELDS(childs);
}
DESCRIBE(TargetTriggerForce, Component) {
    FIELDS(force);
}
DESCRIBE(KingKongLevel, Component) {
    FIELDS(kingKong, cameraTarget);
}
