#pragma once
#include <limits>

#include "engine/physics2d/Body2D.h"

class b2Joint;

namespace engine {

/// Ties the body on its object to another one, or to a place in the world. Joined bodies don't touch each other.
/// Pulled harder than `breakForce` it is destroyed, and its object hears OnJointBreak2D.
class Joint2D : public Component {
public:
    Ref<Body2D> connectedBody;                                  ///< none: the world
    Vector2 anchor;                                             ///< in the own frame
    float breakForce = std::numeric_limits<float>::infinity();  ///< newtons

    void OnEnable() override;
    void OnDisable() override;

protected:
    struct Ends {
        BodyActor2D *own, *other;
        Vector2 ownAnchor, otherAnchor;  ///< from each body's origin, in its frame
        float angle;                     ///< of the other to the own side when first tied, radians
    };
    virtual b2Joint* Make(const Ends& ends) const = 0;
    /// Takes changed settings over before each step.
    virtual void Refresh(b2Joint& joint) const { (void)joint; }
    virtual bool NeedsBody() const { return false; }

    b2Joint* joint = nullptr;

private:
    friend class Simulation2D;
    bool isTied = false;  ///< the ends are known: tied again, it pulls back to them
    Ends ends{};
};

/// Holds both bodies in the pose to each other that they had when first tied.
class FixedJoint2D : public Joint2D {
protected:
    b2Joint* Make(const Ends& ends) const override;
};

class HingeJoint2D : public Joint2D {
protected:
    b2Joint* Make(const Ends& ends) const override;
};

/// Keeps a distance between the anchors like a spring.
class SpringJoint2D : public Joint2D {
public:
    float distance = 1;
    float frequency = 1;  ///< Hz; 0 is a stiff rod
    float damping = 0;    ///< 0 swings on, 1 comes to rest at once

protected:
    b2Joint* Make(const Ends& ends) const override;
    void Refresh(b2Joint& joint) const override;
};

/// Hangs a wheel on the own body with a suspension and drives it. Without a wheel it does nothing.
class WheelJoint2D : public Joint2D {
public:
    struct Suspension {
        float frequency = 4;  ///< Hz
        float damping = 0.7f;
        float angle = 90;  ///< of the way the wheel moves, degrees in the own frame
    };
    struct Motor {
        float speed = 0;  ///< degrees per second; negative drives toward +x
        float maxTorque = 10000;
    };

    Suspension suspension;
    bool useMotor = false;

    const Motor& GetMotor() const { return motor; }
    /// Switches the motor on.
    void SetMotor(const Motor& now) {
        motor = now;
        useMotor = true;
    }
    /// Degrees per second, with the motor's sign.
    float JointSpeed() const;

protected:
    b2Joint* Make(const Ends& ends) const override;
    void Refresh(b2Joint& joint) const override;
    bool NeedsBody() const override { return true; }

private:
    DESCRIBED;
    Motor motor;
};

}  // namespace engine
