#pragma once
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Static.h"
#include "engine/math/Curve.h"
#include "engine/render/Material.h"
#include "engine/render/Sprite.h"
#include "game/core/flow/SceneSingleton.h"
#include "game/core/flow/StoredValue.h"
#include "game/core/ui/BoardManager.h"

/// The level table of the edition: which level is selected, what is unlocked, how each level tunes the game.
/// Loads the selected level's scene beside the main scene and serves the level board.
/// Levels are passed around by their index in the table; stored keys use their `prefsID`.
class LevelSelectController : public Utils::SceneSingleton<LevelSelectController> {
public:
    struct FogSettings {
        bool use = false;
        engine::Color color = engine::Color::White;
        float startFog = 1000, endFog = 2500;  ///< metres
    };

    struct SuperheroParameters {
        float gravityMultiplier = 1, forceYMultiplier = 1, forceZMultiplier = 1;
        int enableHardModeFromGameLoop = 1;
    };

    struct LevelSettings {
        std::string sceneName;
        std::string editorSceneName;
        int prefsID = 0;  ///< stable: progress is stored under it
        engine::Ref<engine::Sprite> sprite;
        float gravity = -9.81f;
        engine::Ref<engine::SceneObject> customLightObject;  ///< instead of the default light
        int levelVersion = 0;                                ///< layout of the level's objects
        std::string forcedHero, forcedHeroIOS;               ///< vehicle or character that the level demands
        SuperheroParameters superHeroParameters;
        engine::Color ambientColor{168 / 255.0f, 168 / 255.0f, 168 / 255.0f, 1};
        engine::Ref<engine::Material> skyboxMaterial;
        bool freezeRotationAtJump = false;
        float freezeRotationDelay = 1;  ///< seconds
        float rotateAfterFreezeFactor = 1;
        bool useWideRotateAfterFreezeFactor = false;
        float wideRotateAfterFreezeFactor = 0;  ///< for wide vehicles
        float progressBarScale = 1;             ///< the way counts as done 500 m times this from the start
        float disableAutorotationCameraFactor = 0.33f;
        float upBoostScaleFactor = 1;
        FogSettings fogSettings;
        bool enableCarLights = false;
        engine::Curve allUpgradesMultiplier = engine::Curve::Linear(0, 1, 200, 1);  ///< over upgrade levels
        int predefinedEngineLevel = 0, predefinedBoostLevel = 0;
        bool movingTarget = false;
        bool useFovTargetCurve = false;
        engine::Curve fovTargetCurve = DefaultFovCurve();  ///< degrees over progress
        bool useInputAngularVelocity = false;
        float inputAngularVelocitySpeed = 0.033f;
        float inputAngularVelocityLimit = 0.25f;
        float inputMaxRot = 335;
        float boostMultiplierPerLevel = 1;
        float coinBonusMultiplierPerLevel = 1;

        /// With the remote values of the level, which are read first.
        float BoostMultiplierPerLevel() const;
        float CoinBonusMultiplierPerLevel() const;
        void SetBoostMultiplierPerLevel(float value) { boostMultiplierPerLevel = value; }
        void SetCoinBonusMultiplierPerLevel(float value) { coinBonusMultiplierPerLevel = value; }
    };

    static inline engine::Static<engine::Event<>> InitializedEvent;
    /// Level name, success and the root objects of its scene.
    static inline engine::Static<engine::Event<const std::string&, bool, const std::vector<engine::SceneObject*>&>>
        LevelLoadedEvent;
    static inline engine::Static<engine::Event<const std::string&>> LevelUnloadingEvent;
    /// Level index and scene name.
    static inline engine::Static<engine::Event<int, const std::string&>> LevelUnlockedEvent;
    static inline engine::Static<engine::Event<int, const std::string&>> LevelUnlockedByVideoEvent;

    std::vector<LevelSettings> levelParameters{LevelSettings()};
    LevelSettings liveOpsSceneParameters;
    bool loopLevels = false;  ///< after the last level comes the first
    bool TEST_UNLOCK_ALL = false;
    engine::Ref<engine::Sprite> comingSoonSprite;
    bool useHardResetOnButton = false;   ///< a level button reloads the whole main scene
    bool useLevelLightingSetup = false;  ///< level scenes bring their own light
    engine::Ref<engine::SceneObject> defaultDirectionalLightObject;

