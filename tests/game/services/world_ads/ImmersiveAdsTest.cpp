/*
 * Tests ads placed in the world and on boards of the UI, from the request to the scene in which an
 * ad is replaced. The helpers write a scene as JSON, answer the remote config and open the scene
 * through the bridge, with the ad service set to fill the requests. The tests then load further
 * scenes or show boards, and count the ads below each placement and the load calls in the journal.
 * The last test turns to GadsmeBinding and how it filters the order of promoted apps.
 */
#include <gmock/gmock.h>

#include "engine/outside/MobileAds.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/services/promotion/DisplayAppCrossPromoConfig.h"
#include "game/services/world_ads/GadsmeBinding.h"
#include "game/services/world_ads/GoogleImmersiveAdsObject.h"
#include "tests/game/services/bridge/BridgeScene.h"

using namespace engine;
using testing::ElementsAre;

TEST(ImmersiveAds, OneShapeOfContentShows) {
    const auto visibleAt = [](float aspectRatio) {
        std::vector<PlacementContent> contents(3);
        contents[0].placementAspectRatio = {1, 1};
        contents[1].useAsDefault = true;
        contents[2].placementAspectRatio = {16, 9};
        for (auto& one : contents) one.content = {SceneObject::Create("Frame")};
        std::vector<bool> visible;
        // Choosing twice on the same contents makes the second choice hide what the first one
        // showed. For 16:9 the square frame is on after the first round and has to be off after
        // the second.
        for (float ratio : {1.0f, aspectRatio}) PlacementContent::Choose(contents, ratio);
        for (auto& one : contents) visible.push_back(one.content.front()->IsActive());
        return visible;
    };
    EXPECT_THAT(visibleAt(1), ElementsAre(true, false, false));
    EXPECT_THAT(visibleAt(16.0f / 9), ElementsAre(false, false, true));
    // 2 is neither 1 nor 16 / 9, about 1.78, so no shape matches and the content marked as default
    // is shown.
    EXPECT_THAT(visibleAt(2), ElementsAre(false, true, false)) << "the default one";
}

namespace {

// Opens a scene with the binding and two placements, Left and Right. The bindingFields are pasted
// into the JSON right behind the type, so they must start with a comma or be empty. The map is
// taken by value because the store version is added to it, replacing one given by the caller.
void OpenWithPlacements(const std::string& bindingFields, engine::Map<std::string, std::string> remote = {}) {
    ImmersiveAds::fills = true;
    MainScene scene;
    scene.objects = R"({"name": "Ads", "components": [{"type": "GoogleImmersiveAdsBinding")" + bindingFields + "}]}";
    for (const char* name : {"Left", "Right"})
        scene.objects +=
            std::string(R"(, {"name": ")") + name +
            R"(", "components": [{"type": "GoogleImmersiveAdsObject", "placementType": "GamePlayObject3D"}],
                            "children": [{"name": "Place", "components": [{"type": "ImmersivePlacement"}]}]})";
    remote["_GAME_VERSION_ON_STORE"] = "1.0.0";
    AnswerRemoteConfig(remote);
    OpenSceneWithBridge(3, scene);
}

}  // namespace

TEST(ImmersiveAds, UseTheTestersPhoneAndAUsualShapeWhenNoneIsSet) {
    OpenWithPlacements(R"(, "androidAdUnitID": "unit", "placementAspectRatios": [], "testDeviceID": "tester")",
                       {{"GOOGLE_IMMERSIVE_ADS_DEBUG_ENABLED", "true"}});
    // Stops the test here if the service was never configured, as the next line follows the
    // pointer.
    ASSERT_TRUE(MobileAds::Config());
    EXPECT_THAT(MobileAds::Config()->testDevices, ElementsAre("tester"));
    // With an empty list of aspect ratios the request falls back to 11 by 10.
    EXPECT_TRUE(Journal::Has("\"Display3D\", 11, 10"));
}

TEST(ImmersiveAds, EachPlacementGetsAnAdOfItsOwn) {
    OpenWithPlacements(R"(, "androidAdUnitID": "unit")");
    for (int scene = 0; scene < 3; ++scene) {
        for (const char* name : {"Left", "Right"}) {
            // Exactly one ad: neither may a placement be left without one, nor may ads of earlier
            // scenes pile up below it.
            EXPECT_EQ(FindObject(name)->AllBelow<ImmersiveAd>().size(), 1u) << name << scene;
            EXPECT_TRUE(FindObject(name)->Get<GoogleImmersiveAdsObject>()->isShowing) << name << scene;
        }
        // The count is static and outlives the scene, so it is set again before each load to give
        // every round the same start.
        GoogleImmersiveAdsBinding::CountToRequestNewAd = 3;
        Scenes::Load("Main");
        RunFor(3);
    }
}

