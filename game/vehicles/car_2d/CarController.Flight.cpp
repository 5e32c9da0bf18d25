/*
 * Runs the car from the ramp's end through its flight. Entering a jump trigger starts two routines
 * side by side: one pushes the car for the boost time and then hands over to free flight, the
 * other pays coins for each phase in the air. Steering and engine sound work on the same flags,
 * above all waitForTouchDown, itsFirstHit and airTimeReset, so a change to one of them reaches
 * several methods.
 */
#include "game/vehicles/car_2d/CarController.h"
#include "engine/input/Input.h"
#include "engine/math/Random.h"
#include "engine/physics2d/ConstantForce2D.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/GameManager.h"
#include "game/core/utils/Vibration.h"
#include "game/economy/result/ResultScreenManager.h"
#include "game/economy/wallet/CoinsManager.h"
#include "game/level/volumes/SetParametersTrigger.h"
#include "game/level/volumes/ShowParticleTrigger.h"
#include "game/vehicles/FrameShare.h"
#include "game/vehicles/camera_2d/CameraMove2D.h"
#include "game/vehicles/car_2d/Part2D_CPI.h"
#include "game/vehicles/triggers/FinishTrigger.h"
#include "game/vehicles/triggers/JumpTrigger.h"

using namespace engine;

using Clip = SfxManager::ClipType;

void CarController::OnTriggerEnter2D(Collider2D& other) {
    const SceneObject& zone = *other.Host();
    if (!IsEnabled() || zone.Get<ShowParticleTrigger>()) return;
    JumpTrigger* rampEnd = zone.Get<JumpTrigger>();
    // afterJump lets the car jump only once; later ramp ends are ignored.
    if (rampEnd && !afterJump) {
        rampEnd->TriggerNow();
        Jump();
        rampEnd->TriggerAfter();
    } else if (zone.Get<SetParametersTrigger>()) {
        // With its collider off, the zone is not entered again.
        other.SetEnabled(false);
    }
}

void CarController::Jump() {
    GameManager* game = GameManager::Instance();
    if (game && !ProjectTypeHelper::Is({Edition08}) && !GameManager::liveOps) game->SetTimescaleAfterJump();
    startHopPos = MyPosition();
    // Horizontal distance only: a hop at x = 10 with the finish at 250.4 gives 240.
    maxDistance = RoundToInt(FinishTrigger::FinishWorldPos().x - startHopPos.x);
    if (CameraMove2D* camera = CameraMove2D::Instance()) camera->VehicleWasJumped();
    // Cleared before AirTimeCor starts, since a set flag would end the first paid phase at once.
    airTimeReset = false;
    afterJump = true;
    if (cf2d) cf2d->SetEnabled(false);
    if (capsule) capsule->SetEnabled(false);
    StartRoutine(JumpDelay(), "JumpDelay");
    StartRoutine(AirTimeCor(), "AirTimeCor");
    OnJump.Raise();
}

// The boost

Routine CarController::JumpDelay() {
    if (SfxManager* sounds = SfxManager::Instance()) {
        sounds->StopSound(engineClipType());
        sounds->PlaySound(Clip::boostStart);
        sounds->PlaySoundLoop(Clip::boostLoop);
        sounds->PlaySoundLoop(Clip::flyLoop);
        sounds->PlaySoundLoop(engineClipType(), 1, 0.5f);
        // SoundEngineRevs changes the volume of this loop while the player holds and lets go.
        sounds->PlaySoundLoop(Clip::engineLoopMedium, 1, 0);
    }
    if (boostObject) boostObject->SetActive(true);
    const double end = Clock::Time() + boostTime;
    // Pushes at least once, even with a boost time of zero.
    do {
        // The push grows as the end nears: nothing at 0.5 s left, half of boostFactor at 0.25 s,
        // nearly all of it at the end. With more than 0.5 s left it is negative and works against
        // the motion.
        PushForward(boostFactor * (1 - 2 * float(end - Clock::Time())));
        co_await PhysicsStep();
    } while (Clock::Time() < end);
    EndBoost();
}

// Works along the current direction of travel and changes the body alone, not the wheels as Push
// does.
void CarController::PushForward(float push) const {
    carRigid->SetVelocity(MyVelocity() + Normalized(MyVelocity()) * push);
    Vibration::PlayLightVibe();
}

