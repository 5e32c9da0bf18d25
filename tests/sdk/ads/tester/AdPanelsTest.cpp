/*
 * Builds panels of the ads tester, presses their buttons and reads the labels to see what
 * happened. MediatedAds provides the config and starts Core; the tests then make a foldout and act
 * on it or on the unit's controller. Loading and showing go on over later frames, so time has to
 * run before the labels are read.
 */
#include <gmock/gmock.h>

#include "engine/core/Describe.h"
#include "engine/device/Device.h"
#include "engine/storage/Resources.h"
#include "sdk/ads/tester/AdUnitControllerLogFoldout.h"
#include "sdk/ads/tester/AdUnitControllerStatus.h"
#include "sdk/ads/tester/AdvertisementsFoldout.h"
#include "sdk/ads/tester/FirebaseFoldout.h"
#include "sdk/ads/tester/MediationDebugFoldout.h"
#include "sdk/ads/tester/MediationFoldout.h"
#include "sdk/ads/tester/UserJourneyFoldout.h"
#include "tests/sdk/ads/core/ScriptedAds.h"
#include "tests/sdk/privacy_analytics/business_logic/Receivers.h"
#include "tests/sdk/tester_menu/FilledPanel.h"
#include "tests/sdk/tester_menu/elements/PanelSection.h"

using namespace engine;
using namespace Quorvane::Advertisements;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::StartsWith;

namespace AdPanelsTest {
// Stands outside the unnamed namespace, as the config refers to it by the name
// AdPanelsTest.Selector.
struct Selector : ScriptedSelector {};
DESCRIBE(Selector, ISelector) {}
}  // namespace AdPanelsTest

namespace {

/// Ads through the mediation, which load and play by themselves.
struct MediatedAds {
    explicit MediatedAds(const std::string& rewardedIds = "r") {
        // Has the sdk modules ignored before Core starts, except sdk_ads_core, sdk_ads_mediation
        // and those whose names begin with sdk_foundation_. The loop goes over types and not
        // modules, so the same name can be registered more than once.
        for (const Type* type : Types::All())
            if (type->module.starts_with("sdk_") && !type->module.starts_with("sdk_foundation_") &&
                type->module != "sdk_ads_core" && type->module != "sdk_ads_mediation")
                Quorvane::Utility::ReflectionUtility::TryRegisterIgnoredAssembly(type->module);
        Quorvane::Utility::ThreadUtility::SetMainThreadId();
        // bannerIds holds two ids in one text, which the panels list as b1 and b2; rewardedIds is
        // put in as given, so an empty argument leaves that unit without an id.
        Resources::Provide("Core/config.json", R"({"AdvertisementsConfigNode":{
            "mediationProviderSource":"Quorvane.Advertisements.Mediation.MainMediationProviderSource",
            "adUnitConfigs":[)" + Unit("IBannerAdResult") +
                                                   "," + Unit("IInterstitialAdResult") + "," +
                                                   Unit("IRewardedAdResult") + R"(]},
            "MediationConfigNode":{"appKey":"key","adUnitsConfiguration":
                {"interstitialIds":"i","bannerIds":"b1, b2","rewardedIds":")" +
                                                   rewardedIds + "\"}}}");
        // EXPECT and not ASSERT, since ASSERT returns and cannot be used in a constructor.
        EXPECT_TRUE(Core::IsInitialized());
    }

    // Both automatic preparations are off, so that a load seen in a test comes from its own
    // request.
    static std::string Unit(const std::string& type) {
        return R"({"adUnitResultType":")" + type +
               R"(","selectorType":"AdPanelsTest.Selector","autoPrepare":false,"autoPrepareOnFinished":false})";
    }
};

// Bases are built in the order written: Core has its ads before a test makes a panel, and in
// AdSection before the section itself is built.
struct AdPanels : testing::Test, MediatedAds {};
/// The same with a section on the screen, where elements refresh themselves.
struct AdSection : MediatedAds, PanelSection {};

// Copies the texts as they are now, so a test can compare the labels before and after an action.
std::vector<std::string> Texts(const panels::Element& element) {
    std::vector<std::string> texts;
    for (const auto& label : element.FindAll<panels::Label>()) texts.push_back(label->text);
    return texts;
}

}  // namespace

TEST_F(AdPanels, PrepareAndShowEachUnit) {
    using Panel = FilledPanel<Quorvane::Advertisements::TesterGUI::AdvertisementsFoldout>;
    const Panel panel;
    const auto press = [](const panels::Element& unit, const char* button) {
        Panel::FindIn<panels::Button>(unit, button)->clicked.Raise();
    };
    // The state follows the blank in the title: "Rewarded " becomes "Rewarded Ready" once the ad
    // is loaded.
    const auto banner = panel.Find<panels::Foldout>("Banner "), video = panel.Find<panels::Foldout>("Rewarded ");
    ASSERT_TRUE(banner && video);
    EXPECT_TRUE(Panel::FindIn<panels::Button>(*banner, "Destroy()"));
    EXPECT_FALSE(Panel::FindIn<panels::Button>(*video, "Destroy()"));
    EXPECT_FALSE(Panel::FindIn<panels::Button>(*video, "Prepare()")->style.opacity);
    EXPECT_THAT(Texts(*video), Contains("Auto prepare: Disabled"));

    // In the log → marks a call and ← its callback, which comes during the seconds that run after
    // the press.
    press(*video, "Prepare()");
    RunFor(1);
    EXPECT_EQ(video->text, "Rewarded Ready");
    EXPECT_THAT(Texts(*video), Contains(R"(→ Called: .Prepare(OnPrepare,"default");)"));
    EXPECT_THAT(Texts(*video), Contains(StartsWith("← PrepareResult Callback for Rewarded Ready : True (t=")));
    press(*video, "Show()");
    RunFor(5);
    EXPECT_THAT(Texts(*video), Contains(StartsWith("← ShowResult Callback: Rewarded WasRewarded:True Result: ")));
}

