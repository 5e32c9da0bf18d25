/*
 * A press on the band seats the current car, starts the gameplay and enables the component, so
 * that the band follows the finger. Letting go either returns the car to its waiting place or
 * launches it by the stretch; the band then swings back to rest and the component disables itself.
 * PrepareNextCar moves currentCarIndex on and sets up another car, or starts the ending when none
 * is left. The hand's two handlers share pointerDown, which pairs an up with its down, and refuse
 * a car whose afterJump Launch has set.
 */
#include "game/level/slingshot/SlingshotController.h"

#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "engine/physics2d/Body2D.h"
#include "engine/render/Camera.h"
#include "engine/render/Text3D.h"
#include "engine/render/effects/Line.h"
#include "engine/ui/ScrollBar.h"
#include "engine/ui/UiText.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/live_ops/LiveOpsManager.h"
#include "game/services/bridge/LocalizeString.h"
#include "game/vehicles/camera_2d/CameraMove2D.h"
#include "game/vehicles/car_2d/Car2DParameters.h"
#include "game/vehicles/slingshot/StartSlingshotButton.h"

using namespace engine;

static constexpr float LeastPull = 5;    ///< metres to the left of the rest point: the band is never loose in the hand
static constexpr float Arrived = 0.66f;  ///< metres
static constexpr float LeastStretch = 0.15f;  ///< a tap is no shot

static void SetCameraState(CameraMove2D::State state) {
    if (auto* camera = CameraMove2D::Instance()) camera->SetState(state);
}

void SlingshotController::OnCreate() {
    SceneSingleton::OnCreate();
    LevelSelectController::LevelLoadedEvent.Subscribe(this, &SlingshotController::LevelLoaded);
}

void SlingshotController::OnStart() {
    // The band's middle point as the scene has it is the rest point, from which all pulls are
    // measured.
    linePos0 = line->points[1];
    SetEnabled(false);
    SetCameraState(CameraMove2D::State::slingshotSceneStart);
}

// The cars

void SlingshotController::LevelLoaded(const std::string&, bool, const std::vector<SceneObject*>&) {
    if (!GameManager::liveOps && !ProjectTypeHelper::Is({Edition08})) return;
    slingshotTxt->text.clear();
    InitCar();
    if (auto* missions = LiveOpsManager::Instance()) missions->SetPointsGui(true);
}

CarSlingshotController* SlingshotController::CurrentCar() {
    if (cars.empty()) return nullptr;
    // Holds the index at the last car when it has run past the end, and writes it back.
    currentCarIndex = std::min(currentCarIndex, int(cars.size()) - 1);
    return cars[currentCarIndex];
}

void SlingshotController::InitCar() {
    if (debug) Log::Warning("SLINGSHOT InitCar ::: currentCarIndex = " + std::to_string(currentCarIndex));
    currentCarOnSlingshot = CurrentCar();
    if (!currentCarOnSlingshot) return;
    // The car's parent is its carrier, which is switched on, moved and reparented in place of the
    // car.
    currentCarOnSlingshot->Host()->Parent()->SetActive(true);
    if (auto* camera = CameraMove2D::Instance()) camera->targetRigid = currentCarOnSlingshot->carRigid;
    auto* missions = LiveOpsManager::Instance();
    if (!missions || missions->win) return;
    missions->UpdateMissionsTxt();
    missions->SetShotGui(true);
    missions->SetNormalModeGui(true);
    missions->SetSkipGui(false);
}

void SlingshotController::PrepareNextCar() {
    slingshotTxt->text.clear();
    if (debug) Log::Warning("SLINGSHOT :::PPP::: PrepareNextCar");
    if (auto* camera = CameraMove2D::Instance()) camera->targetRigid = nullptr;
    // Moves on even after a win. With three cars the third call gives 3, which is past the end and
    // leads to the ending.
    ++currentCarIndex;
    if (LiveOpsManager::IsWon()) return;  // the picture stays with what has been hit
    if (currentCarIndex >= int(cars.size())) {
        StartRoutine(WaitAfterLastShoot());
        return;
    }
    startSlingshotButton->EnableButton();
    InitCar();
    SetCameraState(CameraMove2D::State::slingshot);
}

