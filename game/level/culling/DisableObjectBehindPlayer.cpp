/*
 * Compares the vehicle's z with a line at the object's own z plus the threshold, and switches the
 * object off on the chosen side. It runs in every frame or only when CheckObject is called.
 */
#include "game/level/culling/DisableObjectBehindPlayer.h"

#include "game/core/flow/GameManager.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/car/VehicleMotion.h"

using namespace engine;

void DisableObjectBehindPlayer::OnStart() {
    savedPlayerPos = VehicleMotion::WorldPos();
    if (!checkInUpdate) SetEnabled(false);
}

void DisableObjectBehindPlayer::OnUpdate() {
    if (!disableOnlyInGameplay || GameManager::inGameplay) CheckObject();
}

void DisableObjectBehindPlayer::CheckObject() {
    if (RearWheelDrive::instance)  // nobody has passed it before there is a vehicle
        CheckObject(useSavedPlayerPosAtStart ? savedPlayerPos : VehicleMotion::WorldPos());
}

void DisableObjectBehindPlayer::CheckObject(const Vector3& position) {
    const float line = Position().z + posThreshold;
    // With the object at 100 and a threshold of 5 the line is at 105: a vehicle at 106 switches it
    // off by default, one at 104 does in the other mode.
    if (disableObjectFrontOfPlayer ? position.z <= line : position.z >= line) Host()->SetActive(false);
}

DESCRIBE(DisableObjectBehindPlayer, Component) {
    FIELDS(posThreshold, checkInUpdate, useSavedPlayerPosAtStart, disableOnlyInGameplay, disableObjectFrontOfPlayer);
    OPERATION_AS(CheckObject,
                 static_cast<void (DisableObjectBehindPlayer::*)()>(&DisableObjectBehindPlayer::CheckObject));
}
