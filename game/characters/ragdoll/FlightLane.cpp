/*
 * Shapes the rider's flight by adjusting his body's velocity in each physics step. While he isn't
 * a ragdoll, the pointer decides between pulling up and diving, then steers him, and a long
 * release brakes him. The limits at the lane's sides and above the goal come after that and hold
 * for the ragdoll too. PullUp() must run before Steer(), which renews isHeld: that is how it
 * recognises a fresh press.
 */
#include "game/characters/ragdoll/FlightLane.h"

#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/core/flow/GameManager.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void FlightLane::OnPhysicsStep() {
    const RearWheelDrive* vehicle = GameManager::inGameplay ? CurrentVehicle() : nullptr;
    const RagdollController* rider = vehicle ? vehicle->ragdollController : nullptr;
    if (!rider) {
        untouched = unturned = 0;
        return;
    }
    Body* body = rider->physicRagdollEnabled ? rider->ragdollMainRigid.Get() : rider->Get<Body>();
    // A kinematic body is carried along and not yet in flight, so it is left alone.
    if (!body || body->kinematic) return;
    if (!rider->physicRagdollEnabled) {
        Input::Pointer().held ? PullUp(*body) : Dive(*body);
        Steer(*body);
        BrakeWhoHangsLimp(*body);
    }
    HoldBack(*body);
    if (goal && goalTop > 0) HoldDown(*body);
}

/// The way down to the goal's upper edge, as steep as it must be.
void FlightLane::HoldDown(Body& body) const {
    static constexpr float steepness = 0.45f, push = 60;  // metres per second squared
    const float way = goal->Position().z - body.Position().z;
    // Height over a slope that ends at the goal's upper edge: 20 m before it the slope lies 9 m
    // above the edge, so a body 11 m above the edge is 2 m too high.
    const float above = body.Position().y - goal->Position().y - goalTop - steepness * way;
    Vector3 velocity = body.Velocity();
    // Follows the slope and sinks faster the higher he is: 10 metres per second ahead and 2 m too
    // high give -4.5 - 4 = -8.5.
    const float wanted = -steepness * velocity.z - 2 * above;
    if (way < 0 || above <= 0 || velocity.y <= wanted) return;
    velocity.y = MoveToward(velocity.y, wanted, push * Clock::StepTime());
    body.SetVelocity(velocity);
}

/// Who lets go falls straight down.
void FlightLane::Steer(Body& body) {
    static constexpr float fullDrag = 0.16f;  // of the screen's width
    static constexpr float sideways = 45;     // metres per second squared
    static constexpr float bankRate = 7;
    const PrimaryPointer pointer = Input::Pointer();
    // The exchange stands first so that it runs in every case. The start follows the pointer until
    // a press begins, which makes the drag 0 without one.
    if (!std::exchange(isHeld, pointer.held) || !pointer.held) fingerStart = pointer.viewport.x;
    hasSteered |= pointer.held;
    if (!hasSteered) return;
    // The start trails a finger that goes too far, so turning back works at once: from 0.5 to 0.8
    // it moves to 0.64 for a full drag, and back at 0.72 the drag is half.
    fingerStart = Clamp(fingerStart, pointer.viewport.x - fullDrag, pointer.viewport.x + fullDrag);
    const float drag = (pointer.viewport.x - fingerStart) / fullDrag;
    Vector3 velocity = body.Velocity();
    velocity.x = MoveToward(velocity.x, steering * drag, sideways * Clock::StepTime());
    body.SetVelocity(velocity);
    if (!pointer.held) return;
    body.SetRotation(Slerp(body.Rotation(), Quaternion::Euler(0, 0, -bank * drag), bankRate * Clock::StepTime()));
}

void FlightLane::Dive(Body& body) {
    static constexpr float fastestFall = 40;  // metres per second
    const Vector3 velocity = body.Velocity();
    // Waits for the first press, so an untouched flight keeps its own course.
    if (hasSteered && velocity.y > -fastestFall) body.SetVelocity(velocity + Clock::StepTime() * diving);
}

/// A dive is no loss: its speed becomes a leap and a way ahead as soon as he is held again.
void FlightLane::PullUp(Body& body) {
    static constexpr float pull = 60;  // metres per second squared
    Vector3 velocity = body.Velocity();
    // isHeld still tells of the previous step, so this runs as the press begins. It stores the
    // fall beyond the steepest allowed: falling at 25 with a steepest of 10 leaves 15 to turn.
    if (!isHeld) unturned = std::max(-velocity.y - steepest, 0.0f);
    if (velocity.y > 0 || unturned <= 0) return;
    // Spread over several steps: at 0.02 s each turns at most 1.2, so 15 takes 13 steps.
    const float share = std::min(unturned, pull * Clock::StepTime());
    unturned -= share;
    velocity.y += pullUp * share;
    if (velocity.z < quickest) velocity.z += pullAhead * share;
    body.SetVelocity(velocity);
}

float FlightLane::HalfWidthAt(float z) const {
    // Without a goal, and behind it, the full width applies. On the way to it the lane narrows
    // evenly, halfway through to the mean of both widths.
    const float way = goal ? goal->Position().z - z : goalWay;
    return way < 0 ? halfWidth : Lerp(goalHalfWidth, halfWidth, Clamp01(way / goalWay));
}

void FlightLane::HoldBack(Body& body) const {
    const float place = body.Position().x - Position().x, side = place < 0 ? -1.0f : 1.0f;
    // The side's sign lets one formula serve both edges: at -6 with a half width of 5 he is 1 m
    // beyond, and the wanted -2 outward becomes +2 along x, back to the middle.
    const float beyond = side * place - HalfWidthAt(body.Position().z);
    Vector3 velocity = body.Velocity();
    const float wanted = -std::min(2 * beyond, fastest);  // outward
    if (beyond <= 0 || side * velocity.x <= wanted) return;
    velocity.x = MoveToward(velocity.x, side * wanted, acceleration * Clock::StepTime());
    body.SetVelocity(velocity);
}

void FlightLane::BrakeWhoHangsLimp(Body& body) {
    untouched = isHeld ? 0 : untouched + Clock::StepTime();
    if (untouched < limpAfter) return;
    const Vector3 velocity = body.Velocity(), along(velocity.x, 0, velocity.z);
    static constexpr float highestHop = 7;  // metres per second
    // Takes away no more than the horizontal speed he has, so the brake ends at a standstill and
    // can't drive him backwards.
    const Vector3 slower = velocity - ClampLength(along, limpBrake * Clock::StepTime());
    body.SetVelocity({slower.x, std::min(slower.y, highestHop), slower.z});
}

DESCRIBE(FlightLane, Component) {
    FIELDS(halfWidth, acceleration, fastest, goal, goalHalfWidth, goalWay, goalTop, steering, bank, diving, pullUp,
           pullAhead, steepest, quickest, limpAfter, limpBrake);
}
