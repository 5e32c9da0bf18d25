#pragma once
#include <algorithm>
#include <array>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/math/Curve.h"
#include "game/core/flow/SceneSingleton.h"
#include "game/core/ui/BoardManager.h"
#include "game/economy/roster/NewCarCounterManager.h"

class HitPointAnim;
class UpgradeButton;
namespace engine {
class UiText;
}

/// The upgrades of the 3D vehicles: three tracks (engine, tires, offline earnings), their prices and how a vehicle is
/// tuned by them. Leads the three upgrade buttons of the play menu.
/// The tires track is called boost in events, the offline earnings bonus or coins bonus.
class CarParameterManager : public Utils::SceneSingleton<CarParameterManager> {
public:
    /// How a vehicle is tuned for a run.
    struct CarParameters {
        float frictionSlip = 0, frictionValue = 0;  ///< peak of the tyres' forward grip
        float torque = 0;                           ///< newton metres
        float accelerationBoost = 0, flyingBoost = 0;
        float flyingBoostTime = 0;  ///< seconds
        float jumpBoost = 0;
        float coinsMultiplier = 0;  ///< of run rewards and offline earnings
        float offlineEarning = 0;
        float startTimeScale = 0;
        float speedAcceleratioForce = 0;  ///< of flying characters and scene cars
        float maxUpVelocity = 0;          ///< metres per second in flight
        float speedLimit = -1;            ///< km/h
    };

    static constexpr int MaxUpgradesLevels = 199;
    static constexpr int MaxDrawRampChunks = 8, MaxDrawRampChunksWithVideo = 20, StartDrawRampChunks = 5;
    static constexpr const char* engineUpgradeIndexName = "engineUpgradeIndex";
    static constexpr const char* engineUpgradeIndexNameExtreme = "engineUpgradeIndexE";
    static constexpr const char* tiresUpgradeIndexName = "tiresUpgradeIndex";
    static constexpr const char* tiresUpgradeIndexNameExtreme = "tiresUpgradeIndexE";
    static constexpr const char* offlineEarningUpgradeIndexName = "offlineEarningUpgradeIndex";
    static constexpr const char* offlineEarningUpgradeIndexNameExtreme = "offlineEarningUpgradeIndexE";

    /// The new level.
    static inline engine::Static<engine::Event<int>> EngineUpgradeEvent, BoostUpgradeEvent, CoinsBonusUpgradeEvent;

    bool useUpgradesPerLevel = false;    ///< engine and tires count anew on each level
    bool dontResetUpgradeLabel = false;  ///< with the above: the buttons show and sell the global levels, without end
    bool hideUpgradesButtonsOnEveryNewLevel = false;          ///< no buttons before the first run on a level
    bool overrideUpgradesOnFirstLevel = false;                ///< only the engine is sold on the first level
    int showPlayMenuWithOnlyUpgradeButtonsAtAttemptsEnd = 0;  ///< up to that many ended runs
    int downgradeFromLevelIndex = 50;                         ///< from here on levels can be lowered too

    engine::Curve priceCurve, priceCurveLinear;  ///< coins over levels
    // Remote values
    float priceCurveLinearFactor = 0;  ///< share of the linear curve
    float priceCurveMultiplierFactor = 1, priceCurveValueToAdd = 0;

    CarParameters minParameters, maxParameters, max200Parameters;  ///< at level 0, 100 and 200
    int engineUpgradeSteps = 100, tiresUpgradeSteps = 100, offlineEarningsUpgradeSteps = 100;
    bool useFakeParametersFrom0To100Curve = false, useAvgParametersFrom0To100Curve = false;
    engine::Curve fakeParametersFrom0To100Curve;  ///< over 0..1
    engine::Curve timeScaleCurve, parameterFlyingForceCurve, parameterMaxUpVelocityCurve,
        parameterSpeedAccelerationCurve, parameterCoinsMultiplierCurve;
    engine::Curve speedLimitCurve = engine::Curve::Linear(0, 100, 20, 320);  ///< km/h

