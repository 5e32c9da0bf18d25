#pragma once
#include "engine/physics/Simulation.h"

namespace engine {

/// The simulated wheels of one body in one step.
class WheelSet {
public:
    WheelSet(Simulation& simulation, BodyActor& body) : simulation(simulation), body(body), rigid(body.rigid) {}
    void Drive();

    /// The mass that stands on one of a body's wheels.
    static float CarriedMass(const BodyActor& body, const Wheel& wheel);

private:
    struct Contact;

    void FindGround(Wheel& wheel);
    void PressSuspension(std::vector<Contact>& contacts);
    void RollAndSlide(Contact& contact, bool isFirstPass);
    void SpinInAir(Wheel& wheel);
    void ComeToRest();
    Vector3 VelocityAt(const Contact& contact) const;
    void Push(const Contact& contact, const Vector3& impulse);

    Simulation& simulation;
    BodyActor& body;
    btRigidBody& rigid;
};

}  // namespace engine
