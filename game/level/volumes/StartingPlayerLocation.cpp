/*
 * Parks the current vehicle under this object when the level is created or loaded, and gives it
 * back to its former parent when the level starts to unload. SetPlayerTransform stores the old
 * parent and local pose in defParent, defPos and defRot, and LevelUnloading puts them back.
 */
#include "game/level/volumes/StartingPlayerLocation.h"

#include "game/core/levels/LevelSelectController.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

StartingPlayerLocation* StartingPlayerLocation::Instance() {
    if (!instance) instance = FindFirst<StartingPlayerLocation>();
    return instance;
}

void StartingPlayerLocation::OnCreate() {
    instance = this;
    LevelSelectController::LevelLoadedEvent.Subscribe(this, &StartingPlayerLocation::LevelLoaded);
    LevelSelectController::LevelUnloadingEvent.Subscribe(this, &StartingPlayerLocation::LevelUnloading);
    TakeVehicle();  // before the level's first physics step
}

void StartingPlayerLocation::LevelLoaded(const std::string&, bool, const std::vector<SceneObject*>&) {
    TakeVehicle();
}

void StartingPlayerLocation::TakeVehicle() {
    const RearWheelDrive* vehicle = CurrentVehicle();
    // A vehicle that already stands here is skipped. OnCreate and LevelLoaded may both get here,
    // and a second take would store this object as defParent and lose the real home.
    if (vehicle && vehicle->Host()->Parent() != Host()) SetPlayerTransform(vehicle->Host());
}

void StartingPlayerLocation::SetPlayerTransform(SceneObject* newPlayer) {
    player = newPlayer;
    // Parent and pose are read before SetParent, which replaces them.
    defParent = player->Parent();
    defPos = player->LocalPosition();
    defRot = player->LocalRotation();
    player->SetParent(Host());
    player->SetLocalPose({}, {});
}

/// Else the vehicle would go with the level.
void StartingPlayerLocation::LevelUnloading(const std::string&) {
    if (!player || !defParent) return;
    player->SetParent(defParent);
    player->SetLocalPose(defPos, defRot);
}

DESCRIBE(StartingPlayerLocation, Component) {}
