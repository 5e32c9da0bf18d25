/*
 * Keeps the levels of the three upgrade tracks in the settings store and spreads each change to
 * tuning, board, events and achievements. Facts holds what differs between the tracks, so the rest
 * of the code works on a Track value. Engine and tires have both a global level and one per game
 * level, while offline earnings are only global; the extreme mode uses separate keys. Create sets
 * the manager up once, on first use or on creation, and OnStart later draws the board, tunes the
 * vehicle and subscribes to level and car changes.
 */
#include "game/economy/upgrades/CarParameterManager.h"

#include <limits>

#include "engine/storage/SettingsStore.h"
#include "engine/ui/UiText.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/ui/ExtremeModeController.h"
#include "game/core/utils/Vibration.h"
#include "game/economy/upgrades/UpgradeButton.h"
#include "game/economy/upgrades/UpgradeTrack.h"
#include "game/level/goals/HitPointAnim.h"
#include "game/services/achievements/MobileGameServicesManager.h"
#include "game/vehicles/drawn_ramp/LineCreator.h"

using namespace engine;

static constexpr EditionSet UpgradesHiddenOnNewLevels =
    (ProjectTypeHelper::RagdollGroup | EditionSet{Edition18}).Without({Edition25});

const CarParameterManager::TrackFacts& CarParameterManager::Facts(Track track) {
    using Bonus = TQPluginsBinding::BonusType;
    using Sent = EventManager::EventType;
    // Indexed by Track, so the rows must keep the order of that enum. Offline earnings have no key
    // for the highest bought level, so HighestBought and SetHighestBought must not be called for
    // that track.
    static const std::array<TrackFacts, TrackCount> facts{
        {{engineUpgradeIndexName, engineUpgradeIndexNameExtreme, "maxUnlockedEngineUpgradeIndex", EngineUpgradeEvent,
          Bonus::upgrade_engine, Sent::UPGRADE_ENGINE_FOR_COINS, Sent::UPGRADE_ENGINE_FOR_VIDEO},
         {tiresUpgradeIndexName, tiresUpgradeIndexNameExtreme, "maxUnlockedBoostUpgradeIndex", BoostUpgradeEvent,
          Bonus::upgrade_boost, Sent::UPGRADE_BOOST_FOR_COINS, Sent::UPGRADE_BOOST_FOR_VIDEO},
         {offlineEarningUpgradeIndexName, offlineEarningUpgradeIndexNameExtreme, nullptr, CoinsBonusUpgradeEvent,
          Bonus::upgrade_bonus, Sent::UPGRADE_BONUS_FOR_COINS, Sent::UPGRADE_BONUS_FOR_VIDEO}}};
    return facts[track];
}

CarParameterManager* CarParameterManager::Instance() {
    CarParameterManager* manager = SceneSingleton::Instance();
    // Callers may ask before OnCreate has run, so the set-up is done on demand.
    if (manager) manager->Create();
    return manager;
}

void CarParameterManager::OnCreate() {
    SceneSingleton::OnCreate();
    Create();
}

void CarParameterManager::Create() {
    if (awaked) return;
    // Set before the work starts, so that a nested call of Instance() returns at once instead of
    // setting up again.
    awaked = true;
    // Only switches the flag on; in other editions the configured value stays.
    if (ProjectTypeHelper::Is(UpgradesHiddenOnNewLevels)) hideUpgradesButtonsOnEveryNewLevel = true;
    UpdateRemoteParameters();
    // The values were just read, but they are read once more when the plugins report that they are
    // ready.
    if (!TQPluginsBinding::IsReady())
        TQPluginsBinding::InitializationEvent.Subscribe(this, &CarParameterManager::TakeRemoteParameters);
    // Builds a linear price curve only if none was configured: from the price at level 0 to twenty
    // times the price at level 10, reached at level 200. If level 10 costs 500, level 200 costs
    // 10000.
    if (priceCurveLinear.keys.empty())
        priceCurveLinear = Curve::Linear(0, priceCurve.Evaluate(0), 200, 20 * priceCurve.Evaluate(10));
    // -1 means never written; the record then starts from the current global level. This covers
    // only the mode that is active now.
    for (Track track : {Engine, Tires})
        if (HighestBought(track) == -1) SetHighestBought(track, GlobalLevel(track));
    WireBoard();
}