    bool IsInitialized = false;  ///< has started
    bool IsLevelLoaded = false;
    bool itsLiveOpsScene = false;  ///< the live-ops scene is the loaded one

    static engine::Curve DefaultFovCurve();

    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override;

    // Selection
    /// 0 without a controller.
    static int CurrentLevelIndex();
    static int CurrentPrefsID();
    int CurrentSelectedLevelIndex();
    int CurrentSelectedLevelPrefsID();
    void SetCurrentSelectedLevelPrefsID(int prefsID);
    /// The live-ops record while that scene is loaded.
    LevelSettings& CurrentSelectedLevel();
    void SetCurrentSelectedLevel(const LevelSettings& level);
    LevelSettings& CurrentLevelSettings() { return CurrentSelectedLevel(); }
    /// The level whose looks are shown: each pass over the table moves them on by one.
    LevelSettings& LoopLevelSettings();
    /// -1 when absent.
    int LevelIndexByPrefsID(int prefsID) const;
    void SetCurrentLevel(int levelIndex);
    std::vector<LevelSettings>& LevelParameters() { return levelParameters; }
    bool LoopLevels() const { return loopLevels; }
    bool ItsLastAvailableLevel();

    // Unlocks
    bool IsLevelUnlocked(int levelIndex) const;
    /// True when it was locked.
    bool UnlockLevel(int levelIndex);
    bool UnlockNextLevel();
    /// The selected one is won: unless a button leads on from it, the next scene does.
    void PromiseNextLevel();
    bool IsNextLevelUnlocked() { return IsNextLevelUnlocked(CurrentSelectedLevelIndex()); }
    bool IsNextLevelUnlocked(int levelID) const { return IsLevelUnlocked(levelID + 1); }
    bool IsAllUnlocked(bool includeVariants);
    int LastUnlockedLevelIndex();
    void ClearAllUnlockedLevels();

    // Loops
    int TotalLoopCount() { return _tlc.ValueInt(); }  ///< completed passes over all levels
    void SetTotalLoopCount(int count) { _tlc.SetInt(count); }
    int TotalLevelID() const;  ///< level number shown to the player, from 1, counting across loops
    void SetTotalLevelID(int number);

    // Variants of the loaded level
    int CurrentVariantIndex();  ///< -1 without variants
    void SetCurrentVariantIndex(int index);
    int UnlockedVariantIndex();
    void SetUnlockedVariantIndex(int index);
    /// After a won run; true when it unlocked the next level.
    bool UnlockNextLevelVariant();
    void SetNextVariantIndex();

    // Stars
    int GetReachedStars();
    int GetReachedStars(int levelIndex) const;
    /// Never lowers them.
    void SetReachedStars(int stars);

    // Rewarded videos that open a level
    bool CanTryLevelByVideo(int levelIndex) const;
    void TryLevelByVideo(int levelIndex);
    void TryLevelByVideoSuccess();
    void CancelTryLevelByVideo() { trylevelIndex = -1; }
    bool IsLevelUnlockedTemporary(int levelIndex) const;
    /// The selected level was opened by a video for this scene only.
    bool IsOneTry() const { return isOneTry; }
    void TryUnlockNextLevelByVideo() { UnlockLevelByVideo(CurrentSelectedLevelIndex() + 1, true); }
    void UnlockLevelByVideo(int levelIndex, bool itsFromResultPage);
    void UnlockLevelByVideoSuccess();
    void CancelUnlockLevelByVideo() { unlockLevelIndexByVideo = -1; }
    bool VideoWasWatchedForLevel(int levelIndex) const;
    void VideoWasWatchedForLevelSuccess(int levelIndex);
    /// Only in the restricted build, else -1.
    int VideoIndexToUnlockLevel();
    bool CanShowVideoContentForUnlockNextLevel();

