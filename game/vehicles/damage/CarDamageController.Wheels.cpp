// How wheels come off.
#include "game/vehicles/damage/CarDamageController.h"
#include "engine/math/Random.h"
#include "game/vehicles/VehicleLayers.h"

using namespace engine;

// Detach switches a wheel off but leaves it in its list, so a disabled entry means a lost wheel
// and the numbers of the others don't shift.
static bool IsAttached(const Wheel* wheel) {
    return wheel && wheel->IsEnabled();
}

/// The deeper the dent, the more of them.
void CarDamageController::LoseWheels(Axle axle, float depth) {
    // With a limit of 0.4, a depth of 0.5 takes one random wheel, while 0.7 is beyond 0.6 and,
    // with blend shapes, takes the whole axle.
    const float limit = axle == Axle::Front ? frontWheelDetachFactor : rearWheelDetachFactor;
    if (useBlendShapes && depth > limit * 1.5f)
        DetachAllWheels(axle == Axle::Front, axle == Axle::Rear);
    else if (depth > limit)
        DetachRandomWheel(axle);
}

void CarDamageController::DetachAllWheels(bool front, bool rear) {
    const auto detachAll = [this](Axle axle) {
        for (size_t i = 0; i < WheelsOf(axle).size(); ++i)
            if (IsAttached(WheelsOf(axle)[i])) Detach(axle, i, addForceToDetachedWheels);
    };
    if (front) detachAll(Axle::Front);
    if (rear) detachAll(Axle::Rear);
}

void CarDamageController::DetachRandomWheel(Axle axle) {
    // Holds wheel numbers, not wheels: with wheel 0 gone it is {1}, and the draw still leads to
    // wheel 1.
    std::vector<size_t> attached;
    for (size_t i = 0; i < WheelsOf(axle).size(); ++i)
        if (IsAttached(WheelsOf(axle)[i])) attached.push_back(i);
    if (attached.empty()) return;
    const size_t index = attached[Random::Shared().Range(0, int(attached.size()))];
    Body* loose = Detach(axle, index, addForceToDetachedWheels);
    // Overrides the interpolation that Detach has just set.
    if (loose && !useBlendShapes) loose->interpolation = Interpolation::None;
}

// False means either that the draw failed or that the wheel was already off. An index beyond the
// last wheel makes at() throw.
bool CarDamageController::DetachWheel(int index, float propability, bool addForce) {
    if (propability < Random::Shared().Value()) return false;
    const int frontCount = int(frontWheelColliders.size());
    const Axle axle = index < frontCount ? Axle::Front : Axle::Rear;
    // With two front wheels, index 3 becomes number 1 of the rear axle.
    const size_t number = axle == Axle::Front ? index : index - frontCount;
    if (!IsAttached(WheelsOf(axle).at(number))) return false;
    Detach(axle, number, addForce || addForceToDetachedWheels);
    return true;
}

/// Gives the body of the visible wheel, if there is one.
Body* CarDamageController::Detach(Axle axle, size_t index, bool addForce) {
    Wheel& wheel = *WheelsOf(axle)[index];
    wheel.SetEnabled(false);
    // The visible wheel has to be child number 1 of the simulated one. Without it the simulated
    // wheel is still switched off, but no event is raised.
    SceneObject* visible = wheel.Host()->Child(1);
    if (!visible) return nullptr;
    if (auto* shape = visible->Get<Collider>()) shape->SetEnabled(true);
    // Taken out of the hierarchy so that it no longer moves with the vehicle, and off the car
    // layer, whose shapes a CarPart ignores.
    visible->SetParent(nullptr);
    visible->layer = VehicleLayers::DefaultLayerValue();
    auto* body = visible->Get<Body>();
    if (body) {
        body->kinematic = false;
        body->interpolation = Interpolation::Interpolate;
    }
    RaiseWheelEvent(axle, index);
    WheelDetachEvent.Raise(wheel.ObjectName());
    if (addForce) AddForceToWheel(body, vehicleRigid);
    return body;
}

void CarDamageController::RaiseWheelEvent(Axle axle, size_t index) const {
    const AdditionalWheelEvents& events = additionalWheelEvents;
    // Only the first two wheels of an axle have events of their own; for further ones there is
    // just WheelDetachEvent.
    if (index == 0) (axle == Axle::Front ? events.FrontFirstWheelEvent : events.RearFirstWheelEvent).Raise();
    if (index == 1) (axle == Axle::Front ? events.FrontSecondWheelEvent : events.RearSecondWheelEvent).Raise();
}

/// It rolls on along the ground with the vehicle's speed and spins anyhow.
void CarDamageController::AddForceToWheel(Body* wheel, const Body* vehicle) {
    if (!wheel || !vehicle) return;
    const Vector3 velocity = vehicle->Velocity();
    // The direction is flattened but the full speed kept: (3, 4, 0) has length 5 and becomes (5,
    // 0, 0).
    wheel->SetVelocity(Normalized(Vector3(velocity.x, 0, velocity.z)) * velocity.Length());
    wheel->SetSpin(Normalized(Random::Shared().InSphere()) * vehicle->Spin().Length());
}
