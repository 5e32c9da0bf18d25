/*
 * Runs a level from its load to the jump into the next one. LevelLoaded switches objects by level
 * and loop, sets up the level and starts AfterLoadLevelCor, a timed sequence for the level number,
 * throttle, panels, first payment and banner. GoToNextLevel hides the banner, brings up the logo
 * and, after a short wait, selects the next level and loads the main scene. The waits up to the
 * panels are in real time, as the game may be halted behind a board.
 */
#include <algorithm>

#include "engine/audio/AudioSource.h"
#include "engine/core/Loop.h"
#include "engine/scene/Scenes.h"
#include "engine/storage/SettingsStore.h"
#include "engine/ui/UiText.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/core/ui/StartLogoController.h"
#include "game/delivery/DeliveryEditions.h"
#include "game/delivery/TrainGameTutorial.h"
#include "game/delivery/driving/TrainCamera.h"
#include "game/delivery/stops/TrainLevelManager.h"
#include "game/delivery/vehicle/TrainContainer.h"
#include "game/services/bridge/EventManager.h"

using namespace engine;

static void SetActive(const TrainGameManager::Objects& objects, bool on) {
    for (SceneObject* object : objects)
        if (object) object->SetActive(on);
}

// Start of a level

void TrainGameManager::LevelLoaded(const std::string&, bool success, const std::vector<SceneObject*>&) {
    if (!success) return;
    const bool isFirstPass = currentLoopLevelIndex() == 0;
    // Both counts are needed: index 0 with a loop count of 1 is a replay, and there these objects
    // stay as they are.
    if (isFirstPass && currentLevelIndex() == 0) SetActive(objectsToDisableAtLevel0, false);
    SetActive(objectsToEnableAfterLoop, !isFirstPass);
    if (auto* level = TrainLevelManager::Instance()) level->InitLevel();
    UpdateMusic();
    StartRoutine(AfterLoadLevelCor());
    if (auto* camera = TrainCamera::Instance()) camera->InitCameraAfterLevelLoad();
}

Routine TrainGameManager::AfterLoadLevelCor() {
    co_await NextFrame();
    while (StartLogoController::IsShowed) co_await NextFrame();
    // A recording gets neither the panels nor the throttle from here, nor the payment and the
    // banner.
    if (GAME_RECORDING_MODE) co_return;

    if (levelStartInfoTxt) levelStartInfoTxt->SetText(std::to_string(currentLevelIndex() + 1));
    if (levelStartInfoAnim) levelStartInfoAnim->Show();
    co_await RealSeconds(2.5);
    // Some vehicles start at a stop.
    if (GameManager::SessionCounter() > 1 && !loadingUnloadingMode) ShowHideThrottleButton(true);
    co_await RealSeconds(3.5);

    // Behind another board they come with the play menu.
    if (!isBehindOtherBoard && !playMenuAnims.empty() && playMenuAnims.back()) playMenuAnims.back()->Show();
    // On later levels ShowPlayMenu sends the panels in with their delays; on the first they wait
    // here until the tutorial panel is gone.
    if (currentLevelIndex() == 0) {
        const auto* tutorial = TrainGameTutorial::Instance();
        while (tutorial && tutorial->tutorialBoardAnim && tutorial->tutorialBoardAnim->show) {
            co_await NextFrame();
            // Fetched again after the wait, since the tutorial may have been destroyed in the
            // meantime.
            tutorial = TrainGameTutorial::Instance();
        }
        // Leaves out the last panel, which has its turn above. With 4 panels these are 0 to 2.
        for (size_t i = 0; i + 1 < playMenuAnims.size(); ++i) ShowPlayMenuPanel(i);
    }

    if (!ServedOncePerStop()) StartRoutine(PlayMenuAnimsOnPopupFix());
    co_await Seconds(ProjectTypeHelper::Is(TrainEdition) ? 3 : 1.5);
    if (levelStartInfoAnim) levelStartInfoAnim->Hide();
    if (!ServedOncePerStop()) PayForFirstWagon();
    co_await Seconds(5);
    if (auto* bridge = TQPluginsBinding::Instance()) bridge->ShowBanner();
}

