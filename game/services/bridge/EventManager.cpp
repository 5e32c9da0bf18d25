/*
 * Turns moments of the game into named analytics events. A log call checks that remote
 * configuration is ready, gathers parameters from the managers that exist at that moment, and
 * hands name and parameters to SendEvent. The helpers fill a dictionary owned by the caller and
 * may leave keys out, depending on the edition and the managers present, so events of one name can
 * differ in their keys. A few events also go to the attribution service when remote configuration
 * allows their value. The video count and the progress marks are kept in the settings store and
 * outlast a restart.
 */
#include "game/services/bridge/EventManager.h"

#include <limits>

#include "engine/math/Numbers.h"
#include "engine/outside/Attribution.h"
#include "engine/storage/SettingsStore.h"
#include "engine/text/Format.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/delivery/TrainGameManager.h"
#include "game/economy/result/ResultScreenManager.h"
#include "game/economy/roster/NewCarCounterManager.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/racing/match/CarTypeController.h"
#include "game/vehicles/car_2d/Car2DParameters.h"
#include "sdk/foundation/core/Core.h"

using namespace engine;
using Quorvane::Firebase::IFirebaseService;
using Utils::RemoteValue;
using Parameters = EventManager::Parameters;

// These names are sent as event names and also form remote configuration keys, so renaming a
// member changes what the analytics receive and which trigger list is read.
ENUM(EventManager::EventType, UPGRADE_ENGINE_FOR_COINS, UPGRADE_BOOST_FOR_COINS, UPGRADE_BONUS_FOR_COINS, RESULT_GET,
     LIVE_OPS_RESULT_GET, UPGRADE_ENGINE_FOR_VIDEO, UPGRADE_BOOST_FOR_VIDEO, UPGRADE_BONUS_FOR_VIDEO, RESULT_MULTIPLIER,
     OFFLINE_EARNINGS_MULTIPLIER, OFFLINE_EARNINGS_GET, LIVE_OPS_RESULT_MULTIPLIER, LEVEL_START, LEVEL_END,
     UNLOCKED_NEW_LEVEL, TRY_CAR_FOR_VIDEO, VIDEO_AD_CLICKED, VIDEO_AD_SUCCESS, VIDEO_AD_CANCELED, VIDEO_AD_FAILED,
     SKIP_BUTTON, TRY_LEVEL_FOR_VIDEO, VIDEO_BOX_COLLECTED, UNLOCK_LEVEL_FOR_VIDEO, UNLOCK_CAR_FOR_VIDEO, GAMEPLAY_LOOP,
     FORTUNE_WHEEL, FORTUNE_WHEEL_COINS, FORTUNE_WHEEL_GEMS, FORTUNE_WHEEL_VIDEO, FORTUNE_WHEEL_VIDEO_SUCCESS,
     FORTUNE_WHEEL_VIDEO_FAIL, INT_AD_SHOW, INT_AD_SUCCESS, INT_AD_FAILED, LEVEL_COMPLETED, REVIVE);

// In this edition the level number comes from CarTypeController, and gameplay events carry the
// games count alone.
static constexpr EditionSet MatchRace{Edition10};

// What many events tell about the player. The analytics take numbers as texts.

static std::string GamesPlayed() {
    auto* game = GameManager::Instance();
    return std::to_string(game ? game->AttemptsCounter() : 0);
}

// Adds the total number only when levels loop; otherwise the key is absent, not zero.
static void AddTotalLevelID(Parameters& parameters) {
    const auto* levels = LevelSelectController::Instance();
    if (levels && levels->loopLevels) parameters["LEVEL_TOTAL_ID"] = std::to_string(levels->TotalLevelID());
}

