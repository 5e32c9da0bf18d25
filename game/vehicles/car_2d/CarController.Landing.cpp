/*
 * Takes the car from its first touch after the boost to the end of the run. Contacts mark the
 * flight as interrupted through airTimeReset and silence the flying sound, while CheckGameOver,
 * called from OnLateUpdate after the jump, looks for a car that has come to rest or lies on its
 * roof. Both lead to GameOver, which switches the component off and so lets a run end only once.
 */
#include "game/vehicles/car_2d/CarController.h"
#include "engine/input/Input.h"
#include "engine/physics2d/Physics2D.h"
#include "game/core/flow/GameManager.h"
#include "game/economy/result/ResultScreenManager.h"
#include "game/vehicles/hud/DistanceManager.h"
#include "game/vehicles/triggers/FinishTrigger.h"

using namespace engine;

// Contacts

void CarController::OnContactEnter2D(const Contact2D& contact) {
    if (!afterJumpDelay) return;
    airTimeReset = true;
    // A scrape on the ramp still interrupts the air time, but leaves the flying sound on.
    if (Touched(contact).tag != RampTag) TriggerFirstHit();
    TakeHit(contact);
}

void CarController::OnContactStay2D(const Contact2D& contact) {
    if (!afterJumpDelay) return;
    airTimeReset = true;
    ShowSparkles(contact);
}

void CarController::OnWheelCollisionEnter2D(const Contact2D& contact) {
    if (!IsEnabled() || !afterJumpDelay || Touched(contact).tag == RampTag) return;
    TriggerFirstHit();
    airTimeReset = true;
}

void CarController::TriggerFirstHit() {
    if (!std::exchange(itsFirstHit, false)) return;
    if (SfxManager* sounds = SfxManager::Instance()) sounds->StopSound(SfxManager::ClipType::flyLoop);
}

// The end of the run

void CarController::ShowDistance(int longest) {
    // Rolling back behind the jump counts as 0; from x 10 to x 52.4 it is 42.
    currentDistance = std::max(RoundToInt(MyPosition().x - startHopPos.x), 0);
    if (auto* meter = DistanceManager::Instance()) meter->SetDistance(currentDistance, longest);
    if (auto* results = ResultScreenManager::Instance()) results->SetTotalDistance(currentDistance);
}

void CarController::CheckGameOver() {
    ShowDistance(maxDistance);
    // Below 1.25 m/s the run ends only if no input is held; with one held, the roof test below
    // still decides.
    if (MyVelocity().Length() < 1.25f) {
        if (IgnoreGameOverVelocity)
            TriggeredGameOverVelocityEvent.Raise();
        else if (!Input::AnyHeld())
            return GameOver(false);
    }
    if (!IsUpsideDown()) return;
    if (IgnoreGameOverUpsideDown)
        TriggeredGameOverUpsideDownEvent.Raise();
    else
        GameOver(false);
}

/// On the roof, and no longer sliding.
bool CarController::IsUpsideDown() const {
    // On the roof the car's own up points at the ground, so the ray follows it. up.y is the cosine
    // of the tilt: at 110 degrees it is -0.34 and doesn't count, at 130 degrees -0.64 does.
    const Vector2 up = Host()->Up().XY();
    return MyVelocity().Length() < 3.5f && up.y < -0.5f &&
           Physics2D::Ray(MyPosition().XY(), up, rolloverDistance, Layers::Mask({"ground2D"}));
}

void CarController::GameOver(bool destroyCar) {
    if (!IsEnabled()) return;
    SetEnabled(false);
    ShowDistance(-1);
    if (auto* results = ResultScreenManager::Instance()) results->AddDistanceToTotalReward();
    StopFlight();
    Retire(destroyCar);
    if (GameManager* game = GameManager::Instance()) game->EndGameplay(true);
}

void CarController::StopFlight() {
    StopRoutine("JumpDelay");
    StopRoutine("AirTimeCor");
}

void CarController::TryGameOver() {
    if (afterJump)
        GameOver(true);
    else if (GameManager* game = GameManager::Instance())
        game->ResetGameplay();
}

void CarController::TeleportAtTheEnd() {
    if (!afterJump) Jump();
    StopFlight();
    carRigid->SetPosition(FinishTrigger::FinishWorldPos().XY());
    carRigid->SetAngle(0);
    minVelocityVector = {};  // else it would drive on at its old speed
    carRigid->SetVelocity({});
    carRigid->SetSpin(0);
    // Kinematic bodies ignore gravity and forces, so the car stays at the finish.
    carRigid->type = Body2D::Type::Kinematic;
}
