#include "game/vehicles/car/RearWheelDrive.h"

#include "engine/input/Input.h"
#include "engine/math/Random.h"
#include "game/characters/ragdoll/InjuryScript.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/characters/ragdoll/RagdollSimpleController.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/levels/LevelUpgrades.h"
#include "game/core/live_ops/LiveOpsManager.h"
#include "game/economy/scoring/PointsManager.h"
#include "game/level/goals/FinishTarget.h"
#include "game/level/goals/SceneTarget.h"
#include "game/level/volumes/SpikesTrigger.h"
#include "game/racing/track_race/GameplayAnimController.h"
#include "game/services/bridge/RemoteValue.h"
#include "game/vehicles/cameras/CameraMove.h"
#include "game/vehicles/damage/CarDamageController.h"
#include "game/vehicles/damage/CarPart.h"
#include "game/vehicles/hud/Speedometer.h"

using namespace engine;

void RearWheelDrive::CalculateDistance() {
    if (runEnd.IsBooked()) return;
    if (const auto* race = GameplayAnimController::Instance()) {
        currentDistanceFloat = race->CurrentDistance();
    } else {
        // The body's own place: what is shown lies a step behind and would start below zero.
        const float place = Rider() || !rigid ? RunnerPosition().z : rigid->Position().z;
        const float distance = place - startHopPos.z;
        const bool neverGoesBack = Rider() && ProjectTypeHelper::Is({Edition29, Edition36});
        currentDistanceFloat = neverGoesBack ? std::max(distance, currentDistanceFloat) : distance;
    }
    currentDistance = RoundToInt(currentDistanceFloat);
}

int RearWheelDrive::ShownDistance() const {
    // Still turning over the ramp's edge, it may be behind the take-off.
    const int metres = std::max(currentDistance + RagdollSimpleController::MetresAhead(Position()), 0);
    const auto* levels = ProjectTypeHelper::Is({Edition25}) ? LevelSelectController::Instance() : nullptr;
    if (!levels) return metres;
    // There it is a share of the way, and the last per cent is the wall.
    const int share = RoundToInt(100 * levels->GetLevelCompletedFactor(float(metres)));
    return GameManager::IsRunWon() ? 100 : std::min(share, 99);
}

void RearWheelDrive::EnableBraking() {
    if (brakingCorEnabled || braking) return;
    braking = true;
    if (!ProjectTypeHelper::Is(LandsOnWheels)) SetCameraState(CameraMove::State::landing);
    landing = false;
    LoseWheels();
    LoseParts();
    if (rigid) rigid->frozen = Freeze::None;
    StartRoutine(BrakingCor(), "BrakingCor");
    if (flyParticles) flyParticles->SetActive(false);
    SetRidingParticles(false);
    BookLanding();
    flying = false;
}

void RearWheelDrive::LoseWheels() {
    const int count = carDamageController ? carDamageController->WheelsCount() : 0;
    if (!breakingDetachWheels || count == 0) return;
    bool hasLost = false;
    for (int i = 0; i < count; ++i)
        if (carDamageController->DetachWheel(i, breakingDestroyChance, true)) hasLost = true;
    if (!hasLost) carDamageController->DetachWheel(Random::Shared().Range(0, count), 1, true);
}

void RearWheelDrive::LoseParts() {
    Random& random = Random::Shared();
    bool hasLost = false;
    const auto lose = [&](CarPart* part) {
        if (part) part->EnableAndGetRigid();
        hasLost = true;
    };
    for (CarPart* part : breakingDestroyCarParts)
        if (random.Value() <= breakingDestroyChance) lose(part);
    const int count = int(breakingDestroyCarParts.size());
    if (count > 0 && !hasLost) lose(breakingDestroyCarParts[random.Range(0, count)]);
}

/// Where the flight ended, for the speedometer and the score.
void RearWheelDrive::BookLanding() {
    if (GameManager::liveOps) return;
    const float distance = RunnerPosition().z - startHopPos.z;
    if (auto* speedometer = Speedometer::Instance()) speedometer->SetLandingDistance(distance);
    if (auto* points = PointsManager::Instance()) points->AddDistancePoints(distance);
}

