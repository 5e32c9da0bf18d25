/*
 * Frees the walls of a room when an object that carries `AffectOnKinematicRigids` enters, then
 * shows one set of objects and disables other components. The walls are collected at the start, so
 * ones added later aren't freed.
 */
#include "game/level/motion/RoomController.h"

#include "engine/physics/Collider.h"
#include "game/core/ui/AnimLists.h"
#include "game/level/props/AffectOnKinematicRigids.h"

using namespace engine;

void RoomController::OnStart() {
    for (Body* wall : wallParent->AllBelow<Body>()) wallRigids.push_back(wall);
    if (auto* own = Get<Collider>()) own->isTrigger = true;
}

void RoomController::OnTriggerEnter(Collider& other) {
    if (!other.Get<AffectOnKinematicRigids>()) return;
    // A wall may be gone by now, hence the test.
    for (const auto& wall : wallRigids)
        if (wall) wall->kinematic = false;
    SetAllActive(enableObjects, true);
    for (const auto& room : disableRooms)
        if (room) room->SetEnabled(false);
}

DESCRIBE(RoomController, Component) {
    FIELDS(wallParent, enableObjects, disableRooms);
}
