#pragma once
#include "engine/physics/Body.h"

/// One shot of a machine gun. Its model points backward: it flies along its own back.
class Bullet : public engine::Component {
public:
    engine::Ref<engine::Body> rigid;

    void Shoot(const engine::Quaternion& rot, const engine::Vector3& pos, float power);  ///< metres per second

    void OnCreate() override { rigid = Get<engine::Body>(); }
};
