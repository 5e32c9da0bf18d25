/*
 * Keeps the distance of the run and carries out the physical side of a finish. CalculateDistance
 * refreshes the figure until runEnd reports the run as booked, then leaves it alone. Braking,
 * ending and booking are handed to runEnd, whose Show routine a scene win starts. The two
 * remaining jobs move the body directly: one places it at a goal after the jump, the other takes
 * it out of the simulation for the shredder and starts the bursts of particles.
 */
#include "game/vehicles/car/RearWheelDrive.h"

#include "engine/math/Random.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/core/flow/GameManager.h"
#include "game/core/particles/ParticleController.h"
#include "game/core/utils/Vibration.h"
#include "game/economy/result/ResultScreenManager.h"
#include "game/level/goals/FinishTarget.h"
#include "game/level/goals/SceneTarget.h"
#include "game/racing/track_race/GameplayAnimController.h"
#include "game/vehicles/cameras/CameraMove.h"
#include "game/vehicles/damage/CarDamageController.h"
#include "game/vehicles/triggers/FinishTrigger.h"

using namespace engine;

void RearWheelDrive::CalculateDistance() {
    if (runEnd.IsBooked()) return;
    if (const auto* race = GameplayAnimController::Instance()) {
        currentDistanceFloat = race->CurrentDistance();
    } else {
        // The body's own place: what is shown lies a step behind and would start below zero.
        const float place = Rider() || !rigid ? RunnerPosition().z : rigid->Position().z;
        const float distance = place - startHopPos.z;
        // With a rider these two editions keep the furthest point reached: after 120, sliding back
        // to 110 still gives 120. Elsewhere the figure follows the body back, and it is negative
        // behind startHopPos.
        const bool neverGoesBack = Rider() && ProjectTypeHelper::Is({Edition29, Edition36});
        currentDistanceFloat = neverGoesBack ? std::max(distance, currentDistanceFloat) : distance;
    }
    currentDistance = RoundToInt(currentDistanceFloat);
}

void RearWheelDrive::EnableBraking() {
    runEnd.StartBraking();
}

void RearWheelDrive::DoEndGame(bool withFlag) {
    runEnd.End(withFlag);
}

bool RearWheelDrive::SceneWin() {
    // False tells the caller that a run already reset started no ending.
    if (hasReseted) return false;
    if (auto* camera = CameraMove::Instance(); camera && !ProjectTypeHelper::Is(OnFootGroup | EditionSet{Edition09}))
        camera->SetFinishTargetCameraPos(RunnerPosition());
    if (!GameManager::liveOps) runEnd.Book();
    SetRidingParticles(false);
    Vibration::PlayMediumVibe();
    StartRoutine(runEnd.Show(false), "WaitForEndGameplay");
    sound.StopWind();
    return true;
}

void RearWheelDrive::TeleportAtTheEnd() {
    if (!afterJump) return;
    // The first target found wins: a finish line with an end place, then a scene target, then a
    // finish target. With none of them the body stays put and landing is not set.
    const auto* line = FindFirst<FinishTrigger>();
    if (line && line->endPosTrans)
        rigid->SetPosition(line->endPosTrans->Position());
    else if (const auto* goal = FindFirst<SceneTarget>())
        rigid->SetPosition(goal->EndPos() + Vector3(0, 1, -4));
    else if (const auto* finish = FindFirst<FinishTarget>())
        rigid->SetPosition(finish->Position() - finish->Host()->Forward() * 1.2f);
    else
        return;
    rigid->SetRotation(Quaternion::Identity);
    landing = true;
}

void RearWheelDrive::PrepareForShredd(const Vector3& shredderPos, const Quaternion& shredderRot) {
    rigid->kinematic = true;
    rigid->useGravity = false;
    for (Collider* collider : allColliders)
        if (collider) collider->SetEnabled(false);
    // Parts come off around a point a fifth of the way to the shredder: 10 units away, that is 2
    // units from the vehicle.
    if (carDamageController) carDamageController->DetachAllParts(Lerp(Position(), shredderPos, 0.2f));
    if (auto* results = ResultScreenManager::Instance(); results && ProjectTypeHelper::Is({Edition00}))
        results->ShowConfetti(10);
    StartRoutine(ShredderParticles(shredderPos, shredderRot), "ShredderParticles");
}

// Both arguments are copies, because the routine goes on after its caller has returned and
// references could dangle.
Routine RearWheelDrive::ShredderParticles(Vector3 position, Quaternion rotation) {
    for (int left = Random::Shared().Range(2, 5); left > 0; --left) {
        if (auto* particles = ParticleController::Instance())
            particles->PlayParticles(position, rotation, ParticleController::Type::shredderParticles);
        co_await Seconds(Random::Shared().Range(0.1f, 0.5f));
    }
}
