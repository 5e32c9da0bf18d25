/*
 * Takes icons straight from the service, without any scene objects, and checks who may hold an
 * app, which events an icon raises and what a click leaves behind. The listeners write into the
 * same shared list as the scripted servers, so one comparison covers both the reports and the
 * events in their order. TakeHeard empties that list between steps.
 */
#include "sdk/crosspromo/icons/InteractiveIcon.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "OfferedIcons.h"

using namespace Scripted;
using testing::ElementsAre;
using testing::IsEmpty;

static std::string AppOf(const std::shared_ptr<InteractiveIcon>& icon) {
    return icon ? icon->DisplayedAdInfo()->PromotedAppId() : "";
}

TEST(InteractiveIcon, IsHandedOutForEachAppOnceUntilItIsDestroyed) {
    auto& service = StartCrossPromo();
    EXPECT_FALSE(service.GetAd<InteractiveIcon>());
    WaterfallEntry changing = IconOf(1);  // its third picture is missing
    changing.contents = {changing.contents[0], changing.contents[0], Content(nullptr, FileAt("late"))};
    OfferIcons({changing, IconOf(2), IconOf(3)});

    // Asks for more than there is: the result still has five places, and the two without an icon
    // are null, which AppOf turns into empty strings.
    std::vector<std::shared_ptr<InteractiveIcon>> icons = service.GetAdsInBulk<InteractiveIcon>(5);
    std::vector<std::string> apps;
    for (const auto& icon : icons) apps.push_back(AppOf(icon));
    EXPECT_THAT(apps, ElementsAre("1", "2", "3", "", ""));

    icons[1]->Destroy();
    EXPECT_TRUE(icons[1]->IsUnloaded());
    // App 2 is the only one free, because 1 and 3 are still held by the vector.
    const auto again = service.GetAd<InteractiveIcon>("menu");
    EXPECT_EQ(AppOf(again), "2");
    EXPECT_EQ(again->DisplayedAdInfo()->PlacementIdentifier(), "menu");
}

TEST(InteractiveIcon, TellsWhatBecomesOfItAndIsSeenOnce) {
    auto& service = StartCrossPromo();
    WaterfallEntry broken = IconOf(2);
    broken.contents[0].VideoAsset()->LocalUri = "/missing.png";
    OfferIcons({IconOf(1), broken});
    Impressions<2>::answer = Answer::Yes;
    const auto listen = [](const std::shared_ptr<InteractiveIcon>& icon) {
        icon->Shown.Subscribe([] { heard.push_back("shown"); });
        icon->Hidden.Subscribe([] { heard.push_back("hidden"); });
        icon->ShowFailed.Subscribe([] { heard.push_back("failed"); });
    };

    const auto icon = service.GetAd<InteractiveIcon>();
    listen(icon);
    // Hiding an icon that was never shown raises nothing, so "hidden" appears only once below, for
    // the first Hide after it was seen.
    icon->Hide();
    icon->Show();
    EXPECT_FALSE(icon->IsReady());
    RunFrames(5);
    ASSERT_TRUE(icon->IsVisible() && icon->IsReady());
    EXPECT_EQ(icon->Tex()->Width(), 1);
    // The list below has a single "seen to 2", so this call adds no second report.
    icon->Impress();
    icon->Hide();
    icon->Hide();
    EXPECT_THAT(TakeHeard(), ElementsAre("seen to 2", "shown", "hidden"));
    const engine::Ref<engine::Texture> picture = icon->Tex();
    icon->Destroy();
    EXPECT_FALSE(icon->IsReady());
    RunFrames(1);
    EXPECT_FALSE(picture);

    const auto other = service.GetAd<InteractiveIcon>();
    listen(other);
    other->Show();
    RunFrames(5);
    EXPECT_FALSE(other->IsVisible());
    EXPECT_THAT(TakeHeard(), ElementsAre("failed"));
    // Destroying the icon while it loads ends the attempt silently: neither "shown" nor "failed"
    // may follow.
    other->Show();
    other->Destroy();
    RunFrames(5);
    EXPECT_THAT(TakeHeard(), IsEmpty()) << "it loads no longer";
}

TEST(InteractiveIcon, RemembersThatItWasClicked) {
    auto& service = StartCrossPromo();
    OfferIcons({IconOf(1)});
    Clicks<3>::answer = Answer::Yes;
    const auto icon = service.GetAd<InteractiveIcon>();
    icon->Clicked.Subscribe([] { heard.push_back("clicked"); });
    icon->Click();
    // Holds at once, before any frame has run and thus before the click has been answered.
    EXPECT_TRUE(icon->DisplayedAdInfo()->AlreadyClicked())
        << "a second tap while the first is under way counts no more";
    // Destroying the icon right after the tap does not lose the click; its report and its event
    // are both in the list afterwards.
    icon->Destroy();
    RunFrames(5);
    EXPECT_TRUE(icon->DisplayedAdInfo()->AlreadyClicked());
    EXPECT_THAT(TakeHeard(), ElementsAre("click to 3", "clicked"));
}
