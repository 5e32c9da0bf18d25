/*
 * Moves a plane in free flight and models the climb and tilt of its body. The free flight part
 * turns the plane by the vehicle's inputs, then sweeps a box along the step so that a blocking
 * collider shortens it and a crash layer cancels it. The body part takes the vehicle's speed each
 * frame and works in a fixed order: pitch first, then the climb that results from its lift, then
 * the bank from the change of heading. Both depend on a TrainContainer, which the body part looks
 * for in a routine.
 */
#include "game/delivery/plane/PlaneFlight.h"

#include "engine/core/Clock.h"
#include "engine/input/Keys.h"
#include "engine/physics/Physics.h"
#include "game/core/utils/InputWrapper.h"
#include "game/delivery/vehicle/RailcarController.h"
#include "game/delivery/vehicle/TrainContainer.h"

using namespace engine;

// Free flight

void PlaneManualFlight::OnCreate() {
    if (!trans) trans = Host();
    if (!collisionProbe) collisionProbe = Below<BoxCollider>(Inactive::Include);
}

float PlaneManualFlight::NormalizeAngle360(float angle) {
    return Repeat(angle, 360);
}

void PlaneManualFlight::UpdateFreeFlight() {
    const TrainContainer* vehicle = rc ? rc->tc.Get() : nullptr;
    if (!vehicle) return;
    const float time = Clock::FrameTime();
    trans->Turn(Vector3::Up, vehicle->planeYawInput * yawSpeed * time, Space::World);
    currentPitchAngle =
        MoveToward(currentPitchAngle, vehicle->planePitchInput * maxPitchAngle, pitchResponseSpeed * time);
    const Vector3 angles = trans->Angles();
    // The sign is turned and the result wrapped, so a pitch of 10 is written as 350. The pitch
    // lives in its own field because the angle read back could not be eased across that jump.
    trans->SetAngles({NormalizeAngle360(-currentPitchAngle), angles.y, angles.z});
    // Forward is read after both turns, so the step follows the new attitude. A speed of 0.5 over
    // 0.02 s gives a step of 1.
    TryMove(trans->Forward() * (vehicle->currentSpeed * 100 * time));
}

static Physics::Box BoxOf(const BoxCollider& probe) {
    const SceneObject* object = probe.Host();
    // The box is given by half its size, hence the 0.5.
    return {object->PointToWorld(probe.centre), probe.size * object->WorldScale() * 0.5f, object->Rotation()};
}

void PlaneManualFlight::TryMove(const Vector3& moveDelta) {
    const float length = moveDelta.Length();
    // A step this short is dropped, which also keeps the division below away from zero.
    if (length <= 0.0001f) return;
    const Vector3 direction = moveDelta / length;
    // The sweep reaches further than the step by the skin, so an obstacle just behind the end of
    // the step still counts. Without a probe the plane moves unchecked.
    const auto hit = collisionProbe ? Physics::Sweep(BoxOf(*collisionProbe), direction, length + skin, blockingLayers,
                                                     Triggers::Ignore)
                                    : std::nullopt;
    if (!hit) {
        trans->Move(moveDelta, Space::World);
        ResolveOverlaps();
    } else if (crashLayers.Has(hit->collider->Host()->layer)) {
        Explode(*hit->collider);
    } else {
        // With a skin of 0.05, a hit at 0.30 allows a move of 0.25. A hit nearer than the skin
        // allows none, where a plain difference would push the plane backwards.
        trans->Move(direction * std::fmax(hit->distance - skin, 0), Space::World);
    }
}

void PlaneManualFlight::ResolveOverlaps() {
    if (!collisionProbe) return;
    for (Collider* other : Physics::Overlap(BoxOf(*collisionProbe), blockingLayers, Triggers::Ignore)) {
        // The plane's own colliders overlap the probe too and must not push it.
        if (other->Host()->IsBelow(trans)) continue;
        const auto way = Physics::Penetration(*collisionProbe, *other);
        if (!way) continue;
        // A crash ends the loop; pushes from earlier colliders stay in place.
        if (crashLayers.Has(other->Host()->layer)) return Explode(*other);
        trans->Move(way->direction * (way->distance + skin), Space::World);
    }
}

void PlaneManualFlight::Explode(const Collider& hit) {
    Log::Info("Crash with: " + hit.ObjectName());
}

// The body

void PlaneParentController::OnStart() {
    if (!planeModel) planeModel = Host()->Child(0);
    if (planeModel) _modelBaseLocalRot = planeModel->LocalRotation();
    _prevForward = Host()->Forward();
    StartRoutine(FindVehicle());
}

Routine PlaneParentController::FindVehicle() {
    // Waits for the end of a frame before each look and goes on until a unit above has a vehicle
    // to give.
    while (!trainContainer) {
        co_await EndOfFrame();
        if (const auto* unit = Above<RailcarController>()) trainContainer = unit->tc;
    }
}

void PlaneParentController::OnUpdate() {
    // Without a vehicle the speed is 0, so there is no lift and the body sinks to its lowest
    // altitude.
    SetCurrentSpeed(trainContainer ? trainContainer->currentSpeed : 0);
    // The lower bound keeps the division by time in the bank finite on a frame of no length.
    const float time = std::fmax(Clock::FrameTime(), 0.0001f);
    if (debugKeyboardInput) ReadInput(time);
    // The exponential share makes the easing nearly independent of the frame rate: a response of
    // 2.5 over 0.02 s closes about 5% of the gap. The goal still uses the vertical speed of the
    // previous frame.
    pitchDegrees = Lerp(pitchDegrees, PitchGoal(), 1 - std::exp(-pitchResponse * time));
    Climb(time);
    Bank(time);
    const float pitch = invertPitchVisual ? -pitchDegrees : pitchDegrees;
    // Built on the rotation stored at the start, so pitch and roll don't add up from frame to
    // frame.
    if (planeModel) planeModel->SetLocalRotation(_modelBaseLocalRot * Quaternion::Euler(pitch, 0, rollDegrees));
}