// Levels and variants count from 0 in the game and from 1 in the events: level index 4 with
// variant index 0 is sent as LEVEL_ID "5" and LEVEL_VARIANT_ID "1".
static void AddLevelIDToDict(Parameters& parameters) {
    if (ProjectTypeHelper::Is(MatchRace)) {
        if (const auto* race = CarTypeController::Instance())
            parameters["LEVEL_ID"] = std::to_string(race->CurrentLevel() + 1);
        // Returns even without a CarTypeController, so the level of LevelSelectController is not
        // sent in its place.
        return;
    }
    parameters["LEVEL_ID"] = std::to_string(LevelSelectController::CurrentLevelIndex() + 1);
    auto* levels = LevelSelectController::Instance();
    // -1 stands for no variant, and then the variant key is left out.
    const int variant = levels ? levels->CurrentVariantIndex() : -1;
    if (variant >= 0) parameters["LEVEL_VARIANT_ID"] = std::to_string(variant + 1);
    AddTotalLevelID(parameters);
}

// Upgrade indexes are also sent counted from 1. The source depends on the edition: none for the
// match race, Car2DParameters for two editions, CarParameterManager for the others.
static void AddUpgradesToDict(Parameters& parameters) {
    const auto add = [&](const char* key, int index) { parameters[key] = std::to_string(index + 1); };
    if (ProjectTypeHelper::Is(MatchRace)) return;
    if (ProjectTypeHelper::Is({Edition05, Edition08})) {
        const auto* upgrades = Car2DParameters::Instance();
        if (!upgrades) return;
        add("ENGINE_UPGRADE_LEVEL", upgrades->engineUpgradeIndex());
        // Of the two editions in this branch, only Edition05 reports a boost level.
        if (ProjectTypeHelper::Is({Edition05})) add("BOOST_UPGRADE_LEVEL", upgrades->boostUpgradeIndex());
        add("BONUS_UPGRADE_LEVEL", upgrades->offlineEarningUpgradeIndex());
    } else if (const auto* upgrades = CarParameterManager::Instance()) {
        add("ENGINE_UPGRADE_LEVEL", upgrades->engineUpgradeIndex());
        // The tires upgrade goes out under the boost key, so the event has the same keys in these
        // editions as in Edition05.
        add("BOOST_UPGRADE_LEVEL", upgrades->tiresUpgradeIndex());
        add("BONUS_UPGRADE_LEVEL", upgrades->offlineEarningUpgradeIndex());
    }
}

static void AddCarToDict(Parameters& parameters) {
    if (ProjectTypeHelper::Is({Edition05, Edition08, Edition10})) return;
    if (auto* roster = NewCarCounterManager::Instance())
        parameters["CAR_ID"] = std::to_string(roster->SelectedCarID() + 1);
}

static void AddStarsToDict(Parameters& parameters, EventManager::EventType eventType) {
    if (!ProjectTypeHelper::Is({Edition05})) return;
    auto* levels = LevelSelectController::Instance();
    const bool isNewLevel = eventType == EventManager::EventType::UNLOCKED_NEW_LEVEL;
    // The condition covers both cases: a newly unlocked level and a missing level controller each
    // give 0 stars.
    parameters["LEVEL_STARS_REACHED"] = std::to_string(isNewLevel || !levels ? 0 : levels->GetReachedStars());
}

// Sending

void EventManager::SendEvent(const std::string& name) {
    // Without an analytics service the event is dropped here; it is not kept for later.
    if (auto* analytics = Core::GetService<IFirebaseService>()) analytics->LogEvent(name);
}
void EventManager::SendEvent(const std::string& name, const Parameters& parameters) {
    if (auto* analytics = Core::GetService<IFirebaseService>()) analytics->LogEvent(name, parameters);
}
void EventManager::SendAppsFlyerEvent(const std::string& name, const Texts& values) {
    Attribution::SendEvent(name, values);
}

// Each kind of campaign event has its own remote switch, off by default; "ALL" reads
// APPSFLYER_USE_EVENT_ALL.
static bool IsAppsFlyerOn(const char* what) {
    return RemoteValue::GetParameter(Format("APPSFLYER_USE_EVENT_{0}", what), false);
}

