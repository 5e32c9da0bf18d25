/*
 * Checks the messaging service against a scripted phone: the push token, messages for the running
 * app, a phone without the Java class, and the notification that opened the app. Messages come in
 * as JSON through the bridge's listener or as extras of the host activity's intent. They go out
 * through the MessageReceived event and LastMessageData.
 */
#include "sdk/privacy_analytics/messaging/IFirebaseMessagingService.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/Journal.h"
#include "engine/device/Java.h"
#include "engine/storage/Resources.h"
#include "sdk/foundation/core/Core.h"
#include "tests/support/Frames.h"

using namespace engine;
using Quorvane::Firebase::IFirebaseMessagingService;
using Entries = Map<std::string, std::string>;

static constexpr const char* bridge = "com.halvorn.plugins.firebase.messaging.HVFirebaseMessagingService";

TEST(Messaging, FetchesThePushToken) {
    auto* messaging = Core::GetService<IFirebaseMessagingService>();
    std::string heard;
    messaging->TokenReceived.Subscribe([&](std::string token) { heard = token; });
    // The token is not there at once; it arrives during the following frames, together with the
    // event.
    EXPECT_FALSE(messaging->PushToken());
    RunFrames(5);
    EXPECT_EQ(messaging->PushToken(), "demo-token");
    EXPECT_EQ(heard, "demo-token");
}

TEST(Messaging, HandsOnTheMakersEntries) {
    auto* messaging = Core::GetService<IFirebaseMessagingService>();
    EXPECT_EQ(messaging->LastMessageData(), Entries());
    int count = 0;
    IFirebaseMessagingService::MessageData heard;
    messaging->MessageReceived.Subscribe([&](const IFirebaseMessagingService::MessageData& data) {
        ++count;
        heard = data;
    });
    // Only keys that begin with "halvorn." are passed on; the number 50 becomes "50" and null
    // becomes an empty text. A data object without such keys gives an empty map, whereas missing
    // data, data that is no object and text that is no JSON give no value at all.
    const struct {
        const char* json;
        IFirebaseMessagingService::MessageData data;
    } cases[] = {
        {R"({"data":{"halvorn.offer":"x","other":"y","halvorn.coins":50,"halvorn.none":null}})",
         Entries{{"halvorn.offer", "x"}, {"halvorn.coins", "50"}, {"halvorn.none", ""}}},
        {R"({"data":{"other":"y"}})", Entries()},
        {R"({"title":"no data"})", {}},
        {R"({"data":"text"})", {}},
        {"no JSON", {}},
    };
    for (const auto& [json, data] : cases) {
        count = 0;
        // Even a message that cannot be read must raise the event, and exactly once.
        Java::Listener(bridge)->Call("RemoteMessageReceived", json);
        RunFrames(2);
        EXPECT_EQ(count, 1) << json;
        EXPECT_EQ(heard, data) << json;
        // LastMessageData returns a plain map, so a message without data reads as an empty one
        // here.
        EXPECT_EQ(messaging->LastMessageData(), data.value_or(Entries())) << json;
    }
}

TEST(Messaging, DoesNothingOnAPhoneWithoutIt) {
    Java::Remove(bridge);
    // The service cannot start properly without its Java class, so its type is listed among the
    // ignored failures and Core can still hand it out.
    Resources::Provide("Core/config.json", R"({"servicesFacade":{"ignoredInitializationFailureTypes":[
        "Quorvane.Firebase.Android.AndroidFirebaseMessagingService"]}})");
    auto* messaging = Core::GetService<IFirebaseMessagingService>();
    ASSERT_TRUE(messaging);
    EXPECT_NO_THROW(messaging->ManualRegisterNotification());
    EXPECT_NO_THROW(messaging->ClearMessages());
}

/// The app was opened by a notification that carries these.
static void OpenWith(const Entries& extras) {
    // The extras are captured by value because the script runs after OpenWith has returned. Each
    // call builds a new bundle.
    Java::Script(Java::HostActivity, "getIntentExtras", [extras](const JavaCall&) {
        const JavaRef bundle = Java::New("android.os.Bundle");
        for (const auto& [key, value] : extras) bundle.Call("putString", key, value);
        return JavaValue(bundle);
    });
}

TEST(Messaging, FindsTheMessageThatOpenedTheApp) {
    // This has to be scripted before the service is first obtained, since the message must be
    // known right afterwards, without a fetch.
    OpenWith({{"google.message_id", "m1"}, {"halvorn.a", "private"}, {"other", "private"}});
    auto* messaging = Core::GetService<IFirebaseMessagingService>();
    EXPECT_EQ(messaging->LastMessageData(), (Entries{{"halvorn.a", "private"}}));
    int count = 0;
    messaging->MessageReceived.Subscribe([&](const IFirebaseMessagingService::MessageData&) { ++count; });
    // The intent still carries the id m1, and a message with a known id is not announced again.
    messaging->FetchMessages();
    EXPECT_EQ(count, 0) << "known already";
    // Extras without "google.message_id" do not count as a message, even if a key has the right
    // prefix.
    OpenWith({{"halvorn.a", "1"}});
    messaging->FetchMessages();
    EXPECT_EQ(count, 0) << "no message";
    OpenWith({{"google.message_id", "m2"}});
    messaging->FetchMessages();
    EXPECT_EQ(count, 1);

    Java::Listener(bridge)->Call("RemoteMessageReceived", R"({"data":{"halvorn.a":"private"}})");
    RunFrames(5);
    // Goes through the whole log so far: neither the contents of messages nor the push token may
    // appear in it. Both entries of the opening message had the value "private", so the one that
    // was filtered out is covered too.
    for (const auto& entry : Journal::Since(0, {Journal::Kind::Log}))
        for (const char* secret : {"private", "demo-token"})
            EXPECT_EQ(entry.text.find(secret), entry.text.npos) << entry.text;
}
