/*
 * Tests the promotion of other apps: the links built for them, the visits to their pages, and the
 * panel that shows their pictures and clips as ads. The fixture fills the catalogue with the
 * running app and one other, and the tests add more through AddApp. DisplayAppController opens
 * pages and starts ads, DisplayAppPauseHelper reports when the player leaves and returns, and
 * MakePanel supplies the panel on which ads appear. The last two tests do without the fixture: one
 * reads a built content package in two processes, the other checks links that belong to an
 * edition.
 */
#include <gmock/gmock.h>

#include "engine/audio/Audio.h"
#include "engine/device/Device.h"
#include "engine/outside/AdMediation.h"
#include "engine/storage/Package.h"
#include "engine/storage/Paths.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiTexture.h"
#include "game/services/promotion/DisplayAppController.h"
#include "game/services/promotion/DisplayAppCrossPromo.h"
#include "game/services/promotion/DisplayAppCrossPromoConfig.h"
#include "game/services/promotion/DisplayAppPanel.h"
#include "game/services/promotion/DisplayAppPauseHelper.h"
#include "tests/game/services/bridge/BridgeScene.h"
#include "tests/support/PromotedApps.h"

using namespace engine;
using enum DisplayAppEnumType;

namespace {

DisplayAppPanel& MakePanel() {
    auto* host = SceneObject::Create("Panel");
    // The host stays inactive until the fields are filled, so the panel becomes active with
    // everything in place.
    host->SetActive(false);
    auto* panel = host->Add<DisplayAppPanel>();
    panel->cameraObject = SceneObject::Create("Camera");
    panel->contents = {SceneObject::Create("Content")};
    panel->interstitialImage = SceneObject::Create("Image")->Add<UiImage>();
    panel->videoImage = SceneObject::Create("Video")->Add<UiTexture>();
    host->SetActive(true);
    return *panel;
}

class DisplayApps : public testing::Test {
protected:
    DisplayApps() {
        Resources::Provide("DisplayAppCrossPromoConfig.json", R"({"asset": "DisplayAppCrossPromoConfig"})");
        // The running app is entered under its own package id. Its adset holds an ampersand on
        // purpose, as this text ends up in the links to other apps.
        AddApp("PromoApp00", Device::facts.packageId, "OWN&1");
        AddApp("PromoApp03", "com.example.three");
    }
    // Enters an app with an icon and one picture, using the type id as adset if none is given. The
    // reference returned is the entry found in the catalogue and not the local copy, so a test can
    // change it afterwards, for example to take away the icon.
    DisplayAppCrossPromoInfo& AddApp(const std::string& typeID, const std::string& packageID,
                                     const std::string& adset = "") {
        DisplayAppCrossPromoInfo info;
        info.AdsetName = adset.empty() ? typeID : adset;
        info.AppTypeID = typeID;
        info.AppID_GP = packageID;
        info.AppIcon = Make<Sprite>(Make<Texture>(4, 4));
        picture = Make<Sprite>(Make<Texture>(4, 4));
        info.interstitialInfos.resources = {picture};
        DisplayAppCrossPromoConfig::Instance()->AddAdditionalCrossPromoInfos({info});
        return *DisplayAppCrossPromoConfig::Instance()->GetAppSettingsInfo(typeID);
    }
    // Plays a trip out of the game and back: focus is lost before the pause, and returns after it.
    // The helper is initialized first, so that there is one to find.
    static void Leave(double seconds) {
        DisplayAppPauseHelper::InitializeBeforeSceneLoad();
        auto* phone = FindFirst<DisplayAppPauseHelper>();
        phone->OnFocus(false);
        phone->OnPause(true);
        RunFor(seconds);
        phone->OnPause(false);
        phone->OnFocus(true);
    }
    Ref<Sprite> picture;  ///< of the app added last
};

}  // namespace

