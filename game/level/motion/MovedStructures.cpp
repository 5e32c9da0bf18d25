/*
 * Two components for parts of a level that get loose or are carried along. One frees the walls of
 * a room and switches objects when a suitable object enters. The other fixes its object to stairs
 * found below it in a run, and lets go when the run ends or the vehicle touches it.
 */
#include "engine/physics/Physics.h"
#include "game/core/flow/GameManager.h"
#include "game/core/ui/AnimLists.h"
#include "game/level/PlayerTests.h"
#include "game/level/motion/ParentToStairsControler.h"
#include "game/level/motion/RoomController.h"
#include "game/level/props/AffectOnKinematicRigids.h"

using namespace engine;

void RoomController::OnStart() {
    for (Body* wall : wallParent->AllBelow<Body>()) wallRigids.push_back(wall);
    // The room's own collider has to report entries instead of blocking whatever comes in.
    if (auto* own = Get<Collider>()) own->isTrigger = true;
}

void RoomController::OnTriggerEnter(Collider& other) {
    if (!other.Get<AffectOnKinematicRigids>()) return;
    for (const auto& wall : wallRigids)
        if (wall) wall->kinematic = false;
    SetAllActive(enableObjects, true);
    for (const auto& room : disableRooms)
        if (room) room->SetEnabled(false);
}

void ParentToStairsControler::OnUpdate() {
    // The flag splits the work in two: looking for stairs while it is set, riding on them
    // afterwards.
    if (!waitForGameplay) {
        if (!GameManager::inGameplay) DropOff();
    } else if (GameManager::inGameplay) {
        LookForStairs();
    }
}

void ParentToStairsControler::LookForStairs() {
    for (const Hit& hit : Physics::RayAll(raycastPoint->Position(), Vector3::Down))
        if (hit.object->name.Text().find("schodki") != std::string::npos) {  // as the levels call their stairs
            // As a child the object moves along with the stairs without further work here.
            Host()->SetParent(hit.object);
            waitForGameplay = false;
            return;
        }
}

void ParentToStairsControler::DropOff() {
    Host()->SetParent(nullptr);
    SetEnabled(false);
}

void ParentToStairsControler::OnTriggerEnter(Collider& other) {
    // Letting go counts just while the object rides, not before stairs were found or after it was
    // dropped.
    if (!waitForGameplay && IsEnabled() && IsOnCarLayer(other)) DropOff();
}

DESCRIBE(RoomController, Component) {
    FIELDS(wallParent, enableObjects, disableRooms);
}
DESCRIBE(ParentToStairsControler, Component) {
    FIELDS(raycastPoint);
}
