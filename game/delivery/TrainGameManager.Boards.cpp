/*
 * Decides when the driving screen is covered, halts the game for that time and moves the driving
 * panels in and out. Board changes arrive in HandleOnBoardShow, which sets isBehindOtherBoard
 * before it shows or hides anything, because the throttle button and the panels depend on that
 * flag. OnLateUpdate asks MustStandStill anew in each frame, so several covers may overlap and the
 * game goes on when the last one is gone.
 */
#include <algorithm>

#include "engine/core/Clock.h"
#include "engine/device/Device.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/delivery/TrainGameManager.h"
#include "game/delivery/TrainGameTutorial.h"
#include "game/delivery/driving/DrivingBoard.h"
#include "game/delivery/garage/PremiumTrains.h"
#include "game/delivery/garage/SpinTheTrain.h"
#include "game/delivery/garage/TrainManager.h"
#include "game/delivery/garage/TrainUpgradesManager.h"
#include "game/delivery/stops/TrainResultPage.h"
#include "game/delivery/vehicle/TrainContainer.h"
#include "game/services/bridge/TQPluginsBinding.h"

using namespace engine;

// The halted game. Whoever covers the driving screen only says so; nobody else in the delivery game sets the time
// scale, so that a board that closes can't set the game going behind another one.

bool TrainGameManager::MustStandStill() const {
    if (isBehindOtherBoard || isInAdBreak || DrivingBoard::IsAnyOpen()) return true;
    const auto* page = TrainResultPage::Instance();
    const auto* upgrades = TrainUpgradesManager::Instance();
    return (page && page->IsOpen()) || (upgrades && upgrades->forceTimescale0);
}

void TrainGameManager::OnLateUpdate() {
    if (!MustStandStill()) {
        if (isHalted) Resume();
        return;
    }
    // Keeps the speed from before the halt, taken once. At a scale of 0.5 it stores 0.5; a video
    // that sets 1 during the halt doesn't change that, since isHalted is already true, and Resume
    // brings back 0.5. A scale of 0 isn't stored, or the game would stay frozen.
    if (!isHalted && Clock::TimeScale() > 0) timeScaleToRestore = Clock::TimeScale();
    isHalted = true;
    Clock::SetTimeScale(0);  // anew in each frame: a video that ends sets it to 1
}

void TrainGameManager::Resume() {
    isHalted = false;
    Clock::SetTimeScale(std::exchange(timeScaleToRestore, 1.0f));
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
    isBehindOtherBoard = newBoard != BoardManager::Board::playMenu;
    isBehindOtherBoard ? ShowOtherBoard() : ShowPlayMenu();
}

bool TrainGameManager::IsHiddenForCargo(const Ref<GuiRectAnim>& panel) const {
    // A panel in this list stays away during a cargo stop; SetLoadingUnloadingMode(false) shows it
    // again.
    return loadingUnloadingMode && std::ranges::find(guiRectAnimsToHideWhenLoadingUnloading, panel) !=
                                       guiRectAnimsToHideWhenLoadingUnloading.end();
}

void TrainGameManager::ShowPlayMenu() {
    Device::facts.keepsScreenOn = true;
    // The delays count for the first show. The banner is then left to the end of
    // AfterLoadLevelCor; later shows bring it back here.
    if (playMenuFirstShow) {
        playMenuFirstShow = false;
        // On the first level the opening brings them in.
        if (currentLevelIndex() > 0)
            for (size_t i = 0; i < playMenuAnims.size(); ++i) ShowPlayMenuPanel(i);
    } else {
        for (const Ref<GuiRectAnim>& panel : playMenuAnims)
            if (panel && !IsHiddenForCargo(panel)) panel->Show();
        if (auto* bridge = TQPluginsBinding::Instance()) bridge->ShowBanner();
    }
    // The train's sound follows the player's setting, so that leaving a board doesn't switch on
    // sound that is turned off.
    if (mainTrain) mainTrain->SetAudioSfxState(SfxManager::SfxEnabled());
    UpdateThrottleButton();
}

void TrainGameManager::ShowOtherBoard() {
    Device::facts.keepsScreenOn = false;
    HidePlayMenuPanels();
    if (mainTrain) mainTrain->SetAudioSfxState(false);
    UpdateThrottleButton();
    if (levelStartInfoAnim && levelStartInfoAnim->show) levelStartInfoAnim->Hide();
}

void TrainGameManager::ShowPlayMenuPanel(size_t index) {
    // A panel without an entry comes at once: with 5 panels and 3 delays, panels 3 and 4 get 0.
    const float delay = index < playMenuAnimsFirstShowDelay.size() ? playMenuAnimsFirstShowDelay[index] : 0;
    const Ref<GuiRectAnim>& panel = playMenuAnims[index];
    if (panel && !isBehindOtherBoard && !IsHiddenForCargo(panel)) panel->Show(delay);
}

void TrainGameManager::HidePlayMenuPanels() {
    for (GuiRectAnim* panel : playMenuAnims)
        if (panel) panel->Hide();
}