TEST_F(DisplayApps, LinksCannotBeChangedByWhatStandsInThem) {
    // In the campaign "a&c=b#" the three special characters become %26, %3D and %23; unescaped
    // they would start a new parameter or cut the link off. The adset and the site id are those of
    // the running app, not of the promoted one.
    EXPECT_EQ(DisplayAppCrossPromo::GetCrossPromoUrl(PromoApp03, "a&c=b#"),
              "https://click.example.invalid/com.example.three?pid=af_cross_promotion&c=a%26c%3Db%23"
              "&af_click_lookback=7d&af_adset=OWN%261&af_siteid=com.demo.game");
    EXPECT_THAT(DisplayAppCrossPromo::GetCrossPromoUrl(PromoApp03, ""), testing::HasSubstr("&c=empty_campaign&"));
    EXPECT_FALSE(DisplayAppCrossPromo::IsUrlIconAvailable(PromoApp00)) << "the running app";
    EXPECT_FALSE(DisplayAppCrossPromo::IsUrlIconAvailable(PromoApp04)) << "not in the catalogue";
    AddApp("PromoApp04", "com.example.four").AppIcon = nullptr;
    EXPECT_FALSE(DisplayAppCrossPromo::IsUrlIconAvailable(PromoApp04)) << "no icon";
}

TEST_F(DisplayApps, OnlyARealVisitCounts) {
    // A visit needs more than three seconds away and a network: 2.9 seconds are too short, 3.1 are
    // enough, and 60 without a network count for nothing.
    struct {
        double seconds;
        Network network;
        bool counts;
    } const cases[]{{2.9, Network::Local, false}, {3.1, Network::Carrier, true}, {60, Network::None, false}};
    std::vector<std::string> told;
    DisplayAppController::AppDisplayedEvent.Subscribe([&](DisplayAppEnumType app) { told.push_back(NameOf(app)); });
    DisplayAppController::AppDisplayedIDEvent.Subscribe([&](const std::string& id) { told.push_back("ID " + id); });
    DisplayAppController::AppFailDisplayedEvent.Subscribe([&](DisplayAppEnumType) { told.push_back("failed"); });
    for (const auto& one : cases) {
        told.clear();
        Device::facts.network = one.network;
        DisplayAppController::DisplayAppPage(PromoApp03, "gameplay");
        // Time in the game before leaving must not be added to the visit, or 5 and 2.9 seconds
        // would pass the limit in the first case.
        RunFor(5);  // in the game
        EXPECT_FALSE(DisplayAppController::DisplayAppPage(std::string("PromoApp03"), "gameplay")) << "one at a time";
        Leave(one.seconds);
        // A counted visit is told twice, by enum and then by id, while one that does not count
        // raises only the failure event.
        EXPECT_EQ(told, one.counts ? (std::vector<std::string>{"PromoApp03", "ID PromoApp03"})
                                   : std::vector<std::string>{"failed"})
            << one.seconds;
    }
}

TEST_F(DisplayApps, RemoteAddressesOpenOnlyPages) {
    // One remote address is no web page and the other is empty; neither may lead to an opened
    // link.
    AnswerRemoteConfig(
        {{"_GAME_CROSSPROMO_URL_PromoApp03", "file:///data/secret"}, {"_GAME_CROSSPROMO_URL_PromoApp02", ""}});
    OpenSceneWithBridge();
    AddApp("PromoApp02", "com.example.two");
    // Positions 2 and 3 belong to PromoApp02 and PromoApp03, so both apps have an id and are not
    // refused for want of one.
    DisplayAppCrossPromoConfig::Instance()->android_displayAppID = {"", "", "com.example.two", "com.example.three"};
    const uint64_t mark = Journal::Mark();
    EXPECT_FALSE(DisplayAppController::DisplayAppPage(std::string("PromoApp03"), "gameplay"));
    for (const DisplayAppEnumType app : {PromoApp02, PromoApp03}) DisplayAppController::DisplayAppPage(app, "gameplay");
    EXPECT_FALSE(Journal::Has("OpenUrl", mark));
    AddApp("PromoApp04", "com.example.four");
    // A refused page must not stay pending, or the rule of one at a time would block this one too.
    EXPECT_TRUE(DisplayAppController::DisplayAppPage(std::string("PromoApp04"), "gameplay")) << "none is pending";
}

