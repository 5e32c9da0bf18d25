/*
 * Keeps track of whether the level is finished and tells listeners through the enter and exit
 * events. 3D vehicles and riders go through SetDone, which also celebrates and can freeze the body
 * and end the run. The 2D car has its own handlers, and a routine on the game manager brakes it.
 * The static members let other code ask for the finish without knowing the zone; OnCreate sets
 * them and OnDestroy clears them.
 */
#include "game/vehicles/triggers/FinishTrigger.h"

#include "engine/input/Input.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/core/flow/GameManager.h"
#include "game/core/particles/ParticleController.h"
#include "game/economy/result/ResultScreenManager.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/car_2d/CarController.h"

using namespace engine;

Vector3 FinishTrigger::FinishWorldPos() {
    if (OverrideTrans) return OverrideTrans->Position();
    return Trans ? Trans->Position() : Vector3();
}

void FinishTrigger::OnCreate() {
    Trans = Host();
    OverrideTrans = overrideEndPosition;
    // Also clears a finish left over in the static flag by an earlier zone.
    Mark(false);
    if (!endPosTrans) endPosTrans = Host();
    // Listeners begin in the unfinished state.
    OnFinishExitEvent.Raise();
}

/// The next level's zone may be there already.
void FinishTrigger::OnDestroy() {
    if (Trans != Host()) return;
    IsDone = false;
    Trans = nullptr;
    OverrideTrans = nullptr;
}

// IsDone is shared and read by the braking routine; done belongs to this zone and guards its
// handlers.
void FinishTrigger::Mark(bool isDone) {
    IsDone = done = isDone;
}

static bool IsRunner(const Collider& other) {
    return other.Above<RearWheelDrive>() || other.Above<RagdollController>();
}

// Call it after IsRunner has agreed: without a vehicle, a RagdollController is taken for granted.
static Body* BodyOf(const Collider& other) {
    if (const auto* vehicle = other.Above<RearWheelDrive>()) return vehicle->rigid;
    return other.Above<RagdollController>()->ragdollMainRigid;
}

/// A frozen vehicle never comes to its end by itself.
static void EndRunOf(const Body& frozen) {
    RearWheelDrive* vehicle = frozen.Above<RearWheelDrive>();
    const auto* rider = frozen.Above<RagdollController>();
    if (!vehicle && rider) vehicle = rider->rearWheelDrive;
    if (vehicle) vehicle->DoEndGame(false);
}

void FinishTrigger::OnTriggerEnter(Collider& other) {
    // The check of done lets the other colliders of the same vehicle pass without a second finish.
    if (IsEnabled() && !done && IsRunner(other)) SetDone(disableCarRigidOnTrigger ? BodyOf(other) : nullptr);
}

void FinishTrigger::SetDone(Body* body) {
    Mark(true);
    Celebrate(true);
    if (disableCarRigidOnTrigger) {
        if (body) body->kinematic = true;
        // The exit handlers ask IsEnabled, so from here on leaving can't undo the finish.
        SetEnabled(false);
    }
    OnFinishEnterEvent.Raise();
    // Comes last, so listeners hear of the finish before the run is ended.
    if (body && disableCarRigidOnTrigger) EndRunOf(*body);
}

void FinishTrigger::OnTriggerExit(Collider& other) {
    if (!IsEnabled() || ignoreExitTrigger || !done || !IsRunner(other)) return;
    Mark(false);
    Celebrate(false);
    OnFinishExitEvent.Raise();
}

void FinishTrigger::Celebrate(bool on) const {
    constexpr auto Confetti = ParticleController::Type::finishParticle;
    if (auto* particles = ParticleController::Instance())
        on ? particles->EnableEmission(Position() + particlesPosOffset, Confetti)
           : particles->DisableEmission(Confetti);
    if (auto* results = ResultScreenManager::Instance()) results->SetResultPageParticles(on);
}

// The 2D car

void FinishTrigger::OnTriggerEnter2D(Collider2D& other) {
    CarController* car = CarController::Of(other);
    if (!IsEnabled() || done || !car) return;
    Mark(true);
    if (disableCarRigidOnTrigger) {
        Stop(*car);
        SetEnabled(false);
    }
    OnFinishEnterEvent.Raise();
}

void FinishTrigger::Stop(CarController& car) {
    if (!car.AnyWheelsTouchingSomething()) {
        // In the air nothing slows the car, so a speed of 20 is cut to 2 at once.
        car.carRigid->SetVelocity(car.carRigid->Velocity() * 0.1f);
        car.carRigid->SetSpin(car.carRigid->Spin() * 0.15f);
    }
    // It must outlive this zone's being switched off.
    GameManager* game = GameManager::Instance();
    if (!game) return;
    // Ends an earlier check first, so that one zone doesn't brake the car twice over.
    game->StopRoutine(velocityCheck);
    velocityCheck = game->StartRoutine(CheckVelocityCor(&car));
}

Routine FinishTrigger::CheckVelocityCor(Ref<CarController> car) {
    while (true) {
        co_await EndOfFrame();
        // Leaving the zone clears IsDone, which ends the braking as well.
        if (!IsDone || !car) co_return;
        if (Input::AnyHeld()) continue;
        // At 0.02 s a frame this takes off a tenth: 10 becomes 9, then 8.1.
        const Vector2 velocity = Lerp(car->MyVelocity(), {}, Clock::FrameTime() * 5);
        car->SetMyVelocity(velocity);
        if (velocity.x < 0.01f && velocity.y < 0.01f) break;
    }
    // The wheels hang on joints with bodies of their own, so they have to be fixed along with the
    // car's body.
    car->carRigid->type = Body2D::Type::Static;
    for (const WheelJoint2D* wheel : {car->frontwheel.Get(), car->backwheel.Get()})
        if (wheel && wheel->connectedBody) wheel->connectedBody->type = Body2D::Type::Static;
}

void FinishTrigger::OnTriggerExit2D(Collider2D& other) {
    if (!IsEnabled() || ignoreExitTrigger || !done || !CarController::Of(other)) return;
    Mark(false);
    if (auto* game = GameManager::Instance()) game->StopRoutine(velocityCheck);
    OnFinishExitEvent.Raise();
}

DESCRIBE(FinishTrigger, Component) {
    FIELDS(overrideEndPosition, ignoreExitTrigger, disableCarRigidOnTrigger, endPosTrans, particlesPosOffset,
           OnFinishEnterEvent, OnFinishExitEvent);
}