    // What the current level demands of vehicles and cameras
    float GetUpBoostScaleFactor();
    engine::Sprite* GetCurrentLevelSprite();
    engine::Sprite* GetNextLevelSprite();
    bool IsCarLightsEnabled();
    bool MovingTarget();
    bool UseCameraFovTargetCurve();
    engine::Curve CameraFovTargetCurve();
    bool UseInputAngularVelocity();
    float InputAngularVelocitySpeed();
    float InputAngularVelocityLimit();
    float InputMaxRot();
    bool FreezeRotationAtJump() { return CurrentSelectedLevel().freezeRotationAtJump; }
    float FreezeRotationDelay() { return CurrentSelectedLevel().freezeRotationDelay; }
    float RotateAfterFreezeFactor();
    int PredefinedEngineLevel() { return CurrentSelectedLevel().predefinedEngineLevel; }
    int PredefinedBoostLevel() { return CurrentSelectedLevel().predefinedBoostLevel; }
    float UpgradeMultiplierPerLevel(float level) {
        return CurrentSelectedLevel().allUpgradesMultiplier.Evaluate(level);
    }
    float GetResultBarScaleForCurrentLevel() { return CurrentSelectedLevel().progressBarScale; }
    /// 1 at the finish.
    float GetLevelCompletedFactor(float dist) const { return dist / currentLevelFinishDistance; }
    bool CanDisableCameraAutorotation(float dist) const {
        return GetLevelCompletedFactor(dist) > currentDisableAutorotationCameraFactor;
    }
    /// Once for each controller, before the first multiplier is answered.
    void ReadLevelSettingsRemoteValues();
    /// Of every level, in table order.
    const std::vector<std::string>& ForcedVehicleNames();
    std::string GetForcedVehicleNameByLevel(int index);
    bool IsForcedVehicle();

    // Level scenes
    void LoadCurrentLevel();
    void LoadLiveOpsScene();
    void DisableLiveOps() { itsLiveOpsScene = false; }
    void SceneLoadedSuccessfully(const std::vector<engine::SceneObject*>& roots);
    void SceneLoadedFail();

    // Level board
    void ButtonLevel(int levelIndex);
    void ButtonBack();
    void ShowBoard();
    void HideBoard();
    void HandleBoardShow(BoardManager::Board board);
    void HandleBoardHide(BoardManager::Board board);

private:
    DESCRIBED;

    int LevelCount() const { return int(levelParameters.size()); }
    /// Null when there is none.
    const LevelSettings* Entry(int levelIndex) const;
    /// Of the table, also in the live-ops scene.
    const LevelSettings& SelectedEntry() { return levelParameters.at(CurrentSelectedLevelIndex()); }
    int ReadSelectedPrefsID() const;
    void SelectForThisSceneOnly(int levelIndex);
    void BeginNextLoop();
    int HighestUnlockedLevel() const;
    void UnlockGaps();
    void KeepPromisedLevel();
    void ReadMultipliers(const std::string& key, float LevelSettings::*multiplier);
    void LoadFirstLevel();
    void LoadScene(const std::string& sceneName);
    void ApplyGravityAndFinish(const LevelSettings& level);
    void ApplyLook(const LevelSettings& level);
    static bool IsFogForbidden();

    static const char* const WonLevelKey;                               ///< the won level whose page is open
    static inline engine::Static<std::vector<bool>> videoTryAvailable;  ///< levels opened for one try
    static inline engine::Static<int> lastSelectedUnlockedLevelIndex{-1};
    static inline engine::Static<bool> SetRandomVariantAtReload{false};
    static inline engine::Static<bool> CanSetRandomVariantAtReload{false};

    int _currentSelectedLevelPrefsID = -1;  ///< -1 = not read yet
    bool isOneTry = false;                  ///< the selection isn't the stored one
    int _luli = -1;                         ///< last unlocked index
    StoredValue _tlc{"TotalLoopCount", 0};
    static constexpr int VariantUnread = -999;
    int _cvi = VariantUnread;  ///< current variant
    int _uvi = -1;             ///< unlocked variant
    std::vector<std::string> _fvn;
    int lastSelectedLevelIndex = -1;
    bool readLevelSettingsRemoteValuesState = false;
    int trylevelIndex = -1;
    int unlockLevelIndexByVideo = -1;
    bool unlockLevelByVideoFromResultPage = false;
    float currentLevelFinishDistance = 500;  ///< metres
    float currentDisableAutorotationCameraFactor = 0;
    BoardManager::Board boardToBack = BoardManager::Board::playMenu;
};
