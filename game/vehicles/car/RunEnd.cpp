// From the landing to the end of the run.
#include "game/vehicles/car/RunEnd.h"

#include "engine/input/Input.h"
#include "engine/math/Random.h"
#include "game/characters/ragdoll/InjuryScript.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/characters/ragdoll/RagdollSimpleController.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelUpgrades.h"
#include "game/core/live_ops/LiveOpsManager.h"
#include "game/core/utils/Vibration.h"
#include "game/economy/scoring/PointsManager.h"
#include "game/level/goals/FinishTarget.h"
#include "game/level/goals/SceneTarget.h"
#include "game/level/volumes/SpikesTrigger.h"
#include "game/services/bridge/RemoteValue.h"
#include "game/vehicles/cameras/CameraMove.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/damage/CarDamageController.h"
#include "game/vehicles/damage/CarPart.h"
#include "game/vehicles/hud/Speedometer.h"

using namespace engine;

// Both flags guard the entry: `braking` is set here and `brakingCorEnabled` in Brake, so a second
// call does nothing. End counts on that, as it calls this again for live ops when Brake may
// already be running.
void RunEnd::StartBraking() {
    if (vehicle.brakingCorEnabled || vehicle.braking) return;
    vehicle.braking = true;
    if (!ProjectTypeHelper::Is(RearWheelDrive::LandsOnWheels)) SetCameraState(CameraMove::State::landing);
    vehicle.landing = false;
    LoseWheels();
    LoseParts();
    if (vehicle.rigid) vehicle.rigid->frozen = Freeze::None;
    vehicle.StartRoutine(Brake(), "BrakingCor");
    if (vehicle.flyParticles) vehicle.flyParticles->SetActive(false);
    vehicle.SetRidingParticles(false);
    BookLanding();
    vehicle.flying = false;
}

// Each wheel rolls its own chance. With a chance of 0.25 and four wheels, about a third of the
// landings (0.75 to the fourth, 0.32) would lose none; then one wheel picked at random goes with
// chance 1.
void RunEnd::LoseWheels() const {
    CarDamageController* damage = vehicle.carDamageController;
    const int count = damage ? damage->WheelsCount() : 0;
    if (!vehicle.breakingDetachWheels || count == 0) return;
    bool hasLost = false;
    for (int i = 0; i < count; ++i)
        if (damage->DetachWheel(i, vehicle.breakingDestroyChance, true)) hasLost = true;
    if (!hasLost) damage->DetachWheel(Random::Shared().Range(0, count), 1, true);
}

void RunEnd::LoseParts() const {
    const auto& parts = vehicle.breakingDestroyCarParts;
    Random& random = Random::Shared();
    bool hasLost = false;
    // A null entry counts as lost too, so drawing one also keeps the fallback below from picking
    // another part.
    const auto lose = [&](CarPart* part) {
        if (part) part->EnableAndGetRigid();
        hasLost = true;
    };
    for (CarPart* part : parts)
        if (random.Value() <= vehicle.breakingDestroyChance) lose(part);
    if (!parts.empty() && !hasLost) lose(parts[random.Range(0, int(parts.size()))]);
}

void RunEnd::BookLanding() const {
    if (GameManager::liveOps) return;
    // Only the way along z counts, not height or sideways drift: a jump from z 12 to z 87 gives
    // 75. Speedometer and points get the same number.
    const float distance = vehicle.RunnerPosition().z - vehicle.startHopPos.z;
    if (auto* speedometer = Speedometer::Instance()) speedometer->SetLandingDistance(distance);
    if (auto* points = PointsManager::Instance()) points->AddDistancePoints(distance);
}

// Runs in stages: brake, turn, wait for the bones, wait for rest, end. Wherever EndAtFinish
// returns true, End has already been called, so the routine has to leave at once.
Routine RunEnd::Brake() {
    vehicle.brakingCorEnabled = true;
    vehicle.allowBoost = false;
    co_await RealSeconds(0.5);
    vehicle.forceBraking = true;
    if (vehicle.ignoreFrontWheelTurns) {
        co_await RealSeconds(3);
    } else if (!ProjectTypeHelper::Is(RearWheelDrive::LandsOnWheels)) {
        const float side = Random::Shared().Range(0, 2);
        // The sine of degrees, on purpose: the braking turn is tuned to how it jumps about.
        const float target = 2 * side - vehicle.maxAngle * std::sin(vehicle.Rotation().Angles().y);
        // The angle closes in on the target by a share of the gap, at 60 frames per second a
        // twentieth each frame: a gap of 2 is below 0.1 after about 59 frames. A vehicle that
        // stops earlier breaks off the turn but still goes through the waits below.
        while (std::abs(target - vehicle.currentAngle) > 0.1f) {
            if (EndAtFinish()) co_return;
            if (VehicleMotion::IsMinVelocityReached()) break;
            vehicle.currentAngle = Lerp(vehicle.currentAngle, target, 3 * Clock::FrameTime());
            co_await NextFrame();
        }
    }
    co_await WaitForBones();
    // In live ops without a rider nobody is waited for until he lies still, half a second is
    // enough.
    if (GameManager::liveOps && !vehicle.Rider()) {
        co_await Seconds(0.5);
    } else {
        co_await WaitForRest();
        if (EndAtFinish()) co_return;
    }
    RearWheelDrive::carStopped = true;
    if (GameManager::liveOps && EndLiveOps()) co_return;
    // Who holds the vehicle ends the run.
    if ((vehicle.rigid && vehicle.rigid->kinematic) || SpikesTrigger::IsOnSpikes) co_return;
    co_await Seconds(vehicle.endDelay);
    End(true);
}

