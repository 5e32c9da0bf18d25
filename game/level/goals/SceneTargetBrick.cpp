/*
 * Turns a trigger volume into a solid brick that physics moves, at the first collider entering it
 * that is no trigger itself.
 */
#include "game/level/goals/SceneTargetBrick.h"

using namespace engine;

void SceneTargetBrick::OnStart() {
    rigid = Get<Body>();
    coll = Get<Collider>();
}

void SceneTargetBrick::OnTriggerEnter(Collider& other) {
    if (other.isTrigger) return;  // a volume strikes nothing
    coll->isTrigger = false;
    rigid->kinematic = false;
}

DESCRIBE(SceneTargetBrick, Component) {}