// Passes only for the three event types below, with the general switch on and the value in the
// event's own trigger list. The match is exact, not a threshold: with the list "1;3", 3 passes
// while 2 and 4 do not.
bool EventManager::CanUseAppsFlyerEventForValue(EventType eventType, int triggerValue) {
    using enum EventType;
    const bool isKnown =
        eventType == UNLOCKED_NEW_LEVEL || eventType == VIDEO_AD_SUCCESS || eventType == LEVEL_COMPLETED;
    if (!isKnown || !IsAppsFlyerOn("ALL")) return false;
    // For this one edition and event the default list covers values 0 to 9, the first ten level
    // indexes, when remote configuration gives no list.
    const bool hasOwnList = eventType == LEVEL_COMPLETED && ProjectTypeHelper::Is({Edition12});
    const std::vector<int> triggers = RemoteValue::GetSplitParametersInt(
        ';', Format("APPSFLYER_EVENT_TRIGGER_{0}", NameOf(eventType)), hasOwnList ? "0;1;2;3;4;5;6;7;8;9" : "");
    return std::ranges::count(triggers, triggerValue) > 0;
}

static constexpr const char* VideoCountKey = "EM_videoCount";

// Reads the stored count on first use and answers from memory afterwards.
int EventManager::VideoSuccessCount() {
    if (_vsc < 0) _vsc = SettingsStore::GetInt(VideoCountKey);
    return _vsc;
}

void EventManager::IncreaseVideoCount(EventType eventType) {
    // Fetched through VideoSuccessCount so that the increase continues from the stored number even
    // when nothing has read it yet. At the largest int the count stays put, because adding 1 would
    // overflow.
    const int count = VideoSuccessCount();
    if (eventType != EventType::VIDEO_AD_SUCCESS || count == std::numeric_limits<int>::max()) return;
    _vsc = count + 1;
    SettingsStore::SetInt(VideoCountKey, _vsc);
}

// The run

void EventManager::LogGameplayEvent(EventType eventType) {
    if (!TQPluginsBinding::IsReady()) return;
    const std::string name = NameOf(eventType);
    if (ProjectTypeHelper::Is(MatchRace)) return SendEvent(name, {{"GAMES_PLAYED", GamesPlayed()}});

    const int selected = LevelSelectController::CurrentLevelIndex();
    // In the delivery editions the event's number follows the train game's level, while the checks
    // further down still use the selected level.
    const auto* delivery =
        ProjectTypeHelper::Is(ProjectTypeHelper::DeliveryGroup) ? TrainGameManager::Instance() : nullptr;
    const int level = delivery ? delivery->currentLevelIndex() : selected;
    // The unlocked level is the one after the current, hence 2 instead of 1. With level index 3,
    // LEVEL_END becomes LEVEL_END_4 and UNLOCKED_NEW_LEVEL becomes UNLOCKED_NEW_LEVEL_5.
    const int levelNumber = level + (eventType == EventType::UNLOCKED_NEW_LEVEL ? 2 : 1);

    Parameters parameters;
    AddCarToDict(parameters);
    AddUpgradesToDict(parameters);
    AddStarsToDict(parameters, eventType);
    // A revive is sent twice: first under its plain name, then below with the level number
    // appended. The keys added here stay in the dictionary and go with both.
    if (eventType == EventType::REVIVE) {
        parameters["GAMES_PLAYED"] = GamesPlayed();
        AddLevelIDToDict(parameters);
        SendEvent(name, parameters);
    }
    SendEvent(name + "_" + std::to_string(levelNumber), parameters);

    if (eventType == EventType::UNLOCKED_NEW_LEVEL) ReportUnlockedLevel(levelNumber);
    auto* levels = LevelSelectController::Instance();
    auto* result = ResultScreenManager::Instance();
    // Progress marks concern the first three levels, indexes 0 to 2, and only the first pass
    // through the levels.
    if (eventType == EventType::LEVEL_END && selected <= 2 && levels && levels->TotalLoopCount() == 0 && result)
        LogTessaroweEventy(selected, result->Progress01());
}

