/*
 * Checks when the Google ads service configures and starts the mobile ads SDK, depending on the
 * player's consent and the settings. StartSdk brings up the SDK with the answers known so far, a
 * test may give further answers through the scripted consent service, and the calls that reach the
 * ads SDK are read back from the journal as text. Immersive ads start a little later than the
 * rest, so tests that expect them let time pass first.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/Journal.h"
#include "engine/storage/Resources.h"
#include "sdk/ads/google/GoogleImmersiveInGameAdsService.h"
#include "tests/support/Frames.h"
#include "tests/support/OwnNeighbours.h"
#include "tests/support/ScriptedConsent.h"

using namespace engine;
using Quorvane::GoogleMobileAds::GoogleMobileAdsService;
using Quorvane::GoogleMobileAdsNative::GoogleImmersiveInGameAdsService;
using Quorvane::Privacy::ConsentStatus;
using Quorvane::Privacy::ConsentType;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The neighbours and the configuration have to be in place before the start, which already acts on
// the known answers.
ScriptedConsent* StartSdk(ScriptedConsent::Answers known = {}, const std::string& settings = "") {
    BringOwnNeighbours("sdk_ads_google");
    Resources::Provide("Core/config.json", R"({"GoogleMobileAds":{)" + settings + "}}");
    return ScriptedConsent::Start(std::move(known));
}

// Returns the SDK entries in the order they were made. A mark from Journal::Mark leaves out what
// came before it; the default takes in the whole journal.
std::vector<std::string> Calls(uint64_t mark = 0) {
    std::vector<std::string> calls;
    for (const auto& entry : Journal::Since(mark, {Journal::Kind::Sdk})) calls.push_back(entry.text);
    return calls;
}

constexpr const char* entry = GoogleMobileAdsService::AdMobUsercentricsServiceId;
// The expected journal lines: the brackets hold the test devices, and the number that follows is 1
// after Granted and 2 after Denied.
const std::string personal = "MobileAds.SetConfig([], 1)", plain = "MobileAds.SetConfig([], 2)",
                  start = "MobileAds.Start()", immersive = "MobileAds.StartImmersive()";

}  // namespace

TEST(GoogleMobileAdsService, StartsOnceThePlayerHasChosen) {
    auto* consents = StartSdk();
    auto* service = Core::GetService<GoogleMobileAdsService>();
    // Consent of another type must not start anything, even for the same service entry.
    consents->Answer({{entry, ConsentStatus::Granted}}, ConsentType::AgeCompliance);
    EXPECT_THAT(Calls(), IsEmpty());
    consents->Answer({{entry, ConsentStatus::Granted}});
    // Starting takes time, so the service is not yet initialized right after the answer.
    EXPECT_FALSE(service->IsInitialized());
    RunFor(0.3);
    EXPECT_TRUE(service->IsInitialized());
    EXPECT_TRUE(GoogleImmersiveInGameAdsService::GoogleImmersiveInGameAdsSdkInitialized());
    consents->Answer({{entry, ConsentStatus::Denied}});
    RunFor(0.3);
    // The later denial adds one new configuration to the list but no second start.
    EXPECT_THAT(Calls(), ElementsAre(personal, start, immersive, plain)) << "a later choice starts nothing again";
}

TEST(GoogleMobileAdsService, OutlivesARestartOfTheSdkMeanwhile) {
    StartSdk({{entry, ConsentStatus::Granted}});
    // Restarts the SDK before the 0.3 s that the start may take have passed; the immersive ads
    // have to come up all the same.
    Core::Deinitialize([] { Core::Initialize(); });
    RunFor(0.3);
    EXPECT_TRUE(GoogleImmersiveInGameAdsService::GoogleImmersiveInGameAdsSdkInitialized());

    Core::Deinitialize([] { Core::Initialize(); });
    const uint64_t mark = Journal::Mark();
    // Fetches the consent service again, as the pointer from StartSdk dates from before the
    // restarts. Exactly one call may follow: two would mean that the service of an earlier run
    // still listens.
    Core::GetService<ScriptedConsent>()->Answer({{entry, ConsentStatus::Denied}});
    EXPECT_THAT(Calls(mark), ElementsAre(plain));
}

TEST(GoogleMobileAdsService, AdsArePersonalOnlyWithConsent) {
    // The calls are those made at the start, onceAsked those made when the same status is answered
    // afterwards. Unavailable starts the ads without any configuration and gets the plain one with
    // the answer; Unknown causes no call either time.
    const struct {
        ConsentStatus status;
        std::vector<std::string> calls, onceAsked;
    } cases[] = {{ConsentStatus::Granted, {personal, start}, {personal}},
                 {ConsentStatus::Denied, {plain, start}, {plain}},
                 {ConsentStatus::Unavailable, {start}, {plain}},
                 {ConsentStatus::Unknown, {}, {}}};
    for (const auto& [status, calls, onceAsked] : cases) {
        // Calls counts from the beginning of the journal, so entries of the previous case must be
        // gone.
        World::StartAfresh();
        auto* consents = StartSdk({{entry, status}});
        // Compared without letting time pass, which is why the immersive start is not in the
        // lists.
        EXPECT_EQ(Calls(), calls) << int(status);
        const uint64_t mark = Journal::Mark();
        consents->Answer({{entry, status}});
        EXPECT_EQ(Calls(mark), onceAsked) << int(status);
    }
}

TEST(GoogleMobileAdsService, StaysOffWhereTheSettingsSaySo) {
    auto* consents = StartSdk({{entry, ConsentStatus::Granted}}, R"("disableService":true)");
    consents->Answer({{entry, ConsentStatus::Granted}});
    RunFor(0.3);
    // A disabled service still reports itself initialized, so whoever waits for it is not held up.
    EXPECT_TRUE(Core::GetService<GoogleMobileAdsService>()->IsInitialized());
    EXPECT_THAT(Calls(), IsEmpty());
}

TEST(GoogleMobileAdsService, KnowsTestDevicesAndReportsWhyItsInspectorStaysShut) {
    StartSdk({{entry, ConsentStatus::Granted}}, R"("registerTestDevices":true,"testAndroidDevices":["one"])");
    // The test devices are set before the consent is applied, with 0 as the number, and the
    // configuration that follows the consent has to repeat them.
    EXPECT_THAT(Calls(),
                ElementsAre(R"(MobileAds.SetConfig(["one"], 0))", R"(MobileAds.SetConfig(["one"], 1))", start));
    // Makes the inspector fail with this text, which has to turn up in the journal as the reason.
    MobileAds::inspectorError = "no test device";
    Core::GetService<GoogleMobileAdsService>()->OpenAdInspector();
    RunFor(0.2);
    EXPECT_TRUE(Journal::Has("Ad Inspector not displayed due to no test device."));
}
