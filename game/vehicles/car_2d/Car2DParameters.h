#pragma once
#include <array>

#include "engine/core/Event.h"
#include "engine/math/Curve.h"
#include "game/core/flow/SceneSingleton.h"
#include "game/core/ui/BoardManager.h"

class HitPointAnim;
class UpgradeButton;

/// The upgrades of the 2D cars: three tracks (engine, boost, offline earnings), their prices and how a car is tuned by
/// them. Leads the three upgrade buttons of the play menu.
/// Prices follow what was bought anywhere, the car follows what was bought on the selected level.
class Car2DParameters : public Utils::SceneSingleton<Car2DParameters> {
public:
    static constexpr const char* FORCE_UPGRADE_FOR_VIDEO = "_GAME_FORCE_UPGRADE_FOR_VIDEO";
    static constexpr int MaxUpgradesLevels = 199;

    /// The new level.
    static inline engine::Static<engine::Event<int>> EngineUpgradeEvent, BoostUpgradeEvent, CoinsBonusUpgradeEvent;

    bool hideUpgradesButtonsOnEveryNewLevel = false;  ///< no buttons before the first run on a level
    engine::Curve priceCurve;                         ///< coins over levels
    // The car over levels
    engine::Curve parameterBoostPowerCurve;
    engine::Curve parameterBoostTimeCurve;  ///< seconds
    engine::Curve parameterSpeedCurve;      ///< of the motor, degrees per second
    engine::Curve parameterTorqueCurve;     ///< newton metres
    engine::Curve parameterFrictionCurve;   ///< of the wheels
    engine::Curve coinBonusCurve, timeScaleCurve;
    engine::Ref<HitPointAnim> levelUpAnim;
    engine::Ref<UpgradeButton> engineUpgradeButton, boostUpgradeButton, earningsUpgradeButton;
    float vehicleAngularLimit = 12, vehicleAngularSpeed = 2;  ///< of the air control, degrees per second

    // Levels, counted from 0.
    int engineUpgradeIndex() const { return GlobalLevel(Engine); }
    int boostUpgradeIndex() const { return GlobalLevel(Boost); }
    int offlineEarningUpgradeIndex() const { return GlobalLevel(OfflineEarnings); }
    int engineUpgradeIndexPerLevel() const { return LevelOnLevel(Engine); }
    int boostUpgradeIndexPerLevel() const { return LevelOnLevel(Boost); }
    void SetEngineUpgradeIndex(int level) { SetGlobalLevel(Engine, level); }
    void SetBoostUpgradeIndex(int level) { SetGlobalLevel(Boost, level); }
    void SetOfflineEarningUpgradeIndex(int level) { SetGlobalLevel(OfflineEarnings, level); }
    void SetEngineUpgradeIndexPerLevel(int level) { SetLevelOnLevel(Engine, level); }
    void SetBoostUpgradeIndexPerLevel(int level) { SetLevelOnLevel(Boost, level); }
    bool AnyUpgradesWasClicked() const;

    // Tuning. A negative level: the current one of the engine or the boost, with what the level of the game adds.
    static float GetUpgradeMultiplier();
    float GetBoostPower(int level, bool useEngine) const;
    float GetBoostTime(int level, bool useEngine) const;
    float GetSpeed(int level, bool useEngine) const { return Tuned(parameterSpeedCurve, level, useEngine); }
    float GetTorque(int level, bool useEngine) const { return Tuned(parameterTorqueCurve, level, useEngine); }
    float GetFriction(int level, bool useEngine) const { return Tuned(parameterFrictionCurve, level, useEngine); }
    /// Of a run.
    float GetStartTimeScale(int level) const { return Tuned(timeScaleCurve, level, true); }
    float GetVehicleAngularSpeed() const { return vehicleAngularSpeed; }
    float GetVehicleAngularLimit() const { return vehicleAngularLimit; }
    /// A negative level: the current one.
    float GetCurrentCoinMultiplier(int level) const;

    // Prices in coins
    int GetPrice(int level) const;
    int GetEngineUpgradePrice() const { return NextPrice(Engine); }
    int GetBoostUpgradePrice() const { return NextPrice(Boost); }
    int GetCoinsUpgradePrice() const { return NextPrice(OfflineEarnings); }
    int GetCurrentMinUpgradePrice() const;
    int GetCurrentMaxUpgradePrice() const;
    int GetAverageUpgradePrice() const;

    // Upgrade board
    void UpdateBoard();
    void EngineUpgradeButtonAction() { Press(Engine); }
    void BoostUpgradeButtonAction() { Press(Boost); }
    void OfflineEarningsUpgradeButtonAction() { Press(OfflineEarnings); }
    void ChangeEngineUpgradeButtonVal(bool) { Upgrade(Engine); }
    void ChangeBoostUpgradeButtonVal(bool) { Upgrade(Boost); }
    void ChangeOfflineUpgradeButtonVal(bool) { Upgrade(OfflineEarnings); }
    void AddVideoEngineReward() { AddVideoReward(Engine); }
    void AddVideoBoostReward() { AddVideoReward(Boost); }
    void AddVideoBonusReward() { AddVideoReward(OfflineEarnings); }
    void HandleBoardShow(BoardManager::Board board);
    void HandleBoardHide(BoardManager::Board) {}
    void CoinsChanged(uint32_t oldCoins, uint32_t newCoins);
    void AllVideoOnMenuPlayAreCached() { UpdateBoard(); }
    void InitializationEvent() { UpdateBoard(); }

    void OnCreate() override;
    void OnStart() override;

private:
    enum Track { Engine, Boost, OfflineEarnings, TrackCount };
    static constexpr std::array AllTracks{Engine, Boost, OfflineEarnings};
    struct TrackFacts;
    static const TrackFacts& Facts(Track track);

    static int GlobalLevel(Track track);
    static void SetGlobalLevel(Track track, int level);
    static std::string KeyOnLevel(Track track);
    static int LevelOnLevel(Track track);
    static void SetLevelOnLevel(Track track, int level);
    /// On the selected level; the offline earnings count everywhere.
    static int ShownLevel(Track track);
    /// A negative level: the current one.
    int LevelOr(int level, bool useEngine) const;
    /// By the level as remote configuration scales it.
    float Tuned(const engine::Curve& curve, int level, bool useEngine) const;

    int NextPrice(Track track) const { return GetPrice(GlobalLevel(track)); }
    bool IsAffordable(Track track) const;
    UpgradeButton* ButtonOf(Track track) const;
    void ChooseVideoOffers();
    void DrawFace(Track track) const;
    void Press(Track track);
    void BuyForCoins(Track track);
    void Upgrade(Track track);
    void CelebrateLevelUp(Track track) const;
    void AddVideoReward(Track track);
    void ShowOnPlayMenu(BoardManager::Board before);

    std::array<bool, TrackCount> videoAdMask{};  ///< tracks offered for a video
    BoardManager::Board lastBoard = BoardManager::Board::none;
};