namespace {

/// A play menu and a result page with an ad each.
void OpenWithBoardAds(const std::string& menuFields, const engine::Map<std::string, std::string>& remote = {}) {
    // Has to be set before the scene opens, since the first requests go out while it starts. The
    // menuFields go into the menu's placement only, again with a leading comma or empty.
    ImmersiveAds::fills = true;
    MainScene scene;
    scene.objects =
        R"({"name": "Ads", "components": [{"type": "GoogleImmersiveAdsBinding", "androidAdUnitID": "unit"}]},
        {"name": "Canvas", "components": [{"type": "Canvas"}], "children": [
            {"name": "Panel", "components": [{"type": "UiRect"}, {"type": "GuiRectAnim"}]},
            {"name": "MenuAd", "components": [{"type": "GoogleImmersiveAdsPlacementUI", "placementType": "PlayMenu",
                "board": "#Board0", "guiShow": ["#Panel"])" +
        menuFields + R"(}],
             "children": [{"name": "Place", "components": [{"type": "UiRect"}, {"type": "ImmersivePlacement"}]}]},
            {"name": "ResultAd", "components": [{"type": "GoogleImmersiveAdsPlacementUI", "placementType": "ResultPage",
                "board": "#Board2"}],
             "children": [{"name": "Place", "components": [{"type": "UiRect"}, {"type": "ImmersivePlacement"}]}]}]})";
    Map<std::string, std::string> values = remote;
    values["_GAME_VERSION_ON_STORE"] = "1.0.0";
    AnswerRemoteConfig(values);
    OpenSceneWithBridge(3, scene);
}

// Inactive objects are searched too, so an empty result means that there is no ad at all, not
// merely that it is hidden.
ImmersiveAd* AdOn(const char* name) {
    return FindObject("Canvas")->Find(name)->Below<ImmersiveAd>(Inactive::Include);
}
// Counts load calls from the beginning of the journal, so the result is a total for the whole test
// and not for the current scene.
int RequestCount() {
    int count = 0;
    for (const auto& entry : Journal::Since(0, {Journal::Kind::Sdk}))
        count += entry.text.find("ImmersiveLoader.Load") != std::string::npos;
    return count;
}

}  // namespace

TEST(ImmersiveAds, AnAdShowsInAsManyScenesAsItMay) {
    OpenWithBoardAds("", {{"GOOGLE_IMMERSIVE_ADS_ATTEMPTS_TO_NEW_AD", "3"}});
    EXPECT_TRUE(FindObject("Panel")->Get<GuiRectAnim>()->show);
    // A Ref turns false once its ad is destroyed, which lets the test ask about the ad after it is
    // gone; a raw pointer would dangle.
    const Ref<ImmersiveAd> first = AdOn("MenuAd");
    // The ad lives through three scenes on one request. The loads after the first and second check
    // keep it; the load after the third destroys it and a new ad comes, which makes two requests
    // in all.
    for (int scene = 1; scene <= 3; ++scene) {
        ASSERT_TRUE(first) << scene;
        EXPECT_EQ(AdOn("MenuAd"), first) << scene;
        EXPECT_TRUE(first->Host()->IsActive()) << scene;
        EXPECT_EQ(RequestCount(), 1) << scene;
        Scenes::Load("Main");
        RunFor(3);
    }
    EXPECT_FALSE(first);
    EXPECT_TRUE(AdOn("MenuAd"));
    EXPECT_EQ(RequestCount(), 2);
}

TEST(ImmersiveAds, AnAdFetchedInAdvanceShowsWithoutAnotherRequest) {
    OpenWithBoardAds(R"(, "additionalRequestPlacement": "ResultPage")");
    // One request for the menu and one ahead of time for the result page. The second ad is
    // attached only when its board is shown, and the count still stands at 2 then.
    EXPECT_EQ(RequestCount(), 2);
    EXPECT_FALSE(AdOn("ResultAd"));
    BoardManager::Instance()->ShowBoard(BoardManager::Board::resultPage);
    EXPECT_TRUE(AdOn("ResultAd"));
    EXPECT_EQ(RequestCount(), 2);
}

TEST(ImmersiveAds, TakeNoTapsInARunWhileThereAreNone) {
    OpenWithPlacements("");  // no ad unit
    std::vector<bool> told;
    GoogleImmersiveAdsBinding::OnSetInteractionsEvent.Subscribe([&](bool taps) { told.push_back(taps); });
    GoogleImmersiveAdsBinding::Instance()->SetInteractions(false, true);
    // Without an ad unit listeners hear nothing, not even that taps are off, and the placements
    // are not to be found in the scene.
    EXPECT_TRUE(told.empty());
    EXPECT_FALSE(FindObject("Left"));
}

TEST(WorldAds, PromoteOnlyKnownAppsOfTheRemoteOrder) {
    Resources::Provide("DisplayAppCrossPromoConfig.json", R"({"asset": "DisplayAppCrossPromoConfig", "editionLinks": [
        {"edition": "Edition00", "app": "PromoApp03", "url": "https://example.invalid"}]})");
    DisplayAppCrossPromoInfo promoted;
    promoted.AppTypeID = promoted.AdsetName = "PromoApp03";
    promoted.AppIcon = Make<Sprite>(Make<Texture>(4, 4));
    DisplayAppCrossPromoConfig::Instance()->AddAdditionalCrossPromoInfos({promoted});
    // The outer semicolons yield empty names, promoapp03 adds no second entry, Nonsense and NONE
    // are dropped, and PromoApp07 has no info in the config. That leaves PromoApp03 once. The
    // infos are added before the scene opens, because the order is checked against them.
    AnswerRemoteConfig({{"_GAME_VERSION_ON_STORE", "1.0.0"},
                        {"GADSME_CROSSPROMO_ORDER", ";PromoApp03;promoapp03;Nonsense;NONE;PromoApp07;"}});
    MainScene scene;
    scene.components =
        R"({"type": "GadsmeBinding"}, {"type": "NewCarCounterManager", "carParameters": [{"name": "A"}]})";
    OpenSceneWithBridge(3, scene);
    EXPECT_THAT(GadsmeBinding::Instance()->crossPromoOrder, ElementsAre(DisplayAppEnumType::PromoApp03));
    EXPECT_TRUE(Journal::Has("[ZENTOR] [GadsmeBinding] Cross Promo order: "));
}
