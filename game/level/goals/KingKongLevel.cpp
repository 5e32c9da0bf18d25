/*
 * Steers the camera target through the opening of a level. OnStart points it at kingKong, OnUpdate
 * then holds it on cameraTarget, and the start of the opening animation hands it to the rider's
 * ragdoll. The flag animationEnded is set at that start, not at the end, and marks that the
 * handover has happened.
 */
#include "game/level/goals/KingKongLevel.h"

#include "game/characters/ragdoll/RagdollController.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/cameras/CameraMove.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/intro/AnimationBeginningGame.h"

using namespace engine;

static void Follow(SceneObject* target) {
    if (auto* camera = CameraMove::Instance()) camera->target = target;
}

static void FollowRider() {
    const RearWheelDrive* vehicle = CurrentVehicle();
    const RagdollController* rider = vehicle ? vehicle->ragdollController : nullptr;
    // Without a rider or its main body the camera keeps its present target.
    if (rider && rider->ragdollMainRigid) Follow(rider->ragdollMainRigid->Host());
}

void KingKongLevel::OnStart() {
    AnimationBeginningGame::OnAnimationStarting.Subscribe(this,
                                                          &KingKongLevel::AnimationBeginningGame_OnAnimationStarting);
    AnimationBeginningGame::OnAnimationEnded.Subscribe(this, &KingKongLevel::AnimationBeginningGame_OnAnimationEnded);
    Follow(kingKong);
}

void KingKongLevel::OnUpdate() {
    if (!animationEnded) Follow(cameraTarget);
}

void KingKongLevel::AnimationBeginningGame_OnAnimationStarting() {
    // Set so that the next OnUpdate does not take the camera back from the rider.
    animationEnded = true;
    FollowRider();
}

/// Another level can be chosen before the start.
void KingKongLevel::OnDestroy() {
    // Otherwise the camera would go on pointing at an object of the level that is left.
    if (!animationEnded) FollowRider();
}

void KingKongLevel::AnimationBeginningGame_OnAnimationEnded() {
    const RearWheelDrive* vehicle = CurrentVehicle();
    if (vehicle && vehicle->happyEndingObject) vehicle->happyEndingObject->SetRotation({});
}

DESCRIBE(KingKongLevel, Component) {
    FIELDS(kingKong, cameraTarget);
}
