#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "engine/physics/Body.h"
#include "engine/scene/Component.h"

namespace engine {

class Collider2D;
struct BodyActor2D;

/// Makes its object a rigid body of the xy plane: it writes x, y and the turn about z, never z itself.
/// Angles and spins are in degrees, counter-clockwise. Fields may be written at any time; they hold from the next step.
class Body2D : public Component {
public:
    enum class Type { Dynamic, Kinematic, Static };

    Type type = Type::Dynamic;  ///< "bodyType" in scene files
    bool simulated = true;      ///< off: out of the world with its colliders and joints; the object keeps its place
    float mass = 1;             ///< kg, whatever the size of the colliders
    float drag = 0;             ///< share of the velocity lost per second
    float angularDrag = 0.05f;
    float gravityScale = 1;
    bool frozenRotation = false;
    Detection detection = Detection::Discrete;  ///< continuous: also guarded against other moving bodies

    Body2D();
    ~Body2D() override;

    /// Of the centre of mass, metres per second. A kinematic body moves by it.
    Vector2 Velocity() const;
    void SetVelocity(Vector2 velocity);
    /// Degrees per second.
    float Spin() const;
    void SetSpin(float spin);
    Vector2 VelocityAt(Vector2 point) const;

    /// Setting is a teleport.
    Vector2 Position() const;
    float Angle() const;
    void SetPosition(Vector2 position);
    void SetAngle(float degrees);
    /// Carried out in the next step; the last request wins.
    void MoveTo(Vector2 position);
    void TurnTo(float degrees);

    /// Modes `Force` and `Impulse`. Pushes add up until the next step.
    void AddForce(Vector2 force, ForceMode mode = ForceMode::Force, Space space = Space::World);
    void AddForceAt(Vector2 force, Vector2 point, ForceMode mode = ForceMode::Force);
    /// Newton metres.
    void AddTorque(float torque, ForceMode mode = ForceMode::Force);

    Vector2 WorldCentreOfMass() const;
    /// Those that belong to this body, switched-off ones included.
    std::vector<Collider2D*> Colliders() const;
    /// Whether a solid collider of these layers touches it.
    bool IsTouching(LayerMask mask) const;
    void Wake();

    void OnEnable() override;
    void OnDisable() override;

    /// For the engine's own physics sources.
    BodyActor2D& Actor() const { return *actor; }

private:
    std::unique_ptr<BodyActor2D> actor;
};

}  // namespace engine
