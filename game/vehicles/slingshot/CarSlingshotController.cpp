/*
 * Takes a 2D car from the slingshot's band through its flight to the end of its turn. FreezeCar
 * takes its bodies out of the simulation and UnFreezeCar puts them back. The first contact in
 * flight stops the flight sound and starts a routine that waits for the car to stop. GameOver then
 * retires the car and asks the slingshot for the next one; as it disables the component first, a
 * second call returns at once.
 */
#include "game/vehicles/slingshot/CarSlingshotController.h"

#include "engine/input/Input.h"
#include "game/core/audio/SfxManager.h"
#include "game/economy/result/RateMeController.h"
#include "game/level/slingshot/SlingshotController.h"
#include "game/vehicles/triggers/FinishTrigger.h"

using namespace engine;

void CarSlingshotController::OnCreate() {
    CollectPieces();
    if (boostObject) boostObject->SetActive(false);
}

void CarSlingshotController::SetMyPosition(const Vector3& position) {
    // Read before the move, as it needs the body's old place; the wheels are then moved by the
    // same difference.
    posDiff2D = position.XY() - carRigid->Position();
    SetPosition(position);
    MoveWheels(posDiff2D);
}

void CarSlingshotController::SetVehicleParameters(int upgradeLevel) {
    // Level 3 gives 0.498 and level 6 gives 0.996.
    boostFactor = float(upgradeLevel) * 0.166f;
    ReseatWheels();
}

// In the band

static void Hold(Body2D& body) {
    body.SetVelocity({});
    body.angularDrag = 0;
    body.type = Body2D::Type::Kinematic;
    body.simulated = false;
}

static void LetGo(Body2D& body) {
    body.type = Body2D::Type::Dynamic;
    body.simulated = true;
}

void CarSlingshotController::FreezeCar() {
    freeze = true;
    Hold(*carRigid);
    for (Body2D* wheel : Wheels()) Hold(*wheel);
    ReleaseWheels();
    for (const auto& shape : wheelColliders) shape->SetEnabled(false);
    SeatWheels();
}

void CarSlingshotController::UnFreezeCar() {
    freeze = false;
    LetGo(*carRigid);
    for (Body2D* wheel : Wheels()) LetGo(*wheel);
    for (const auto& joint : wheelJoints2D) joint->SetEnabled(true);
    for (const auto& shape : wheelColliders) shape->SetEnabled(true);
}

void CarSlingshotController::SeatWheels() const {
    for (const auto& shape : wheelColliders) shape->Host()->SetLocalPosition({});
}

void CarSlingshotController::OnUpdate() {
    // While the car is held, the wheel shapes are put back to their origin in each frame and the
    // pointer starts no exhaust.
    if (freeze) return SeatWheels();
    const PrimaryPointer pointer = Input::Pointer();
    if (pointer.down) ExhaustParticles(true);
    if (pointer.up) ExhaustParticles(false);
}

// In the air

void CarSlingshotController::OnContactEnter2D(const Contact2D& contact) {
    if (!IsFlying()) return;
    if (itsFirstHit) {
        // Cleared at once so that later contacts do not start a second CheckCarStop.
        itsFirstHit = false;
        if (auto* sounds = SfxManager::Instance()) sounds->StopSound(SfxManager::ClipType::flyLoop);
        StartRoutine(CheckCarStop());
    }
    TakeHit(contact);
}

void CarSlingshotController::OnContactStay2D(const Contact2D& contact) {
    if (IsFlying()) ShowSparkles(contact);
}

static constexpr int longestRoll = 15;  // seconds after the first hit

Routine CarSlingshotController::CheckCarStop() {
    // A car that was thrown far out of the yard may roll on for ever.
    int seconds = 0;
    // Waits before each check, so the car gets at least one second and at most 15. If the
    // component was disabled meanwhile, GameOver below does nothing.
    do co_await Seconds(1);
    while (IsEnabled() && !CheckVelocity() && ++seconds < longestRoll);
    GameOver(true);
}

void CarSlingshotController::GameOver(bool destroyCar) {
    if (!IsEnabled()) return;
    SetEnabled(false);
    Retire(destroyCar);
    // CheckCarStop passes true, so this is reached only by callers that keep the car.
    if (auto* rateMe = RateMeController::Instance(); rateMe && !destroyCar && FinishTrigger::IsDone)
        rateMe->TryForceRateMeOnNextAttempt();
    if (auto* slingshot = SlingshotController::Instance()) slingshot->PrepareNextCar();
}

DESCRIBE(CarSlingshotController, Car2D) {
    FIELDS(wheelColliders);
    OPERATIONS(TryGameOver);
}