void PlaneParentController::ReadInput(float time) {
    const bool up = InputWrapper::GetKey('w') || InputWrapper::GetKey(Keys::Up);
    const bool down = InputWrapper::GetKey('s') || InputWrapper::GetKey(Keys::Down);
    const float goal = Clamp(InputWrapper::GetAxis("Vertical") + float(up) - float(down), -1.0f, 1.0f);
    // Full input takes a third of a second to build up from 0.
    pitchInput = MoveToward(pitchInput, goal, 3 * time);
}

// With the default values a vertical speed of 4 asks for 10 degrees and full input for 22, so the
// blend at weight 0.6 gives 17.2.
float PlaneParentController::PitchGoal() const {
    const float wanted = pitchInput * maxPitchDegrees;
    const float automatic = Clamp(verticalSpeed * autoPitchVSFactor, -autoPitchMaxDown, autoPitchMaxUp);
    switch (pitchMode) {
        case PitchMode::InputOnly:
            return wanted;
        case PitchMode::AutoFromVerticalSpeed:
            return automatic;
        case PitchMode::Blend:
            break;
    }
    return Lerp(automatic, wanted, pitchInputWeight);
}

// Lift grows with the square of the speed and the sine of the angle of attack. With the defaults
// at speed 1, matching gravity takes about 23 degrees of attack, which is 21 of pitch plus the
// trim. At half the stall speed the exponent is 0.95 and about 52% of the lift is left.
float PlaneParentController::Lift() const {
    const float attack = (pitchDegrees + aoaTrimDegrees) * ToRadians;
    const float stall = currentSpeed < stallSpeed
                            ? Clamp01(std::pow(currentSpeed / stallSpeed, 0.4f + 1.1f * Clamp01(stallSharpness)))
                            : 1;
    return Sign(attack) * currentSpeed * currentSpeed * liftCoefficient * Clamp01(std::sin(std::fabs(attack))) * stall;
}

// Lets the permitted climb shrink to 0 towards the ceiling and brakes just the excess. With a
// ceiling of 100 and the defaults the band starts at 65; at 82.5 about 11.9 is allowed, so a climb
// of 15 is braked by about 9.4.
float PlaneParentController::CeilingBrake() const {
    const float start = maxAltitude - std::fmax(ceilingApproachBand, 0.01f);
    if (!useSoftCeiling || maxAltitude <= 0 || altitude <= start) return 0;
    const float share = std::pow(InverseLerp(start, maxAltitude, altitude), std::fmax(ceilingVProfilePower, 1));
    const float allowed = maxClimbRate * (1 - share);
    return std::fmax(verticalSpeed - allowed, 0) * ceilingBrake;
}

void PlaneParentController::Climb(float time) {
    const float acceleration = Lift() - gravity - verticalSpeed * verticalDamping - CeilingBrake();
    verticalSpeed = Clamp(verticalSpeed + acceleration * time, -maxClimbRate, maxClimbRate);
    altitude += verticalSpeed * time;
    if (altitude < minAltitude) {
        altitude = minAltitude;
        // Cancels sinking but keeps a climb, so the plane can leave the ground again. The ceiling
        // below does the reverse.
        verticalSpeed = std::fmax(verticalSpeed, 0);
    }
    if (maxAltitude > 0 && altitude > maxAltitude) {
        altitude = maxAltitude;
        verticalSpeed = std::fmin(verticalSpeed, 0);
    }
    const Vector3 position = Host()->LocalPosition();
    Host()->SetLocalPosition({position.x, altitude, position.z});
}

void PlaneParentController::Bank(float time) {
    const Vector3 forward = Host()->Forward();
    const float turned = SignedAngleOnPlane(_prevForward, forward, Vector3::Up);
    _prevForward = forward;
    // Turning at 20 degrees per second gives a roll goal of -18 at the default factor; the limit
    // of 45 is reached at 50 degrees per second.
    const float goal = Clamp(turned / time * -0.02f * bankFactor, -bankFactor, bankFactor);
    rollDegrees = Lerp(rollDegrees, goal, 1 - std::exp(-rollResponse * time));
}

float PlaneParentController::SignedAngleOnPlane(const Vector3& from, const Vector3& to, const Vector3& planeNormal) {
    const Vector3 a = Normalized(ProjectOnPlane(from, planeNormal)), b = Normalized(ProjectOnPlane(to, planeNormal));
    // A direction along the normal leaves nothing on the plane to measure, so it counts as no
    // turn.
    return a == Vector3::Zero || b == Vector3::Zero ? 0 : SignedAngle(a, b, planeNormal);
}

ENUM(PlaneParentController::PitchMode, InputOnly, AutoFromVerticalSpeed, Blend);
DESCRIBE(PlaneManualFlight, Component) {
    FIELDS(trans, collisionProbe, rc, yawSpeed, maxPitchAngle, pitchResponseSpeed, blockingLayers, crashLayers, skin);
}
DESCRIBE(PlaneParentController, Component) {
    FIELDS(invertPitchVisual, planeModel, debugKeyboardInput, pitchMode, pitchInputWeight, autoPitchVSFactor,
           autoPitchMaxUp, autoPitchMaxDown, maxPitchDegrees, pitchResponse, pitchAutoLevel, bankFactor, rollResponse,
           gravity, liftCoefficient, stallSpeed, stallSharpness, aoaTrimDegrees, maxClimbRate, verticalDamping,
           minAltitude, maxAltitude, useSoftCeiling, ceilingApproachBand, ceilingVProfilePower, ceilingBrake);
}