// Unlocking a level also stands for completing the selected one, so both campaign events start
// here. The trigger lists are compared with the selected level's index from 0, not with
// levelNumber. For index 4 and levelNumber 6, a list containing 4 lets UNLOCKED_LEVEL_6 and
// level_completed with LEVEL_ID "5" through.
void EventManager::ReportUnlockedLevel(int levelNumber) {
    const int index = LevelSelectController::CurrentLevelIndex();
    if (CanUseAppsFlyerEventForValue(EventType::UNLOCKED_NEW_LEVEL, index))
        SendAppsFlyerEvent("UNLOCKED_LEVEL_" + std::to_string(levelNumber),
                           {{"GAMES_PLAYED", GamesPlayed()}, {"VIDEO_COUNT", std::to_string(VideoSuccessCount())}});
    if (CanUseAppsFlyerEventForValue(EventType::LEVEL_COMPLETED, index))
        SendAppsFlyerEvent("level_completed", {{"LEVEL_ID", std::to_string(index + 1)}});
}

/// How far the player has come on the first levels; each mark is sent once on an install.
void EventManager::LogTessaroweEventy(int levelID, float levelProgress01) {
    const int percent = RoundToInt(levelProgress01 * 100);
    std::vector<int> marks{20, 40, 60, 80};
    // Edition00 has the four marks plus 100 on each level; the other editions use three marks of
    // their own on the first level.
    if (ProjectTypeHelper::Is({Edition00}))
        marks.push_back(100);
    else if (levelID == 0)
        marks = {30, 60, 90};
    for (int mark : marks) {
        const std::string key = Format("k{0}p{1}", levelID, mark);
        // Marks already passed in an earlier run are skipped. A first run reaching 0.65 on level
        // index 1 sends level_1_20, level_1_40 and level_1_60; a later run at 0.85 adds only
        // level_1_80.
        if (percent < mark || SettingsStore::GetInt(key) == 1) continue;
        SendEvent(Format("level_{0}_{1}", levelID, mark));
        SettingsStore::SetInt(key, 1);
    }
}

void EventManager::LogGameplayLoop() {
    if (!TQPluginsBinding::IsReady()) return;
    auto* levels = LevelSelectController::Instance();
    // Only loop counts up to 2 are reported, so the names end at GAMEPLAY_LOOP_2.
    if (!levels || !levels->loopLevels || levels->TotalLoopCount() > 2) return;
    Parameters parameters{{"GAMES_PLAYED", GamesPlayed()}};
    AddTotalLevelID(parameters);
    SendEvent(Format("{0}_{1}", EventType::GAMEPLAY_LOOP, levels->TotalLoopCount()), parameters);
}

// Ads

void EventManager::LogVideoAdEvent(EventType eventType, TQPluginsBinding::BonusType bonusType) {
    if (!TQPluginsBinding::IsReady()) return;
    // Counting comes before reading, so a successful video is included in its own event and
    // trigger check. With 2 stored, the next success sends VIDEO_COUNT 3 and, if 3 is in the
    // trigger list, REWARDED_VIDEO_3. Other ad events report the count unchanged.
    IncreaseVideoCount(eventType);
    const int count = VideoSuccessCount();
    SendEvent(NameOf(eventType),
              {{"TYPE", NameOf(bonusType)}, {"GAMES_PLAYED", GamesPlayed()}, {"VIDEO_COUNT", count}});
    if (eventType == EventType::VIDEO_AD_SUCCESS && CanUseAppsFlyerEventForValue(eventType, count))
        SendAppsFlyerEvent("REWARDED_VIDEO_" + std::to_string(count),
                           {{"GAMES_PLAYED", GamesPlayed()}, {"TYPE", NameOf(bonusType)}});
}

void EventManager::LogInterstitialAdEvent(EventType eventType) {
    if (TQPluginsBinding::IsReady()) SendEvent(NameOf(eventType), {{"GAMES_PLAYED", GamesPlayed()}});
}

void EventManager::LogVideoBoxCollected(int collectedVideoBox) {
    if (!TQPluginsBinding::IsReady()) return;
    Parameters parameters{{"VIDEO_BOX_COLLECTED", collectedVideoBox}, {"GAMES_PLAYED", GamesPlayed()}};
    AddLevelIDToDict(parameters);
    AddUpgradesToDict(parameters);
    SendEvent(NameOf(EventType::VIDEO_BOX_COLLECTED), parameters);
}

