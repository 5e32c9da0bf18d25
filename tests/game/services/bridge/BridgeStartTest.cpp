/*
 * Checks how the bridge starts up around a remote configuration fetch, how it tells that the game
 * is in store review, and how single values are read. AnswerRemoteConfig scripts the reply and has
 * to come before the scene opens, since the bridge fetches as it starts; an empty map makes the
 * fetch fail. InitializationEvent and the fetched values are static, so they carry over when the
 * main scene is loaded again.
 */
#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "engine/storage/SettingsStore.h"
#include "sdk/foundation/core/Core.h"
#include "tests/game/services/bridge/BridgeScene.h"
#include "tests/support/RemoteConfig.h"

using namespace engine;
using Utils::RemoteValue;

TEST(BridgeStart, AnnouncesItselfInEveryMainSceneButFetchesOnce) {
    AnswerRemoteConfig({{"_GAME_VERSION_ON_STORE", "1.0.0"}});
    int announcements = 0;
    TQPluginsBinding::InitializationEvent.Subscribe([&] { ++announcements; });
    OpenSceneWithBridge();
    EXPECT_TRUE(TQPluginsBinding::IsInitialized && TQPluginsBinding::IsReady());
    EXPECT_FALSE(TQPluginsBinding::IsInReview());
    EXPECT_EQ(announcements, 1);

    // A second fetch would now fail. The bridge staying ready shows that it uses the values it
    // already has.
    AnswerRemoteConfig({});
    Scenes::Load("Main");
    RunFor(1);
    EXPECT_EQ(announcements, 2);
    EXPECT_TRUE(TQPluginsBinding::IsReady());
}

TEST(BridgeStart, TheNextBridgeAwaitsTheFetchOfTheLastOne) {
    AnswerRemoteConfig({{"demo", "true"}}, 3);
    int announcements = 0;
    TQPluginsBinding::InitializationEvent.Subscribe([&] { ++announcements; });
    OpenSceneWithBridge(1);
    EXPECT_TRUE(RemoteValue::IsFetching());
    // The reply needs 3 s and the first bridge is gone after 1. At 2 s nothing is announced, at 4
    // s exactly once: the new bridge waits for the running fetch, and the old one stays silent.
    Scenes::Load("Main");
    RunFor(1);
    EXPECT_EQ(announcements, 0);
    RunFor(2);
    EXPECT_EQ(announcements, 1);
}

TEST(BridgeStart, FetchesAnewWhenTheSdkHasStoppedMeanwhile) {
    AnswerRemoteConfig({{"demo", "true"}}, 3);
    OpenSceneWithBridge(1);
    // Stopping the SDK drops the running fetch, so the next bridge must not wait for it. The 5 s
    // below cover the 3 s of a new one.
    Core::Deinitialize();
    EXPECT_FALSE(RemoteValue::IsFetching());
    Core::Initialize();
    Scenes::Load("Main");
    RunFor(5);
    EXPECT_TRUE(RemoteValue::IsRemoteConfigLoaded());
}

TEST(BridgeStart, GoesOnWithoutRemoteConfiguration) {
    AnswerRemoteConfig({});
    int announcements = 0;
    TQPluginsBinding::InitializationEvent.Subscribe([&] { ++announcements; });
    OpenSceneWithBridge();
    EXPECT_EQ(announcements, 1);
    EXPECT_TRUE(TQPluginsBinding::IsInitialized);
    // A failed fetch still initializes and announces the bridge, so listeners are not left
    // waiting; only IsReady tells the difference.
    EXPECT_FALSE(TQPluginsBinding::IsReady());
    EXPECT_TRUE(TQPluginsBinding::IsInReview()) << "newer than the 0.0 that nobody has replaced";

    AnswerRemoteConfig({{"_GAME_VERSION_ON_STORE", "1.0.0"}});
    Scenes::Load("Main");
    RunFor(1);
    EXPECT_TRUE(TQPluginsBinding::IsReady()) << "the next bridge tries again";
}

TEST(BridgeStart, IsInReviewWhileTheStoreHasAnOlderVersion) {
    // Parts compare as numbers, so 1.10 is above 1.9, and a missing part ranks below 0, so 1.2.0
    // is above 1.2. A store version that cannot be read, such as 1..2 or one with five parts,
    // counts as older, even if it starts with a higher number.
    const struct {
        const char *own, *store;
        bool isInReview;
    } cases[] = {{"1.2", "1.2.0", false}, {"1.2.0", "1.2", true}, {"2", "1,9", true},         {"1.10", "1.9", true},
                 {"1.9", "1.10", false},  {"1.0", "1.0b", true},  {"1.0", "1.2.3.4.5", true}, {"1.0", "1.-2", true},
                 {"1.0", "1..2", true},   {"1.0.0", "2.", true}};
    for (const auto& version : cases) {
        World::StartAfresh();
        Device::facts.version = version.own;
        AnswerRemoteConfig({{"_GAME_VERSION_ON_STORE", version.store}});
        OpenSceneWithBridge();
        EXPECT_EQ(TQPluginsBinding::IsInReview(), version.isInReview) << version.own << " and " << version.store;
        // The store's text is saved as received, even when it is no readable version.
        EXPECT_EQ(SettingsStore::GetText("_GAME_VERSION_ON_STORE"), version.store);
    }
}

TEST(RemoteValues, FollowThePhone) {
    AnswerRemoteConfig({{"interval", "60"}});
    OpenSceneWithBridge();
    EXPECT_EQ(RemoteValue::GetParameter("interval", 0), 60);
    // The phone can push new values by itself; they replace the fetched ones without another
    // fetch.
    Java::Listener("com.quorvane.firebase.remoteconfig.FirebaseRemoteConfigWrapper")
        ->Call("UpdateValues", RemoteValues({{"interval", "30"}}, true));
    RunFrames(3);
    EXPECT_EQ(RemoteValue::GetParameter("interval", 0), 30);
}

TEST(RemoteValues, AreTheDefaultWhenMissingOrUnreadable) {
    EXPECT_EQ(RemoteValue::GetParameter("int", 5), 5) << "before the fetch has ended";
    ProvideRemoteValues({{"flag", "1"},
                         {"on", " TRUE "},
                         {"int", " -7 "},
                         {"float", "1,5"},
                         {"word", "or"},
                         {"list", ";;3;4;"},
                         {"gap", "3;;4"}});
    EXPECT_EQ(RemoteValue::GetParameter("int", 5), -7);
    EXPECT_EQ(RemoteValue::GetParameter("word", 5), 5);
    // The comma is taken as a thousands separator, not as a decimal point, so "1,5" reads as 15.
    EXPECT_EQ(RemoteValue::GetParameter("float", 0.0f), 15);
    EXPECT_TRUE(RemoteValue::GetParameter("on", false));
    EXPECT_FALSE(RemoteValue::GetParameter("flag", false));
    EXPECT_EQ(RemoteValue::GetParameter("word", "AND", true), "OR");
    // Separators at the ends are ignored, but an empty part in the middle is no number and makes
    // the whole integer list empty. The text version keeps that part as an empty string.
    EXPECT_EQ(RemoteValue::GetSplitParametersInt(';', "list", ""), (std::vector{3, 4}));
    EXPECT_TRUE(RemoteValue::GetSplitParametersInt(';', "gap", "").empty());
    EXPECT_EQ(RemoteValue::GetSplitParameters(';', "gap", ""), (std::vector<std::string>{"3", "", "4"}));
}