TEST_F(AdSection, ShowsWhichProviderAUnitUses) {
    const Type& kind = Types::Of<IRewardedAdResult>();
    Quorvane::Advertisements::TesterGUI::AdUnitControllerStatus status(kind, factory, nullptr, true);
    factory.Add(status.GetVisualElement());
    EXPECT_THAT(Texts(*status.GetVisualElement()), Contains("No active provider: [Null] [State:Default]"));
    Quorvane::Advertisements::TesterGUI::AdUnitElement::FindController(kind)->Prepare();
    RunFor(1);
    const auto texts = Texts(*status.GetVisualElement());
    EXPECT_EQ(texts[0], "Controller Status Rewarded  Ready");
    EXPECT_THAT(texts, Contains("Active provider: [Mediation]\n[Ready:True] [State:Ready]"));
    EXPECT_THAT(texts, Contains("   Status: [Ready]\n   [Ready:True]"));

    // The ad is shown while the section is folded, and the copy taken when it was open must still
    // match the labels.
    std::dynamic_pointer_cast<panels::Foldout>(status.GetVisualElement())->SetValue(false);
    Press("Show");
    RunFor(1);
    EXPECT_EQ(Texts(*status.GetVisualElement()), texts) << "a closed section rests";
}

TEST_F(AdSection, LogsTheEventsOfAUnit) {
    const Type& kind = Types::Of<IInterstitialAdResult>();
    Quorvane::Advertisements::TesterGUI::AdUnitControllerLogFoldout log(kind, factory, nullptr, true);
    factory.Add(log.GetVisualElement());
    auto* unit = Quorvane::Advertisements::TesterGUI::AdUnitElement::FindController(kind);
    unit->Prepare();
    RunFor(1);
    const auto before = Texts(*log.GetVisualElement());
    EXPECT_THAT(before, Contains(testing::EndsWith("s ← Ready event")));
    Press("Clear");
    // Clear removes the entries and leaves the title as it was, so before[0] is the one label
    // left.
    EXPECT_THAT(Texts(*log.GetVisualElement()), ElementsAre(before[0])) << "the title counts on";
    unit->Show();
    RunFor(5);
    EXPECT_THAT(Texts(*log.GetVisualElement()),
                Contains(HasSubstr("← Finished Success:True Clicked:False  \nMediationInterstitialProvider")));
}

TEST_F(AdPanels, DriveTheAdsOfTheMediation) {
    const FilledPanel<Mediation::MediationDebugFoldout> panel;
    RunFor(1);
    // The button can be missing, so it is pressed just where it is found.
    if (const auto ensure = panel.Find<panels::Button>("Ensure Mediation initialized")) ensure->clicked.Raise();
    RunFor(1);
    // Foldouts are found by ad unit id; b2 is the second id from the config's "b1, b2".
    const auto interstitial = panel.Find<panels::Foldout>("i"), banner = panel.Find<panels::Foldout>("b2");
    ASSERT_TRUE(interstitial && banner);
    EXPECT_FALSE(panel.FindIn<panels::Button>(*interstitial, "Hide Ad"));
    EXPECT_TRUE(panel.FindIn<panels::Button>(*banner, "Hide Ad"));
    panel.FindIn<panels::Button>(*interstitial, "Load Ad")->clicked.Raise();
    RunFor(1);
    EXPECT_THAT(Texts(*interstitial), Contains("→ Load"));
    EXPECT_THAT(Texts(*interstitial), Contains("← OnAdLoaded"));
}

TEST_F(AdPanels, ListWhatTheMediationKnows) {
    const FilledPanel<Mediation::MediationFoldout> empty;
    EXPECT_FALSE(empty.Find<panels::Foldout>("Ad Unit Ids:"));

    // Starts over with a config that has no rewarded id, in place of the one from the fixture.
    Device::Reset();
    const MediatedAds withoutVideos("");
    Resources::Provide("Core/MediationAdapterVersions.json", R"([{"name":"House","version":"2.1"}])");
    const FilledPanel<Mediation::MediationFoldout> panel;
    panel.Press("Copy adapter versions:");
    EXPECT_EQ(Device::Clipboard(), "Android adapters:\nHouse: 2.1\n");
    // Labels come in pairs of unit and id: Rewarded stays in the list with an empty id, and Banner
    // appears twice, once for each of its ids.
    EXPECT_THAT(Texts(*panel.Find<panels::Foldout>("Ad Unit Ids:")->content),
                ElementsAre("Rewarded", "", "Interstitial", "i", "Banner", "b1", "Banner", "b2"));
}

TEST_F(AdPanels, NameTheUserOfTheJourney) {
    const FilledPanel<UserJourney::UserJourneyFoldout> panel;
    EXPECT_THAT(Texts(*panel.factory.Content()), Contains("User Id (User Journey)"));
}

TEST_F(AdPanels, SendTheTestEvent) {
    const FilledPanel<Quorvane::TesterGUI::TQSDK::FirebaseFoldout> panel;
    // Takes out what was heard up to now, so the list below holds the button's event alone.
    Receivers::Heard();
    panel.Press("Test Event");
    EXPECT_THAT(Receivers::Heard(), ElementsAre(R"(analytics testEvent keyA=1 keyB="val2" keyC=15)"));
    EXPECT_THAT(Texts(*panel.factory.Content()), Contains(testing::EndsWith("return exists ? True")));
}
