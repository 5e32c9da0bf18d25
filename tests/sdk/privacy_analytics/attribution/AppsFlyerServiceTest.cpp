/*
 * Runs the attribution service among scripted neighbours and compares the calls its provider
 * receives, as text and in order. StartAttribution() makes the service from JSON settings,
 * Consents::Answer() plays the player, and RunFrames() lets the gathering of additional data end,
 * after which the provider starts. Events of the service are checked through lambdas that note
 * what they heard. Tests with several cases begin each one with World::StartAfresh(), so that no
 * earlier start counts.
 */
#include "sdk/privacy_analytics/attribution/AppsFlyerService.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Neighbours.h"
#include "engine/core/World.h"
#include "engine/device/Device.h"
#include "sdk/foundation/config/Json.h"

using namespace engine;
using namespace Quorvane::Attribution;
using namespace Quorvane::Attribution::AppsFlyer;
using namespace Scripted;
using Configuration::AppsFlyerConfigNode;
using Configuration::AppsFlyerCustomerUserIdSource;
using Privacy::ConsentStatus;
using Privacy::ConsentType;
using testing::Contains;
using testing::ElementsAre;
using testing::Not;

// Gives both answers that a start waits for. Legal is denied on purpose: a refusal is as good as a
// consent for starting.
static void AnswerAll() {
    Consents::Answer(ConsentType::Legal, ConsentStatus::Denied);
    Consents::Answer(ConsentType::AdvertisingIdentifier, ConsentStatus::Granted);
}

TEST(AppsFlyerService, StartsOnceTheAnswersAndTheAdditionalDataAreThere) {
    auto& service = StartAttribution(R"(,"userInviteAttribution":true,"oneLinkId":"abcd","debugMode":true)");
    int started = 0;
    // Adds 1 only if the service already calls itself started while the event is raised; an event
    // that came before the state changed would leave 0.
    service.AttributionProviderStarted.Subscribe([&] { started += service.IsAttributionProviderStarted(); });
    // These calls come before any consent is given; the start itself is not among them.
    EXPECT_THAT(ProviderCalls(), ElementsAre(R"(Init("key", "com.demo.game"))", "SubscribeDeepLinks()",
                                             "SetDebug(true)", "ReadConsentText(true)"));

    // Leaves the calls of the setup out of the comparison below.
    const uint64_t mark = Journal::Mark();
    AnswerAll();
    // Asks for a start while one is already waiting for data, and line by line below once more
    // after it happened; neither may lead to a second Start().
    service.StartAttributionProvider();
    EXPECT_EQ(started, 0) << "the data comes in a later frame";
    RunFrames(3);
    service.StartAttributionProvider();
    // The token arrives after the start and is passed on as the uninstall token.
    Core::GetService<Firebase::IFirebaseMessagingService>()->TokenReceived.Raise("token");
    RunFrames(3);
    EXPECT_EQ(started, 1);
    EXPECT_THAT(ProviderCalls(mark),
                ElementsAre(R"(SetInviteLink("abcd"))", "Start()", R"(SetUninstallToken("token"))"));
}

TEST(AppsFlyerService, ARefusalIsAnAnswerAndAnUnknownOneIsNone) {
    // Granted, Denied and Unavailable let the provider start, Unknown does not, although an entry
    // for it exists.
    for (const auto& [status, starts] : {std::pair(ConsentStatus::Unknown, false),
                                         {ConsentStatus::Granted, true},
                                         {ConsentStatus::Denied, true},
                                         {ConsentStatus::Unavailable, true}}) {
        World::StartAfresh();
        auto& service = StartAttribution();
        // The advertising answer alone never suffices, whatever it is; the legal one has to
        // follow.
        Consents::Answer(ConsentType::AdvertisingIdentifier, status);
        RunFrames(3);
        EXPECT_FALSE(service.IsAttributionProviderStarted()) << "nobody has asked about data yet";
        Consents::Answer(ConsentType::Legal, ConsentStatus::Granted);
        RunFrames(3);
        EXPECT_EQ(service.IsAttributionProviderStarted(), starts) << int(status);
    }
}

