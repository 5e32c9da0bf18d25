/*
 * Checks the providers that stand over several ads of one kind: which ad they show, the states
 * they report and how they recover. A test prepares or shows, lets time pass with RunFor, and
 * compares the recorded states with the outside calls and with what is on the display. Loads and
 * shows need time to pass, while hiding and destroying take effect at once.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Providers.h"
#include "engine/device/OnDisplay.h"

using namespace engine;
using namespace Quorvane::Advertisements;
using namespace Quorvane::Advertisements::Mediation;
using testing::ElementsAre;
using testing::IsEmpty;
using enum AdState;

TEST(MediationProvider, ShowsTheAdThatEarnsMostAndLoadsItAgain) {
    ConfigureMediation();
    Recorded<MediationRewardedProvider> provider;
    provider->Prepare("menu");
    RunFor(5);
    EXPECT_THAT(*provider.states, ElementsAre(Preparing, Preparing, Ready));
    // The better price of the two ads, which is that of "b".
    EXPECT_DOUBLE_EQ(provider->ExpectedRevenue(), 0.05);
    provider->Prepare("menu");
    EXPECT_EQ(provider.states->size(), 3u) << "it is ready already";

    // Cleared so that the next list holds only what follows from the show.
    provider.states->clear();
    provider->Show("");
    EXPECT_THAT(MediationCalls("MediatedAd.Show"), ElementsAre(R"(("Rewarded", "b", "menu"))"));
    RunFor(0.1);
    // The first item on the display is the ad being shown. This single click appears as Clicked
    // twice in the states below.
    OnDisplay::Items().front().click();
    // Long enough for the show to end and for a new ad to load, so Ready follows Finished without
    // another Prepare.
    RunFor(4);
    EXPECT_THAT(*provider.states, ElementsAre(Showing, Clicked, Clicked, Finished, Ready));
    const auto result = std::dynamic_pointer_cast<MediationRewardedAdResult>(provider->CurrentResult());
    EXPECT_TRUE(result->WasSuccess && result->WasRewarded && result->WasClicked);
    EXPECT_EQ(result->Placement, "menu");
    EXPECT_EQ(result->AdInfo->adUnitId, "b");
}

TEST(MediationProvider, AShowFailsOnceWhenNothingIsReadyOrTheAdBreaks) {
    ConfigureMediation();
    Recorded<MediationInterstitialProvider> provider;
    // Nothing is loaded yet. The show begins a load but does not wait for it: both states come
    // before any time has passed, and no ad is there to name an error.
    provider->Show("level");
    EXPECT_THAT(*provider.states, ElementsAre(Preparing, ShowFailed));
    EXPECT_EQ(provider->CurrentResult()->ErrorDescription, "Unknown error");

    // The load begun by the failed show has finished by now, so the next show reaches a real ad.
    RunFor(5);
    provider.states->clear();
    AdMediation::answers.showError = "broken";
    provider->Show("level");
    // Kept short, so that the list ends before a new load could add states of its own.
    RunFor(0.1);
    EXPECT_THAT(*provider.states, ElementsAre(ShowFailed));
    EXPECT_FALSE(provider->CurrentResult()->WasSuccess);
    EXPECT_EQ(provider->CurrentResult()->ErrorDescription, "broken");
}

/// As the tester menu does.
TEST(MediationProvider, AnAdCanBeShownPastIt) {
    ConfigureMediation();
    Recorded<MediationRewardedProvider> provider;
    // Goes to the manager directly, and the provider's state follows all the same, first for the
    // failure and later for the click.
    provider->Manager().Show("menu");
    EXPECT_EQ(provider->State(), ShowFailed);
    provider->Prepare("menu");
    RunFor(1);
    provider->Manager().Show("menu");
    RunFor(0.1);
    OnDisplay::Items().front().click();
    RunFor(0.1);
    EXPECT_EQ(provider->State(), Clicked);
}

TEST(MediationProvider, APreparationWithoutIdentifiersFails) {
    ConfigureMediation("", "");
    Recorded<MediationRewardedProvider> provider;
    provider->Prepare("menu");
    RunFor(0.5);
    EXPECT_EQ(provider->State(), PrepareFailed);
}

TEST(MediationBannerProvider, AppearsAtTheLastWantedPlaceOnceItHasLoaded) {
    ConfigureMediation();
    Recorded<MediationBannerProvider> provider;
    provider->Show("top");
    provider->Show("bottom");
    // Shorter than a load, so the third wish still arrives before there is a banner to show.
    RunFor(0.15);
    provider->Show("middle");
    EXPECT_THAT(OnDisplay::Items(), IsEmpty());
    RunFor(0.5);
    // Three wishes lead to one show, and the result carries the place named last.
    EXPECT_THAT(MediationCalls("MediatedAd.Show"), ElementsAre(R"(("Banner", "a", ""))"));
    EXPECT_EQ(provider->CurrentResult()->Placement, "middle");
    EXPECT_EQ(OnDisplay::Items().size(), 1u);

    AdMediation::answers.revenues = {{"b", 0.5}};
    // Loads the last ad, "b", by hand so that it comes back with the better price while "a" is on
    // the display.
    provider->Manager().Ads().back()->Load();
    RunFor(0.5);
    provider->Show("middle");
    RunFor(0.5);
    EXPECT_EQ(OnDisplay::Items().size(), 1u) << "the better one takes its place";

    provider->Hide();
    EXPECT_EQ(provider->State(), Hidden);
    // No time passes after Hide, so the banner is gone by the time the call returns.
    EXPECT_THAT(OnDisplay::Items(), IsEmpty());
}

TEST(MediationBannerProvider, StaysAwayWhenItIsHiddenBeforeItHasLoaded) {
    ConfigureMediation();
    Recorded<MediationBannerProvider> provider;
    provider->Show("top");
    provider->Hide();
    // Long enough for a banner to load, which would appear here if Hide had not withdrawn the
    // wish.
    RunFor(1);
    EXPECT_THAT(OnDisplay::Items(), IsEmpty());
}

TEST(MediationBannerProvider, CanBeShownAgainAfterItWasDestroyed) {
    ConfigureMediation();
    Recorded<MediationBannerProvider> provider;
    // The second round uses the same provider without initializing it again, so Destroy must leave
    // it able to load and show anew.
    for (int i = 0; i < 2; ++i) {
        provider->Show("top");
        RunFor(1);
        EXPECT_EQ(OnDisplay::Items().size(), 1u);
        provider->Destroy();
        EXPECT_THAT(OnDisplay::Items(), IsEmpty());
    }
}
