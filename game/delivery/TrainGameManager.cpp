/*
 * Ties the delivery game to the level, board, audio and ad services and turns a finger on the
 * throttle button into throttleButtonDown. Setup subscribes to events, and where the level or the
 * bridge is ready already it calls the handler at once. Three flags carry the throttle: canDrive
 * allows it, throttleButtonDown says that it is held now, and isThrottleFingerDown that this class
 * must watch for the lift itself. A change of canDrive or isBehindOtherBoard must be followed by
 * UpdateThrottleButton, which carries a held finger over the time without a button.
 */
#include "game/delivery/TrainGameManager.h"

#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Sprite.h"
#include "engine/ui/PointerCalls.h"
#include "engine/ui/UiInput.h"
#include "engine/ui/UiRect.h"
#include "engine/ui/UiText.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/delivery/TrainGameTutorial.h"
#include "game/delivery/driving/DrivingControls.h"
#include "game/delivery/vehicle/TrainContainer.h"
#include "game/delivery/wallet/TrainChest.h"
#include "game/economy/offers/CrosspromoController.h"
#include "game/economy/offers/MoreGamesCrossPromo.h"
#include "game/services/bridge/TQPluginsBinding.h"

using namespace engine;

void TrainGameManager::OnCreate() {
    SceneSingleton::OnCreate();
    MapCargoToUnits();
    // A level that was loaded before this object existed has already sent its event, so the
    // handler is called directly.
    if (const auto* levels = LevelSelectController::Instance(); levels && levels->IsLevelLoaded)
        LevelLoaded("", true, {});
    else
        LevelSelectController::LevelLoadedEvent.Subscribe(this, &TrainGameManager::LevelLoaded);
    if (auto* boards = BoardManager::Instance())
        boards->OnBoardShow.Subscribe(this, &TrainGameManager::HandleOnBoardShow);
    SfxManager::SwitchAudioStateEvent.Subscribe(this, &TrainGameManager::UpdateMusic);
    if (debugInSettings) debugInSettings->SetActive(ALLOW_DEBUG_IN_SETTINGS);
}

void TrainGameManager::OnStart() {
    if (adBreakBlocker) adBreakBlocker->HideImmediately();
    if (TQPluginsBinding::IsReady())
        ReadRemoteValues();
    else
        TQPluginsBinding::InitializationEvent.Subscribe(this, &TrainGameManager::ReadRemoteValues);
    if (auto* game = GameManager::Instance()) game->SetAttemptsCounter(2);
}

void TrainGameManager::OnUpdate() {
    WatchThrottleFinger();
    OpenTappedChest();
}

void TrainGameManager::OnDestroy() {
    if (isHalted) Resume();  // the next scene starts with other boards
}

void TrainGameManager::RegisterAsMainTrain(TrainContainer* train) {
    mainTrain = train;
}

// The driving screen

void TrainGameManager::SetLoadingUnloadingMode(bool state) {
    // Set before the early return, so that the flag is right in a recording too, though its panels
    // stay untouched.
    loadingUnloadingMode = state;
    if (GAME_RECORDING_MODE) return;
    for (SceneObject* object : objectsToDisableWhenLoadingUnloading)
        if (object) object->SetActive(!state);
    for (GuiRectAnim* panel : guiRectAnimsToHideWhenLoadingUnloading)
        if (panel) state ? panel->Hide() : panel->Show();
}

void TrainGameManager::ShowHideThrottleButton(bool show) {
    canDrive = show;
    UpdateThrottleButton();
}

void TrainGameManager::UpdateThrottleButton() {
    if (!throttleButtonAnim) return;
    if (canDrive && !isBehindOtherBoard) {
        // The finger was held when the button went and hasn't been lifted since, or
        // WatchThrottleFinger would have cleared the flag; the throttle goes on at once.
        if (isThrottleFingerDown) throttleButtonDown = true;
        return throttleButtonAnim->Show();
    }
    throttleButtonAnim->Hide();
    // Keeps the hold for the return of the button. It is or-ed because a second call while hidden
    // finds throttleButtonDown already false and would otherwise forget the finger.
    isThrottleFingerDown |= throttleButtonDown;
    throttleButtonDown = false;
}

