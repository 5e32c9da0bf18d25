/*
 * Calls the tracker directly and compares the lines that each receiver hears about the device,
 * ads, clicks and the source of the install. Settings come from the node and from remote values,
 * which SetConfiguration() brings together. Heard() returns what has come in since the last call
 * and empties it, so the helpers call it first to drop older lines. The last test checks the texts
 * that describe the installed modules.
 */
#include "sdk/privacy_analytics/business_logic/BasicAnalyticsTracking.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Receivers.h"
#include "engine/core/Describe.h"
#include "engine/device/Device.h"
#include "engine/storage/Resources.h"
#include "engine/storage/SettingsStore.h"
#include "sdk/foundation/config/Json.h"
#include "sdk/privacy_analytics/business_logic/BusinessLogicAttributionAdditionalDataSource.h"
#include "tests/support/Frames.h"

using namespace Receivers;
using BusinessLogic::BasicAnalyticsTracking;
using engine::Device;
using engine::SettingsStore;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

using BasicAnalytics = Trackers;

TEST_F(BasicAnalytics, KnowATabletByItsSize) {
    BasicAnalyticsTracking phone(node);
    // The constructor itself reports the size. Only a phone gives a line; a tablet is recognised
    // by silence.
    EXPECT_THAT(Heard(), ElementsAre("analytics once no_tablet"));
    Device::facts.dpi = 300;  // 7.3 inches
    BasicAnalyticsTracking tablet(node);
    EXPECT_THAT(Heard(), IsEmpty());
}

TEST_F(BasicAnalytics, WaitForTheConsentWithWhatTheySayOnce) {
    // Withheld before the tracker is made, so that even the line from the constructor has to wait.
    Receivers::Analytics::hasConsent = false;
    const auto tracking = std::make_shared<BasicAnalyticsTracking>(node);
    Device::facts.model = "Fast 5";
    tracking->SetConfiguration(node, Remote({{"HIGH_PERFORMANCE_DEVICES", "Fast 5"}}));
    // Neither the refusal nor the consent sends anything at once. The lines kept back follow in
    // the next frame, in the order in which they arose.
    for (const bool hasConsent : {false, true}) tracking->OnConsentChanged(hasConsent);
    EXPECT_THAT(HeardBy("analytics"), IsEmpty());
    RunFrames(1);
    EXPECT_THAT(Heard(), ElementsAre("analytics once no_tablet", "analytics once high_performance_device"));
}

TEST_F(BasicAnalytics, TellHowAdsWent) {
    BasicAnalyticsTracking tracking(node);
    // Drops the no_tablet line of the constructor.
    Heard();
    tracking.TrackAdFill("rewarded");
    tracking.TrackAdDisplay("rewarded", "garage");
    tracking.TrackAdDisplay("interstitial", "garage");
    tracking.TrackAdFail("interstitial", "garage");
    // Two displays give three lines, as ad_video comes on top and names the place but no type.
    EXPECT_THAT(Heard(), ElementsAre(R"(analytics ad_fill ad_type="rewarded")",
                                     R"(analytics ad ad_type="rewarded" ad_location="garage")",
                                     R"(analytics ad_video ad_location="garage")",
                                     R"(analytics ad ad_type="interstitial" ad_location="garage")",
                                     R"(analytics ad_fail ad_type="interstitial" ad_location="garage")"));
}

TEST_F(BasicAnalytics, ReportClicksToWhomTheSwitchesName) {
    BasicAnalyticsTracking tracking(node);
    const auto click = [&](bool isCrossPromotion) {
        Heard();
        tracking.TrackAdClick(isCrossPromotion);
        return Heard();
    };
    // All switches are off until the settings turn one on.
    EXPECT_THAT(click(true), IsEmpty());
    node->mmpMediationClickedEvents = node->tikTokCrossPromotionClickedEvents = true;
    // Without remote values the switches of the node decide alone.
    tracking.SetConfiguration(node, nullptr);
    EXPECT_THAT(click(false), ElementsAre("attribution mediation_click"));
    // A remote value beats the node: "no" turns off the mediation click that the node allows, and
    // "True" counts despite its capital. Nothing remote names the videos switch, so the one in the
    // node stands.
    const auto remote = Remote({{"MEDIATION_CLICK_MMP", "no"}, {"CP_CLICK_FB", "True"}, {"CP_CLICK_MMP", "true"}});
    tracking.SetConfiguration(node, remote);
    EXPECT_THAT(click(false), IsEmpty());
    EXPECT_THAT(click(true), ElementsAre("friends cp_click", "attribution cp_click", "videos cp_click"));
    // Now the remote values are ignored, and only the videos switch of the node is left for cross
    // promotion.
    node->importFirebaseConfig = false;
    tracking.SetConfiguration(node, remote);
    EXPECT_THAT(click(true), ElementsAre("videos cp_click"));
}