TEST_F(DisplayApps, APanelIsTappedAndClosedAfterItsCountdown) {
    OpenSceneWithBridge();
    DisplayAppPanel& panel = MakePanel();
    int displayed = 0, clicked = 0, closed = 0;
    DisplayAppController::InterstitialDisplayEvent.Subscribe([&] { ++displayed; });
    DisplayAppController::InterstitialClickEvent.Subscribe([&] { ++clicked; });
    DisplayAppController::InterstitialCloseEvent.Subscribe([&] { ++closed; });
    ASSERT_TRUE(DisplayAppController::TryShowInterstitial());
    EXPECT_FALSE(DisplayAppController::TryShowInterstitial()) << "something shows";
    EXPECT_FALSE(DisplayAppController::TryShowRewardVideo());
    EXPECT_EQ(Audio::masterVolume, 0);
    // Both taps raise a click event, but the opening and the success are each logged once for the
    // whole ad.
    panel.ButtonInterstitial();
    panel.ButtonInterstitial();
    // The countdown is two seconds: closing after 1.9 does nothing, closing after 2.1 works. The
    // second ButtonClose finds the ad gone and raises no further event.
    RunFor(1.9);
    panel.ButtonClose();
    EXPECT_EQ(closed, 0);
    RunFor(0.2);
    panel.ButtonClose();
    panel.ButtonClose();
    EXPECT_EQ(std::tuple(displayed, clicked, closed), std::tuple(1, 2, 1));
    EXPECT_EQ(EventCount("INT_AD_CP_MULTIPROJ_OPENED"), 1);
    EXPECT_EQ(EventCount("INT_AD_CP_MULTIPROJ_SUCCESS"), 1);
    EXPECT_EQ(Audio::masterVolume, 1);
    EXPECT_TRUE(panel.CanShowAd());
}

TEST_F(DisplayApps, AnAdBreakLastsAsLongAsThePanel) {
    AnswerRemoteConfig({{"_GAME_VERSION_ON_STORE", "1.0.0"}});
    // The mediated ad cannot load, so the ad break falls to the panel of the promoted apps.
    AdMediation::answers.loadError = "no fill";
    OpenSceneWithBridge();
    DisplayAppPanel& panel = MakePanel();
    // Forcing the next show keeps the rules on games and time from refusing the ad break.
    TQPluginsBinding::Instance()->ForceInterstitialOnNextShow(true);
    bool isOver = false;
    ASSERT_TRUE(GameManager::Instance()->TryShowAdBreakWithInterstitial(false, [&] { isOver = true; }));
    // Ten seconds are far more than the countdown, yet the break goes on: it ends when the panel
    // is closed and not by time. The callback then follows within two frames.
    RunFor(10);
    EXPECT_TRUE(DisplayAppPanel::IsShowing());
    EXPECT_FALSE(isOver);
    panel.ButtonClose();
    RunFrames(2);
    EXPECT_TRUE(isOver);
}

TEST_F(DisplayApps, WhatCannotShowLeavesNothingBehind) {
    DisplayAppPanel& panel = MakePanel();
    ASSERT_TRUE(DisplayAppPanel::CanShowAnyInterstitial());
    // This is the picture of PromoApp03, the app added last. It is destroyed after the check above
    // has found an ad, so showing fails although the catalogue still has the entry.
    Destroy(picture);
    RunFrames(1);
    EXPECT_FALSE(DisplayAppController::TryShowInterstitial());
    EXPECT_FALSE(DisplayAppController::TryShowRewardVideo());
    // After the failed tries the panel must be free again, with the sound on and its camera off,
    // as if nothing had been asked.
    EXPECT_TRUE(panel.CanShowAd());
    EXPECT_EQ(Audio::masterVolume, 1);
    EXPECT_FALSE(panel.cameraObject->IsActive());
}

