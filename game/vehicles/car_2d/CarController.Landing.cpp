#include "game/vehicles/car_2d/CarController.h"
#include "engine/input/Input.h"
#include "engine/physics2d/Physics2D.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/flow/GameManager.h"
#include "game/economy/result/ResultScreenManager.h"
#include "game/economy/wallet/CoinsManager.h"
#include "game/vehicles/hud/DistanceManager.h"
#include "game/vehicles/triggers/FinishTrigger.h"

using namespace engine;

// Contacts

void CarController::OnContactEnter2D(const Contact2D& contact) {
    if (!afterJumpDelay) return;
    airTimeReset = true;
    if (Touched(contact).tag != RampTag) {
        JudgeLanding(contact);
        TriggerFirstHit();
    }
    TakeHit(contact);
}

void CarController::OnContactStay2D(const Contact2D& contact) {
    if (!afterJumpDelay) return;
    airTimeReset = true;
    turned = 0;
    JudgeLanding(contact);
    ShowSparkles(contact);
}

void CarController::OnWheelCollisionEnter2D(const Contact2D& contact) {
    if (!IsEnabled() || !afterJumpDelay || Touched(contact).tag == RampTag) return;
    JudgeLanding(contact);
    TriggerFirstHit();
    airTimeReset = true;
}

/// Comes with each touch; only the first one of the ground after some time in the air is a landing.
void CarController::JudgeLanding(const Contact2D& contact) {
    static constexpr double leastLeap = 0.8;                  // seconds
    static constexpr float uprightUp = 0.8f, roughUp = 0.5f;  // some 37 and 60 degrees
    if (!IsEnabled() || uprightLandingCoins <= 0 || Touched(contact).layer != Layers::Number("ground2D")) return;
    const double now = Clock::Time();
    if (now - std::exchange(lastGroundTime, now) < leastLeap) return;
    const float up = Host()->Up().y;
    const bool isDeed = std::exchange(actsInLeap, false);
    const bool isWall = !contact.points.empty() && contact.points.front().normal.y < 0.5f;
    if (up >= uprightUp && !isWall && (isDeed || !praisesDeedsOnly)) RewardLanding();
    if (up < roughUp && roughLandingBrake > 0) PunishLanding();
}

void CarController::RewardLanding() {
    if (auto* results = ResultScreenManager::Instance()) results->AddTotalReward(uprightLandingCoins);
    if (auto* wallet = CoinsManager::Instance()) wallet->AddAirCoins(uprightLandingCoins);
    if (landingPush != Vector2()) {
        Push(landingPush - Vector2(0, std::min(MyVelocity().y, 0.0f)));  // it is still falling
        PlaySfx(SfxManager::ClipType::boostStart);
        StartRoutine(ShowFlame(), "ShowFlame");
    }
    UprightLandingEvent.Raise();
}

Routine CarController::ShowFlame() {
    if (boostObject) boostObject->SetActive(true);
    co_await Seconds(0.7f);
    if (boostObject) boostObject->SetActive(false);
}

void CarController::PunishLanding() {
    Push(MyVelocity() * -roughLandingBrake);
    LoseForemostPart();
    RoughLandingEvent.Raise();
}

void CarController::TriggerFirstHit() {
    if (!std::exchange(itsFirstHit, false)) return;
    if (SfxManager* sounds = SfxManager::Instance()) sounds->StopSound(SfxManager::ClipType::flyLoop);
}

// The end of the run

void CarController::ShowDistance(int longest) {
    currentDistance = std::max(RoundToInt(MyPosition().x - startHopPos.x), 0);
    if (auto* meter = DistanceManager::Instance()) meter->SetDistance(currentDistance, longest);
    if (auto* results = ResultScreenManager::Instance()) results->SetTotalDistance(currentDistance);
}

void CarController::CheckGameOver() {
    ShowDistance(maxDistance);
    if (endsAtGoal && FinishTrigger::IsDone) return GameOver(false);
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
    const bool staysWhole = staysWholeAtGoal && FinishTrigger::IsDone;
    Retire(destroyCar && !staysWhole);
    if (staysWhole) StartRoutine(ComeDownOnWheels(), "ComeDownOnWheels");
    if (GameManager* game = GameManager::Instance()) game->EndGameplay(true);
}

void CarController::StopFlight() {
    StopRoutine("JumpDelay");
    StopRoutine("AirTimeCor");
}

/// Beside the goal, and soon: on a moon it would float out of the picture. Softly at last, so that the view doesn't
/// dip.
Routine CarController::ComeDownOnWheels() {
    constexpr float seconds = 5, turnsBack = 6;               // of what it is off, per second
    constexpr float brake = 0.15f;                            // share of the pace, per physics step
    constexpr float pull = 40, highest = 100, atRest = 1.7f;  // metres per second squared, metres
    for (const double end = Clock::Time() + seconds; Clock::Time() < end; co_await PhysicsStep()) {
        carRigid->SetSpin(-turnsBack * std::remainder(carRigid->Angle(), 360.0f));
        Vector2 velocity = MyVelocity();
        velocity.x *= 1 - brake;
        const auto ground = Physics2D::Ray(MyPosition().XY(), {0, -1}, highest, Layers::Mask({"ground2D"}));
        if (ground && ground->distance > atRest) {
            const float fall = Clamp(3.0f * ground->distance, 3.0f, 14.0f);
            velocity.y = MoveToward(velocity.y, -fall, pull * Clock::StepTime());
        }
        SetMyVelocity(velocity);
    }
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
    carRigid->type = Body2D::Type::Kinematic;
}
