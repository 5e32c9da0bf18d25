/*
 * Loads the scene of the selected level and sets up its surroundings. The selection has to be made
 * before LoadCurrentLevel, which announces the unloading, drops the old scene and asks SceneLoader
 * for the new one. SceneLoadedSuccessfully then applies gravity, finish distance and look and
 * tells the listeners last, so they find everything in place. The live-ops scene gets its gravity
 * and look before its load is requested. The board methods turn a pressed button into a selection
 * followed by a load.
 */
#include "game/core/levels/LevelSelectController.h"
#include "engine/physics/Physics.h"
#include "engine/physics2d/Physics2D.h"
#include "engine/render/SceneLook.h"
#include "engine/scene/Scenes.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/GameManager.h"
#include "game/core/flow/SceneLoader.h"
#include "game/core/picture/QualityManager.h"
#include "game/racing/track_race/ReviveController.h"

using namespace engine;
using GameCore::Utils::SceneLoader;

void LevelSelectController::LoadFirstLevel() {
    if (GameManager::liveOps) return LoadLiveOpsScene();
    itsLiveOpsScene = false;
    if (!IsLevelUnlocked(CurrentSelectedLevelIndex())) {
        // Falls back to the last open level that was picked, or to level 0, which counts as
        // unlocked in any case.
        const int last = lastSelectedUnlockedLevelIndex;
        SetCurrentLevel(last != -1 && IsLevelUnlocked(last) ? last : 0);
    }
    // A resumed race goes on where it was, also on a level that was open for one try.
    if (ReviveController::ItsRevive && Entry(ReviveController::TriedLevel))
        SelectForThisSceneOnly(ReviveController::TriedLevel);
    LoadCurrentLevel();
}

void LevelSelectController::LoadCurrentLevel() {
    IsLevelLoaded = false;
    _cvi = VariantUnread;  // the next level has variants of its own
    _uvi = -1;
    // The selection already points to the new level here, so the one being left comes from
    // lastSelectedLevelIndex.
    if (const LevelSettings* last = Entry(lastSelectedLevelIndex)) LevelUnloadingEvent.Raise(last->sceneName);
    SceneLoader::Instance()->UnloadCurrentScene();
    LoadScene(CurrentSelectedLevel().sceneName);
}

void LevelSelectController::LoadLiveOpsScene() {
    // Raised only when a level of the table is being left, so itsLiveOpsScene must still have its
    // old value at this point.
    if (IsLevelLoaded && !itsLiveOpsScene) LevelUnloadingEvent.Raise(CurrentSelectedLevel().sceneName);
    SceneLoader::Instance()->UnloadCurrentScene();
    itsLiveOpsScene = true;
    ApplyGravityAndFinish(liveOpsSceneParameters);
    SceneLook::Current().sky = liveOpsSceneParameters.skyboxMaterial;
    SceneLook::Current().ambient = liveOpsSceneParameters.ambientColor;
    LoadScene(liveOpsSceneParameters.sceneName);
}

void LevelSelectController::LoadScene(const std::string& sceneName) {
    using Roots = const std::vector<SceneObject*>&;
    const Handler<Roots> onSuccess(this, &LevelSelectController::SceneLoadedSuccessfully);
    const Handler<> onFail(this, &LevelSelectController::SceneLoadedFail);
    SceneLoader::Instance()->LoadScene(sceneName, onSuccess, onFail, true);
}

void LevelSelectController::SceneLoadedSuccessfully(const std::vector<SceneObject*>& roots) {
    IsLevelLoaded = true;
    const LevelSettings& level = CurrentSelectedLevel();
    ApplyGravityAndFinish(level);
    // With this option the scene brings its own lighting, which takes effect by making it the
    // active scene. It needs at least one root object.
    if (useLevelLightingSetup)
        Scenes::SetActive(roots.front()->GetScene());
    else
        ApplyLook(level);
    // Has to follow ApplyLook, which may have turned the fog on.
    if (IsFogForbidden()) SceneLook::Current().fog.on = false;
    LevelLoadedEvent.Raise(level.sceneName, true, roots);
}

