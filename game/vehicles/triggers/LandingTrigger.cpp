/*
 * Takes a flying vehicle out of physics and glides it to rest along the runway. OnTriggerEnter
 * finds the vehicle and DoLanding closes the volume and starts Land, which moves the body by hand
 * each frame through Glide and TurnToRunway. The speed is shared between frames by reference, so a
 * descent stopped by the runway stays stopped. Afterwards the body goes back to physics.
 */
#include "game/vehicles/triggers/LandingTrigger.h"

#include "engine/text/Format.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/damage/CarDamageController.h"

using namespace engine;

template <class... Args>
void LandingTrigger::Debug(const char* pattern, const Args&... args) const {
    if (enableDebug) Log::Error(Format(pattern, args...));
}

void LandingTrigger::OnTriggerEnter(Collider& other) {
    // One landing per runway: nothing here resets the flag, and other shapes of the same vehicle
    // are ignored.
    if (landingInProgress) return;
    if (enableDebug) Log::Info(other.ObjectName());
    auto* vehicle = other.Above<RearWheelDrive>();
    if (vehicle && !vehicle->rigid->kinematic) DoLanding(vehicle);  // else another runway glides it to rest
}

// The vehicle must not be null, as Land uses it unchecked.
void LandingTrigger::DoLanding(RearWheelDrive* vehicle) {
    landingInProgress = true;
    if (auto* volume = Get<Collider>()) volume->SetEnabled(false);
    StartRoutine(Land(vehicle));
}

static void SwitchOff(RearWheelDrive& vehicle) {
    vehicle.SetEnabled(false);
    vehicle.DisableBoost();  // nobody hears any more that the finger lifts
    vehicle.BrakeWheels();
    if (auto* damage = vehicle.carDamageController.Get()) {
        damage->SetEnabled(false);
        damage->EnableColliders();
    }
    vehicle.SetFlyingAnimation(false);
}

Routine LandingTrigger::Land(Ref<RearWheelDrive> vehicle) {
    SwitchOff(*vehicle);
    const Ref<Body> body = vehicle->rigid;
    Vector3 speed = body->Velocity();
    // A vehicle still climbing is sent down at the same rate: 3 becomes -3, and -3 stays.
    speed.y = -std::fabs(speed.y);
    Debug("currentSpeed = ({0:F2}, {1:F2}, {2:F2})", speed.x, speed.y, speed.z);
    // Only after the velocity has been read, since a kinematic body is no longer driven by it.
    body->kinematic = true;

    // The factor falls by the frame time, so the glide normally lasts a second. This limit in real
    // time ends it when the frame times don't add up to 1 within five seconds.
    const double timeOut = Clock::RealTime() + 5;
    for (float velocityFactor = 1; velocityFactor > 0; co_await NextFrame()) {
        if (!body) co_return;
        if (Clock::RealTime() > timeOut) {
            Debug("kooniec korutynki, timeout = {0}", timeOut);
            break;
        }
        Glide(*body, speed, velocityFactor);
        TurnToRunway(*body);
        velocityFactor -= Clock::FrameTime();
        Debug("height = {0}, velocityFactor = {1}", body->Position().y, velocityFactor);
        if (velocityFactor <= 0)
            Debug("kooniec korutynki, height = {0}, velocityFactor = {1}", body->Position().y, velocityFactor);
    }
    body->kinematic = false;
}

/// Never below the runway's least height.
void LandingTrigger::Glide(Body& body, Vector3& speed, float velocityFactor) const {
    Vector3 place = body.Position();
    const float runway = Position().y;
    // With the runway at 10 and a factor of -3.5 the floor is 6.5. A vehicle at 6.4 is put at
    // 6.501, just outside this test, and goes on level.
    if (place.y <= runway + planeMinHeightFactor) {
        speed.y = 0;
        place.y = runway + planeMinHeightFactor + 0.001f;
        Debug("vehicle trans min height; vehicleTrans.position.y = {0}; airportRunwayTrans.position.y = {1}", place.y,
              runway);
    }
    body.MoveTo(place + speed * (Clock::FrameTime() * velocityFactor));
}

void LandingTrigger::TurnToRunway(Body& body) const {
    // At a speed of 3 and frames of 0.02 s, each call takes 6% of the turn that is left, so the
    // vehicle swings in quickly and then settles.
    const float share = rotationLerpSpeed * Clock::FrameTime();
    body.TurnTo(Blend(body.Rotation(), Rotation(), share));
    if (SceneObject* turned = body.Host()->Child(0)) turned->SetRotation(Blend(turned->Rotation(), Rotation(), share));
}

DESCRIBE(LandingTrigger, Component) {
    FIELDS(rotationLerpSpeed, planeMinHeightFactor, enableDebug);
}