void CarController::EndBoost() {
    if (boostObject) boostObject->SetActive(false);
    afterJumpDelay = true;
    // Must come before steerInAirAfterJump clears the flag below, else the exhaust would stay on.
    if (waitForTouchDown) ExhaustParticles(false);
    if (SfxManager* sounds = SfxManager::Instance()) sounds->StopSound(Clip::boostLoop);
    SetPartColliders(true);
    if (steerInAirAfterJump) waitForTouchDown = false;
    OnJumpDelay.Raise();
}

// Turning

void CarController::SteerInAir() {
    const PrimaryPointer touch = Input::Pointer();
    if (touch.down) waitForTouchDown = false;
    // Until the player first presses, the car is held without spin, but only up to its first hit.
    if (itsFirstHit && waitForTouchDown) return carRigid->SetSpin(0);
    // After the first hit, steering works only while the car is off the ground again.
    if (!itsFirstHit && (airTimeReset || AnyWheelsTouchingSomething())) return;
    const float spin = carRigid->Spin(), change = angularVelocitySpeed * FrameShare();
    // The limit is checked before the change is added, so spin can pass it by one step: with a
    // limit of 12 and a change of 2, 11 becomes 13 and then rises no more.
    if (touch.held && spin < angularVelocityLimit) carRigid->SetSpin(spin + change);
    if (!touch.held && spin > -angularVelocityLimit) carRigid->SetSpin(spin - change);
}

void CarController::SoundEngineRevs() {
    if (Input::Pointer().held && AnyWheelsTouchingSomething()) {
        // Rises twice as fast as it falls: from 0 to 0.85 in about 0.28 s, and back in about 0.57
        // s.
        if (engineSoundVolume < (itsElectricCar ? 0.66f : 0.85f)) engineSoundVolume += 3 * Clock::FrameTime();
    } else if (engineSoundVolume > 0) {
        engineSoundVolume -= 1.5f * Clock::FrameTime();
    }
    if (SfxManager* sounds = SfxManager::Instance()) sounds->SetSoundVolume(Clip::engineLoopMedium, engineSoundVolume);
}

// Coins for the time in the air

Routine CarController::AirTimeCor() {
    if (CoinsManager* wallet = CoinsManager::Instance()) wallet->ShowAirCoins();
    while (true) {
        // A touch during this delay makes PayAirPhase return without paying, and the delay starts
        // over.
        co_await RealSeconds(airTimeStartDelay);
        co_await PayAirPhase();
        airTimeReset = false;
    }
}

/// Pays more and more until the car touches something.
Routine CarController::PayAirPhase() {
    Random& random = Random::Shared();
    airTimeSeconds = 0;
    float coins = airTimeCoinsIncrease;
    // One phase in four may cost a part, at most one, once 2.5 to 5 s have been counted.
    bool losesPart = random.Value() <= 0.25f;
    const float lossTime = random.Range(2.5f, 5.0f);
    while (!airTimeReset) {
        if (Clock::TimeScale() <= 0) {  // a halted game pays nothing
            co_await NextFrame();
            continue;
        }
        const int paid = RoundToInt(coins);
        if (auto* results = ResultScreenManager::Instance()) results->AddTotalReward(paid);
        if (CoinsManager* wallet = CoinsManager::Instance()) wallet->AddAirCoins(paid);
        co_await RealSeconds(airTimeCoinsInterval);
        airTimeSeconds += airTimeCoinsInterval;
        // Growth stops once the payment has reached 100.
        if (coins < 100) coins += Clock::FrameTime() * 33;
        // airTimeReset is asked again because the car may have touched something during the wait.
        if (!losesPart || airTimeReset || airTimeSeconds < lossTime) continue;
        losesPart = false;
        LoseForemostPart();
    }
}

void CarController::LoseForemostPart() const {
    Part2D_CPI* foremost = nullptr;
    // Starting from the car's own position leaves out parts level with or behind it. With the car
    // at 10 and parts at 9, 11 and 12, the one at 12 goes; with none ahead, nothing comes off.
    float x = MyPosition().x;
    for (Part2D_CPI* part : allPartsCPI) {
        if (!part || !part->CanDetach() || part->Position().x <= x) continue;
        foremost = part;
        x = part->Position().x;
    }
    if (foremost) foremost->EnableRigid(true, true);
}
