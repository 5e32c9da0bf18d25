/*
 * Wakes a bullet, places it and sends it off; it must be turned before Forward() is read.
 */
#include "game/level/set_pieces/Bullet.h"

using namespace engine;

void Bullet::Shoot(const Quaternion& rot, const Vector3& pos, float power) {
    Host()->SetActive(true);
    rigid->kinematic = false;
    rigid->SetPosition(pos);
    Host()->SetLocalRotation(rot);
    rigid->SetVelocity(-Host()->Forward() * power);
}

DESCRIBE(Bullet, Component) {}
