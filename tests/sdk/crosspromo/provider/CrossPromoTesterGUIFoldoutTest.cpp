/*
 * Presses the buttons of the cross promotion test panel and reads its labels to see which ad was
 * reached. Each unit gets a controller that has its ad for a single placement, so a wrong
 * placement shows up as a missing ad.
 */
#include "sdk/crosspromo/provider/CrossPromoTesterGUIFoldout.h"

#include <gmock/gmock.h>

#include "ScriptedAd.h"
#include "tests/sdk/crosspromo/core/Neighbours.h"
#include "tests/sdk/tester_menu/FilledPanel.h"
#include "tests/support/OfferedAd.h"

using namespace engine;
using Quorvane::CrossPromo::AdUnit;
using testing::ElementsAre;

namespace {

/// Has ads for one placement only.
struct OneQueue : OfferedAd {
    std::string queue;

    OneQueue(std::shared_ptr<ScriptedAd> ad, std::string queue) : OfferedAd(std::move(ad)), queue(std::move(queue)) {}
    std::shared_ptr<Quorvane::CrossPromo::IAd> GetAdForPlacement(const std::string& placement) override {
        return placement == queue ? ad : nullptr;
    }
};

}  // namespace

TEST(CrossPromoPanel, ShowsAdsOfTheChosenPlacement) {
    auto& service = Scripted::StartCrossPromo(R"("prepareQueuesOnInit": false, "additionalQueues": ["shop"])");
    const FilledPanel<Quorvane::Advertisements::CrossPromoProvider::CrossPromoTesterGUIFoldout> panel;
    const auto ad = std::make_shared<ScriptedAd>(), banner = std::make_shared<ScriptedAd>();
    service.SetAdUnitController(AdUnit::MoreGames, std::make_shared<OneQueue>(ad, "shop"));
    service.SetAdUnitController(AdUnit::Banner, std::make_shared<OneQueue>(banner, "default"));

    // The dropdown still stands at "default", for which this controller has nothing; the ad is not
    // told to show until "shop" is chosen.
    panel.Press("Show More Games");
    EXPECT_TRUE(panel.Find<panels::Label>("More Games: no ad"));
    const auto placements = panel.factory.Content()->Find<panels::Dropdown>();
    EXPECT_THAT(placements->choices, ElementsAre("default", "offline", "shop"));
    placements->SetValue("shop");
    panel.Press("Show More Games");
    EXPECT_THAT(ad->heard, ElementsAre("show"));

    Workers::Post([ad] { ad->Clicked.Raise(); });  // the page reports on a thread of its own
    Workers::WaitIdle();
    // The click was raised on a worker, and its line is looked for only after frames have run on
    // the main thread.
    RunFrames(2);
    EXPECT_TRUE(panel.Find<panels::Label>("[CrossPromoTesterGUI] More Games Clicked"));

    // With no banner on the screen the button only says so; the banner's list below starts with
    // "show".
    panel.Press("Hide Banner");
    EXPECT_TRUE(panel.Find<panels::Label>("No Banner"));
    panel.Press("Show Banner");
    panel.Press("Hide Banner");
    // The banner's controller answers for "default" alone, while the dropdown still says "shop".
    EXPECT_THAT(banner->heard, ElementsAre("show", "hide")) << "whatever placement is chosen";
}
