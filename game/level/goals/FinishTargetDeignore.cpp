/*
 * Lets the finish's collider touch whatever enters this trigger again, if that pair was being
 * ignored; OnCreate switches the component off when either collider is missing.
 */
#include "game/level/goals/FinishTargetDeignore.h"

using namespace engine;

void FinishTargetDeignore::OnCreate() {
    thisCollider = Get<Collider>();
    if (!thisCollider || !enableCollisionCollider) SetEnabled(false);
}

void FinishTargetDeignore::OnTriggerEnter(Collider& other) {
    if (enableCollisionCollider && Collider::PairIgnored(*enableCollisionCollider, other))
        Collider::IgnorePair(enableCollisionCollider, &other, false);
}

DESCRIBE(FinishTargetDeignore, Component) {
    FIELDS(enableCollisionCollider);
}
