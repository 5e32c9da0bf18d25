/*
 * Takes a run from its last moment to the end of gameplay. DoEndGame and SceneWin both store the
 * distance and start WaitForEndGameplay, which lets confetti, ads, shredding, point notifications
 * and cutscenes finish in turn before it offers a revive or ends the game. Two flags guard the
 * path: isEnded lets DoEndGame act once, and waitForEndGameplay lets a single routine through.
 * Beside this path stand the search for a landing spot, with its flag or closing figure, and the
 * moves that bring the body to a goal or into the shredder.
 */
#include "game/vehicles/car/RearWheelDrive.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/math/Random.h"
#include "engine/physics/Physics.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/flow/GameManager.h"
#include "game/core/particles/ParticleController.h"
#include "game/core/ui/BoardManager.h"
#include "game/core/utils/Vibration.h"
#include "game/economy/result/MissionEditions.h"
#include "game/economy/result/ResultScreenManager.h"
#include "game/economy/scoring/PointsManager.h"
#include "game/level/goals/CutscenesController.h"
#include "game/level/goals/FinishTarget.h"
#include "game/level/goals/FlagMarker.h"
#include "game/level/goals/SceneTarget.h"
#include "game/level/volumes/TriggerReset.h"
#include "game/racing/track_race/ReviveController.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "game/vehicles/cameras/CameraMove.h"
#include "game/vehicles/damage/CarDamageController.h"
#include "game/vehicles/hud/Speedometer.h"
#include "game/vehicles/triggers/FinishTrigger.h"

using namespace engine;

namespace {

void PlaceFlag(const Hit& ground) {
    auto* flag = FlagMarker::Instance();
    if (!flag) return;
    // Interpolation draws a moving body smoothly between physics steps, which matters once a flag
    // is shown on it.
    if (ground.body) ground.body->interpolation = Interpolation::Interpolate;
    flag->Show(ground.point, ground.object);
}

void PlayFanfare() {
    if (auto* sfx = SfxManager::Instance(); sfx && GameManager::win)
        sfx->PlaySound(SfxManager::ClipType::fanfare, 0.8f, 1);
}

}  // namespace

void RearWheelDrive::DoEndGame(bool withFlag) {
    // Several causes can end the same run; the first one counts, or the distance would be booked
    // twice.
    if (isEnded) return;
    allowInputBoost = false;
    isEnded = true;
    DisableBoost();
    flying = false;
    if (stopEngineSoundOnEndGame) StopSfx(engineClipType());
    // The same as the on-foot group but for one.
    static constexpr EditionSet KeepsCamera{Edition04, Edition06, Edition11, Edition17, Edition20, Edition21, Edition23,
                                            Edition24, Edition27, Edition28, Edition29, Edition31, Edition34, Edition36,
                                            Edition37, Edition39, Edition44, Edition46, Edition48};
    if (auto* camera = CameraMove::Instance(); camera && !ProjectTypeHelper::Is(KeepsCamera))
        camera->SetFinishTargetCameraPos(RunnerPosition());
    SetCameraState(CameraMove::State::finish);
    if (!GameManager::liveOps) {
        if (auto* speedometer = Speedometer::Instance()) speedometer->SetFinalDistance(currentDistanceFloat);
        // After a reset the camera and the event below still run, but nothing is booked, no spot
        // is marked and no end routine starts.
        if (!hasReseted) {
            BookDistance();
            MarkLandingSpot(withFlag);
            Vibration::PlayMediumVibe();
            StartRoutine(WaitForEndGameplay(false), "WaitForEndGameplay");
        }
    }
    // Raised on each first ending, also in live ops and after a reset.
    additionalEvents.OnDoEndGame(true);
}

void RearWheelDrive::BookDistance() const {
    // Points are given for the exact distance, the result screen gets the rounded one: 99.6 is
    // scored as 99.6 and shown as 100.
    if (auto* points = PointsManager::Instance()) points->AddTotalDistancePoints(currentDistanceFloat);
    if (auto* results = ResultScreenManager::Instance()) results->SetTotalDistance(currentDistance);
}