TEST(SampleCatalogue, FillsBothPlacesOfAdsInEveryProcess) {
    const std::string package = Paths::Root() + "/package";
    // Builds the package from the project's own content, so a fault in the delivered catalogue
    // shows up here.
    Package::Build(PROJECT_SOURCES "/content", "Edition01", package);
    Device::UsePackage(package);
    // The second round repeats everything after a restart. The catalogue and the panel are fetched
    // anew in each round, since those of the round before belong to the process that ended.
    for (const char* process : {"first", "restarted"}) {
        SCOPED_TRACE(process);
        const uint64_t mark = Journal::Mark();
        auto* catalogue = DisplayAppCrossPromoConfig::Instance();
        EXPECT_EQ(catalogue->CurrentAppSettingsEnum(), PromoApp01);
        EXPECT_EQ(catalogue->AllAvailableInterstitialInfos().size(), 5u);
        EXPECT_EQ(catalogue->AllAvailableRewardVideoInfos().size(), 5u);

        DisplayAppPanel& panel = MakePanel();
        const auto isShowing = [&] {
            // Each half is true only if the element is enabled and also has something to show, so
            // an empty but enabled one counts as nothing.
            return std::pair(panel.interstitialImage->IsEnabled() && panel.interstitialImage->sprite,
                             panel.videoImage->IsEnabled() && panel.videoImage->texture);
        };
        constexpr std::pair picture(true, false), clip(false, true), nothing(false, false);
        ASSERT_TRUE(DisplayAppController::TryShowInterstitial());
        EXPECT_EQ(isShowing(), picture);
        // Just past the two seconds of the countdown, the picture has given way to a clip.
        RunFor(2.1);
        EXPECT_EQ(isShowing(), clip) << "the end card";
        panel.ButtonClose();
        EXPECT_EQ(isShowing(), nothing);

        ASSERT_TRUE(DisplayAppController::TryShowRewardVideo());
        EXPECT_EQ(isShowing(), clip);
        EXPECT_FALSE(panel.isEndCardShowing);
        // The countdown of the reward video is 15 seconds: at 14.9 closing is ignored and the
        // panel stays occupied, at 15.1 it works. The clip has ended before that, so the end card
        // fills the rest.
        RunFor(14.9);
        EXPECT_TRUE(panel.isEndCardShowing) << "the clip is shorter than the countdown";
        panel.ButtonClose();
        EXPECT_FALSE(panel.CanShowAd());
        RunFor(0.2);
        panel.ButtonClose();
        EXPECT_TRUE(panel.CanShowAd());
        EXPECT_FALSE(Journal::Has("DisplayAppCrossPromoConfig.json", mark)) << "a fault in the file";
        Device::Restart();
    }
    // Goes back to the usual package, which later tests in the same program expect.
    Device::UsePackage();
}

TEST(DisplayApp, AnEditionsOwnLinksGoFirst) {
    ProvidePromotedApps({"PromoApp12"});
    PlayEdition(Edition20);
    // PromoApp17 is given a link of the edition but no place in the catalogue, so its address can
    // only come from here. PromoApp12 has no such link and gets the ordinary one.
    DisplayAppCrossPromoConfig::Instance()->editionLinks = {{Edition20, PromoApp17, "https://own.example.invalid/17"}};
    EXPECT_EQ(DisplayAppCrossPromo::GetCrossPromoUrl(PromoApp17, "gameplay"), "https://own.example.invalid/17");
    EXPECT_THAT(DisplayAppCrossPromo::GetCrossPromoUrl(PromoApp12, "gameplay"), testing::HasSubstr("/com.example."));
    EXPECT_TRUE(DisplayAppCrossPromo::IsUrlIconAvailable(PromoApp17)) << "not in the catalogue";
    // Asked by its type id instead of the enum, the app is not available: this form does not count
    // the edition's link.
    EXPECT_FALSE(DisplayAppCrossPromo::IsUrlIconAvailable(std::string("PromoApp17")));
}