TEST(AppsFlyerService, SharesNoDataOfChildrenWheneverTheyAnswered) {
    // The refusal can be there already, come before the other answers, or come after them while
    // the start still waits for its data.
    enum Moment { BeforeTheStart, WhileWaiting, WhileGatheringData };
    for (const Moment moment : {BeforeTheStart, WhileWaiting, WhileGatheringData}) {
        World::StartAfresh();
        // Written straight into the answers, without ConsentChanged, so the service has to look it
        // up by itself.
        if (moment == BeforeTheStart) Consents::answers[ConsentType::AgeCompliance] = ConsentStatus::Denied;
        StartAttribution();
        if (moment == WhileWaiting) Consents::Answer(ConsentType::AgeCompliance, ConsentStatus::Denied);
        AnswerAll();
        if (moment == WhileGatheringData) Consents::Answer(ConsentType::AgeCompliance, ConsentStatus::Denied);
        RunFrames(3);
        const auto calls = ProviderCalls();
        // Stops the test here when there are fewer than two calls, since end() - 2 would then
        // point before the beginning.
        ASSERT_GE(calls.size(), 2u);
        // The filter must be the call right before Start(), so that the provider begins with it in
        // force.
        EXPECT_THAT(std::vector(calls.end() - 2, calls.end()), ElementsAre(R"(SetPartnerFilter(["all"]))", "Start()"));
    }
}

TEST(AppsFlyerService, AStopCancelsAStartThatWaitsForData) {
    auto& service = StartAttribution();
    AnswerAll();
    // Both answers are in, but no frame has run yet, so the start is still pending when the
    // service is shut down.
    service.Deinitialize();
    RunFrames(3);
    EXPECT_THAT(ProviderCalls(), Not(Contains("Start()")));
}

TEST(AppsFlyerService, TellsWhereTheInstallCameFrom) {
    // conversion and error are what the provider replies; heard is what the listeners should have
    // noted at the end.
    struct Case {
        const char *conversion, *error, *heard;
        ConversionStatus status;
    };
    const Case cases[] = {
        {R"({"af_status":"Non-organic","media_source":"net","more":{"a":1}})", "", "net", ConversionStatus::Received},
        {"no json", "", "failed", ConversionStatus::Failed},
        {"", "", "failed", ConversionStatus::Failed},
        {"", "offline", "offline", ConversionStatus::Failed}};
    for (const Case& one : cases) {
        World::StartAfresh();
        auto& service = StartAttribution();
        std::string heard;
        service.ConversionDataReceived.Subscribe([&](IAttributionService::Data data) {
            // Reads the value as a std::string, so this works only for a source that is text.
            heard = *static_cast<std::string*>(data.Find("media_source")->Data());
        });
        service.ConversionDataFailed.Subscribe(
            [&](std::string error) { heard = error == "offline" ? error : "failed"; });
        // The replies have to be set before AnswerAll() clears the way for the start.
        engine::Attribution::answers.conversion = one.conversion;
        engine::Attribution::answers.conversionError = one.error;
        AnswerAll();
        RunFrames(20);
        EXPECT_EQ(heard, one.heard) << one.conversion;
        EXPECT_EQ(service.ConversionDataStatus(), one.status);
        EXPECT_EQ(service.ConversionData().has_value(), one.status == ConversionStatus::Received);
    }
}