/// While the rider's bones still break, the end waits.
Routine RunEnd::WaitForBones() const {
    static constexpr EditionSet EndsAtOnce = ProjectTypeHelper::VehicleGroup | ProjectTypeHelper::SeatedGliders;
    const RagdollController* rider = vehicle.ragdollController;
    const LevelUpgrades* level = LevelUpgrades::Ins;
    if (!ProjectTypeHelper::Is(EndsAtOnce) && level && level->ragdollHitEndDelay && !GameManager::win) {
        float left = 3;
        co_await Seconds(0.2);
        // Goes on while the last hit is less than a second old, so each new hit prolongs it: hits
        // at 10.0 and 10.6 hold the end until 11.6. `left` caps this at about three seconds,
        // however many hits follow.
        while (InjuryScript::lastHitTime + 1 > Clock::LevelTime() && left >= 0) {
            left -= Clock::FrameTime();
            co_await EndOfFrame();
        }
        while (rider && rider->velocity().y > 0) co_await NextFrame();
        co_await Seconds(0.2);
    }
    if (ProjectTypeHelper::Is({Edition11}) && InjuryScript::lastHitTime > Clock::LevelTime()) co_await Seconds(2);
}

/// Until the rider or the vehicle stands still or the finish is reached.
Routine RunEnd::WaitForRest() const {
    if (!vehicle.Rider() && ProjectTypeHelper::Is({Edition15})) {
        co_await WaitForSlowVehicle();
        co_return;
    }
    // A reached finish counts as still, so that no loop here outlasts it; Brake then asks
    // EndAtFinish after the wait.
    const auto isStill = [this] {
        return FinishTarget::IsDone || (vehicle.RunnerVelocity().Length() <= VehicleMotion::minVelocityMagnitude &&
                                        !RagdollSimpleController::IsThrownOff());
    };
    while (!isStill()) co_await NextFrame();
    if (!vehicle.Rider()) co_return;
    // At the top of a leap, or on what then throws him on, a rider is still for a moment only.
    constexpr float thrownOn = 3;     // metres per second
    constexpr float longest = 0.45f;  // seconds at the top of a leap
    // Stillness has to last 0.45 seconds. Speeds below 3 don't disturb the count, but a faster
    // frame leads back to waiting for stillness, and the count starts again from zero.
    for (float time = 0; time < longest && !FinishTarget::IsDone; time += Clock::FrameTime()) {
        co_await NextFrame();
        if (vehicle.RunnerVelocity().Length() < thrownOn) continue;
        while (!isStill()) co_await NextFrame();
        time = 0;
    }
}

/// It is given up, unless the player still drives it or the goal is near.
Routine RunEnd::WaitForSlowVehicle() const {
    constexpr float still = VehicleMotion::minVelocityMagnitude;
    // The remote value can only loosen the limit: anything below 0.5 is raised to it.
    const float enough = std::max(Utils::RemoteValue::GetParameter("minVelocityMagnitude", 3.0f), still);
    while (!FinishTarget::IsDone) {
        const bool isNear = IsGoalNear();
        co_await NextFrame();
        co_await NextFrame();
        if (Input::AnyHeld()) co_await Seconds(1);
        // With the default of 3, a vehicle rolling at 2 with no input ends here if the goal is
        // far, but near the goal or with input held it may roll on down to 0.5.
        if (vehicle.RunnerVelocity().Length() <= (Input::AnyHeld() || isNear ? still : enough)) co_return;
    }
}

// Measured on the ground plane, height left out: 20 aside and 25 ahead is about 32, so near.
// Without a goal nothing is near, and the looser speed limit applies.
bool RunEnd::IsGoalNear() const {
    const SceneTarget* goal = SceneTarget::Ins;
    if (!goal) return false;
    const Vector3 way = goal->Position() - vehicle.Position();
    return Vector2(way.x, way.z).Length() < 33;
}

bool RunEnd::EndAtFinish() {
    if (!FinishTarget::IsDone) return false;
    End(false);
    return true;
}

/// False when the mission is won and the run ends as any other.
bool RunEnd::EndLiveOps() {
    auto* game = GameManager::Instance();
    const auto* missions = LiveOpsManager::Instance();
    // Without a manager there is no mission to judge: the run is ended first, then gameplay. End
    // may have run before and then returns at its guard, but EndGameplay is still called.
    if (!missions) {
        End(false);
        if (game) game->EndGameplay();
        return true;
    }
    if (!missions->IsLiveOpsFail()) return false;
    // A failed mission resets gameplay without passing through End; true tells Brake that nothing
    // is left to do.
    if (game) game->ResetGameplay();
    return true;
}

void RunEnd::End(bool withFlag) {
    if (vehicle.isEnded) return;
    vehicle.allowInputBoost = false;
    // Set before the calls below, because StartBraking starts a routine that can come back to End;
    // that second call must stop at the guard.
    vehicle.isEnded = true;
    vehicle.DisableBoost();
    vehicle.flying = false;
    if (vehicle.stopEngineSoundOnEndGame) vehicle.sound.StopEngine();
    static constexpr EditionSet KeepsCamera = RearWheelDrive::OnFootGroup.Without({Edition25});
    if (auto* camera = CameraMove::Instance(); camera && !ProjectTypeHelper::Is(KeepsCamera))
        camera->SetFinishTargetCameraPos(vehicle.RunnerPosition());
    SetCameraState(CameraMove::State::finish);
    if (GameManager::liveOps) {
        StartBraking();  // its end also ends missions and bonus flights
    } else if (!vehicle.hasReseted) {
        vehicle.StartRoutine(Show(false), "WaitForEndGameplay");  // first: it hurries the notice of what is booked
        Book();
        MarkPlace(withFlag);
        Vibration::PlayMediumVibe();
    }
    vehicle.additionalEvents.OnDoEndGame(true);
}
