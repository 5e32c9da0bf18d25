#include "game/vehicles/car_2d/CarController.h"
#include "engine/input/Input.h"
#include "engine/math/Random.h"
#include "engine/physics2d/ConstantForce2D.h"
#include "engine/physics2d/Physics2D.h"
#include "game/core/audio/PlaySfx.h"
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
    if (rampEnd && !afterJump) {
        rampEnd->TriggerNow();
        Jump();
        rampEnd->TriggerAfter();
    } else if (zone.Get<SetParametersTrigger>()) {
        other.SetEnabled(false);
    }
}

void CarController::Jump() {
    GameManager* game = GameManager::Instance();
    if (game && !ProjectTypeHelper::Is({Edition08}) && !GameManager::liveOps) game->SetTimescaleAfterJump();
    startHopPos = MyPosition();
    maxDistance = RoundToInt(FinishTrigger::FinishWorldPos().x - startHopPos.x);
    if (CameraMove2D* camera = CameraMove2D::Instance()) camera->VehicleWasJumped();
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
        sounds->PlaySoundLoop(Clip::engineLoopMedium, 1, 0);
    }
    if (boostObject) boostObject->SetActive(true);
    const double end = Clock::Time() + boostTime;
    do {
        PushForward(boostFactor * (1 - 2 * float(end - Clock::Time())));
        co_await PhysicsStep();
    } while (Clock::Time() < end);
    EndBoost();
}

void CarController::PushForward(float push) const {
    carRigid->SetVelocity(MyVelocity() + Normalized(MyVelocity()) * push);
    Vibration::PlayLightVibe();
}

void CarController::EndBoost() {
    if (boostObject) boostObject->SetActive(false);
    afterJumpDelay = true;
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
    if (touch.held || touch.up) actsInLeap = true;
    if (touch.down || touch.up) steersInLeap = true;
    if (AnyWheelsTouchingSomething()) steersInLeap = false;
    if (itsFirstHit && waitForTouchDown) return carRigid->SetSpin(0);
    if (!itsFirstHit && !CanTurn()) return;
    if (landingAid > 0 && PrepareLanding()) return;
    if (touch.down || touch.up) hasSteered = true;
    if (levelTurnShare < 1 && hasSteered) return TurnWithCare(touch.held);
    const float spin = carRigid->Spin(), change = angularVelocitySpeed * FrameShare();
    if (touch.held && spin < angularVelocityLimit) carRigid->SetSpin(spin + change);
    if (!touch.held && spin > -angularVelocityLimit) carRigid->SetSpin(spin - change);
}

void CarController::TurnWithCare(bool isBack) {
    constexpr float landable = 12, free = 50;  // degrees from level
    constexpr float back = 3;                  // times as quick as the start of a turn
    constexpr float lift = 4, sink = 1.5f;     // metres per second squared: who holds on flies farther
    Push({0, (isBack ? lift : -sink) * Clock::FrameTime()});
    const float tilt = std::abs(std::remainder(carRigid->Angle(), 360.0f));
    const float share = Lerp(levelTurnShare, 1, Clamp01((tilt - landable) / (free - landable)));
    const float wanted = (isBack ? 1 : -1) * share * angularVelocityLimit, spin = carRigid->Spin();
    const bool turnsAgainst = spin * wanted < 0;
    carRigid->SetSpin(MoveToward(spin, wanted, angularVelocitySpeed * FrameShare() * (turnsAgainst ? back : 1)));
}

void CarController::TurnTo(float angle, float seconds) const {
    const float off = std::remainder(angle - carRigid->Angle(), 360.0f);
    carRigid->SetSpin(Clamp(off / seconds, -angularVelocityLimit, angularVelocityLimit));
}

/// Whether it turns by itself now.
bool CarController::PrepareLanding() const {
    if (!actsInLeap) return false;                    // an idle player tumbles
    constexpr float nearlyLevel = 75, steepest = 30;  // degrees
    constexpr float gentle = 0.35f, soonest = 0.1f;   // seconds
    const Vector2 velocity = MyVelocity();
    const float speed = velocity.Length();
    const auto ground =
        velocity.y < 0 ? Physics2D::Ray(MyPosition().XY(), velocity, speed * landingAid, Layers::Mask({"ground2D"}))
                       : std::nullopt;
    if (ground && ground->normal.y > 0.7f) {
        const float slope = std::atan2(-ground->normal.x, ground->normal.y) * ToDegrees;
        if (std::abs(std::remainder(slope - carRigid->Angle(), 360.0f)) > nearlyLevel) return false;
        TurnTo(slope, std::max(ground->distance / speed, soonest));
        return true;
    }
    if (steersInLeap) return false;
    TurnTo(Clamp(std::atan2(velocity.y, velocity.x) * ToDegrees, -steepest, steepest), gentle);
    return true;
}

void CarController::KeepSteady() const {
    constexpr float overturned = 100, perSecond = 3, fastest = 120;
    const float tilt = std::remainder(carRigid->Angle(), 360.0f);
    if (groundSteadiness <= 0 || !Input::Pointer().held || std::abs(tilt) > overturned) return;
    if (!AnyWheelsTouchingSomething() || AllWheelsTouchingSomething()) return;
    const float wanted = Clamp(-perSecond * tilt, -fastest, fastest);
    carRigid->SetSpin(MoveToward(carRigid->Spin(), wanted, groundSteadiness * Clock::FrameTime()));
}

void CarController::TurnLevel() {
    constexpr float seconds = 0.35f;
    carRigid->SetSpin(-std::remainder(carRigid->Angle(), 360.0f) / seconds);
    lastGroundTime = Clock::Time() + seconds;
}

/// After the first hit. What it bursts or bumps into in the air takes its turning away for up to a second.
bool CarController::CanTurn() const {
    constexpr double offGround = 0.12;  // seconds
    if (AnyWheelsTouchingSomething()) return false;
    return steersAfterHits ? Clock::Time() - lastGroundTime > offGround : !airTimeReset;
}

void CarController::RewardFlips() {
    static constexpr float fullTurn = 310;  // the rest is for the landing
    if (flipPush <= 0) return;
    if (!steersInLeap || AnyWheelsTouchingSomething()) turned = 0;  // who only holds on earns nothing
    turned += carRigid->Spin() * Clock::FrameTime();
    if (std::abs(turned) < fullTurn) return;
    turned = 0;
    Push({flipPush, flipPush});
    PlaySfx(Clip::boostStart);
    FlipEvent.Raise();
}

void CarController::SoundEngineRevs() {
    if (Input::Pointer().held && AnyWheelsTouchingSomething()) {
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
        if (coins < 100) coins += Clock::FrameTime() * 33;
        if (!losesPart || airTimeReset || airTimeSeconds < lossTime) continue;
        losesPart = false;
        LoseForemostPart();
    }
}

void CarController::LoseForemostPart() const {
    Part2D_CPI* foremost = nullptr;
    float x = MyPosition().x;
    for (Part2D_CPI* part : allPartsCPI) {
        if (!part || !part->CanDetach() || part->Position().x <= x) continue;
        foremost = part;
        x = part->Position().x;
    }
    if (foremost) foremost->EnableRigid(true, true);
}
