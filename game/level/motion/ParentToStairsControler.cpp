#include "game/level/motion/ParentToStairsControler.h"

#include "engine/physics/Physics.h"
#include "game/core/flow/GameManager.h"
#include "game/level/PlayerTests.h"

using namespace engine;

void ParentToStairsControler::OnUpdate() {
    if (!waitForGameplay) {
        if (!GameManager::inGameplay) DropOff();
    } else if (GameManager::inGameplay) {
        LookForStairs();
    }
}

void ParentToStairsControler::LookForStairs() {
    for (const Hit& hit : Physics::RayAll(raycastPoint->Position(), Vector3::Down))
        if (hit.object->name.Text().find("schodki") != std::string::npos) {  // as the levels call their stairs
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
    if (!waitForGameplay && IsEnabled() && IsOnCarLayer(other)) DropOff();
}

DESCRIBE(ParentToStairsControler, Component) {
    FIELDS(raycastPoint);
}
