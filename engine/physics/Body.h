#pragma once
#include <memory>
#include <optional>

#include "engine/scene/Component.h"

namespace engine {

struct BodyActor;

/// How a push counts: over a step or at once, with the mass or without.
enum class ForceMode { Force, Acceleration, Impulse, VelocityChange };

/// How a picture between two physics steps shows the body.
enum class Interpolation { None, Interpolate, Extrapolate };
/// Wanted care for fast bodies. Only kept: every body is guarded.
enum class Detection { Discrete, Continuous, Speculative };

/// Bits for Body::frozen; world axes.
namespace Freeze {
enum : int {
    None = 0,
    PositionX = 2,
    PositionY = 4,
    PositionZ = 8,
    RotationX = 16,
    RotationY = 32,
    RotationZ = 64,
    Position = 14,
    Rotation = 112,
    All = 126
};
}

/// Makes its object a rigid body: all colliders on the object and below it, up to the next Body, move as one.
/// Fields may be written at any time; they hold from the next step on.
class Body : public Component {
public:
    float mass = 1;             ///< kg
    float drag = 0;             ///< share of the velocity lost per second; may exceed 1
    float angularDrag = 0.05f;  ///< the same for the spin
    bool useGravity = true;
    bool kinematic = false;               ///< moved by its object and by MoveTo, never by forces
    bool detectCollisions = true;         ///< off: as if all its colliders were off
    float maxSpin = 7;                    ///< radians per second
    int frozen = 0;                       ///< Freeze bits
    std::optional<Vector3> centreOfMass;  ///< in the own frame; none: worked out from the colliders
    Interpolation interpolation = Interpolation::None;
    Detection detection = Detection::Discrete;

    Body();
    ~Body() override;

    /// Of the centre of mass, metres per second. A kinematic body reads 0 and takes nothing.
    Vector3 Velocity() const;
    void SetVelocity(const Vector3& velocity);
    /// Radians per second about the world's axes.
    Vector3 Spin() const;
    void SetSpin(const Vector3& spin);
    Vector3 VelocityAt(const Vector3& point) const;

    /// Setting is a teleport: seen by queries at once, it pushes nobody.
    Vector3 Position() const;
    Quaternion Rotation() const;
    void SetPosition(const Vector3& position);
    void SetRotation(const Quaternion& rotation);
    /// Carried out in the next step; the last request wins. A kinematic body pushes what it meets on the way,
    /// a dynamic one is put there and keeps its velocity.
    void MoveTo(const Vector3& position);
    void TurnTo(const Quaternion& rotation);

    /// Pushes add up until the next step and are used up by it.
    void AddForce(const Vector3& force, ForceMode mode = ForceMode::Force, Space space = Space::World);
    void AddTorque(const Vector3& torque, ForceMode mode = ForceMode::Force, Space space = Space::World);
    void AddForceAt(const Vector3& force, const Vector3& point, ForceMode mode = ForceMode::Force);
    /// Away from the centre, weaker with the distance, nothing from the radius on. `lift` lowers the centre.
    void AddExplosion(float force, const Vector3& centre, float radius, float lift = 0);

    /// The centre in use, in the own frame and in the world.
    Vector3 CentreOfMass() const;
    Vector3 WorldCentreOfMass() const;
    void ResetCentreOfMass() { centreOfMass.reset(); }

    void Sleep();
    void Wake();
    bool IsSleeping() const;

    void OnEnable() override;
    void OnDisable() override;

    /// For the engine's own physics sources; null while the body is out of the simulation.
    BodyActor* Actor() const { return actor.get(); }

private:
    friend class Simulation;
    BodyActor* Ready() const;
    BodyActor* Free() const;

    std::unique_ptr<BodyActor> actor;
};

}  // namespace engine