Routine SlingshotController::WaitAfterLastShoot() {
    if (debug) Log::Warning("SLINGSHOT WaitAfterLastShoot");
    const bool leadsTheGame = ProjectTypeHelper::Is({Edition08});
    // Leaves time for the last car to hit something. The waits count real time, and those after
    // ShowOutOfAmmo must, as it stops the clock.
    co_await RealSeconds(leadsTheGame ? 2 : 4);
    if (LiveOpsManager::IsWon()) co_return;  // by what was still falling
    ShowOutOfAmmo();
    const Ref<LiveOpsManager> missions = LiveOpsManager::Instance();
    if (leadsTheGame) {
        // From here on both of the hand's handlers return at once.
        blockInput = true;
        GameManager::Instance()->EndGameplay(false);
        BoardManager::Instance()->ShowBoard(BoardManager::Board::liveOps_resultPage);
        co_await RealSeconds(1.3);
        if (missions) missions->SetShotGui(false);
    } else {
        co_await RealSeconds(1);
        if (missions) missions->LiveOpsFailed();
    }
}

void SlingshotController::ShowOutOfAmmo() const {
    if (auto* missions = LiveOpsManager::Instance()) {
        if (missions->missionTxt)
            missions->missionTxt->SetText(
                Utils::Localizations::LocalizeString::GetLocalize("out_of_ammo", "OUT OF AMMO"));
        if (missions->outOfAmmoObject) missions->outOfAmmoObject->SetActive(true);
        missions->SetShotGui(true);
        missions->SetNormalModeGui(false);
        missions->SetSkipGui(false);
        if (missions->cameraScrollbar) missions->cameraScrollbar->Host()->SetActive(false);
    }
    // Outside the test for missions, so the game stands still even where there is no display to
    // change.
    Clock::SetTimeScale(0);
    GameManager::Instance()->PrepareRateMeOrInterstitial();
}

// The player's hand

/// The band can be seen, and caught, beside other screens as well.
static bool IsWithinReach() {
    const auto* boards = BoardManager::Instance();
    return GameManager::inGameplay || !boards || boards->CurrentBoardIs(BoardManager::PlayMenu());
}

void SlingshotController::OnSlingshotDown() {
    if (blockInput || !IsWithinReach() || !currentCarOnSlingshot || currentCarOnSlingshot->afterJump) return;
    PutOnSeat(*currentCarOnSlingshot);
    // OnSlingshotUp asks for gameplay, so it has to be running before the finger lifts.
    GameManager::Instance()->StartGameplay();
    SetCameraState(CameraMove2D::State::slingshot);
    pointerDown = true;
    SetEnabled(true);
    // Stays off during the pull and the flight; KeepCar or PrepareNextCar turns it on again.
    startSlingshotButton->DisableButton();
    if (auto* missions = LiveOpsManager::Instance()) {
        missions->SetShotGui(false);
        missions->SetNormalModeGui(false);
        missions->SetSkipGui(false);  // there is nothing to end before the launch
    }
}

void SlingshotController::PutOnSeat(CarSlingshotController& car) {
    car.FreezeCar();
    SceneObject* carrier = car.Host()->Parent();
    // Noted before the carrier moves, as KeepCar needs it to put the car back.
    waitingPlace = carrier->Position();
    carrier->SetPose(carParent->Position(), carParent->Rotation());
    carrier->SetParent(carParent);
    car.Host()->SetLocalRotation({});
    car.SetMyPosition(carParent->Position());
}

void SlingshotController::OnSlingshotUp() {
    if (blockInput || !GameManager::inGameplay || !currentCarOnSlingshot || currentCarOnSlingshot->afterJump) return;
    if (!std::exchange(pointerDown, false)) return;  // the finger came down before the car's turn
    // The stretch starts to count at the least pull: with a maximum length of 25 metres, 3 metres
    // beyond it are enough for a shot.
    if (GetSlingshotStretch() < LeastStretch) return KeepCar();
    phase0 = true;
    // The band first overshoots by half the pull: drawn 20 metres to the left, it swings 10 to the
    // right of the rest point.
    phase0Pos = linePos0 + (linePos0 - currentLinePos) * 0.5f;
    Launch(*currentCarOnSlingshot);
    if (auto* missions = LiveOpsManager::Instance()) missions->SetSkipGui(true);
    SetCameraState(CameraMove2D::State::follow);
    PlaySfx(SfxManager::ClipType::pointsHide);
}

