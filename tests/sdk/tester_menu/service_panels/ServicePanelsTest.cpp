/*
 * Presses the buttons of the panels that belong to single services and checks what reaches those
 * services. StartSdk prepares the neighbouring services and the configuration and empties the list
 * of heard calls, so that Heard later returns what the panels caused. Remote config is scripted
 * before the start where a fetch should succeed, and left out where it should fail.
 */
#include <gmock/gmock.h>

#include "engine/core/Journal.h"
#include "engine/device/Device.h"
#include "engine/storage/Resources.h"
#include "sdk/tester_menu/service_panels/ApplicationMetadataFoldout.h"
#include "sdk/tester_menu/service_panels/BusinessLogicFoldout.h"
#include "sdk/tester_menu/service_panels/FacebookFoldout.h"
#include "sdk/tester_menu/service_panels/FirebaseCrashlyticsFoldout.h"
#include "sdk/tester_menu/service_panels/FirebaseRemoteConfigFoldout.h"
#include "sdk/tester_menu/service_panels/FirebaseSDKFoldout.h"
#include "sdk/tester_menu/service_panels/TikTokAppEventsFoldout.h"
#include "tests/sdk/privacy_analytics/business_logic/Receivers.h"
#include "tests/sdk/tester_menu/FilledPanel.h"
#include "tests/support/ScriptedRemoteConfig.h"

using namespace engine;
using namespace Quorvane;
using Firebase::FirebaseRemoteConfigFoldout;
using Receivers::Heard;
using testing::ElementsAre;

// The configuration is given without its outer braces, which are added here. A failed ASSERT_TRUE
// leaves just this function; the calling test goes on.
static void StartSdk(const std::string& config = "", const std::string& tested = "") {
    BringOwnNeighbours(tested);
    Utility::ThreadUtility::SetMainThreadId();
    Resources::Provide("Core/config.json", "{" + config + "}");
    ASSERT_TRUE(Core::IsInitialized());
    // Called for its side effect: it takes away what was heard during the start, so the exact
    // lists in the tests hold nothing else.
    Heard();
}

// Collects nested labels too, in order, so a row made of a key and a value gives two entries.
static std::vector<std::string> Texts(const panels::Element& element) {
    std::vector<std::string> texts;
    for (const auto& label : element.FindAll<panels::Label>()) texts.push_back(label->text);
    return texts;
}

TEST(RemoteConfigPanel, MarksValuesThatTestersOverride) {
    ScriptedRemoteConfig::Provide({{"b", "2"}, {"a", "1"}, {"c", "3"}});
    // Of the four overrides just a=9 is enabled and has a key, hence "Use 1 overrides". The
    // disabled one for b still earns the mark "[Override Available]".
    StartSdk(R"("core_firebaseRemoteConfig":{"overrideValues":[{"key":"a","value":"9","enabled":true},
        {"key":"a","value":"8","enabled":false},{"key":"b","value":"7","enabled":false},{"key":"","value":"6"}]})");
    const FilledPanel<FirebaseRemoteConfigFoldout> panel;
    // Finds the foldout by its whole title, which gains the number of values after a fetch; the
    // old title no longer fits then.
    const auto values = [&](const char* title) { return Texts(*panel.Find<panels::Foldout>(title)->content); };
    EXPECT_THAT(values("Remote Values"), ElementsAre("No values received (Please fetch)."));
    panel.Press("Fetch Remote Config");
    EXPECT_THAT(values("Remote Values (3)"),
                ElementsAre("a", "1 [Override Available]", "b", "2 [Override Available]", "c", "3"));

    EXPECT_TRUE(panel.Find<panels::Label>("Use the toggle to enable overrides for this install."));
    const auto restart = panel.Find<panels::Button>("Restart App to apply changes");
    EXPECT_EQ(restart->style.display, false);
    panel.Find<panels::Toggle>("Use 1 overrides")->SetValue(true);
    EXPECT_EQ(restart->style.display, true);
    // Fetched again after the switch so that the rows are written anew. Row a now has the
    // "[Override]" mark, but its value is still the remote 1, not the 9 of the override.
    panel.Press("Fetch Remote Config");
    EXPECT_THAT(values("Remote Values (3)"),
                ElementsAre("a", "1 [Override] [Override Available]", "b", "2 [Override Available]", "c", "3"));

    // A second panel, built while overrides are in use, lists the replaced value itself.
    const FilledPanel<FirebaseRemoteConfigFoldout> next;
    EXPECT_TRUE(next.Find<panels::Label>("Used value overrides:"));
    EXPECT_TRUE(next.Find<panels::Label>("a: 9"));
}

