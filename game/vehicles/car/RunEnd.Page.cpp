// From the end of the run to the result page.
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
#include "game/level/volumes/TriggerReset.h"
#include "game/racing/track_race/ReviveController.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "game/vehicles/cameras/CameraMove.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/hud/DistanceManager.h"
#include "game/vehicles/hud/Speedometer.h"

using namespace engine;

namespace {

/// The first solid thing below; none above water and the like. Other volumes are air.
std::optional<Hit> FindGround(const Vector3& from, LayerMask mask = LayerMask::All) {
    // A reset volume ends the search before its trigger flag is looked at, so the bed below water
    // is not taken for ground. Other triggers are passed over, and the next hit is tried.
    for (const Hit& below : Physics::RayAll(from, Vector3::Down, Physics::Endless, mask)) {
        if (below.collider->Get<TriggerReset>()) return {};
        if (!below.collider->isTrigger) return below;
    }
    return {};
}

void PlaceFlag(const Hit& ground) {
    auto* flag = FlagMarker::Instance();
    if (!flag) return;
    // A body moves in physics steps; interpolation smooths it between them, so that the flag's
    // ground does not jerk in the picture.
    if (ground.body) ground.body->interpolation = Interpolation::Interpolate;
    flag->Show(ground.point, ground.object);
}

void PlayFanfare() {
    if (auto* sfx = SfxManager::Instance(); sfx && GameManager::win)
        sfx->PlaySound(SfxManager::ClipType::fanfare, 0.8f, 1);
}

void HideControls() {
    auto* boards = BoardManager::Instance();
    // Controls are hidden only while the gameplay board is up; another board is left as it is.
    if (boards && boards->CurrentBoardIs(BoardManager::Board::gamePlay)) boards->HideControlls();
}

/// The points of the run are shown one after another.
Routine WaitForNotifications(bool itsFromSkip) {
    static constexpr EditionSet AirTime =
        MissionEditions | RearWheelDrive::Bikes | ProjectTypeHelper::GliderGroup | EditionSet{Edition09};
    const auto areShown = [] {
        const auto* points = PointsManager::Instance();
        // Without a points manager nothing counts as shown, so the waits below end instead of
        // hanging.
        return points && points->pointsNotificationCorutineRunning;
    };
    const bool hasNotifications = !ProjectTypeHelper::Is(MissionEditions);
    auto* points = PointsManager::Instance();
    // After a skip the editions in `AirTime` stop counting air time; after a normal end only the
    // mission editions do.
    if (points && (itsFromSkip ? ProjectTypeHelper::Is(AirTime) : !hasNotifications)) points->StopAirTimePoints();
    if (itsFromSkip) {
        while (areShown()) co_await NextFrame();
    } else if (hasNotifications) {
        // Points that start to show within this pause are still waited for. Testing at once could
        // find nothing running and go on too early.
        co_await Seconds(0.15);
        co_await NextFrame();
        while (areShown()) co_await NextFrame();
        co_await Seconds(0.15);
    } else {
        // Mission editions take no timed pause, but still leave a frame for a notification to
        // start before the first test.
        co_await EndOfFrame();
        co_await NextFrame();
        while (areShown()) co_await NextFrame();
        co_await EndOfFrame();
    }
}

Routine ShowCutscene(bool itsFromSkip) {
    if (ProjectTypeHelper::Is({Edition11}) && !itsFromSkip) PlayFanfare();
    if (!ProjectTypeHelper::Is(ProjectTypeHelper::RagdollGroup | EditionSet{Edition17, Edition33})) co_return;
    // Comes before the cutscene is checked, so a win is heard even where no cutscene can play.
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
    // The revive offer takes the place of the result: EndGameplay is not called here while it is
    // open.
    if (IsReviveOffered())
        ReviveController::Instance()->ShowReviewPopup();
    else if (auto* game = GameManager::Instance())
        game->EndGameplay();
}

}  // namespace

void RunEnd::Book() {
    // The first call books the run and later ones return, so the distance points are not added
    // twice.
    if (std::exchange(isBooked, true)) return;
    int shown = vehicle.currentDistance;
    if (DistanceManager* counter = vehicle.distanceManager) {
        // The counter may correct the figure, so it is read back for the result page. With a
        // counter that stops at 0, a run of -3 m shows 0 there, while speedometer and points still
        // get the exact distance.
        counter->SetDistance(shown, -1);
        shown = counter->currentDistance;  // some editions never count back or below 0
    }
    if (auto* speedometer = Speedometer::Instance()) speedometer->SetFinalDistance(vehicle.currentDistanceFloat);
    if (auto* points = PointsManager::Instance()) points->AddTotalDistancePoints(vehicle.currentDistanceFloat);
    if (auto* results = ResultScreenManager::Instance()) results->SetTotalDistance(shown);
}