/// The car goes back to where it has waited, until it is pulled in earnest.
void SlingshotController::KeepCar() {
    phase0 = false;
    SceneObject* carrier = currentCarOnSlingshot->Host()->Parent();
    // Off the seat first, or the carrier would go on moving with the handle's band.
    carrier->SetParent(Host());
    carrier->SetPose(waitingPlace, {});
    slingshotTxt->text.clear();
    startSlingshotButton->EnableButton();
    if (auto* missions = LiveOpsManager::Instance()) {
        missions->SetShotGui(true);
        missions->SetNormalModeGui(true);
    }
}

void SlingshotController::Launch(CarSlingshotController& car) {
    car.UnFreezeCar();
    // Taken off the seat before the push, so the car no longer follows its parent.
    car.Host()->Parent()->SetParent(nullptr);
    // Along the car's own right, without depth, and in proportion to the stretch: half a stretch
    // gives half the force.
    car.carRigid->AddForce(car.Host()->Right().XY() * (TakeForce() * GetSlingshotStretch()));
    car.afterJump = true;
    car.SetEnabled(true);
}

// With the curve in use this also sets the band's two speeds, so that a stronger shot snaps back
// faster: a force of 750000 gives 7.5 and 10. Without it they stay as they are.
float SlingshotController::TakeForce() {
    if (!useSlingshotForceCurve) return slingshotForce;
    const auto* upgrades = Car2DParameters::Instance();
    const float force = slingshotForceCurve.Evaluate(upgrades ? float(upgrades->engineUpgradeIndex()) : 0);
    phase0Speed = force / 100000;
    phase1Speed = force / 75000;
    return force;
}

// The band

void SlingshotController::OnUpdate() {
    pointerDown ? FollowPointer() : SwingBack();
}

void SlingshotController::FollowPointer() {
    const Vector2 finger = Input::Pointer().position;
    // The third value is the distance from the camera at which the finger's point is placed in the
    // world.
    currentLinePos = Camera::Main()->ScreenToWorld({finger.x, finger.y, CameraMove2D::Instance()->CameraDistanceZ()});
    LayOutBand();
    slingshotTxt->text = std::to_string(RoundToInt(GetSlingshotStretch() * 100)) + "%";
}

void SlingshotController::SwingBack() {
    const Vector3 goal = phase0 ? phase0Pos : linePos0;
    // A share of the rest, so the band slows toward its goal and never quite meets it; hence the
    // margin in Arrived.
    currentLinePos = Lerp(currentLinePos, goal, Clock::FrameTime() * (phase0 ? phase0Speed : phase1Speed));
    LayOutBand();
    // The first arrival only clears phase0, and the next frames head for the rest point. The
    // second one goes on to the lines below.
    if (Distance(currentLinePos, goal) >= Arrived || std::exchange(phase0, false)) return;
    line->points[1] = linePos0;
    SetEnabled(false);
}

void SlingshotController::LayOutBand() {
    currentLinePos.z = linePos0.z;
    // Applies while the band is held; after the release it must be free to cross the rest point.
    if (pointerDown) currentLinePos.x = std::min(currentLinePos.x, linePos0.x - LeastPull);
    // Comes after the limit to the left, so a far finger keeps its direction but not its distance.
    currentLinePos = linePos0 + ClampLength(currentLinePos - linePos0, maxSlingshotLength);
    line->points[1] = currentLinePos;
    slingshotHandle->SetPose(currentLinePos, Quaternion::Look(linePos0 - currentLinePos));
}

float SlingshotController::GetSlingshotStretch() const {
    // Measured from the point of least pull, not from the rest point. With a maximum of 25, a hand
    // 15 metres straight to the left gives 10 / 20 = 0.5. The maximum must exceed LeastPull.
    const Vector3 loose = linePos0 - Vector3(LeastPull, 0);
    return Clamp01(Distance(loose, currentLinePos) / (maxSlingshotLength - LeastPull));
}

DESCRIBE(SlingshotController, Component) {
    FIELDS(debug, line, slingshotHandle, carParent, maxSlingshotLength, phase0Speed, phase1Speed, slingshotForce,
           useSlingshotForceCurve, slingshotForceCurve, cars, startSlingshotButton, slingshotTxt);
    OPERATIONS(OnSlingshotDown, OnSlingshotUp);
}