TEST(RemoteConfigPanel, CountsFailures) {
    // No values are scripted, so both fetches fail, and the only override is disabled, so there is
    // nothing to switch on.
    StartSdk(R"("core_firebaseRemoteConfig":{"overrideValues":[{"key":"a","value":"9","enabled":false}]})");
    const FilledPanel<FirebaseRemoteConfigFoldout> panel;
    EXPECT_FALSE(panel.factory.Content()->Find<panels::Toggle>("", "toggleNested")) << "no override is enabled";
    panel.Press("Fetch Remote Config");
    panel.Press("Fetch Remote Config");
    EXPECT_TRUE(panel.Find<panels::Foldout>("Remote Values (0)"));
    // Counts the labels, because two failures must leave two messages rather than one that is
    // overwritten.
    EXPECT_EQ(std::ranges::count(Texts(*panel.factory.Content()), "Fetch failed."), 2);
}

TEST(BusinessLogicPanel, TriesTheTrackers) {
    StartSdk("", "sdk_privacy_analytics_business_logic");
    const FilledPanel<BusinessLogic::TesterGUIFoldouts::BusinessLogicFoldout> panel;
    panel.Press("Track Dummy Ad Fill");
    EXPECT_THAT(Heard(), ElementsAre(R"(analytics ad_fill ad_type="dummy_ad")"));
    EXPECT_TRUE(panel.Find<panels::Label>("ad_fill: dummy_ad")) << "in the list of events";
    // One press has two results: the attribution receiver hears of revenue, and the details show
    // up under Additional Data.
    panel.Press("Track Ad Impression");
    EXPECT_THAT(Receivers::HeardBy("attribution"), testing::Contains("revenue Custom TesterGUI TesterGUI"));
    EXPECT_THAT(Texts(*panel.Find<panels::Foldout>("Additional Data")->content), testing::Contains("cp"));
}

TEST(ServicePanels, CallTheirServices) {
    StartSdk();
    const FilledPanel<Facebook::FacebookFoldout> friends;
    friends.Press("Send test event");
    const FilledPanel<Firebase::FirebaseSDKFoldout> analytics;
    analytics.Press("Test Event");
    const FilledPanel<RateMe::TikTokAppEventsFoldout> videos;
    videos.Press("Track Custom Event (3 params)");
    // One check for three panels: each press must be heard exactly once and in the order of
    // pressing. Text is quoted and numbers are not, which shows that the parameters keep their
    // types.
    EXPECT_THAT(Heard(), ElementsAre("friends Test event", R"(analytics testEvent keyA=1 keyB="val2" keyC=15)",
                                     "videos CustomEventName"));
    const FilledPanel<Firebase::FirebaseCrashlyticsFoldout> crashes;
    crashes.Press("Crash");
    EXPECT_TRUE(Journal::Has("Uncaught exception: This is a test crash, ignore."));
}

TEST(ApplicationMetadataPanel, LeavesOutWhatIsNotConfigured) {
    // Set before the start and expected on the panel, while the App Store id is missing from the
    // empty configuration and so has no row.
    Device::facts.packageId = "com.demo.jump";
    StartSdk();
    const FilledPanel<TesterGUI::ApplicationMetadataFoldout> panel;
    EXPECT_TRUE(panel.Find<panels::Label>("com.demo.jump"));
    EXPECT_FALSE(panel.Find<panels::Label>("AppStore Id (meta)"));
}