void CarParameterManager::TakeRemoteParameters() {
    // Unsubscribes first, so this runs once; the board is then redrawn because prices may have
    // changed.
    TQPluginsBinding::InitializationEvent.Unsubscribe(this, &CarParameterManager::TakeRemoteParameters);
    UpdateRemoteParameters();
    UpdateBoard(-1);
}

void CarParameterManager::OnStart() {
    // These flags must be set before the calls below, since TuningLevel chooses between global and
    // per-level values by the first of them.
    if (ProjectTypeHelper::Is({Edition00, Edition11})) useUpgradesPerLevel = true;
    if (ProjectTypeHelper::Is({Edition00})) dontResetUpgradeLabel = true;
    FollowVideosOfPlayMenus();
    UpdateBoard(-1);
    UpdateCurrentCarParameters();
    LevelSelectController::LevelLoadedEvent.Subscribe(this, &CarParameterManager::LevelLoaded);
    NewCarCounterManager::SelectedCarEvent.Subscribe(this, &CarParameterManager::CarSelected);  // some earn more
}

void CarParameterManager::LevelLoaded(const std::string&, bool, const std::vector<SceneObject*>&) {
    // The per-level upgrades and the speed limit override can differ on the new level.
    UpdateCurrentCarParameters();
}

int CarParameterManager::MaxEngineUpgradesLevels() {
    const auto* manager = Instance();
    // Without a manager the normal cap of 199 applies.
    return manager && manager->dontResetUpgradeLabel ? std::numeric_limits<int>::max() : MaxUpgradesLevels;
}

int CarParameterManager::AvailableDrawRampChunks() {
    return MaxDrawRampChunks + LineCreator::VideoChunkCount();
}

// The hard mode has levels of its own.
static std::string KeyOfMode(const char* key, const char* keyExtreme) {
    return ExtremeModeController::IsExtreme() ? keyExtreme : key;
}
static std::string KeyOfMode(const char* key) {
    // Engine and tires records get their extreme key by suffix, as in
    // maxUnlockedEngineUpgradeIndexE.
    return ExtremeModeController::IsExtreme() ? std::string(key) + "E" : key;
}

int CarParameterManager::GlobalLevel(Track track) const {
    return SettingsStore::GetInt(KeyOfMode(Facts(track).key, Facts(track).keyExtreme));
}

void CarParameterManager::SetGlobalLevel(Track track, int level) {
    SettingsStore::SetInt(KeyOfMode(Facts(track).key, Facts(track).keyExtreme), level);
}

std::string CarParameterManager::KeyOnLevel(Track track, int prefsID) {
    // The mode suffix comes before the number: for prefsID 12 the engine key is
    // engineUpgradeIndex12, or engineUpgradeIndexE12 in extreme mode.
    return KeyOfMode(Facts(track).key, Facts(track).keyExtreme) + std::to_string(prefsID);
}

int CarParameterManager::LevelOnLevel(Track track) const {
    return SettingsStore::GetInt(KeyOnLevel(track, LevelSelectController::CurrentPrefsID()));
}

void CarParameterManager::SetLevelOnLevel(Track track, int level) {
    SettingsStore::SetInt(KeyOnLevel(track, LevelSelectController::CurrentPrefsID()), level);
}

int CarParameterManager::HighestBought(Track track) const {
    return SettingsStore::GetInt(KeyOfMode(Facts(track).highestBoughtKey), -1);
}

void CarParameterManager::SetHighestBought(Track track, int level) {
    SettingsStore::SetInt(KeyOfMode(Facts(track).highestBoughtKey), level);
}

int CarParameterManager::TuningLevel(Track track) const {
    // Offline earnings stay global even when the other two tracks count anew on each level.
    return useUpgradesPerLevel && track != OfflineEarnings ? LevelOnLevel(track) : GlobalLevel(track);
}

bool CarParameterManager::AnyUpgradesWasClicked() const {
    // With upgrades per level, engine and tires count only for the current level, but a global
    // offline earnings level above 0 still makes this true.
    return EngineLevelReadyToUse() > 0 || BoostLevelReadyToUse() > 0 || offlineEarningUpgradeIndex() > 0;
}