// Looks straight down for ground. With a closing figure the ray starts at the runner and the
// figure goes where it hits; without one it starts above a place beside the vehicle, where the
// flag is put.
void RearWheelDrive::MarkLandingSpot(bool withFlag) {
    static constexpr EditionSet LandsOnItself = VehicleGroup | EditionSet{Edition04, Edition06, Edition11};
    static constexpr EditionSet NoFlag{Edition18, Edition22, Edition30};
    // Sideways far enough to clear the vehicle, further for a wide one, and 10 up so that the ray
    // also finds ground higher than the vehicle.
    const Vector3 beside(itsWideVehicle ? 5.5f : 3.5f, 10, 0);
    const Vector3 end = RunnerPosition();
    LayerMask mask = LayerMask::All;
    // The ray starts inside the runner, so the vehicle's own layer is taken out of the mask, or
    // the hit could be the vehicle itself. For a layer value of 8 this clears bit 8.
    if (happyEndingObject && !ProjectTypeHelper::Is(LandsOnItself)) mask.bits &= ~(1u << CarLayerValue());
    const auto ground =
        Physics::Ray(happyEndingObject ? end : Position() + beside, Vector3::Down, Physics::Endless, mask);
    // A reset volume is no place to land: neither flag nor figure appears over it.
    if (!ground || ground->collider->Get<TriggerReset>()) return;
    if (!happyEndingObject) {
        if (withFlag && !ProjectTypeHelper::Is(NoFlag)) PlaceFlag(*ground);
        return;
    }
    ShowHappyEnding(ground->point);
    // The figure already stands on the first hit, so the flag needs a ray of its own to the side.
    // If that finds nothing, only the flag is left out.
    if (withFlag && ProjectTypeHelper::Is({Edition02, Edition07}))
        if (const auto flagGround = Physics::Ray(end + beside, Vector3::Down)) PlaceFlag(*flagGround);
}

void RearWheelDrive::ShowHappyEnding(const Vector3& place) {
    // The figure takes the ragdoll's place, so the ragdoll is hidden first and the two are not
    // seen together. The caller has already checked that happyEndingObject exists.
    if (ragdollController && ragdollController->ragdollObject) ragdollController->ragdollObject->SetActive(false);
    happyEndingObject->SetPosition(place);
    happyEndingObject->SetActive(true);
    if (auto* camera = CameraMove::Instance()) camera->ForceCameraFOV(40, true, 0.15f);
    if (!happyEndingAnimation) return;
    happyEndingAnimation->Play("Start");
    // Queued, so it begins when "Start" has played through.
    happyEndingAnimation->Queue("Anim");
}

bool RearWheelDrive::SceneWin() {
    // A reset run cannot be won any more; false tells the caller that nothing was started.
    if (hasReseted) return false;
    if (auto* camera = CameraMove::Instance(); camera && !ProjectTypeHelper::Is(OnFootGroup | EditionSet{Edition09}))
        camera->SetFinishTargetCameraPos(RunnerPosition());
    // In live ops the distance is not booked, yet the end routine below still runs.
    if (!GameManager::liveOps) {
        if (auto* speedometer = Speedometer::Instance()) speedometer->SetFinalDistance(currentDistanceFloat);
        BookDistance();
    }
    SetRidingParticles(false);
    Vibration::PlayMediumVibe();
    StartRoutine(WaitForEndGameplay(false), "WaitForEndGameplay");
    StopSfx(flyLoopClip());
    return true;
}

// Each wait must be over before the next step, since EndGameplay closes the run. With itsFromSkip
// the two-second pause is dropped and the points are sped up.
Routine RearWheelDrive::WaitForEndGameplay(bool itsFromSkip) {
    // A finish can be reported by both DoEndGame and SceneWin. The second routine leaves here, so
    // the ending is not played twice.
    if (waitForEndGameplay) co_return;
    HideControls();
    waitForEndGameplay = true;
    // Finish flags raised later in this same frame are still seen by the check below.
    co_await EndOfFrame();
    if (auto* results = ResultScreenManager::Instance();
        results && (FinishTrigger::IsDone || FinishTarget::IsDone || GameManager::win))
        results->ShowConfetti(14);
    // A skip is quick in each edition, a win only in the mission editions.
    const bool isQuick = itsFromSkip || (GameManager::win && ProjectTypeHelper::Is(MissionEditions));
    if (auto* points = PointsManager::Instance()) points->SetSpeedUp(true, true, isQuick);
    if (FinishTarget::IsShredding) HideControls();
    // An ad break covers the screen: first the player sees what has just been hit, and where it ends.
    if (auto* ads = TQPluginsBinding::Instance(); ads && !itsFromSkip && ads->CanTryShowInterstitialAd())
        co_await Seconds(2);
    // The ad break runs on its own; when it has started, its flag is polled each frame until the
    // screen is free again.
    if (auto* game = GameManager::Instance(); game && game->TryShowAdBreakWithInterstitial(false, {}))
        while (GameManager::IsTryingShowAdBreakWithInterstitial) co_await NextFrame();
    while (FinishTarget::IsShredding) co_await NextFrame();
    co_await WaitForNotifications(itsFromSkip);
    if (DunmirHelper::IsMultiProjectType(Edition11) && !itsFromSkip) PlayFanfare();
    // The fanfare sounds only for a win, but the cutscene needs just to be available and allowed.
    if (ProjectTypeHelper::Is(ProjectTypeHelper::RagdollGroup | EditionSet{Edition17, Edition33})) {
        PlayFanfare();
        if (CutscenesController::IsAvailable() && CutscenesController::IsAllowed()) {
            CutscenesController::Ins->PlayCutscene();
            while (CutscenesController::IsPlaying()) co_await EndOfFrame();
        }
    }
    // An offered revive replaces the ending: EndGameplay is not called from here, as the run may
    // go on.
    if (auto* revive = ReviveController::Instance(); revive && revive->CanUseRevive())
        revive->ShowReviewPopup();
    else if (auto* game = GameManager::Instance())
        game->EndGameplay();
}

