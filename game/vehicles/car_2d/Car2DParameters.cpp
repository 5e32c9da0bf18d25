/*
 * Keeps the levels of the three upgrade tracks in the settings store and turns them into prices
 * and car values. Engine and boost have two counters each, a global one that sets the price and
 * one per game level that tunes the car; offline earnings have the global one alone. Upgrade is
 * the single step that raises them, redraws the board and tells listeners. The getters for the car
 * first settle which level is meant, then read a curve and scale the result by the game level.
 */
#include "game/vehicles/car_2d/Car2DParameters.h"

#include "engine/device/Device.h"
#include "engine/storage/SettingsStore.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/ui/BoardAnim.h"
#include "game/economy/upgrades/UpgradeButton.h"
#include "game/economy/wallet/CoinsManager.h"
#include "game/level/goals/HitPointAnim.h"
#include "game/services/bridge/RemoteValue.h"
#include "game/vehicles/car_2d/Car2DParameters.TrackFacts.h"

using namespace engine;

// The one place that ties a track to its stored key, event, video and analytics names. The keys
// name saved progress, so changing one loses the levels stored under it.
const Car2DParameters::TrackFacts& Car2DParameters::Facts(Track track) {
    using Bonus = TQPluginsBinding::BonusType;
    using Sent = EventManager::EventType;
    // Rows are found by Track, so they must stand in the order of the enum.
    static const std::array<TrackFacts, TrackCount> facts{
        {{"engineUpgradeIndex", EngineUpgradeEvent, Bonus::upgrade_engine, Sent::UPGRADE_ENGINE_FOR_COINS,
          Sent::UPGRADE_ENGINE_FOR_VIDEO},
         {"boostUpgradeIndex", BoostUpgradeEvent, Bonus::upgrade_boost, Sent::UPGRADE_BOOST_FOR_COINS,
          Sent::UPGRADE_BOOST_FOR_VIDEO},
         {"offlineEarningUpgradeIndex", CoinsBonusUpgradeEvent, Bonus::upgrade_bonus, Sent::UPGRADE_BONUS_FOR_COINS,
          Sent::UPGRADE_BONUS_FOR_VIDEO}}};
    return facts[track];
}

void Car2DParameters::OnCreate() {
    // Each button is optional; a missing one just gets no handler.
    instance = this;
    if (engineUpgradeButton)
        engineUpgradeButton->OnButtonAction.Subscribe(this, &Car2DParameters::EngineUpgradeButtonAction);
    if (boostUpgradeButton)
        boostUpgradeButton->OnButtonAction.Subscribe(this, &Car2DParameters::BoostUpgradeButtonAction);
    if (earningsUpgradeButton)
        earningsUpgradeButton->OnButtonAction.Subscribe(this, &Car2DParameters::OfflineEarningsUpgradeButtonAction);
    if (BoardManager* boards = BoardManager::Instance()) {
        boards->OnBoardShow.Subscribe(this, &Car2DParameters::HandleBoardShow);
        boards->OnBoardHide.Subscribe(this, &Car2DParameters::HandleBoardHide);
    }
    CoinsManager::CoinsChangedEvent.Subscribe(this, &Car2DParameters::CoinsChanged);
}

void Car2DParameters::OnStart() {
    const BoardManager* boards = BoardManager::Instance();
    // Video offers depend on which videos are available, so the board is drawn again once those of
    // the menu are cached.
    if (BoardAnim* menu = boards ? boards->GetBoard(BoardManager::Board::playMenu) : nullptr)
        menu->AllVideoOnBoardAreCached.Subscribe(this, &Car2DParameters::AllVideoOnMenuPlayAreCached);
    UpdateBoard();
    if (!ProjectTypeHelper::Is({Edition05})) return;
    DeviceFacts& phone = Device::facts;
    phone.rotatesToPortrait = phone.rotatesToUpsideDown = phone.rotatesToLandscapeLeft = phone.rotatesToLandscapeRight =
        true;
}

// Levels

int Car2DParameters::GlobalLevel(Track track) {
    return SettingsStore::GetInt(Facts(track).key);
}

void Car2DParameters::SetGlobalLevel(Track track, int level) {
    SettingsStore::SetInt(Facts(track).key, level);
}

// The number follows the key directly: with an id of 12 the engine is stored under
// "engineUpgradeIndex12". The global counter uses the bare key, so the two never collide.
std::string Car2DParameters::KeyOnLevel(Track track) {
    return Facts(track).key + std::to_string(LevelSelectController::CurrentPrefsID());
}

int Car2DParameters::LevelOnLevel(Track track) {
    return SettingsStore::GetInt(KeyOnLevel(track));
}

void Car2DParameters::SetLevelOnLevel(Track track, int level) {
    SettingsStore::SetInt(KeyOnLevel(track), level);
}

int Car2DParameters::ShownLevel(Track track) {
    return track == OfflineEarnings ? GlobalLevel(track) : LevelOnLevel(track);
}

// Offline earnings count globally, so a single upgrade of them makes this true on every game
// level.
bool Car2DParameters::AnyUpgradesWasClicked() const {
    return std::ranges::any_of(AllTracks, [](Track track) { return ShownLevel(track) > 0; });
}

