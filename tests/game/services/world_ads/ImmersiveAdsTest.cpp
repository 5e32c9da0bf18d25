#include <gmock/gmock.h>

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
        for (float ratio : {1.0f, aspectRatio}) PlacementContent::Choose(contents, ratio);
        for (auto& one : contents) visible.push_back(one.content.front()->IsActive());
        return visible;
    };
    EXPECT_THAT(visibleAt(1), ElementsAre(true, false, false));
    EXPECT_THAT(visibleAt(16.0f / 9), ElementsAre(false, false, true));
    EXPECT_THAT(visibleAt(2), ElementsAre(false, true, false)) << "the default one";
}

namespace {

void OpenWithPlacements(const std::string& bindingFields) {
    ImmersiveAds::fills = true;
    MainScene scene;
    scene.objects = R"({"name": "Ads", "components": [{"type": "GoogleImmersiveAdsBinding")" + bindingFields + "}]}";
    for (const char* name : {"Left", "Right"})
        scene.objects +=
            std::string(R"(, {"name": ")") + name +
            R"(", "components": [{"type": "GoogleImmersiveAdsObject", "placementType": "GamePlayObject3D"}],
                            "children": [{"name": "Place", "components": [{"type": "ImmersivePlacement"}]}]})";
    AnswerRemoteConfig({{"_GAME_VERSION_ON_STORE", "1.0.0"}});
    OpenSceneWithBridge(3, scene);
}

}  // namespace

TEST(ImmersiveAds, EachPlacementGetsAnAdOfItsOwn) {
    OpenWithPlacements(R"(, "androidAdUnitID": "unit")");
    for (int scene = 0; scene < 3; ++scene) {
        for (const char* name : {"Left", "Right"}) {
            EXPECT_EQ(FindObject(name)->AllBelow<ImmersiveAd>().size(), 1u) << name << scene;
            EXPECT_TRUE(FindObject(name)->Get<GoogleImmersiveAdsObject>()->isShowing) << name << scene;
        }
        GoogleImmersiveAdsBinding::CountToRequestNewAd = 3;
        Scenes::Load("Main");
        RunFor(3);
    }
}

TEST(ImmersiveAds, TakeNoTapsInARunWhileThereAreNone) {
    OpenWithPlacements("");  // no ad unit
    std::vector<bool> told;
    GoogleImmersiveAdsBinding::OnSetInteractionsEvent.Subscribe([&](bool taps) { told.push_back(taps); });
    GoogleImmersiveAdsBinding::Instance()->SetInteractions(false, true);
    EXPECT_TRUE(told.empty());
    EXPECT_FALSE(FindObject("Left"));
}

TEST(WorldAds, PromoteOnlyKnownAppsOfTheRemoteOrder) {
    Resources::Provide("DisplayAppCrossPromoConfig.json", R"({"asset": "DisplayAppCrossPromoConfig", "editionLinks": [
        {"edition": "Edition00", "app": "PromoApp03", "url": "https://example.invalid"}]})");
    AnswerRemoteConfig({{"_GAME_VERSION_ON_STORE", "1.0.0"},
                        {"GADSME_CROSSPROMO_ORDER", ";PromoApp03;promoapp03;Nonsense;NONE;PromoApp07;"}});
    MainScene scene;
    scene.components =
        R"({"type": "GadsmeBinding"}, {"type": "NewCarCounterManager", "carParameters": [{"name": "A"}]})";
    OpenSceneWithBridge(3, scene);
    EXPECT_THAT(GadsmeBinding::Instance()->crossPromoOrder, ElementsAre(DisplayAppEnumType::PromoApp03));
    EXPECT_TRUE(Journal::Has("[ZENTOR] [GadsmeBinding] Cross Promo order: "));
}
