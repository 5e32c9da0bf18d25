/*
 * Pushes a body with one randomly drawn force in each frame while the car is active. The start and
 * end of a run switch that state, and a contact that counts ends it.
 */
#include "game/racing/paths/TrafficCar.h"

#include "engine/math/Random.h"
#include "game/core/utils/Touched.h"
#include "game/level/RunStart.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void TrafficCar::OnCreate() {
    rigid = Below<Body>();
    // Leaves before subscribing, so a car without a body never hears of a run.
    if (!rigid) return Destroy(this);
    // One draw serves all three axes: 0.5 turns the default z range of 50 to 200 into 125.
    accelaration = Lerp(worldAccelerationStartValue, worldAccelerationEndValue, Random::Shared().Value());
    isActive = !startWithGameplay;
    AtRunStart(this, &TrafficCar::GameStarted);
    AtRunEnd(this, &TrafficCar::GameStoped);
}

void TrafficCar::OnUpdate() {
    if (isActive && rigid) rigid->AddForce(accelaration, forceMode);
}

bool TrafficCar::Counts(const SceneObject& other) const {
    // After a first hit, a car that a run start sets going again is stopped by any contact.
    return collisionDetected || other.Get<TrafficCollisionTrigger>() || other.Get<TrafficCar>() ||
           other.Get<RearWheelDrive>();
}

void TrafficCar::OnContactEnter(const Contact& contact) {
    if (!isActive || !Counts(Touched(contact))) return;
    isActive = false;
    collisionDetected = true;
    rigid->frozen = Freeze::None;
    if (!contact.points.empty())
        rigid->AddForce((contact.points.front().position - Position()) * collisionForceMultieplier);
}

DESCRIBE(TrafficCollisionTrigger, Component) {}
DESCRIBE(TrafficCar, Component) {
    FIELDS(startWithGameplay, endWithGameplay, forceMode, worldAccelerationStartValue, worldAccelerationEndValue,
           collisionForceMultieplier);
}