/// A board that was opened while the panels still waited for their turn must not be covered by them.
Routine TrainGameManager::PlayMenuAnimsOnPopupFix() {
    const auto longest = std::ranges::max_element(playMenuAnimsFirstShowDelay);
    // With delays of 0.2 and 0.8 it looks after 0.85 seconds, just after the last panel was due.
    co_await RealSeconds((longest == playMenuAnimsFirstShowDelay.end() ? 0 : *longest) + 0.05);
    const auto* boards = BoardManager::Instance();
    if (!boards || boards->CurrentBoardIs(BoardManager::Board::playMenu)) co_return;
    HidePlayMenuPanels();
}

void TrainGameManager::PayForFirstWagon() const {
    if (currentLevelIndex() == 0 && mainTrain && mainTrain->railcars.size() == 1) TrainGameTutorial::PayForWagon();
}

void TrainGameManager::UpdateMusic() {
    if (!levelMusic)
        if (const SceneObject* found = FindObject("LevelMusic")) levelMusic = found->Get<AudioSource>();
    // Equal means that nothing needs to change: playing with music on, or silent with music off.
    // So a call at a level start or an audio switch doesn't restart a tune that already plays.
    if (!levelMusic || levelMusic->IsPlaying() == SfxManager::MusicEnabled()) return;
    SfxManager::MusicEnabled() ? levelMusic->Play() : levelMusic->Stop();
}

// End of a level

void TrainGameManager::CurrentLevelCompleted() {
    if (auto* sounds = SfxManager::Instance()) sounds->PlaySound(SfxClipType::fanfare, 0.5f, 1);
    if (auto* tutorial = TrainGameTutorial::Instance()) tutorial->ShowLevelCompletedTutorial(currentLevelIndex());
    EventManager::LogGameplayEvent(EventManager::EventType::UNLOCKED_NEW_LEVEL);
}

void TrainGameManager::GoToNextLevel() {
    if (auto* bridge = TQPluginsBinding::Instance()) bridge->HideBanner();
    if (auto* logo = FindFirst<StartLogoController>(Inactive::Include)) logo->ForceShowLogo();
    StartRoutine(GoToNextLevelCor());
}

static void SelectNextLevel() {
    auto* levels = LevelSelectController::Instance();
    if (!levels) return;
    levels->UnlockNextLevel();  // else the main scene gives it up again
    levels->SetCurrentLevel(levels->CurrentSelectedLevelIndex() + 1);
}

Routine TrainGameManager::GoToNextLevelCor() {
    co_await RealSeconds(0.66);
    if (const auto* level = TrainLevelManager::Instance()) level->ForgetLevel();
    SelectNextLevel();
    Scenes::Load("Main");
}

void TrainGameManager::RestartScene() {
    Scenes::Load(Scenes::Active().Name());
}

// For debug buttons

void TrainGameManager::DebugNextLevel() {
    // Shares the selection with GoToNextLevel but skips the banner, the logo, the wait and
    // ForgetLevel.
    SelectNextLevel();
    Scenes::Load("Main");
}

void TrainGameManager::DebugTestCheckMoveToLastLevel() {
    // A loop count of 1 ends the first pass, so IsRailcarUnlocked accepts each valid index. The
    // save comes before the quit, or the new count could be lost.
    if (auto* levels = LevelSelectController::Instance()) levels->SetTotalLoopCount(1);
    SettingsStore::Save();
    Loop::Quit();
}

void TrainGameManager::ForceGoToLastLevel() {
    StartRoutine(GoToLastLevelCor());
}

Routine TrainGameManager::GoToLastLevelCor() {
    co_await RealSeconds(1);  // the game stands still behind the board of the button
    if (auto* levels = LevelSelectController::Instance()) {
        // Levels count from 0: with 30 levels the last is 29.
        const int last = int(levels->levelParameters.size()) - 1;
        levels->UnlockLevel(last);
        levels->SetCurrentLevel(last);
    }
    Scenes::Load("Main");
}