void LevelSelectController::SceneLoadedFail() {
    IsLevelLoaded = false;
    // Failure goes out through the same event with an empty list, so listeners must check the flag
    // before they touch the roots.
    LevelLoadedEvent.Raise(CurrentSelectedLevel().sceneName, false, {});
}

void LevelSelectController::ApplyGravityAndFinish(const LevelSettings& level) {
    if (ProjectTypeHelper::Is(ProjectTypeHelper::CarGroup2D))
        Physics2D::gravity = Vector2(0, level.gravity);
    else
        Physics::gravity = Vector3(0, level.gravity, 0);
    // A scale of 2 gives a finish distance of 1000.
    currentLevelFinishDistance = level.progressBarScale * 500;
    currentDisableAutorotationCameraFactor = level.disableAutorotationCameraFactor;
}

void LevelSelectController::ApplyLook(const LevelSettings& level) {
    SceneLook& look = SceneLook::Current();
    look.sky = level.skyboxMaterial;
    look.ambient = level.ambientColor;
    look.fog.on = level.fogSettings.use;
    if (look.fog.on) {
        look.fog.color = level.fogSettings.color;
        look.fog.start = level.fogSettings.startFog;
        look.fog.end = level.fogSettings.endFog;
    }
    // Without a default light the custom one is left untouched too. Otherwise exactly one of the
    // two is switched on.
    if (!defaultDirectionalLightObject) return;
    if (level.customLightObject) level.customLightObject->SetActive(true);
    defaultDirectionalLightObject->SetActive(!level.customLightObject);
}

bool LevelSelectController::IsFogForbidden() {
    const QualityManager* quality = QualityManager::Instance();
    return quality && quality->disableFogIfLQ && !QualityManager::HqEnabled();
}

// Level board

void LevelSelectController::HandleBoardShow(BoardManager::Board board) {
    if (board == BoardManager::Board::levelSelect) ShowBoard();
    if (board != BoardManager::Board::gamePlay) return;
    // A level opened by a video is played once.
    const int selected = CurrentSelectedLevelIndex();
    // Cleared when play begins and not at loading. The check also covers the range, which makes
    // the index valid for the write.
    if (IsLevelUnlockedTemporary(selected)) videoTryAvailable[selected] = false;
}

void LevelSelectController::HandleBoardHide(BoardManager::Board) {}

void LevelSelectController::ShowBoard() {
    boardToBack = BoardManager::Instance()->CurrentBoard();
    // If the board was opened from itself, going back would show it again, so the play menu takes
    // its place.
    if (boardToBack == BoardManager::Board::levelSelect) boardToBack = BoardManager::PlayMenu();
}

void LevelSelectController::HideBoard() {
    BoardManager::Instance()->ShowBoard(boardToBack);
}

void LevelSelectController::ButtonBack() {
    PlaySfx(SfxManager::ClipType::buttonDown);
    HideBoard();
}

void LevelSelectController::ButtonLevel(int levelIndex) {
    // Read before HideBoard, because a return to the gameplay board can clear this flag through
    // HandleBoardShow.
    const bool isOneTry = IsLevelUnlockedTemporary(levelIndex);
    if (!isOneTry && !IsLevelUnlocked(levelIndex)) return;
    PlaySfx(SfxManager::ClipType::buttonDown);
    isOneTry ? SelectForThisSceneOnly(levelIndex) : SetCurrentLevel(levelIndex);
    HideBoard();
    if (useHardResetOnButton && !isOneTry)
        GameManager::Instance()->RestartLevel();
    else
        LoadCurrentLevel();
}

void LevelSelectController::SelectForThisSceneOnly(int levelIndex) {
    lastSelectedLevelIndex = CurrentSelectedLevelIndex();  // the vehicle leaves it when its unloading is announced
    // Only members change here and nothing is stored. An index outside the table makes at() throw.
    _currentSelectedLevelPrefsID = levelParameters.at(levelIndex).prefsID;
    isOneTry = true;
}