// Engine and boost stop at the maximum only on the game level; their global counter, and with it
// the price, goes on. With 210 globally and 3 here, an upgrade stores 211 and 4. Takes no coins:
// the caller has to see to payment.
void Car2DParameters::Upgrade(Track track) {
    if (track == OfflineEarnings) {
        SetGlobalLevel(track, Clamp(GlobalLevel(track) + 1, 0, MaxUpgradesLevels));
    } else {
        SetGlobalLevel(track, GlobalLevel(track) + 1);
        SetLevelOnLevel(track, Clamp(LevelOnLevel(track) + 1, 0, MaxUpgradesLevels));
    }
    UpdateBoard();
    CelebrateLevelUp(track);
    // Raised after storing, so listeners can read the new levels. They get the global level, not
    // the one on the game level.
    Facts(track).changed.Raise(GlobalLevel(track));
}

void Car2DParameters::AddVideoReward(Track track) {
    Upgrade(track);
    EventManager::LogEventUpgrade(Facts(track).boughtForVideo, GlobalLevel(track) + 1);
}

// The car over levels

float Car2DParameters::GetUpgradeMultiplier() {
    const std::string key =
        "_GAME_UPGRADE_MULTIPLIER_LEVEL_" + std::to_string(LevelSelectController::CurrentLevelIndex());
    // The remote value is in percent: 150 gives 1.5, and the default of 100 changes nothing. The
    // conversion to float comes first, else the division would drop the fraction.
    return float(Utils::RemoteValue::GetParameter(key, 100)) / 100;
}

// Only a negative level gets the predefined one added: 3 bought here and 5 predefined give 8,
// while a level of 3 passed in stays 3. Zero is a real level, not a request for the current one.
int Car2DParameters::LevelOr(int level, bool useEngine) const {
    if (level >= 0) return level;
    LevelSelectController* levels = LevelSelectController::Instance();
    return useEngine ? engineUpgradeIndexPerLevel() + (levels ? levels->PredefinedEngineLevel() : 0)
                     : boostUpgradeIndexPerLevel() + (levels ? levels->PredefinedBoostLevel() : 0);
}

static float LevelMultiplier(int level) {
    LevelSelectController* levels = LevelSelectController::Instance();
    // Without a controller the factor of 1 leaves the curve's value as it is.
    return levels ? levels->UpgradeMultiplierPerLevel(float(level)) : 1;
}

// Unlike in Tuned, the remote multiplier plays no part in boost power and time.
float Car2DParameters::GetBoostPower(int level, bool useEngine) const {
    level = LevelOr(level, useEngine);
    return parameterBoostPowerCurve.Evaluate(float(level)) * LevelMultiplier(level);
}

float Car2DParameters::GetBoostTime(int level, bool useEngine) const {
    level = LevelOr(level, useEngine);
    return parameterBoostTimeCurve.Evaluate(float(level)) * LevelMultiplier(level);
}

float Car2DParameters::Tuned(const Curve& curve, int level, bool useEngine) const {
    level = LevelOr(level, useEngine);
    // The remote multiplier moves the point on the curve, the level multiplier scales the result
    // and gets the unscaled level. Level 10 at 150 percent reads the curve at 15 and multiplies by
    // LevelMultiplier(10).
    return curve.Evaluate(GetUpgradeMultiplier() * float(level)) * LevelMultiplier(level);
}

float Car2DParameters::GetCurrentCoinMultiplier(int level) const {
    return coinBonusCurve.Evaluate(float(level < 0 ? offlineEarningUpgradeIndex() : level));
}

// Prices

int Car2DParameters::GetPrice(int level) const {
    // The argument is the level already reached, so level 0 gives the price of the first upgrade.
    return RoundToInt(priceCurve.Evaluate(float(level)));
}

int Car2DParameters::GetCurrentMinUpgradePrice() const {
    return std::min({GetEngineUpgradePrice(), GetBoostUpgradePrice(), GetCoinsUpgradePrice()});
}

int Car2DParameters::GetCurrentMaxUpgradePrice() const {
    return std::max({GetEngineUpgradePrice(), GetBoostUpgradePrice(), GetCoinsUpgradePrice()});
}

int Car2DParameters::GetAverageUpgradePrice() const {
    // Summed as double, which avoids int overflow and keeps the fraction for rounding: 100, 150
    // and 151 give 134, where integer division would give 133.
    return RoundToInt((double(GetEngineUpgradePrice()) + GetBoostUpgradePrice() + GetCoinsUpgradePrice()) / 3);
}

DESCRIBE(Car2DParameters, Component) {
    FIELDS(hideUpgradesButtonsOnEveryNewLevel, priceCurve, parameterBoostPowerCurve, parameterBoostTimeCurve,
           parameterSpeedCurve, parameterTorqueCurve, parameterFrictionCurve, coinBonusCurve, timeScaleCurve,
           levelUpAnim, engineUpgradeButton, boostUpgradeButton, earningsUpgradeButton, vehicleAngularLimit,
           vehicleAngularSpeed);
    // These call Upgrade directly, past the button state and the wallet.
    OPERATIONS(ChangeEngineUpgradeButtonVal, ChangeBoostUpgradeButtonVal, ChangeOfflineUpgradeButtonVal);
}
