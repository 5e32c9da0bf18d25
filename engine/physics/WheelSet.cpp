/*
 * Moves one body's wheels through a step of the Bullet world. Drive casts a ray down from each
 * wheel and makes a contact for those that stand on something. The suspension then pushes once and
 * leaves a load in each contact, and friction, which that load limits, runs in several passes over
 * the same contacts. Contacts last for one step; ground, drop and spin stay in the wheels for the
 * next step and for drawing.
 */
#include "engine/physics/WheelSet.h"

#include "engine/core/Clock.h"
#include "engine/physics/RayCast.h"
#include "engine/physics/Wheel.h"

namespace engine {

namespace {
constexpr float Step = Clock::StepTime();
constexpr float SteepestGround = 0.25f;      // cosine between the ground's normal and the wheel's up axis
constexpr float SlowestSlip = 4;             // m/s: below it slips are measured against this speed
constexpr float RollingResistance = 0.015f;  // share of the load
constexpr float FastestSpin = 200;           // rad/s
// The wheels push one shared body, so each push changes the speed at the others; repeating lets
// them settle together.
constexpr int Passes = 4;

// About the axle; a radius of 0.35 gives 1.225.
float Inertia(const Wheel& wheel) {
    return 10 * wheel.radius * wheel.radius;
}
float Within(float value, float limit) {
    return Clamp(value, -limit, limit);
}
}  // namespace

/// A wheel on the ground during one step.
struct WheelSet::Contact {
    Wheel& wheel;
    btRigidBody* ground;  ///< null when it can't be moved
    Vector3 at;           ///< where forces act
    Vector3 normal, forward, side;
    float load = 0;                           ///< newtons
    float sideImpulse = 0, brakeImpulse = 0;  ///< summed over the passes
};

// Splits the mass as a lever does, by the mean distance of the front and rear wheels from the
// body's origin. For 1200 kg with two wheels 1 m ahead and two 2 m behind, each front wheel
// carries 1200 * 2 / 3 / 2 = 400 kg and each rear one 200 kg.
float WheelSet::CarriedMass(const BodyActor& body, const Wheel& wheel) {
    if (!wheel.IsOn()) return 0;
    const btTransform toBody = body.rigid.getWorldTransform().inverse();
    const auto ahead = [&](const Wheel& one) { return float((toBody * ToLibrary(one.Position())).z()); };
    float frontSum = 0, rearSum = 0;
    int front = 0, rear = 0;
    for (const Wheel* one : body.wheels) {
        const float z = ahead(*one);
        (z >= 0 ? frontSum : rearSum) += z;
        ++(z >= 0 ? front : rear);
    }
    const float mass = body.body.mass;
    // With all wheels on one side there is no lever, so they share evenly. Past this line f is at
    // least 0 and r is below 0, so f - r can't be zero.
    if (front == 0 || rear == 0) return mass / float(body.wheels.size());
    const float f = frontSum / float(front), r = rearSum / float(rear);
    return ahead(wheel) >= 0 ? mass * -r / (f - r) / float(front) : mass * f / (f - r) / float(rear);
}

void WheelSet::Drive() {
    // An object moved out from below the body takes its wheel off the list here, before anything
    // is pushed.
    std::erase_if(body.wheels, [&](const Wheel* wheel) { return !wheel->Host()->IsBelow(body.body.Host()); });
    std::vector<Contact> contacts;
    for (Wheel* wheel : body.wheels) {
        FindGround(*wheel);
        // Pushes can't move a kinematic body, so its wheels only find their ground and keep the
        // spin they had.
        if (body.isKinematic) {
            wheel->ground.forwardSlip = wheel->ground.sideSlip = 0;
            continue;
        }
        if (!wheel->isGrounded) {
            SpinInAir(*wheel);
            continue;
        }
        const SceneObject& node = *wheel->Host();
        const Vector3 normal = wheel->ground.normal, up = node.Up();
        const Vector3 ahead = Quaternion::AxisAngle(up, wheel->steerAngle) * node.Forward();
        // Drive and brakes must push along the ground, not into it. The projection can't vanish:
        // ahead is square to up, and FindGround accepts no normal that is square to up as well.
        const Vector3 forward = Normalized(ProjectOnPlane(ahead, normal));
        const ColliderActor* ground = wheel->ground.collider->Actor();
        // Forces act at a point fixed to the body, forceHeight above the lowest point of the fully
        // pressed wheel, not where the ray hit.
        contacts.push_back({*wheel, ground->body ? &ground->body->rigid : nullptr,
                            node.Position() + up * (wheel->forceHeight - wheel->radius), normal, forward,
                            Cross(normal, forward)});
    }
    // This has to come before friction, which takes its limits from the loads set here.
    PressSuspension(contacts);
    for (int pass = 0; pass < Passes; ++pass)
        for (Contact& contact : contacts) RollAndSlide(contact, pass == 0);
    if (!contacts.empty()) ComeToRest();
    for (Wheel* wheel : body.wheels) wheel->spinAngle = Repeat(wheel->spinAngle + wheel->spin * ToDegrees * Step, 360);
}

void WheelSet::FindGround(Wheel& wheel) {
    const SceneObject& node = *wheel.Host();
    const Vector3 up = node.Up(), start = node.Position() + up * wheel.radius;
    const float length = wheel.travel + 2 * wheel.radius;
    const CastHit hit = NearestHit(simulation.World(), ToLibrary(start), ToLibrary(start - up * length),
                                   [&](const ColliderActor& other) {
                                       // The mask has one bit for each layer; the shift brings the
                                       // bit of the wheel's layer to the lowest place.
                                       if (other.isTrigger || other.body == &body || !(other.meets >> node.layer & 1))
                                           return false;
                                       if (other.body && !other.body->detectsCollisions) return false;
                                       // The wheel has no collider of its own, so it passes
                                       // through whatever one of its body's colliders ignores.
                                       return std::ranges::none_of(body.colliders, [&](const ColliderActor* own) {
                                           return Collider::PairIgnored(own->collider, other.collider);
                                       });
                                   });
    const Vector3 normal = FromLibrary(hit.normal);
    // A cosine of 0.25 is about 75 degrees; steeper faces count as walls and leave the wheel in
    // the air.
    wheel.isGrounded = hit.actor && Dot(normal, up) > SteepestGround;
    wheel.drop = wheel.travel;
    if (!wheel.isGrounded) {
        wheel.ground = {};
        return;
    }
    const float distance = length * hit.share;
    wheel.ground.point = start - up * distance;
    wheel.ground.normal = normal;
    wheel.ground.collider = &hit.actor->collider;
    // Ground higher than the pressed wheel's lowest point gives a drop of 0; PressSuspension
    // answers the rest with its bump force.
    wheel.drop = Clamp(distance - 2 * wheel.radius, 0.0f, wheel.travel);
}

// Measured against the ground where that can move, so a wheel standing on a moving platform has no
// slip.
Vector3 WheelSet::VelocityAt(const Contact& contact) const {
    const btVector3 at = ToLibrary(contact.at);
    btVector3 velocity = rigid.getVelocityInLocalPoint(at - rigid.getCenterOfMassPosition());
    if (contact.ground)
        velocity -= contact.ground->getVelocityInLocalPoint(at - contact.ground->getCenterOfMassPosition());
    return FromLibrary(velocity);
}

void WheelSet::Push(const Contact& contact, const Vector3& impulse) {
    rigid.applyImpulse(ToLibrary(impulse), ToLibrary(contact.at) - rigid.getCenterOfMassPosition());
}

// The first loop finds all loads before the second pushes, so no wheel's damper sees another
// wheel's push and their order doesn't matter.
void WheelSet::PressSuspension(std::vector<Contact>& contacts) {
    for (Contact& contact : contacts) {
        const Wheel& wheel = contact.wheel;
        const Vector3 up = wheel.Host()->Up();
        const float distance = Dot(wheel.Position() + up * wheel.radius - wheel.ground.point, up);
        // At a distance of 0.9 m in a 1 m reach the spring is pressed by 0.1 m, which is 3500 N at
        // the default stiffness.
        const float pressed = wheel.travel + 2 * wheel.radius - distance;
        // More damping than this would turn the movement round within one step; light things give way at once.
        float inertia = 1 / CarriedMass(body, wheel);
        if (contact.ground)
            inertia += contact.ground->computeImpulseDenominator(ToLibrary(contact.at), ToLibrary(contact.normal));
        const float damper = std::fmin(wheel.spring.damper, 1 / (inertia * Step));
        // Dividing by the cosine turns speed along the normal into speed along the suspension;
        // FindGround keeps it above 0.25.
        const float closing = -Dot(VelocityAt(contact), contact.normal) / Dot(up, contact.normal);
        // Past the end of the travel the spring is ten times as stiff: 0.01 m too far adds 3150 N
        // to the default spring.
        const float bump = 9 * wheel.spring.spring * std::fmax(0.0f, pressed - wheel.travel);
        // The ground can push but not pull, so a fast rebound ends at zero load.
        contact.load = std::fmax(0.0f, wheel.spring.spring * pressed + damper * closing + bump);
    }
    for (const Contact& contact : contacts) {
        const Vector3 impulse = contact.normal * (contact.load * Step);
        Push(contact, impulse);
        // Static and kinematic ground has no inverse mass and takes no push back.
        if (contact.ground && contact.ground->getInvMass() > 0) {
            contact.ground->activate();
            contact.ground->applyImpulse(-ToLibrary(impulse),
                                         ToLibrary(contact.at) - contact.ground->getCenterOfMassPosition());
        }
    }
}

// Each pass aims to stop the sliding left at the contact, but the limit holds for the summed
// impulse, not for one push. With a limit of 100, a first pass that wants -130 gives -100; if the
// next wants 20 back, the sum becomes -80.
void WheelSet::RollAndSlide(Contact& contact, bool isFirstPass) {
    Wheel& wheel = contact.wheel;
    const auto speed = [&](const Vector3& direction) { return Dot(VelocityAt(contact), direction); };
    const auto massAlong = [&](const Vector3& direction) {
        return 1 / rigid.computeImpulseDenominator(ToLibrary(contact.at), ToLibrary(direction));
    };
    const auto slip = [&](float slide, float along) {
        return Within(slide / std::fmax(std::fabs(along), SlowestSlip), 1);
    };

    // Slip is taken once, before this wheel's friction changes the speeds, so the side limit stays
    // the same through all passes.
    if (isFirstPass) wheel.ground.sideSlip = slip(speed(contact.side), speed(contact.forward));
    const float sideLimit = contact.load * Step * wheel.sideGrip.At(std::fabs(wheel.ground.sideSlip));
    const float sideBefore = contact.sideImpulse;
    contact.sideImpulse = Within(sideBefore - speed(contact.side) * massAlong(contact.side), sideLimit);
    Push(contact, contact.side * (contact.sideImpulse - sideBefore));

    // In the first pass this still reads the forward slip of the last step; later passes use the
    // new one.
    const float limit = contact.load * Step * wheel.forwardGrip.At(std::fabs(wheel.ground.forwardSlip));
    const float radius = wheel.radius;
    if (isFirstPass) {
        const float along = speed(contact.forward);
        // The motor's force is torque over radius. At 1400 Nm and 0.35 m it is 4000 N; if the tyre
        // holds 3000 N, the other 1000 N spin the wheel up below.
        const float wanted = wheel.motorTorque / radius * Step, passed = Within(wanted, limit);
        Push(contact, contact.forward * passed);
        // The ground pulls the spin toward pure rolling, by no more than the grip can turn the
        // wheel in one step.
        wheel.spin += Within(along / radius - wheel.spin, limit * radius / Inertia(wheel)) +
                      (wanted - passed) * radius / Inertia(wheel);
        wheel.spin = Within(wheel.spin, FastestSpin);
        // A brake stronger than the grip locks the wheel, and the slip below then shows it
        // sliding.
        if (wheel.brakeTorque / radius * Step > limit) wheel.spin = 0;
        wheel.ground.forwardSlip = slip(wheel.spin * radius - along, along);
    }
    // Rolling resistance slows the body even without brakes; both together can't exceed the grip.
    const float brakeLimit =
        std::fmin(wheel.brakeTorque / radius * Step + RollingResistance * contact.load * Step, limit);
    const float brakeBefore = contact.brakeImpulse;
    contact.brakeImpulse = Within(brakeBefore - speed(contact.forward) * massAlong(contact.forward), brakeLimit);
    Push(contact, contact.forward * (contact.brakeImpulse - brakeBefore));
}

/// What is left of gravity after all passes is rounding noise: a standing car stands exactly still.
void WheelSet::ComeToRest() {
    constexpr float noise = 1e-4f;
    if (rigid.getLinearVelocity().length() > noise || rigid.getAngularVelocity().length() > noise) return;
    rigid.setLinearVelocity({0, 0, 0});
    rigid.setAngularVelocity({0, 0, 0});
}

void WheelSet::SpinInAir(Wheel& wheel) {
    const float turn = Step / Inertia(wheel);
    // The brake works after the motor and stops at zero, so it can't turn the wheel backwards.
    wheel.spin = MoveToward(wheel.spin + wheel.motorTorque * turn, 0, wheel.brakeTorque * turn);
    wheel.spin = Within(wheel.spin, FastestSpin);
}

}  // namespace engine