/// A flag, or the figure that some vehicles leave, where the way ended.
void RunEnd::MarkPlace(bool withFlag) const {
    static constexpr EditionSet NoFlag{Edition18, Edition22, Edition30};
    // The ray starts to the side and 10 m up, along the world's axes: for a narrow vehicle at (2,
    // 1, 50) it falls from (5.5, 11, 50). The height lets it find ground that lies higher than the
    // vehicle.
    const Vector3 beside(vehicle.itsWideVehicle ? 5.5f : 3.5f, 10, 0);
    if (!vehicle.happyEndingObject) {
        const auto ground = FindGround(vehicle.Position() + beside);
        if (ground && withFlag && !ProjectTypeHelper::Is(NoFlag)) PlaceFlag(*ground);
        return;
    }
    LayerMask mask = LayerMask::All;
    mask.bits &= ~(1u << VehicleLayers::CarLayerValue());  // the vehicle may lie on its roof
    // The figure stands where the rider ended up, which can be far from the vehicle.
    const Vector3 end = vehicle.RunnerPosition();
    const auto ground = FindGround(end, mask);
    // No ground below the player, as over water, means no figure and no flag either, even if there
    // is ground beside.
    if (!ground) return;
    ShowHappyEnding(ground->point);
    if (withFlag && ProjectTypeHelper::Is(RearWheelDrive::Bikes))
        if (const auto flagGround = FindGround(end + beside)) PlaceFlag(*flagGround);
}

void RunEnd::ShowHappyEnding(const Vector3& place) const {
    const RagdollController* rider = vehicle.ragdollController;
    // The rider gives way to the figure, else the character could be seen twice.
    if (rider && rider->ragdollObject) rider->ragdollObject->SetActive(false);
    // Moved while still hidden, so it does not flash up at its old place.
    vehicle.happyEndingObject->SetPosition(place);
    vehicle.happyEndingObject->SetActive(true);
    if (auto* camera = CameraMove::Instance()) camera->ForceCameraFOV(40, true, 0.15f);
    auto* animation = vehicle.happyEndingObject->Get<ClipPlayer>();
    if (!animation) return;
    animation->Play("Start");
    // Queued, so it follows when the first clip is over instead of cutting it off.
    animation->Queue("Anim");
}

Routine RunEnd::Show(bool itsFromSkip) {
    // The flag is set before the first wait, so a second call, even in the same frame, ends here
    // and the result is not shown twice.
    if (vehicle.waitForEndGameplay) co_return;
    HideControls();
    vehicle.waitForEndGameplay = true;
    co_await EndOfFrame();
    Cheer(itsFromSkip);
    if (!IsReviveOffered()) co_await ShowAdBreak();  // it costs a video of its own
    while (FinishTarget::IsShredding) co_await NextFrame();
    // The steps run one after another: the points have to be through before the cutscene starts,
    // and the result comes last.
    co_await WaitForNotifications(itsFromSkip);
    co_await ShowCutscene(itsFromSkip);
    ShowResult();
}

/// It covers the screen: first the player sees what has been hit and where the hero comes to rest.
Routine RunEnd::ShowAdBreak() const {
    constexpr float atRest = 1;   // metres per second
    constexpr float longest = 4;  // seconds beyond the hit, for a hero who rolls or drifts on
    auto* ads = TQPluginsBinding::Instance();
    // Without an ad to expect, or after a skip, the player is not kept waiting.
    if (ads && !GameManager::skipWasUsed && ads->CanTryShowInterstitialAd()) {
        co_await RealSeconds(1.4);  // a hit can leave the world in slow motion
        // Measured in unscaled time, so slow motion does not stretch it. A hero who slows to 1 m/s
        // after 2 s is waited for 1.4 + 2 = 3.4 s in all; one who keeps rolling, about 5.4 s.
        for (float time = 0; time < longest && vehicle.RunnerVelocity().Length() > atRest;
             time += Clock::UnscaledFrameTime())
            co_await NextFrame();
    }
    // Asked even when the wait above was left out; the game manager decides, and the flag holds
    // the routine until the break is over.
    if (auto* game = GameManager::Instance(); game && game->TryShowAdBreakWithInterstitial(false, {}))
        while (GameManager::IsTryingShowAdBreakWithInterstitial) co_await NextFrame();
}

void RunEnd::Cheer(bool itsFromSkip) const {
    if (auto* results = ResultScreenManager::Instance(); results && GameManager::IsRunWon()) results->ShowConfetti(14);
    // The points are hurried through after a skip and after a win in a mission edition.
    const bool isQuick = itsFromSkip || (GameManager::win && ProjectTypeHelper::Is(MissionEditions));
    if (auto* points = PointsManager::Instance()) points->SetSpeedUp(true, true, isQuick);
    // Show has hidden the controls once already, before it waited for the end of the frame; during
    // shredding this is repeated.
    if (FinishTarget::IsShredding) HideControls();
}