bool CarParameterManager::CanOverrideUpgrades() const {
    return overrideUpgradesOnFirstLevel && LevelSelectController::CurrentLevelIndex() == 0;
}

void CarParameterManager::ChangeLevel(Track track, int value) {
    // The levels are stored first, because tuning and board read them back from the store. Global
    // and per-level values are clamped separately: with a cap of 199, a global level of 199 stays
    // put while the level's own 3 becomes 4.
    const int cap = MaxEngineUpgradesLevels();
    SetGlobalLevel(track, Clamp(GlobalLevel(track) + value, 0, cap));
    if (track != OfflineEarnings) SetLevelOnLevel(track, Clamp(LevelOnLevel(track) + value, 0, cap));
    UpdateCurrentCarParameters();
    UpdateBoard(track);
    Vibration::PlayMediumVibe(false);
    // Listeners get the global level, even when the vehicle is tuned by the per-level one.
    Facts(track).changed.Raise(GlobalLevel(track));
    auto* achievements = MobileGameServicesManager::Instance();
    // Counts one purchase per call, whatever the size of the increase; lowering a level counts
    // none.
    if (value > 0 && achievements) achievements->RegisterUpgradePurchased(1);
}

void CarParameterManager::AddVideoReward(Track track) {
    ChangeLevel(track, 1);
    // Logged after the change and counted from 1: a rise from stored level 4 to 5 is logged as 6.
    EventManager::LogEventUpgrade(Facts(track).boughtForVideo, GlobalLevel(track) + 1);
}

void CarParameterManager::ClearAllUpgradesPerLevels() {
    auto* levels = LevelSelectController::Instance();
    if (!levels) return;
    // Offline earnings have no per-level values to clear. The global levels stay, and
    // currentParameters isn't recomputed here.
    for (const auto& level : levels->LevelParameters())
        for (Track track : {Engine, Tires}) SettingsStore::SetInt(KeyOnLevel(track, level.prefsID), 0);
}

DESCRIBE(CarParameterManager::CarParameters) {
    FIELDS(frictionSlip, frictionValue, torque, accelerationBoost, flyingBoost, flyingBoostTime, jumpBoost,
           coinsMultiplier, offlineEarning, startTimeScale, speedAcceleratioForce, maxUpVelocity, speedLimit);
}

DESCRIBE(CarParameterManager, Component) {
    // The remotely read price values and currentParameters are left out, as they are filled in at
    // run time.
    FIELDS(useUpgradesPerLevel, dontResetUpgradeLabel, hideUpgradesButtonsOnEveryNewLevel, overrideUpgradesOnFirstLevel,
           showPlayMenuWithOnlyUpgradeButtonsAtAttemptsEnd, downgradeFromLevelIndex, priceCurve, priceCurveLinear,
           minParameters, maxParameters, max200Parameters, engineUpgradeSteps, tiresUpgradeSteps,
           offlineEarningsUpgradeSteps, useFakeParametersFrom0To100Curve, useAvgParametersFrom0To100Curve,
           fakeParametersFrom0To100Curve, timeScaleCurve, parameterFlyingForceCurve, parameterMaxUpVelocityCurve,
           parameterSpeedAccelerationCurve, parameterCoinsMultiplierCurve, speedLimitCurve, engineUpgradeButton,
           tiresUpgradeButton, offlineEarningsUpgradeButton, engineVal, tiresVal, offlineEarningVal, levelUpAnim);
    // The cast picks the bool overload, since an int overload has the same name; the same goes for
    // the two operations below.
    OPERATION_AS(ChangeEngineVal,
                 static_cast<void (CarParameterManager::*)(bool)>(&CarParameterManager::ChangeEngineVal));
    OPERATION_AS(ChangeTiresVal,
                 static_cast<void (CarParameterManager::*)(bool)>(&CarParameterManager::ChangeTiresVal));
    OPERATION_AS(ChangeOfflineEarningVal,
                 static_cast<void (CarParameterManager::*)(bool)>(&CarParameterManager::ChangeOfflineEarningVal));
}
