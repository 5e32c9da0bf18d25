#include "game/vehicles/car/RunEnd.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/physics/Physics.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/core/flow/GameManager.h"
#include "game/core/ui/BoardManager.h"
#include "game/economy/result/MissionEditions.h"
#include "game/economy/result/ResultScreenManager.h"
#include "game/economy/scoring/PointsManager.h"
#include "game/level/goals/CutscenesController.h"
#include "game/level/goals/FinishTarget.h"
#include "game/level/goals/FlagMarker.h"
#include "game/level/volumes/TriggerCamera.h"
#include "game/level/volumes/TriggerReset.h"
#include "game/racing/track_race/GameplayAnimController.h"
#include "game/racing/track_race/ReviveController.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "game/vehicles/cameras/CameraMove.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/car/VehicleEndGameConditions.h"
#include "game/vehicles/hud/DistanceManager.h"
#include "game/vehicles/hud/Speedometer.h"

using namespace engine;

namespace {

void PlaceFlag(const Hit& ground) {
    auto* flag = FlagMarker::Instance();
    if (!flag) return;
    if (ground.body) ground.body->interpolation = Interpolation::Interpolate;
    flag->Show(ground.point, ground.object);
}

void PlayFanfare() {
    if (auto* sfx = SfxManager::Instance(); sfx && GameManager::win)
        sfx->PlaySound(SfxManager::ClipType::fanfare, 0.8f, 1);
}

void HideControls() {
    auto* boards = BoardManager::Instance();
    if (boards && boards->CurrentBoardIs(BoardManager::Board::gamePlay)) boards->HideControlls();
}

Routine ShowAdBreak() {
    if (auto* game = GameManager::Instance(); game && game->TryShowAdBreakWithInterstitial(false, {}))
        while (GameManager::IsTryingShowAdBreakWithInterstitial) co_await NextFrame();
}

/// The points of the run are shown one after another.
Routine WaitForNotifications(bool itsFromSkip) {
    static constexpr EditionSet AirTime =
        MissionEditions | EditionSet{Edition02, Edition04, Edition06, Edition07, Edition09};
    const auto areShown = [] {
        const auto* points = PointsManager::Instance();
        return points && points->pointsNotificationCorutineRunning;
    };
    const bool hasNotifications = !ProjectTypeHelper::Is(MissionEditions);
    auto* points = PointsManager::Instance();
    if (points && (itsFromSkip ? ProjectTypeHelper::Is(AirTime) : !hasNotifications)) points->StopAirTimePoints();
    if (itsFromSkip) {
        while (areShown()) co_await NextFrame();
    } else if (hasNotifications) {
        co_await Seconds(0.15);
        co_await NextFrame();
        while (areShown()) co_await NextFrame();
        co_await Seconds(0.15);
    } else {
        co_await EndOfFrame();
        co_await NextFrame();
        while (areShown()) co_await NextFrame();
        co_await EndOfFrame();
    }
}

Routine ShowCutscene(bool itsFromSkip) {
    if (ProjectTypeHelper::Is({Edition11}) && !itsFromSkip) PlayFanfare();
    if (!ProjectTypeHelper::Is(ProjectTypeHelper::RagdollGroup | EditionSet{Edition17, Edition33})) co_return;
    PlayFanfare();
    if (!CutscenesController::IsAvailable() || !CutscenesController::IsAllowed()) co_return;
    CutscenesController::Ins->PlayCutscene();
    while (CutscenesController::IsPlaying()) co_await EndOfFrame();
}

bool IsReviveOffered() {
    const auto* revive = ReviveController::Instance();
    return revive && revive->CanUseRevive();
}

void ShowResult() {
    if (IsReviveOffered())
        ReviveController::Instance()->ShowReviewPopup();
    else if (auto* game = GameManager::Instance())
        game->EndGameplay();
}

}  // namespace

void RunEnd::Book() {
    if (std::exchange(isBooked, true)) return;
    int shown = vehicle.ShownDistance();
    if (DistanceManager* counter = vehicle.distanceManager) {
        counter->SetDistance(shown, -1);
        shown = counter->currentDistance;  // some editions never count back or below 0
    }
    if (auto* speedometer = Speedometer::Instance()) speedometer->SetFinalDistance(vehicle.currentDistanceFloat);
    if (auto* points = PointsManager::Instance()) points->AddTotalDistancePoints(vehicle.currentDistanceFloat);
    if (auto* results = ResultScreenManager::Instance()) results->SetTotalDistance(shown);
}

