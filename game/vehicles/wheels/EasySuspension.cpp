/*
 * Retunes the wheels each frame from the mass they carry, so frequency and damping ratio hold as
 * the load shifts. The wheels are gathered once in OnStart; one that is off or no longer below
 * this object is skipped and keeps its last values.
 */
#include "game/vehicles/wheels/EasySuspension.h"

#include "engine/physics/Physics.h"

using namespace engine;

void EasySuspension::OnStart() {
    if (disableAtStart) SetEnabled(false);
    rigid = Get<Body>();
    for (Wheel* wheel : AllBelow<Wheel>()) wheelColliders.push_back(wheel);
}

void EasySuspension::OnUpdate() {
    for (Wheel* wheel : wheelColliders)
        if (wheel && wheel->IsOn() && wheel->Host()->IsBelow(Host())) Tune(*wheel);  // a trailer may have come off
}

void EasySuspension::Tune(Wheel& wheel) const {
    const float mass = wheel.CarriedMass();
    // Stiffness is mass times frequency squared: 100 kg at 10 rad/s give 10000. The damper is then
    // 2 * 0.8 * sqrt(10000 * 100) = 1600.
    wheel.spring.spring = mass * naturalFrequency * naturalFrequency;
    wheel.spring.damper = 2 * dampingRatio * std::sqrt(wheel.spring.spring * mass);
    const float wheelHeight = Host()->PointToLocal(wheel.Position()).y;
    wheel.forceHeight = forceAppPointDistance ? forcedAppPointDistance
                                              : rigid->CentreOfMass().y - wheelHeight + wheel.radius - forceShift;
    if (forceSuspensionDistance)
        wheel.travel = forcedSuspensionDistance;
    else if (wheel.spring.target > 0 && setSuspensionDistance)
        wheel.travel = mass * Physics::gravity.Length() / (wheel.spring.target * wheel.spring.spring);
}

DESCRIBE(EasySuspension, engine::Component) {
    FIELDS(naturalFrequency, dampingRatio, forceShift, setSuspensionDistance, disableAtStart, forceSuspensionDistance,
           forcedSuspensionDistance, forceAppPointDistance, forcedAppPointDistance);
}