    engine::Ref<UpgradeButton> engineUpgradeButton, tiresUpgradeButton, offlineEarningsUpgradeButton;
    engine::Ref<engine::UiText> engineVal, tiresVal, offlineEarningVal;  ///< bare levels, optional
    engine::Ref<HitPointAnim> levelUpAnim;

    CarParameters currentParameters;

    /// The scene's manager, ready for use; may be null.
    static CarParameterManager* Instance();
    /// The cap of all three tracks.
    static int MaxEngineUpgradesLevels();
    /// With those won by videos.
    static int AvailableDrawRampChunks();

    // Levels, counted from 0.
    int engineUpgradeIndex() const { return GlobalLevel(Engine); }
    int tiresUpgradeIndex() const { return GlobalLevel(Tires); }
    int offlineEarningUpgradeIndex() const { return GlobalLevel(OfflineEarnings); }
    void SetEngineUpgradeIndex(int level) { SetGlobalLevel(Engine, level); }
    void SetTiresUpgradeIndex(int level) { SetGlobalLevel(Tires, level); }
    void SetOfflineEarningUpgradeIndex(int level) { SetGlobalLevel(OfflineEarnings, level); }
    int engineUpgradeIndexPerLevel() const { return LevelOnLevel(Engine); }
    int tiresUpgradeIndexPerLevel() const { return LevelOnLevel(Tires); }
    void SetEngineUpgradeIndexPerLevel(int level) { SetLevelOnLevel(Engine, level); }
    void SetTiresUpgradeIndexPerLevel(int level) { SetLevelOnLevel(Tires, level); }
    /// Highest levels ever bought; -1 = never written.
    int maxUnlockedEngineUpgradeIndex() const { return HighestBought(Engine); }
    int maxUnlockedBoostUpgradeIndex() const { return HighestBought(Tires); }
    void SetMaxUnlockedEngineUpgradeIndex(int level) { SetHighestBought(Engine, level); }
    void SetMaxUnlockedBoostUpgradeIndex(int level) { SetHighestBought(Tires, level); }

    // The levels that tune the vehicle.
    int EngineLevelReadyToUse() const { return TuningLevel(Engine); }
    int BoostLevelReadyToUse() const { return TuningLevel(Tires); }
    float AvgUpgradesLvl() const { return float(SumUpgradesLvl()) / 2; }
    float MaxUpgradesLvl() const { return float(std::max(EngineLevelReadyToUse(), BoostLevelReadyToUse())); }
    int SumUpgradesLvl() const { return EngineLevelReadyToUse() + BoostLevelReadyToUse(); }
    bool AnyUpgradesWasClicked() const;
    bool CanOverrideUpgrades() const;

    void ChangeEngineVal(int value) { ChangeLevel(Engine, value); }
    void ChangeTiresVal(int value) { ChangeLevel(Tires, value); }
    void ChangeOfflineEarningVal(int value) { ChangeLevel(OfflineEarnings, value); }
    void ChangeEngineVal(bool up) { ChangeLevel(Engine, up ? 1 : -1); }
    void ChangeTiresVal(bool up) { ChangeLevel(Tires, up ? 1 : -1); }
    void ChangeOfflineEarningVal(bool up) { ChangeLevel(OfflineEarnings, up ? 1 : -1); }
    void AddVideoEngineReward() { AddVideoReward(Engine); }
    void AddVideoBoostReward() { AddVideoReward(Tires); }
    void AddVideoBonusReward() { AddVideoReward(OfflineEarnings); }
    /// Of every level and of the current mode.
    void ClearAllUpgradesPerLevels();