void RunEnd::MarkPlace(bool withFlag) const {
    static constexpr EditionSet NoFlag{Edition18, Edition22, Edition30};
    const Vector3 beside(vehicle.itsWideVehicle ? 5.5f : 3.5f, 10, 0);
    const Vector3 end = vehicle.RunnerPosition();
    LayerMask mask = LayerMask::All;
    if (vehicle.happyEndingObject) mask.bits &= ~(1u << VehicleLayers::CarLayerValue());  // it may lie on its roof
    const auto ground = Physics::Ray(vehicle.happyEndingObject ? end : vehicle.Position() + beside, Vector3::Down,
                                     Physics::Endless, mask);
    if (!ground || ground->collider->Get<TriggerReset>()) return;
    if (!vehicle.happyEndingObject) {
        if (withFlag && !ProjectTypeHelper::Is(NoFlag)) PlaceFlag(*ground);
        return;
    }
    ShowHappyEnding(ground->point);
    if (withFlag && ProjectTypeHelper::Is({Edition02, Edition07}))
        if (const auto flagGround = Physics::Ray(end + beside, Vector3::Down)) PlaceFlag(*flagGround);
}

void RunEnd::ShowHappyEnding(const Vector3& place) const {
    const RagdollController* rider = vehicle.ragdollController;
    if (rider && rider->ragdollObject) rider->ragdollObject->SetActive(false);
    vehicle.happyEndingObject->SetPosition(place);
    vehicle.happyEndingObject->SetActive(true);
    if (auto* camera = CameraMove::Instance()) camera->ForceCameraFOV(40, true, 0.15f);
    auto* animation = vehicle.happyEndingObject->Get<ClipPlayer>();
    if (!animation) return;
    animation->Play("Start");
    animation->Queue("Anim");
}

Routine RunEnd::Show(bool itsFromSkip) {
    if (vehicle.waitForEndGameplay) co_return;
    HideControls();
    vehicle.waitForEndGameplay = true;
    co_await EndOfFrame();
    Cheer(itsFromSkip);
    co_await SeeToRest(itsFromSkip);
    if (!IsReviveOffered()) co_await ShowAdBreak();  // it costs a video of its own
    while (FinishTarget::IsShredding) co_await NextFrame();
    co_await WaitForNotifications(itsFromSkip);
    co_await ShowCutscene(itsFromSkip);
    ShowResult();
}

void RunEnd::Cheer(bool itsFromSkip) const {
    if (auto* results = ResultScreenManager::Instance(); results && GameManager::IsRunWon()) results->ShowConfetti(14);
    const bool isQuick = itsFromSkip || (GameManager::win && ProjectTypeHelper::Is(MissionEditions));
    if (auto* points = PointsManager::Instance()) points->SetSpeedUp(true, true, isQuick);
    if (FinishTarget::IsShredding) HideControls();
}

/// A camera of its own shows what the hit has set going, such as a row of dominoes: it may still win the run.
static bool IsShowOn() {
    return !GameManager::IsRunWon() && std::ranges::any_of(FindAll<TriggerCamera>(), &TriggerCamera::cameraEnabled);
}

/// The last metres of a vehicle that ends with a bang aren't waited for.
static double LongestRest(const RearWheelDrive& vehicle, bool itsFromSkip) {
    const auto* conditions = vehicle.Get<VehicleEndGameConditions>();
    if (GameManager::IsRunWon() || itsFromSkip) return 2.5;
    return conditions && conditions->leastRoll > 0 && !IsShowOn() ? 0.8 : 6;
}

/// The page covers the screen: first the player sees what has been hit, and where it all comes to lie. While a break is
/// announced he still does.
Routine RunEnd::SeeToRest(bool itsFromSkip) const {
    if (GameManager::skipWasUsed) co_return;  // who gives up has seen enough
    auto* ads = TQPluginsBinding::Instance();
    const bool hasBreak = ads && ads->CanTryShowInterstitialAd(), isCovered = GameManager::IsRunWon() || hasBreak;
    const double start = Clock::RealTime();
    const bool isAtRest = !itsFromSkip && !GameManager::IsRunWon();  // who waits for nothing wants to go on
    // In a race all roll out behind the line, and who has crashed flies over the road.
    const bool isLostRace = GameplayAnimController::IsInstanceNotNull() && !GameManager::IsRunWon();
    const double least = !isLostRace ? 0 : itsFromSkip ? 2 : 1.3;
    const double shortest = std::max(least, !isCovered ? 0 : isAtRest ? 0 : hasBreak ? 1.4 : 2);
    const double longest = LongestRest(vehicle, itsFromSkip);
    const auto seen = [start] { return Clock::RealTime() - start; };
    while (seen() < shortest || (seen() < longest && IsMoving())) co_await NextFrame();
}

bool RunEnd::IsMoving() const {
    if (FinishTarget::IsShredding || IsShowOn()) return true;
    const Body* body = vehicle.VehicleOrRagdollRigid();
    return body && !body->kinematic && !ProjectTypeHelper::IsRacingGroup() &&
           body->Velocity().Length() > 2 * VehicleMotion::minVelocityMagnitude;
}
