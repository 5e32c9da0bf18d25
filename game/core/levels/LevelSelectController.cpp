/*
 * Keeps the level selection as a stored prefsID and turns it into a table index whenever one is
 * asked for. OnCreate makes sure the table has a record and settles the unlocks before a level
 * scene is loaded. The first read of the selection fills _currentSelectedLevelPrefsID; later reads
 * use that copy until SetCurrentLevel changes or resets it. SetCurrentLevel moves the player on:
 * it adjusts the running level number, wraps into a new loop when the table ends, and then writes
 * the new selection.
 */
#include "game/core/levels/LevelSelectController.h"

#include "engine/storage/SettingsStore.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/services/bridge/DebugController.h"
#include "game/services/bridge/EventManager.h"

using namespace engine;

static const char* const SelectedKey = "currentSelectedLevelPrefsID";
static const char* const OldSelectedKey = "currentSelectedLevelID";
const char* const LevelSelectController::WonLevelKey = "wonLevelPrefsID";

void LevelSelectController::OnCreate() {
    // One default record keeps at(0) from throwing and LevelCount() from being a zero divisor in
    // LoopLevelSettings.
    if (levelParameters.empty()) levelParameters.resize(1);
    // The list is static and may already hold tries granted before this controller was created, so
    // it is sized only when empty.
    if (videoTryAvailable.empty()) videoTryAvailable.resize(levelParameters.size());
    UnlockGaps();
    KeepPromisedLevel();
    IsLevelLoaded = false;
    if (!ProjectTypeHelper::Is({Edition08})) LoadFirstLevel();
}

void LevelSelectController::OnStart() {
    if (ProjectTypeHelper::Is({Edition08})) LoadCurrentLevel();
    if (BoardManager* boards = BoardManager::Instance()) {
        boards->OnBoardShow.Subscribe(this, &LevelSelectController::HandleBoardShow);
        boards->OnBoardHide.Subscribe(this, &LevelSelectController::HandleBoardHide);
    }
    // Set before the event is raised, so handlers that check the flag already see true.
    IsInitialized = true;
    InitializedEvent.Raise();
}

void LevelSelectController::OnDestroy() {
    // The next scene picks the variant.
    if (SetRandomVariantAtReload) {
        // Both flags are static, so the request outlives this controller. Clearing the first makes
        // it count for one reload.
        SetRandomVariantAtReload = false;
        CanSetRandomVariantAtReload = true;
    }
}

// Selection

const LevelSelectController::LevelSettings* LevelSelectController::Entry(int levelIndex) const {
    return levelIndex >= 0 && levelIndex < LevelCount() ? &levelParameters[levelIndex] : nullptr;
}

int LevelSelectController::CurrentLevelIndex() {
    LevelSelectController* levels = Instance();
    return levels ? levels->CurrentSelectedLevelIndex() : 0;
}

int LevelSelectController::CurrentPrefsID() {
    LevelSelectController* levels = Instance();
    return levels ? levels->CurrentSelectedLevelPrefsID() : 0;
}

int LevelSelectController::CurrentSelectedLevelPrefsID() {
    if (_currentSelectedLevelPrefsID == -1) _currentSelectedLevelPrefsID = ReadSelectedPrefsID();
    return _currentSelectedLevelPrefsID;
}

int LevelSelectController::ReadSelectedPrefsID() const {
    const int first = levelParameters.at(0).prefsID;
    if (SettingsStore::Has(OldSelectedKey)) {
        const int old = SettingsStore::GetInt(OldSelectedKey, first);
        // Deleted whether or not the old value is accepted, so this takeover happens at most once.
        // A rejected value falls through to SelectedKey, and then to the first record.
        SettingsStore::Delete(OldSelectedKey);
        if (IsLevelUnlocked(old)) {
            SettingsStore::SetInt(SelectedKey, old);
            return old;
        }
    }
    return SettingsStore::GetInt(SelectedKey, first);
}

void LevelSelectController::SetCurrentSelectedLevelPrefsID(int prefsID) {
    if (prefsID == CurrentSelectedLevelPrefsID()) return;
    _currentSelectedLevelPrefsID = prefsID;
    SettingsStore::SetInt(SelectedKey, prefsID);
}

// With duplicate prefsIDs the first record wins. In a table with prefsIDs 0, 5, 3, asking for 3
// gives index 2.
int LevelSelectController::LevelIndexByPrefsID(int prefsID) const {
    const auto found = std::ranges::find(levelParameters, prefsID, &LevelSettings::prefsID);
    return found == levelParameters.end() ? -1 : int(found - levelParameters.begin());
}

int LevelSelectController::CurrentSelectedLevelIndex() {
    // A stored prefsID that is no longer in the table gives -1, which becomes 0: the first level
    // is selected and the index stays usable.
    return std::max(LevelIndexByPrefsID(CurrentSelectedLevelPrefsID()), 0);
}

