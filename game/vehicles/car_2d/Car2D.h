#pragma once
#include "engine/physics2d/Contact2D.h"
#include "engine/physics2d/Joints2D.h"
#include "game/level/Refs.h"
#include "game/vehicles/car_2d/WheelCollisions.h"

class Part2D_CPI;
namespace engine {
class ParticleSystem;
}

/// What a touch of two 2D things is about: the whole body, else the thing that stands still.
inline engine::SceneObject& Touched(const engine::Contact2D& contact) {
    return contact.otherBody ? *contact.otherBody->Host() : *contact.other->Host();
}

/// A player's car of the side-view levels: a body on two wheels, with parts that come off.
/// Both kinds, the one that jumps and the one that the sling throws, build on it.
class Car2D : public engine::Component {
public:
    static constexpr const char* DontDestroyCarTag = "DontDestroyCar";  ///< of what the car may touch unharmed

    engine::Ref<engine::WheelJoint2D> frontwheel, backwheel;  ///< the connected body is the wheel
    engine::Ref<engine::SceneObject> boostObject;             ///< flame
    Refs<engine::ParticleSystem> exhoustParticles;

    engine::Ref<engine::Body2D> carRigid;
    Refs<engine::WheelJoint2D> wheelJoints2D;
    engine::Ref<WheelCollisions> frontWheelCollision, backWheelCollision;  ///< optional
    Refs<Part2D_CPI> allPartsCPI;                                          ///< those that come off
    engine::Vector2 posDiff2D;                                             ///< of the last move to another place
    bool afterJump = false;
    bool itsFirstHit = true;  ///< still to come
    int hitCount = 0;         ///< up to 5

    static int CarLayerValue() { return engine::Layers::Number("car2D"); }

    engine::SceneObject* Trans() const { return Host(); }
    engine::Vector2 MyVelocity() const { return carRigid ? carRigid->Velocity() : engine::Vector2(); }
    /// Of the body, its wheels and the parts that are loose.
    void SetMyVelocity(engine::Vector2 velocity);
    /// Adds to the velocities of body and wheels alike, so that the springs between them go on working.
    void Push(engine::Vector2 change) const;

    bool FrontWheelTouchingSomething() const { return IsTouching(frontWheelCollision, frontwheel); }
    bool BackWheelTouchingSomething() const { return IsTouching(backWheelCollision, backwheel); }
    bool AnyWheelsTouchingSomething() const { return FrontWheelTouchingSomething() || BackWheelTouchingSomething(); }
    bool AllWheelsTouchingSomething() const { return FrontWheelTouchingSomething() && BackWheelTouchingSomething(); }

    void ExhaustParticles(bool state);

protected:
    /// For the creation call: finds all pieces and guards the body against passing through thin things.
    void CollectPieces();
    /// The bodies of the wheels that are there.
    std::vector<engine::Body2D*> Wheels() const;
    /// After the car itself was moved: those below it came along.
    void MoveWheels(engine::Vector2 offset) const;
    /// New contacts, so that the wheels have the friction of their material.
    void ReseatWheels() const;
    void ReleaseWheels() const;
    /// Its run is over: it breaks apart, or its wheels come off unless it has reached the finish.
    void Retire(bool destroyCar);

    /// Counts the hit; shows, plays and sounds it.
    void TakeHit(const engine::Contact2D& contact);
    void ShowSparkles(const engine::Contact2D& contact) const;

private:
    static bool IsTouching(const WheelCollisions* tracker, const engine::WheelJoint2D* joint);
    /// Throws off all parts and wheels.
    void BreakApart() const;
    void StopTrackingWheels() const;
    void SoundHit(const engine::Body2D* other);
    engine::Routine ChangeCollisionDetectionMode();

    bool exhaustParticlesState = false;
    double nextHornSoundTime = 0, nextHitSoundTime = 0;  ///< game time
};