/// A finger that never left the screen still drives when the button comes back. The button itself, which was gone
/// meanwhile, doesn't hear that it is lifted.
void TrainGameManager::WatchThrottleFinger() {
    const PrimaryPointer finger = Input::Pointer();
    // It may have come down while the level was still being loaded.
    if (!std::exchange(wasFingerDown, finger.held) && finger.held) fingerCameDownAt = finger.position;
    if (!finger.held) {
        // Ends the throttle here just when this class watches the finger; otherwise the release
        // has to come through SetThrottleButtonDown.
        if (std::exchange(isThrottleFingerDown, false)) throttleButtonDown = false;
    } else if (!throttleButtonDown && IsThrottleFreeAt(fingerCameDownAt)) {
        // It came down while a board that slid out still lay over the button.
        isThrottleFingerDown = true;
        SetThrottleButtonDown(true);
    }
}

bool TrainGameManager::IsThrottleFreeAt(Vector2 pixel) const {
    // isHalted keeps a held finger from starting the throttle behind a panel that stops the game
    // without being another board, such as the result page.
    if (!canDrive || isBehindOtherBoard || isHalted || !throttleButtonAnim || !throttleButtonAnim->show) return false;
    const auto* button = throttleButtonAnim->Below<PointerCalls>();
    return button && UiRect::Of(button->Host())->ContainsScreen(pixel);
}

void TrainGameManager::SetThrottleButtonDown(bool down) {
    if (down && tutorialWaitingForThrottle) {
        tutorialWaitingForThrottle = false;
        if (auto* tutorial = TrainGameTutorial::Instance()) tutorial->TutorialButtonDown();
    }
    // A press on the button while it slides out: it won't hear that the finger is lifted.
    const bool isGoingAway = throttleButtonAnim && (!canDrive || isBehindOtherBoard);
    if (down && isGoingAway) isThrottleFingerDown = true;
    // A release gives false in either case. A press counts while the button is there to stay; on
    // its way out the press is kept in isThrottleFingerDown, and UpdateThrottleButton turns it
    // into throttle if the finger is still down when the button returns.
    throttleButtonDown = down && !isGoingAway;
}

void TrainGameManager::DisableCruiseControll() {
    if (!cruiseControlButton) cruiseControlButton = FindFirst<CruiseControlButton>();
    if (cruiseControlButton) cruiseControlButton->SetCruiseControl(false);
}

bool TrainGameManager::IsPointerOverUI() const {
    return UiInput::IsPointerOver();
}

void TrainGameManager::OpenTappedChest() const {
    const PrimaryPointer pointer = Input::Pointer();
    const Camera* camera = Camera::Main();
    if (!pointer.down || !camera || IsPointerOverUI()) return;
    const Ray ray = camera->ScreenRay(pointer.position);
    // Goes through the hits along the whole ray, so a chest behind another collider can still be
    // opened; the return stops after one chest.
    for (const Hit& hit : Physics::RayAll(ray.origin, ray.direction, Physics::Endless, LayerMask::All))
        if (auto* chest = hit.object->Get<TrainChest>()) return chest->OpenChest();
}

ENUM(TrainGameManager::TrainGameInterstitialPlacement, interstitialOnSkipRV, interstitialAfterCargoLoad,
     interstitialOnSkipRVAndAfterCargoLoad, beforeResultPage, allPlacements);
ENUM(TrainGameManager::PlaneFlightMode, AnimatedPath, FreeFlight);
DESCRIBE(TrainGameManager, Component) {
    FIELDS(adBreakBlocker, interstitialPlacement, globalSpeedMultiplier, planeFlightMode, ALLOW_DEBUG_IN_SETTINGS,
           GAME_QUICK_PLAY_THROUGH_MODE, FORCE_TARGET_RAILCARS, tutorialWaitingForThrottle, crosspromoController,
           moreGamesController, RAILCARS_USED_IN_THIS_GAME, CARGO_USED_IN_THIS_GAME, mainTrain,
           objectsToDisableWhenLoadingUnloading, guiRectAnimsToHideWhenLoadingUnloading, objectsToDisableAtLevel0,
           objectsToEnableAfterLoop, throttleButtonAnim, levelStartInfoAnim, levelStartInfoTxt, speedIndicator,
           loadIndicator, a, b, k, c, u, t, slopeDownFactor, slopeUpFactor, additionalMaxSpeedValuePerUpgrade,
           playMenuFirstShow, playMenuAnims, playMenuAnimsFirstShowDelay, detectStopTriggerFix, GAME_RECORDING_MODE,
           debugInSettings, blinkerLoopSound, levelMusic);
    OPERATIONS(SetLoadingUnloadingMode, ShowHideThrottleButton, SetThrottleButtonDown, DisableCruiseControll,
               HideAdBreakBlocker, GoToNextLevel, RestartScene, DebugNextLevel, DebugTestCheckMoveToLastLevel,
               ForceGoToLastLevel);
}