LevelSelectController::LevelSettings& LevelSelectController::CurrentSelectedLevel() {
    return itsLiveOpsScene ? liveOpsSceneParameters : levelParameters.at(CurrentSelectedLevelIndex());
}

void LevelSelectController::SetCurrentSelectedLevel(const LevelSettings& level) {
    // Ignored in the live-ops scene, so the player's place in the normal table is kept.
    if (!itsLiveOpsScene) SetCurrentSelectedLevelPrefsID(level.prefsID);
}

LevelSelectController::LevelSettings& LevelSelectController::LoopLevelSettings() {
    if (!loopLevels) return CurrentSelectedLevel();
    const int passes = ProjectTypeHelper::Is({Edition29, Edition36}) ? 0 : TotalLoopCount();
    // The modulo wraps the shifted index. With 10 levels, index 8 and 3 completed passes, (8 + 3)
    // % 10 shows the looks of index 1.
    return levelParameters.at((CurrentSelectedLevelIndex() + passes) % LevelCount());
}

bool LevelSelectController::ItsLastAvailableLevel() {
    return CurrentSelectedLevelIndex() >= LevelCount() - 1;
}

void LevelSelectController::SetCurrentLevel(int levelIndex) {
    // Taken before the selection changes, since the light and the last-selected fields below
    // belong to the level being left, even if it was a one-time try.
    const int played = CurrentSelectedLevelIndex();
    if (std::exchange(isOneTry, false)) {
        _currentSelectedLevelPrefsID = -1;  // progress goes on from the stored one
        // The levels before a tried last one aren't won yet: no new pass.
        if (levelIndex >= LevelCount()) levelIndex = CurrentSelectedLevelIndex();
    }
    // Moves the shown number by the distance travelled and must run before the wrap below. From
    // index 9 of 10 at number 10, going to index 10 gives 11; after the wrap to 0 the distance
    // would be -9. Going back can't take it below 1.
    SetTotalLevelID(std::max(TotalLevelID() + levelIndex - CurrentSelectedLevelIndex(), 1));
    if (levelIndex >= LevelCount()) {
        if (loopLevels) BeginNextLoop();
        levelIndex = loopLevels ? 0 : LevelCount() - 1;
    }
    lastSelectedLevelIndex = played;
    if (IsLevelUnlocked(played)) lastSelectedUnlockedLevelIndex = played;
    if (SceneObject* light = levelParameters[played].customLightObject) light->SetActive(false);
    // A negative index has no entry and leaves the selection as it was.
    if (const LevelSettings* level = Entry(levelIndex)) SetCurrentSelectedLevel(*level);
    SettingsStore::Delete(WonLevelKey);
}

void LevelSelectController::BeginNextLoop() {
    if (auto* upgrades = CarParameterManager::Instance()) upgrades->ClearAllUpgradesPerLevels();
    ClearAllUnlockedLevels();
    // Raised before the event is logged, so a count read from then on includes the finished pass.
    SetTotalLoopCount(TotalLoopCount() + 1);
    EventManager::LogGameplayLoop();
}

int LevelSelectController::TotalLevelID() const {
    return SettingsStore::GetInt("TotalLevelID", 1);
}
void LevelSelectController::SetTotalLevelID(int number) {
    SettingsStore::SetInt("TotalLevelID", number);
}

DESCRIBE(LevelSelectController::FogSettings) {
    FIELDS(use, color, startFog, endFog);
}

DESCRIBE(LevelSelectController::SuperheroParameters) {
    FIELDS(gravityMultiplier, forceYMultiplier, forceZMultiplier, enableHardModeFromGameLoop);
}

DESCRIBE(LevelSelectController::LevelSettings) {
    FIELDS(sceneName, editorSceneName, prefsID, sprite, gravity, customLightObject, levelVersion, forcedHero,
           forcedHeroIOS, superHeroParameters, ambientColor, skyboxMaterial, freezeRotationAtJump, freezeRotationDelay,
           rotateAfterFreezeFactor, useWideRotateAfterFreezeFactor, wideRotateAfterFreezeFactor, progressBarScale,
           disableAutorotationCameraFactor, upBoostScaleFactor, fogSettings, enableCarLights, allUpgradesMultiplier,
           predefinedEngineLevel, predefinedBoostLevel, movingTarget, useFovTargetCurve, fovTargetCurve,
           useInputAngularVelocity, inputAngularVelocitySpeed, inputAngularVelocityLimit, inputMaxRot,
           boostMultiplierPerLevel, coinBonusMultiplierPerLevel);
}

// Runtime state such as IsInitialized, IsLevelLoaded and itsLiveOpsScene is left out of this list.
DESCRIBE(LevelSelectController, Component) {
    FIELDS(levelParameters, liveOpsSceneParameters, loopLevels, TEST_UNLOCK_ALL, comingSoonSprite, useHardResetOnButton,
           useLevelLightingSetup, defaultDirectionalLightObject);
    OPERATIONS(ButtonLevel, ButtonBack, TryLevelByVideo, UnlockLevelByVideo, TryUnlockNextLevelByVideo);
}