/// The points of the run are shown one after another.
Routine RearWheelDrive::WaitForNotifications(bool itsFromSkip) {
    static constexpr EditionSet AirTime =
        MissionEditions | EditionSet{Edition02, Edition04, Edition06, Edition07, Edition09};
    // The manager is fetched anew on each check, so one that goes away during the wait ends it
    // instead of leaving an old pointer.
    const auto areShown = [] {
        const auto* points = PointsManager::Instance();
        return points && points->pointsNotificationCorutineRunning;
    };
    const bool hasNotifications = !ProjectTypeHelper::Is(MissionEditions);
    auto* points = PointsManager::Instance();
    // A skip stops the air time points in the AirTime editions, a normal end only in the mission
    // editions.
    if (points && (itsFromSkip ? ProjectTypeHelper::Is(AirTime) : !hasNotifications)) points->StopAirTimePoints();
    if (itsFromSkip) {
        while (areShown()) co_await NextFrame();
    } else if (hasNotifications) {
        // The pause and the extra frame give the notifications time to start. Checked at once, the
        // flag could still be false and the wait would end too early.
        co_await Seconds(0.15);
        co_await NextFrame();
        while (areShown()) co_await NextFrame();
        co_await Seconds(0.15);
    } else {
        // Without notifications one frame is enough for a late start, so no time is lost.
        co_await EndOfFrame();
        co_await NextFrame();
        while (areShown()) co_await NextFrame();
        co_await EndOfFrame();
    }
}

void RearWheelDrive::HideControls() {
    auto* boards = BoardManager::Instance();
    // Other boards are left alone, which makes repeated calls harmless when the result is already
    // on screen.
    if (boards && boards->CurrentBoardIs(BoardManager::Board::gamePlay)) boards->HideControlls();
}

void RearWheelDrive::TeleportAtTheEnd() {
    if (!afterJump) return;
    // A finish line without an end place does not count, and the search goes on to the scene
    // target and then the finish target.
    const auto* line = FindFirst<FinishTrigger>();
    if (line && line->endPosTrans)
        rigid->SetPosition(line->endPosTrans->Position());
    else if (const auto* goal = FindFirst<SceneTarget>())
        rigid->SetPosition(goal->EndPos() + Vector3(0, 1, -4));
    else if (const auto* finish = FindFirst<FinishTarget>())
        rigid->SetPosition(finish->Position() - finish->Host()->Forward() * 1.2f);
    else
        return;
    // Level and facing along +z, whatever the tumble before it. This and landing are reached only
    // if the body has been moved.
    rigid->SetRotation(Quaternion::Identity);
    landing = true;
}

void RearWheelDrive::PrepareForShredd(const Vector3& shredderPos, const Quaternion& shredderRot) {
    // A kinematic body ignores forces and contacts, so from here on it moves only when it is
    // placed.
    rigid->kinematic = true;
    rigid->useGravity = false;
    for (Collider* collider : allColliders)
        if (collider) collider->SetEnabled(false);
    if (carDamageController) carDamageController->DetachAllParts(Lerp(Position(), shredderPos, 0.2f));
    if (auto* results = ResultScreenManager::Instance(); results && DunmirHelper::IsMultiProjectType(Edition00))
        results->ShowConfetti(10);
    StartRoutine(ShredderParticles(shredderPos, shredderRot), "ShredderParticles");
}

// Position and rotation are held by value, as the routine outlives the call that passed them. Each
// burst is followed by its own random pause, so the bursts do not sound a steady beat.
Routine RearWheelDrive::ShredderParticles(Vector3 position, Quaternion rotation) {
    for (int left = Random::Shared().Range(2, 5); left > 0; --left) {
        if (auto* particles = ParticleController::Instance())
            particles->PlayParticles(position, rotation, ParticleController::Type::shredderParticles);
        co_await Seconds(Random::Shared().Range(0.1f, 0.5f));
    }
}
