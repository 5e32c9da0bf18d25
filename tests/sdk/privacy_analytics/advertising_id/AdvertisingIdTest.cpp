/*
 * Checks the service that asks the phone's Java side for the advertising id and derives a consent
 * status from the answer. A request starts a task that is finished by a scripted or built-in Java
 * answer while frames run. Requests made meanwhile share the same call, and the status is cached
 * afterwards, with an event when it changes. The tests also follow the id into the log, where it
 * must not appear in full.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/device/Java.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/advertising_id/AdvertisingIdConfigNode.h"
#include "sdk/privacy_analytics/advertising_id/IAdvertisingIdService.h"
#include "tests/support/Frames.h"
#include "tests/support/OwnNeighbours.h"
#include "tests/support/PhoneCalls.h"

using namespace engine;
using namespace Quorvane::AdvertisingId;
using testing::ElementsAre;
using enum Quorvane::Privacy::ConsentStatus;

static constexpr const char* phone = "com.quorvane.gaid.GoogleAdvertisingId";

// The neighbours have to be brought in before the service is asked for, as it is fetched from the
// running core.
static IAdvertisingIdService& Start() {
    BringOwnNeighbours("sdk_privacy_analytics_advertising_id");
    return *Core::GetService<IAdvertisingIdService>();
}

TEST(AdvertisingId, IsAskedForOnceForAllWhoWait) {
    IAdvertisingIdService& service = Start();
    EXPECT_EQ(service.GetCachedConsentStatus(), Unknown);
    // Both tasks are created before a frame has run, so the second finds the first still waiting
    // and joins it instead of calling the phone again.
    const Task<AdvertisingIdInfo> first = service.GetAdvertisingIdInfoAsync();
    const Task<AdvertisingIdInfo> second = service.GetAdvertisingIdInfoAsync();
    RunFrames(5);
    EXPECT_EQ(PhoneCalls("GoogleAdvertisingId").size(), 1);
    EXPECT_EQ(first.Result().Id, "00000000-0000-0000-0000-000000000001");
    EXPECT_EQ(second.Result().Id, first.Result().Id);
    EXPECT_EQ(service.GetCachedConsentStatus(), Granted);

    // Once the id is known, the log replaces it wherever it occurs and keeps only its last four
    // characters, here "0001". The rest of the address stays readable.
    Quorvane::Log::Error("https://track.example.org/?id=" + first.Result().Id + "&x=1");
    EXPECT_TRUE(Journal::Has("https://track.example.org/?id=...0001&x=1"));
    for (const auto& entry : Journal::Since(0, {Journal::Kind::Log}))
        EXPECT_EQ(entry.text.find(first.Result().Id), entry.text.npos) << entry.text;
}

TEST(AdvertisingId, TellsWhenTheUserChangesTheChoice) {
    IAdvertisingIdService& service = Start();
    std::vector<Quorvane::Privacy::ConsentStatus> heard;
    service.ConsentStatusChanged.Subscribe([&](auto status) { heard.push_back(status); });
    // False twice and then true: the first answer moves the status from Unknown to Granted, the
    // second changes nothing and is not reported, the third makes it Denied.
    for (const bool isLimited : {false, false, true}) {
        Java::Script(phone, "fetchAdvertisingIdInfo", [=](const JavaCall& call) {
            call.Answer("AdvertisingIdInfoReceived", isLimited, "id", "an error text changes nothing");
        });
        (void)service.GetAdvertisingIdInfoAsync();
        RunFrames(5);
    }
    EXPECT_THAT(heard, ElementsAre(Granted, Denied));
}

TEST(AdvertisingId, MayBeAskedForAgainAfterAFailure) {
    IAdvertisingIdService& service = Start();
    Java::Script(phone, "fetchAdvertisingIdInfo", [](const JavaCall&) { throw JavaError("not today"); });
    // The exception of the Java call reaches the caller through Result, with no frame needed. The
    // failed task must not be kept, or the next request would get the same error.
    EXPECT_THROW(service.GetAdvertisingIdInfoAsync().Result(), JavaError);
    Java::Script(phone, "fetchAdvertisingIdInfo",
                 [](const JavaCall& call) { call.Answer("AdvertisingIdInfoReceived", true, "id", ""); });
    const Task<AdvertisingIdInfo> info = service.GetAdvertisingIdInfoAsync();
    RunFrames(5);
    EXPECT_EQ(info.Result().ConsentStatus, Denied);
}

TEST(AdvertisingId, OfDesktopRunsIsRandom) {
    const Configuration::AdvertisingIdConfigNode one, other;
    // The shape of a version 4 UUID, with the variant digit fixed at 8. Each node makes its own,
    // so two of them differ.
    EXPECT_THAT(one.editorAdvertisingId,
                testing::MatchesRegex("[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-8[0-9a-f]{3}-[0-9a-f]{12}"));
    EXPECT_NE(one.editorAdvertisingId, other.editorAdvertisingId);
}
