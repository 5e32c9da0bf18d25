/*
 * Looks for stairs below its object in each frame of a run, and makes the object a child of the
 * first step found. It is let go when the run ends or the vehicle touches it, and the component is
 * then disabled.
 */
#include "game/level/motion/ParentToStairsControler.h"

#include "engine/physics/Physics.h"
#include "game/core/flow/GameManager.h"
#include "game/level/PlayerTests.h"

using namespace engine;

void ParentToStairsControler::OnUpdate() {
    // No stairs are looked for again once some were found.
    if (!waitForGameplay) {
        if (!GameManager::inGameplay) DropOff();
    } else if (GameManager::inGameplay) {
        LookForStairs();
    }
}

void ParentToStairsControler::LookForStairs() {
    for (const Hit& hit : Physics::RayAll(raycastPoint->Position(), Vector3::Down))
        // As the levels call their steps. These may hang below the body that moves them.
        if (SceneObject* step = hit.collider->Host(); step->name.Text().find("schodki") != std::string::npos) {
            // The step's own object becomes the parent, so the prop follows the step even if a
            // body further up moves it.
            Host()->SetParent(step);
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
