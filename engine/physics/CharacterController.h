#pragma once
#include "engine/physics/Collider.h"

namespace engine {

/// An upright capsule that code walks through the level: it slides along walls and climbs low steps.
/// For triggers, queries and dynamic bodies it is a solid that nothing pushes.
class CharacterController : public Collider {
public:
    Vector3 centre;
    float radius = 0.5f;
    float height = 2;
    float stepHeight = 0.3f;
    float slopeLimit = 45;  ///< degrees; steeper ground is a wall

    /// Acts at once. Everything solid that is touched hears of it, once a move.
    void Move(const Vector3& delta);
    /// The last move touched walkable ground below.
    bool IsGrounded() const { return isGrounded; }
    /// What the last move really covered, metres per second.
    Vector3 Velocity() const { return velocity; }

    ColliderForm Form() const override;

private:
    bool isGrounded = false;
    Vector3 velocity;
};

}  // namespace engine
