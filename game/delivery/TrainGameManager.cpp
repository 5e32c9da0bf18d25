#include "game/delivery/TrainGameManager.h"

#include "engine/core/Clock.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Sprite.h"
#include "engine/ui/UiInput.h"
#include "engine/ui/UiText.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/delivery/CruiseControlButton.h"
#include "game/delivery/CustomIndicator.h"
#include "game/delivery/PremiumTrainsBoard.h"
#include "game/delivery/SpinTheTrain.h"
#include "game/delivery/TrainChest.h"
#include "game/delivery/TrainContainer.h"
#include "game/delivery/TrainGameTutorial.h"
#include "game/delivery/TrainManager.h"
#include "game/delivery/TrainResultPage.h"
#include "game/economy/offers/CrosspromoController.h"
#include "game/economy/offers/MoreGamesCrossPromo.h"
#include "game/services/bridge/TQPluginsBinding.h"

using namespace engine;

void TrainGameManager::OnCreate() {
    SceneSingleton::OnCreate();
    MapCargoToUnits();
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
    OpenTappedChest();
}

void TrainGameManager::OnDestroy() {
    LevelSelectController::LevelLoadedEvent.Unsubscribe(this, &TrainGameManager::LevelLoaded);
    if (auto* boards = BoardManager::Instance())
        boards->OnBoardShow.Unsubscribe(this, &TrainGameManager::HandleOnBoardShow);
    SfxManager::SwitchAudioStateEvent.Unsubscribe(this, &TrainGameManager::UpdateMusic);
    TQPluginsBinding::InitializationEvent.Unsubscribe(this, &TrainGameManager::ReadRemoteValues);
    TQPluginsBinding::InterstitialWaitingFlowStopEvent.Unsubscribe(this, &TrainGameManager::HideAdBreakBlocker);
}

void TrainGameManager::RegisterAsMainTrain(TrainContainer* train) {
    mainTrain = train;
}

// The driving screen

void TrainGameManager::SetLoadingUnloadingMode(bool state) {
    loadingUnloadingMode = state;
    if (GAME_RECORDING_MODE) return;
    for (SceneObject* object : objectsToDisableWhenLoadingUnloading)
        if (object) object->SetActive(!state);
    for (GuiRectAnim* panel : guiRectAnimsToHideWhenLoadingUnloading)
        if (panel) state ? panel->Hide() : panel->Show();
}

void TrainGameManager::ShowHideThrottleButton(bool show) {
    if (!throttleButtonAnim) return;
    if (show) return throttleButtonAnim->Show();
    throttleButtonAnim->Hide();
    throttleButtonDown = false;
}

void TrainGameManager::SetThrottleButtonDown(bool down) {
    if (down && tutorialWaitingForThrottle) {
        tutorialWaitingForThrottle = false;
        if (auto* tutorial = TrainGameTutorial::Instance()) tutorial->TutorialButtonDown();
    }
    throttleButtonDown = down;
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
    for (const Hit& hit : Physics::RayAll(ray.origin, ray.direction, Physics::Endless, LayerMask::All))
        if (auto* chest = hit.object->Get<TrainChest>()) return chest->OpenChest();
}

// Boards

bool TrainGameManager::IsAnyPopupShown() const {
    const auto isShown = [](const auto* board, auto panel) { return board && board->*panel && (board->*panel)->show; };
    return isShown(TrainGameTutorial::Instance(), &TrainGameTutorial::tutorialBoardAnim) ||
           isShown(TrainManager::Instance(), &TrainManager::addRailcarBoardAnim) ||
           isShown(TrainResultPage::Instance(), &TrainResultPage::resultPageBoardAnim) ||
           isShown(SpinTheTrain::Instance(), &SpinTheTrain::spinTheTrainBoardAnim) ||
           isShown(PremiumTrainsBoard::Instance(), &PremiumTrainsBoard::premiumTrainsBoardAnim);
}

void TrainGameManager::HandleOnBoardShow(BoardManager::Board newBoard) {
    newBoard == BoardManager::Board::playMenu ? ShowPlayMenu() : ShowOtherBoard();
}

void TrainGameManager::ShowPlayMenu() {
    Device::facts.keepsScreenOn = true;
    if (playMenuFirstShow) {
        playMenuFirstShow = false;
        // On the first level the opening brings them in.
        if (currentLevelIndex() > 0)
            for (size_t i = 0; i < playMenuAnims.size(); ++i) ShowPlayMenuPanel(i);
    } else {
        for (GuiRectAnim* panel : playMenuAnims)
            if (panel) panel->Show();
        if (auto* bridge = TQPluginsBinding::Instance()) bridge->ShowBanner();
    }
    if (!IsAnyPopupShown()) Clock::SetTimeScale(1);
    if (mainTrain) mainTrain->SetAudioSfxState(SfxManager::SfxEnabled());
    ShowHideThrottleButton(true);
}

void TrainGameManager::ShowOtherBoard() {
    Device::facts.keepsScreenOn = false;
    HidePlayMenuPanels();
    Clock::SetTimeScale(0);
    if (mainTrain) mainTrain->SetAudioSfxState(false);
    ShowHideThrottleButton(false);
    if (levelStartInfoAnim && levelStartInfoAnim->show) levelStartInfoAnim->Hide();
}

void TrainGameManager::ShowPlayMenuPanel(size_t index) {
    const float delay = index < playMenuAnimsFirstShowDelay.size() ? playMenuAnimsFirstShowDelay[index] : 0;
    if (GuiRectAnim* panel = playMenuAnims[index]) panel->Show(delay);
}

void TrainGameManager::HidePlayMenuPanels() {
    for (GuiRectAnim* panel : playMenuAnims)
        if (panel) panel->Hide();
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