    // Prices in coins
    float EvaluatePrice(int index) const;
    /// Of the next level.
    int GetPrice(int upgradeLevel) const;
    int GetEngineUpgradePrice() const { return GetPrice(engineUpgradeIndex()); }
    int GetBoostUpgradePrice() const { return GetPrice(tiresUpgradeIndex()); }
    int GetCoinsUpgradePrice() const { return GetPrice(offlineEarningUpgradeIndex()); }
    int GetCurrentMinUpgradePrice() const;
    int GetCurrentMaxUpgradePrice() const;
    int GetAverageUpgradePrice() const;
    void UpdateRemoteParameters();

    // Tuning
    void UpdateCurrentCarParameters();
    float GetSpeedLimitValue(int level) const { return speedLimitCurve.Evaluate(float(level)); }
    float GetCurrentCoinMultiplier() const { return currentParameters.coinsMultiplier; }
    float GetStartTimeScale() const;

    // Upgrade board
    /// 0 engine, 1 tires, 2 offline earnings: the track just changed by a press; -1: none.
    void UpdateBoard(int buttonDownIndex);
    void RefreshBoard();
    void EngineUpgradeButtonAction() { Press(Engine); }
    void TiresUpgradeButtonAction() { Press(Tires); }
    void OfflineEarningsUpgradeButtonAction() { Press(OfflineEarnings); }
    void HandleBoardShow(BoardManager::Board board);
    void HandleBoardHide(BoardManager::Board) {}
    void CoinsChanged(uint32_t oldCoins, uint32_t newCoins);
    void AllVideoOnMenuPlayAreCached() { UpdateBoard(-1); }

    void OnCreate() override;
    void OnStart() override;

private:
    DESCRIBED;

    enum Track { Engine, Tires, OfflineEarnings, TrackCount };
    static constexpr std::array AllTracks{Engine, Tires, OfflineEarnings};
    struct TrackFacts;
    static const TrackFacts& Facts(Track track);

    void Create();
    void TakeRemoteParameters();
    void LevelLoaded(const std::string&, bool, const std::vector<engine::SceneObject*>&);
    void CarSelected(const NewCarCounterManager::CarSettings&) { UpdateCurrentCarParameters(); }

    int GlobalLevel(Track track) const;
    void SetGlobalLevel(Track track, int level);
    static std::string KeyOnLevel(Track track, int prefsID);
    int LevelOnLevel(Track track) const;
    void SetLevelOnLevel(Track track, int level);
    int HighestBought(Track track) const;
    void SetHighestBought(Track track, int level);
    int TuningLevel(Track track) const;
    /// What the button shows.
    int ShownLevel(Track track) const;
    void ChangeLevel(Track track, int value);
    void AddVideoReward(Track track);

    void TuneByCurves(float engine, float tires);
    void TuneByMeanLevel(float level);
    void TuneByRecords(int engine, int tires);
    static float HighestLevelThatCounts();
    /// The curve for the first hundred levels, if in use.
    float Remapped(float share) const;
    float RemappedLevel(int level) const;

    UpgradeButton* ButtonOf(Track track) const;
    int NextPrice(Track track) const { return GetPrice(GlobalLevel(track)); }
    bool IsAffordable(Track track) const;
    void DrawAfterSceneLoad(Track track);
    void DrawLevel(Track track, bool isPressed);
    void CelebrateLevelUp(Track track);
    void ChooseVideoOffers(bool isRefresh);
    void DrawFace(Track track);
    void Press(Track track);
    void BuyForCoins(Track track);
    void ShowOnPlayMenu(BoardManager::Board before);
    bool HideMenu(bool startPreGameplay);
    void ShowOnlyButtons();
    void ShowOnlyEngineButton();
    void FollowVideosOfPlayMenus();
    void WireBoard();

    bool awaked = false;
    std::array<bool, TrackCount> videoAdMask{};  ///< tracks offered for a video
    bool firstUpdateBoardAfterSceneLoad = true;
    BoardManager::Board lastBoard = BoardManager::Board::none;
};