// Purchases and buttons

void EventManager::LogEventUpgrade(EventType eventType, int upgradeLevel) {
    if (TQPluginsBinding::IsReady()) SendEvent(NameOf(eventType), {{"UPGRADE_LEVEL", std::to_string(upgradeLevel)}});
}

void EventManager::LogGetCoinsEvent(EventType eventType, int rewardValue, int multiplier) {
    if (!TQPluginsBinding::IsReady()) return;
    Parameters parameters;
    AddLevelIDToDict(parameters);
    // The reward and its multiplier are sent separately, as passed in; no product is formed here.
    parameters["REWARD_VALUE"] = std::to_string(rewardValue);
    parameters["MULTIPLIER"] = std::to_string(multiplier);
    AddUpgradesToDict(parameters);
    SendEvent(NameOf(eventType), parameters);
}

// Unlike AddLevelIDToDict, this uses LevelSelectController in every edition and adds no variant.
static Parameters SelectedLevel() {
    Parameters parameters{{"LEVEL_ID", std::to_string(LevelSelectController::CurrentLevelIndex() + 1)}};
    AddTotalLevelID(parameters);
    return parameters;
}

void EventManager::LogCarForVideoEvent(EventType eventType, int carID) {
    if (!TQPluginsBinding::IsReady()) return;
    Parameters parameters = SelectedLevel();
    // The number goes out as given, without the 1 that AddCarToDict adds to the selected car.
    parameters["CAR_ID"] = std::to_string(carID);
    SendEvent(NameOf(eventType), parameters);
}

// Here the caller names the level, by its index from 0, and the car is identified by name.
void EventManager::LogCarForVideoEvent(EventType eventType, int level, const std::string& carName) {
    if (TQPluginsBinding::IsReady())
        SendEvent(NameOf(eventType), {{"LEVEL_ID", std::to_string(level + 1)}, {"CAR_ID", carName}});
}

// LEVEL_ID is the level selected now, TRY_LEVEL_ID the one offered for the video, sent as given.
// Trying and unlocking share these keys and differ in the event name.
static void LogLevelForVideo(EventManager::EventType eventType, int level) {
    if (!TQPluginsBinding::IsReady()) return;
    Parameters parameters = SelectedLevel();
    parameters["TRY_LEVEL_ID"] = std::to_string(level);
    EventManager::SendEvent(NameOf(eventType), parameters);
}
void EventManager::LogTryLevelForVideoEvent(int tryLevelID) {
    LogLevelForVideo(EventType::TRY_LEVEL_FOR_VIDEO, tryLevelID);
}
void EventManager::LogUnlockLevelForVideoEvent(int unlockLEvelID) {
    LogLevelForVideo(EventType::UNLOCK_LEVEL_FOR_VIDEO, unlockLEvelID);
}

void EventManager::LogSocialButtonEvent(const std::string& socialTypeName) {
    if (TQPluginsBinding::IsReady())
        SendEvent(Upper(socialTypeName, Locale::Invariant()) + "_BUTTON_DOWN", {{"GAMES_PLAYED", GamesPlayed()}});
}

void EventManager::LogButtonEvent(EventType eventType) {
    if (!TQPluginsBinding::IsReady()) return;
    Parameters parameters{{"GAMES_PLAYED", GamesPlayed()}};
    AddLevelIDToDict(parameters);
    AddCarToDict(parameters);
    AddUpgradesToDict(parameters);
    SendEvent(NameOf(eventType), parameters);
}

void EventManager::LogCustomEvent(const std::string& eventName) {
    if (TQPluginsBinding::IsReady()) SendEvent(eventName);
}

// Depends on a remote switch of its own, not on the general one that CanUseAppsFlyerEventForValue
// asks.
void EventManager::LogCustomAppsflyerEvent(const std::string& eventName) {
    if (TQPluginsBinding::IsReady() && IsAppsFlyerOn("GAMEPLAY_10_TIMES_PER_DAY"))
        SendAppsFlyerEvent(eventName, {{"GAMES_PLAYED", GamesPlayed()}});
}

DESCRIBE(EventManager, Component) {}
