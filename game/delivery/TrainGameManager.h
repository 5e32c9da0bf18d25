#pragma once
#include <string>
#include <vector>

#include "game/core/flow/SceneSingleton.h"
#include "game/core/ui/BoardManager.h"

class CrosspromoController;
class CruiseControlButton;
class CustomIndicator;
class GuiRectAnim;
class MoreGamesCrossPromo;
class TrainContainer;
namespace engine {
class AudioSource;
class Sprite;
class UiText;
}  // namespace engine

/// Conducts the delivery game: catalogues of units and cargo, start of a level, pauses around boards, ad breaks,
/// and the way to the next level.
class TrainGameManager : public Utils::SceneSingleton<TrainGameManager> {
public:
    /// The kinds of vehicle units. The numbers are stored; 0 to 3 are engines.
    enum class RailcarType : int32_t {
        notAssigned = -1,
        gold_express,
        ghost_train,
        hand_car,
        locomotive,
        flatcar,
        hopper,
        autorack,
        tank_car,
        passenger_car,
        gondola,
        cattle_car,
        container_car,
        milk_tank_car,
        refrigerated,
        concretemix,
        longCargo,
        animalCage,
        curtainSider,
        heavyCargo,
        truck_kraz,
        truck_euro,
        truck_tesla,
        truck_8x8,
        water_tank_car,
        bus_upgrade_1,
        bus_upgrade_2,
        bus_upgrade_3,
        bus_upgrade_4,
        bus_upgrade_5,
        bus_upgrade_6,
        bus_upgrade_7,
        bus_upgrade_8,
        bus_upgrade_9,
        bus_upgrade_10,
        bus_upgrade_11,
        bus_premiumBus1,
        bus_premiumBus2,
        bus_premiumBus3,
        bus_premiumBus4,
        aircraft_premium_B2,
        aircraft_premium_NASA,
        aircraft_premium_UFO,
        _LENGTH
    };
    /// The kinds of cargo that stops handle. The numbers are stored.
    enum class CargoType : int32_t {
        none = -1,
        coal,
        sand,
        wood,
        car,
        fuel,
        passengers,
        pipes,
        gold,
        container,
        milk,
        cow,
        hay,
        crate,
        tank,
        wrecked_cars,
        cement,
        food_pallet,
        pig,
        frozen,
        wind_power_plant,
        water,
        snow_scooter,
        _LENGTH
    };
    /// The moments at which interstitials may show.
    enum class TrainGameInterstitialPlacement : int32_t {
        interstitialOnSkipRV,
        interstitialAfterCargoLoad,
        interstitialOnSkipRVAndAfterCargoLoad,
        beforeResultPage,
        allPlacements
    };
    /// Whether planes and ships follow their path or are steered freely.
    enum class PlaneFlightMode : int32_t { AnimatedPath, FreeFlight };

    /// One kind of unit in the catalogue.
    struct RailcarInfo {
        engine::Ref<engine::SceneObject> unitTemplate;  ///< carries its RailcarController
        RailcarType type = RailcarType::gold_express;
        engine::Ref<engine::Sprite> sprite, premiumSprite;
        int isPremiumRailcar = 0;  ///< 0: an ordinary unit
        int unlockAtLevel = 0;     ///< level index
        bool hideInButtons = false;
        std::string nameKey;  ///< of its text; empty: its type

        engine::Sprite* GetSprite(bool forceOrdinarySprite) const;
        /// For the player, in his language.
        std::string GetName() const;
    };
    /// One kind of cargo in the catalogue.
    struct CargoInfo {
        CargoType type = CargoType::coal;
        engine::Ref<engine::Sprite> sprite, workerSprite;
    };

    using Objects = std::vector<engine::Ref<engine::SceneObject>>;
    using Panels = std::vector<engine::Ref<GuiRectAnim>>;

    engine::Ref<GuiRectAnim> adBreakBlocker;  ///< covers the screen during an ad break; optional
    /// The remote value replaces it.
    TrainGameInterstitialPlacement interstitialPlacement = TrainGameInterstitialPlacement::interstitialOnSkipRV;
    float globalSpeedMultiplier = 1;
    PlaneFlightMode planeFlightMode = PlaneFlightMode::AnimatedPath;
    bool ALLOW_DEBUG_IN_SETTINGS = false;
    bool GAME_QUICK_PLAY_THROUGH_MODE = false;  ///< every unloading stop needs a single unit
    int FORCE_TARGET_RAILCARS = -1;             ///< above 0: the capacity of every unloading stop
    bool tutorialWaitingForThrottle = false;    ///< the next throttle press closes the tutorial step
    engine::Ref<CrosspromoController> crosspromoController;
    engine::Ref<MoreGamesCrossPromo> moreGamesController;
    std::vector<RailcarInfo> RAILCARS_USED_IN_THIS_GAME;  ///< the order is the catalogue index
    std::vector<CargoInfo> CARGO_USED_IN_THIS_GAME;
    engine::Ref<TrainContainer> mainTrain;  ///< the player's vehicle
    Objects objectsToDisableWhenLoadingUnloading;
    Panels guiRectAnimsToHideWhenLoadingUnloading;
    Objects objectsToDisableAtLevel0;  ///< in the first pass
    Objects objectsToEnableAfterLoop;  ///< only after every level was completed once
    engine::Ref<GuiRectAnim> throttleButtonAnim;
    engine::Ref<GuiRectAnim> levelStartInfoAnim;  ///< banner with the number of the level
    engine::Ref<engine::UiText> levelStartInfoTxt;
    engine::Ref<CustomIndicator> speedIndicator, loadIndicator;
    // Speed of a train or truck, by its load and the engine's upgrades.
    float a = 1.25f, b = 0.2f, c = 1;  ///< load of a full wagon, of an empty one, of the engine itself
    float k = 0.64f;                   ///< upgrades that double the pull
    float u = 0;                       ///< speed added by each upgrade
    float t = 0;                       ///< how much turns slow every vehicle down
    float slopeDownFactor = 0.4f, slopeUpFactor = 0.4f;    ///< speed gained downhill and lost uphill
    std::vector<float> additionalMaxSpeedValuePerUpgrade;  ///< by engine upgrade
    bool playMenuFirstShow = true;
    Panels playMenuAnims;
    std::vector<float> playMenuAnimsFirstShowDelay;         ///< seconds, one for each panel
    engine::Ref<engine::SceneObject> detectStopTriggerFix;  ///< template of the sensor around every stop
    bool GAME_RECORDING_MODE = false;                       ///< for videos: no banner, suitcase and coins on screen
    engine::Ref<engine::SceneObject> debugInSettings;
    engine::Ref<engine::AudioSource> blinkerLoopSound;  ///< of the indicator lights; optional
    engine::Ref<engine::AudioSource> levelMusic;        ///< found in the level when not set