TEST(AppsFlyerService, KeepsTheLastLinkThatWasFound) {
    auto& service = StartAttribution();
    std::vector<std::string> heard;
    service.DeepLinkDataReceived.Subscribe([&](IAttributionService::Data data) {
        heard.push_back(*static_cast<std::string*>(data.Find("page")->Data()));
    });
    service.DeepLinkDataFailed.Subscribe([&](std::string error) { heard.push_back(error); });
    // Feeds the listener object directly, so the replies are handled at once and no frames are
    // needed.
    auto* listener = FindObject("AppsFlyerListener")->Get<AppsFlyerListener>();
    // One link is found, one is not, and one error names its reason. A status that is no text and
    // a reply that is no JSON both end as UNEXPECTED.
    for (const char* response : {R"({"status":"FOUND","deepLink":{"page":"garage"}})", R"({"status":"NOT_FOUND"})",
                                 R"({"status":"ERROR","error":"NETWORK"})", R"({"status":{}})", "?"})
        listener->OnDeepLink(response);
    EXPECT_THAT(heard, ElementsAre("garage", "Deep link not found", "Deep link Error:  NETWORK",
                                   "Deep link Error:  UNEXPECTED", "Deep link Error:  UNEXPECTED"));
    // The status follows the last reply, while the data of the only link found outlives the four
    // failures after it.
    EXPECT_EQ(service.DeepLinkDataStatus(), DeepLinkStatus::Error);
    EXPECT_TRUE(service.DeepLinkData()->Contains("page"));
}

TEST(AppsFlyerService, SendsRevenueAsTheProviderReadsIt) {
    // German writes 1.5 as "1,5"; the provider must get "1.5" whatever the locale of the device.
    Device::facts.locale = "de-DE";
    auto& service = StartAttribution();
    const uint64_t mark = Journal::Mark();
    service.TrackPurchase(1.5, "EUR", "gems");
    // Six kinds of mediation go in but five calls are expected, so one of them is left out without
    // a call.
    for (const auto mediation :
         {AdRevenueMediation::MainMediation, AdRevenueMediation::AppLovinMax, AdRevenueMediation::Custom,
          AdRevenueMediation::Direct, AdRevenueMediation::AdMob, AdRevenueMediation::Other})
        service.LogAdRevenue("net", mediation, 0.25, "USD", {{"ad_unit", "banner"}});
    std::vector<std::string> calls = ProviderCalls(mark);
    EXPECT_EQ(calls[0], R"(SendEvent("af_purchase", {af_currency="EUR", af_revenue="1.5", af_quantity="1", )"
                        R"(af_content_id="gems"}))");
    // Drops the purchase checked above, so that only the ad revenue remains.
    calls.erase(calls.begin());
    const auto revenue = [](const std::string& code) {
        return R"(LogAdRevenue("net", )" + code + R"(, "USD", 0.25, {ad_unit="banner"}))";
    };
    EXPECT_THAT(calls, ElementsAre(revenue("2"), revenue("3"), revenue("13"), revenue("14"), revenue("1")));
}

TEST(AppsFlyerConfigNode, TakesOverTheOlderFieldOnce) {
    using Quorvane::Serialization::Json::Json;
    const auto read = [](const char* text) { return Json::DeserializeFromString<AppsFlyerConfigNode>(text); };
    // Without the completed mark the older field decides. It is absent here, so GameServices
    // replaces the 1 that was read.
    EXPECT_EQ(read(R"({"customerUserIdSource":1})").customerUserIdSource, AppsFlyerCustomerUserIdSource::GameServices);
    // With the mark the 1 is kept, and it stands for DeveloperProvided.
    EXPECT_EQ(read(R"({"customerUserIdSource":1,"customerUserIdSourceMigrationCompleted":true})").customerUserIdSource,
              AppsFlyerCustomerUserIdSource::DeveloperProvided);

    AppsFlyerConfigNode older;
    older.startRequiresCustomUserId = true;
    EXPECT_TRUE(older.IsValid());
    EXPECT_EQ(older.customerUserIdSource, AppsFlyerCustomerUserIdSource::DeveloperProvided);
    older.userInviteAttribution = true;
    // The node was valid without an id until invites were switched on. From then on an empty id
    // and one of three characters are refused, and four characters pass.
    for (const auto& [id, isValid] : {std::pair("", false), {"abc", false}, {"abcd", true}}) {
        older.oneLinkId = id;
        EXPECT_EQ(older.IsValid(), isValid) << id;
    }
}
