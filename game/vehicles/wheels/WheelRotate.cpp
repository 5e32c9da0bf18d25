/*
 * Rolls the wheels by the distance the object has moved since the last frame. The first wheel of
 * each list gathers the turn and the others copy it, so they cannot drift apart.
 */
#include "game/vehicles/wheels/WheelRotate.h"

#include "game/core/flow/GameManager.h"
#include "game/racing/track_race/GameplayAnimController.h"

using namespace engine;

void WheelRotate::OnStart() {
    lastPosition = Position();
    // OnUpdate uses wheels[0] without a check, so an empty list has to turn the component off.
    SetEnabled(!wheels.empty());
    // Only one source is heard: the game manager's stop event serves when there is no animation
    // controller. Either one ends the sideways steering.
    if (GameplayAnimController::IsInstanceNotNull())
        BaseAnimController::OnAnimStopStaticEvent.Subscribe(this, &WheelRotate::OnGameplayStop);
    else if (auto* game = GameManager::Instance())
        game->OnGameplayStop.Subscribe(this, &WheelRotate::OnGameplayStop);
}

void WheelRotate::OnUpdate() {
    Vector3 way = Position() - lastPosition;
    way.y = 0;
    lastPosition = Position();
    const float turn = 1 / (radius * Pi);
    // The product is signed, so reversing rolls the wheels back. With the defaults, 1 m forward
    // gives 100 / (0.363 * Pi), about 87.7.
    wheels[0]->Turn(rotateAxis, rotateSpeed * Dot(Host()->Forward(), way) * turn);
    for (SceneObject* wheel : wheels)
        if (wheel) wheel->SetLocalRotation(wheels[0]->LocalRotation());
    if (!useTurning || frontWheels.empty()) return;
    frontWheels[0]->Turn(turiningAxis, turningSpeed * Dot(Host()->Right(), way) * turn);
    for (SceneObject* wheel : frontWheels)
        if (wheel) wheel->SetRotation(frontWheels[0]->Rotation());
}

DESCRIBE(WheelRotate, engine::Component) {
    FIELDS(rotateAxis, radius, rotateSpeed, wheels, useTurning, turiningAxis, turningSpeed, frontWheels);
    OPERATIONS(OnGameplayStop);
}
