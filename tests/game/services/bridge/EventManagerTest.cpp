/*
 * Drives EventManager with and without remote values and reads back what it left behind: events
 * counted by name through EventCount, campaign entries in the journal, and the stored video count.
 * Logging stays silent until remote values have come, so providing them is the first step wherever
 * an event is expected.
 */
#include <gtest/gtest.h>

#include "engine/storage/SettingsStore.h"
#include "game/services/bridge/EventManager.h"
#include "tests/game/services/bridge/BridgeScene.h"
#include "tests/support/RemoteConfig.h"

using namespace engine;
using Happening = EventManager::EventType;

TEST(EventManager, IsSilentUntilRemoteConfigurationHasCome) {
    MainScene().Open();
    EventManager::LogInterstitialAdEvent(Happening::INT_AD_SHOW);
    EXPECT_EQ(EventCount("INT_AD_SHOW"), 0);
    ProvideRemoteValues({});
    EventManager::LogInterstitialAdEvent(Happening::INT_AD_SHOW);
    EXPECT_EQ(EventCount("INT_AD_SHOW"), 1);
}

TEST(EventManager, NumbersLevelsAsThePlayerSeesThem) {
    ProvideRemoteValues({});
    MainScene().Open();
    EventManager::LogGameplayEvent(Happening::LEVEL_START);
    // With level 1 being played, the start is numbered 1 and the unlocked level 2. A single REVIVE
    // call logs two events, one bare and one with the level number.
    EventManager::LogGameplayEvent(Happening::UNLOCKED_NEW_LEVEL);
    EventManager::LogGameplayEvent(Happening::REVIVE);
    for (const char* name : {"LEVEL_START_1", "UNLOCKED_NEW_LEVEL_2", "REVIVE", "REVIVE_1"})
        EXPECT_EQ(EventCount(name), 1) << name;
}

TEST(EventManager, SendsToTheCampaignWhatRemoteConfigurationNames) {
    ProvideRemoteValues({{"APPSFLYER_EVENT_TRIGGER_VIDEO_AD_SUCCESS", "2;5"}});
    MainScene().Open();
    const auto watch = [] {
        EventManager::LogVideoAdEvent(Happening::VIDEO_AD_SUCCESS, TQPluginsBinding::BonusType::coins_store);
    };
    // The value 2 stands in the list "2;5" and is still refused until APPSFLYER_USE_EVENT_ALL is
    // true.
    EXPECT_FALSE(EventManager::CanUseAppsFlyerEventForValue(Happening::VIDEO_AD_SUCCESS, 2)) << "off by default";
    ProvideRemoteValues({{"APPSFLYER_USE_EVENT_ALL", "true"}});
    // This raises the video count to 1, which the list does not name; the second call makes it 2,
    // which it does.
    watch();
    EXPECT_FALSE(Journal::Has("REWARDED_VIDEO_"));
    watch();
    EXPECT_TRUE(Journal::Has("REWARDED_VIDEO_2"));
    EXPECT_EQ(SettingsStore::GetInt("EM_videoCount"), 2);
    EXPECT_FALSE(EventManager::CanUseAppsFlyerEventForValue(Happening::LEVEL_START, 2));
}

TEST(EventManager, TheVideoCountStopsAtItsLargestNumber) {
    ProvideRemoteValues({});
    // This is the largest 32-bit int, so a plain increment would overflow.
    SettingsStore::SetInt("EM_videoCount", 2147483647);
    EventManager::IncreaseVideoCount(Happening::VIDEO_AD_SUCCESS);
    EXPECT_EQ(EventManager::VideoSuccessCount(), 2147483647);
}
