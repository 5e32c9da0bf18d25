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
    animationEnded = true;
    const RearWheelDrive* vehicle = CurrentVehicle();
    if (vehicle && vehicle->ragdollController) Follow(vehicle->ragdollController->ragdollMainRigid->Host());
}

void KingKongLevel::AnimationBeginningGame_OnAnimationEnded() {
    const RearWheelDrive* vehicle = CurrentVehicle();
    if (vehicle && vehicle->happyEndingObject) vehicle->happyEndingObject->SetRotation({});
}

DESCRIBE(KingKongLevel, Component) {
    FIELDS(kingKong, cameraTarget);
}