TEST_F(BasicAnalytics, SayWhereTheInstallCameFrom) {
    struct Case {
        const char *conversion, *source;
        std::vector<std::string> properties;
    };
    // A null source counts as organic, and the status Organic outweighs a named source. A status
    // that is no text stops the whole report, campaign included, while a missing one only leaves
    // out the network.
    const Case cases[] = {{R"({"af_status":"Non-organic","media_source":"net","campaign":"summer","af_ad":"video"})",
                           "net",
                           {"ad_network: net", "campaign: summer", "creative: video"}},
                          {R"({"af_status":"Non-organic","media_source":null})", "organic", {"ad_network: organic"}},
                          {R"({"af_status":"Organic","media_source":"net"})", "organic", {"ad_network: organic"}},
                          {R"({"af_status":["?"],"campaign":"summer"})", "unknown", {}},
                          {R"({"campaign":"summer"})", "unknown", {"campaign: summer"}}};
    BasicAnalyticsTracking tracking(node);
    for (const Case& one : cases) {
        // Removes the source stored by the case before, which could otherwise pass for the result
        // of this one.
        SettingsStore::DeleteAll();
        Heard();
        using Data = Attribution::IAttributionService::Data;
        tracking.ConversionDataReceived(Serialization::Json::Json::DeserializeFromString<Data>(one.conversion));
        EXPECT_EQ(HeardBy("analytics"), one.properties) << one.conversion;
        // The fallback makes "unknown" the result also when nothing was stored.
        EXPECT_EQ(SettingsStore::GetText(BasicAnalyticsTracking::AdSourceKey, "unknown"), one.source);
    }
    tracking.ConversionDataFail("offline");
    EXPECT_THAT(Heard(), ElementsAre("analytics ad_network: unknown"));
}

TEST_F(BasicAnalytics, ReportFastPhones) {
    BasicAnalyticsTracking tracking(node);
    const auto configure = [&](Values values) {
        Heard();
        tracking.SetConfiguration(node, Remote(std::move(values)));
        return Heard();
    };
    const std::string analytics = "analytics once high_performance_device", friends = "friends high_performance_device",
                      videos = "videos high_performance_device", attribution = "attribution high_performance_device";
    Device::facts.model = "Fast 5";
    // Without a list of devices there is no verdict yet, and nobody is told.
    EXPECT_THAT(configure({}), IsEmpty());
    // The list is split at commas and the second entry matches. By default attribution is left
    // out.
    EXPECT_THAT(configure({{"HIGH_PERFORMANCE_DEVICES", "Fast 4,Fast 5"}}), ElementsAre(analytics, friends, videos));
    // No list comes this time, so the earlier match still holds, while the switches take friends
    // out and bring attribution in.
    EXPECT_THAT(
        configure({{"HIGH_PERFORMANCE_FACEBOOK_TRACKING", "false"}, {"HIGH_PERFORMANCE_APPSFLYER_TRACKING", "true"}}),
        ElementsAre(analytics, videos, attribution))
        << "the last verdict stands";
    // A list without this model turns the verdict around, and the empty configuration after it
    // keeps that one too.
    EXPECT_THAT(configure({{"HIGH_PERFORMANCE_DEVICES", "Fast 4"}}), IsEmpty());
    EXPECT_THAT(configure({}), IsEmpty());
}

TEST(AdditionalDataSource, TellsTheVersionsOfTheModules) {
    // Builds one entry of the version file; the slash in the version has to come through
    // unchanged.
    const auto module = [](const std::string& id) {
        return R"({"id":")" + id + R"(","version":"1.2/x","displayName":"","subscriptionStream":"public"})";
    };
    struct Case {
        std::string modules;
        const char *ads, *af, *cp;
    };
    // "ads" joins the version of the mediation, empty if there is none, with IS for main_mediation
    // and AL otherwise. "cp" joins the version of cross promotion with the selector, each "-" if
    // absent; tq wins over pt when both selectors are there.
    const Case cases[] = {
        {"", " AL", "", "- -"},
        {module("main_mediation") + "," + module("appsflyer_sdk") + "," + module("cross_promotion"), "1.2/x IS",
         "1.2/x", "1.2/x -"},
        {module("applovin_max") + "," + module("advertisements_pattern_selector"), "1.2/x AL", "", "- pt"},
        {module("tqsdk_selector") + "," + module("advertisements_pattern_selector"), " AL", "", "- tq"}};
    for (const Case& one : cases) {
        // Each case needs a fresh world, so that versions read for the case before can't be seen.
        engine::World::StartAfresh();
        engine::Resources::Provide("Core/CoreModuleVersions.json", "[" + one.modules + "]");
        EXPECT_THAT(BusinessLogic::BusinessLogicAttributionAdditionalDataSource::GetAdditionalData(),
                    ElementsAre(Pair("ads", one.ads), Pair("af", one.af), Pair("cp", one.cp)));
    }
}