Routine RearWheelDrive::BrakingCor() {
    brakingCorEnabled = true;
    allowBoost = false;
    co_await RealSeconds(0.5);
    forceBraking = true;
    if (ignoreFrontWheelTurns) {
        co_await RealSeconds(3);
    } else if (!ProjectTypeHelper::Is(LandsOnWheels)) {
        const float side = Random::Shared().Range(0, 2);
        const float target = 2 * side - maxAngle * std::sin(Rotation().Angles().y);
        while (std::abs(target - currentAngle) > 0.1f) {
            if (EndAtFinish()) co_return;
            if (IsMinVelocityReached()) break;
            currentAngle = Lerp(currentAngle, target, 3 * Clock::FrameTime());
            co_await NextFrame();
        }
    }
    co_await WaitForBones();
    if (GameManager::liveOps && !Rider()) {
        co_await Seconds(0.5);
    } else {
        co_await WaitForRest();
        if (EndAtFinish()) co_return;
    }
    carStopped = true;
    if (GameManager::liveOps && EndLiveOps()) co_return;
    // Who holds the vehicle ends the run.
    if ((rigid && rigid->kinematic) || SpikesTrigger::IsOnSpikes) co_return;
    co_await Seconds(endDelay);
    DoEndGame(true);
}

/// While the rider's bones still break, the end waits.
Routine RearWheelDrive::WaitForBones() {
    static constexpr EditionSet EndsAtOnce = VehicleGroup | EditionSet{Edition04, Edition06, Edition11};
    const LevelUpgrades* level = LevelUpgrades::Ins;
    if (!ProjectTypeHelper::Is(EndsAtOnce) && level && level->ragdollHitEndDelay && !GameManager::win) {
        float left = 3;
        co_await Seconds(0.2);
        while (InjuryScript::lastHitTime + 1 > Clock::LevelTime() && left >= 0) {
            left -= Clock::FrameTime();
            co_await EndOfFrame();
        }
        while (ragdollController && ragdollController->velocity().y > 0) co_await NextFrame();
        co_await Seconds(0.2);
    }
    if (ProjectTypeHelper::Is({Edition11}) && InjuryScript::lastHitTime > Clock::LevelTime()) co_await Seconds(2);
}

/// Until the rider or the vehicle stands still or the finish is reached.
Routine RearWheelDrive::WaitForRest() {
    if (Rider() || !ProjectTypeHelper::Is({Edition15})) {
        const auto isStill = [this] {
            return FinishTarget::IsDone ||
                   (RunnerVelocity().Length() <= minVelocityMagnitude && !RagdollSimpleController::IsThrownOff());
        };
        while (!isStill()) co_await NextFrame();
        if (!Rider()) co_return;
        // At the top of a leap, or on what then throws him on, a rider is still for a moment only.
        constexpr float thrownOn = 3;     // metres per second
        constexpr float longest = 0.45f;  // seconds at the top of a leap
        for (float time = 0; time < longest && !FinishTarget::IsDone; time += Clock::FrameTime()) {
            co_await NextFrame();
            if (RunnerVelocity().Length() < thrownOn) continue;
            while (!isStill()) co_await NextFrame();
            time = 0;
        }
        co_return;
    }
    // A slow vehicle is given up, unless the player still drives it or the goal is near.
    const float enough = std::max(Utils::RemoteValue::GetParameter("minVelocityMagnitude", 3.0f), minVelocityMagnitude);
    while (!FinishTarget::IsDone) {
        const bool isNear = IsGoalNear();
        co_await NextFrame();
        co_await NextFrame();
        if (Input::AnyHeld()) co_await Seconds(1);
        const float speed = RunnerVelocity().Length();
        if (speed <= (Input::AnyHeld() || isNear ? minVelocityMagnitude : enough)) co_return;
    }
}

bool RearWheelDrive::IsGoalNear() const {
    const SceneTarget* goal = SceneTarget::Ins;
    if (!goal) return false;
    const Vector3 way = goal->Position() - Position();
    return Vector2(way.x, way.z).Length() < 33;
}

bool RearWheelDrive::EndAtFinish() {
    if (!FinishTarget::IsDone) return false;
    DoEndGame(false);
    return true;
}

/// False when the mission is won and the run ends as any other.
bool RearWheelDrive::EndLiveOps() {
    auto* game = GameManager::Instance();
    const auto* missions = LiveOpsManager::Instance();
    if (!missions) {
        DoEndGame(false);
        if (game) game->EndGameplay();
        return true;
    }
    if (!missions->IsLiveOpsFail()) return false;
    if (game) game->ResetGameplay();
    return true;
}