    std::vector<RailcarType> cargoToRailcarType;  ///< which unit carries each kind of cargo
    bool loadingUnloadingMode = false;            ///< cargo is being handled at a stop
    bool throttleButtonDown = false;
    bool cruiseControllOn = false;
    engine::Ref<CruiseControlButton> cruiseControlButton;

    // The catalogues. What is missing there gives null, -1 or `notAssigned`.
    const RailcarInfo* GetRailcarInfo(RailcarType type) const;
    int GetRailcarIndex(RailcarType type) const;
    /// Special buses stand outside the row in which one vehicle follows another.
    static bool IsSpecialBus(RailcarType type) {
        return type >= RailcarType::bus_premiumBus1 && type <= RailcarType::bus_premiumBus4;
    }
    const CargoInfo* GetCargoInfo(CargoType type) const;
    engine::Sprite* GetCargoSprite(CargoType type) const;
    std::string GetRailcarName(int index) const;
    RailcarType GetRailcarType(CargoType cargo) const;
    bool IsRailcarUnlocked(int index) const;
    int currentLevelIndex() const;
    /// Completed passes over all levels.
    int currentLoopLevelIndex() const;

    void RegisterAsMainTrain(TrainContainer* train);
    /// Clears the screen of driving controls while cargo is handled.
    void SetLoadingUnloadingMode(bool state);
    /// Behind another board it comes back together with the play menu.
    void ShowHideThrottleButton(bool show);
    /// Cruise control counts as a held button.
    bool ThrottleButtonDown() const { return cruiseControllOn || throttleButtonDown; }
    void SetThrottleButtonDown(bool down);
    void DisableCruiseControll();
    /// With an ad break; false when none may show now.
    bool ShowInterstitialAd();
    void HideAdBreakBlocker();
    /// Whether a board of the delivery game stands over the driving screen.
    bool IsAnyPopupShown() const;
    void CurrentLevelCompleted();
    void GoToNextLevel();
    void RestartScene();
    void UpdateMusic();
    bool IsPointerOverUI() const;

    // For debug buttons.
    void DebugNextLevel();
    void DebugTestCheckMoveToLastLevel();
    void ForceGoToLastLevel();

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnLateUpdate() override;
    void OnDestroy() override;

private:
    DESCRIBED;

    void MapCargoToUnits();
    void ReadRemoteValues();

    /// Whether anything covers the driving screen.
    bool MustStandStill() const;
    void Resume();
    void HandleOnBoardShow(BoardManager::Board newBoard);
    void ShowPlayMenu();
    void ShowOtherBoard();
    void ShowPlayMenuPanel(size_t index);
    void HidePlayMenuPanels();
    bool IsHiddenForCargo(const engine::Ref<GuiRectAnim>& panel) const;
    void UpdateThrottleButton();
    void WatchThrottleFinger();
    /// Whether a finger there would press the throttle.
    bool IsThrottleFreeAt(engine::Vector2 pixel) const;
    void OpenTappedChest() const;

    // Start and end of a level
    void LevelLoaded(const std::string& levelName, bool success, const std::vector<engine::SceneObject*>& roots);
    engine::Routine AfterLoadLevelCor();
    engine::Routine PlayMenuAnimsOnPopupFix();
    void PayForFirstWagon() const;
    engine::Routine GoToNextLevelCor();
    engine::Routine GoToLastLevelCor();

    engine::Routine ShowInterstitialAdCor();

    bool isBehindOtherBoard = false;  ///< than the play menu
    bool isInAdBreak = false;
    bool canDrive = true;               ///< no stop moves the vehicle
    bool isThrottleFingerDown = false;  ///< since before the button went away
    bool wasFingerDown = false;
    engine::Vector2 fingerCameDownAt;  ///< one that turns the camera may cross the button
    bool isHalted = false;
    float timeScaleToRestore = 1;
};
