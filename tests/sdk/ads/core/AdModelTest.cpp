/*
 * Checks the log text of ad results and how a provider passes on its state. The text is compared
 * in full, spaces included, because optional parts leave their separators behind.
 */
#include <gtest/gtest.h>

#include "ScriptedAds.h"

using namespace Quorvane::Advertisements;

TEST(AdResult, IsWrittenToTheLog) {
    InterstitialAdResult shown("menu");
    EXPECT_EQ(shown.ToString(), "Result: WasSuccess: False Type: InterstitialAdResult Provider: null  ");
    shown.ErrorDescription = "x";
    EXPECT_EQ(shown.ToString(), "Result: WasSuccess: False Type: InterstitialAdResult Provider: null Error: x ");

    RewardedAdResult paid("coins");
    paid.WasSuccess = paid.WasRewarded = true;
    // The error is set on a successful result too, and the expected text shows that it is left out
    // there.
    paid.ErrorDescription = "x";
    paid.ProviderType = &engine::Types::Of<ScriptedProvider>();
    EXPECT_EQ(paid.ToString(),
              "Result: WasSuccess: True WasRewarded: True Type: RewardedAdResult Provider: ScriptedProvider  ");
}

TEST(ProviderState, IsKeptAndToldAgainWhateverTheListenersDo) {
    // With this setting on, state changes take the path that also logs them.
    ConfigureAds(R"("debugProviderStateChanges":true)");
    ScriptedProvider provider;
    EXPECT_EQ(provider.State(), AdState::PreInitialization);
    int heard = 0;
    provider.StateChanged.Subscribe([&](AdState) {
        // The logic_error of the second call stays inside Report, while the runtime_error of the
        // third reaches the caller.
        if (++heard == 2) throw std::logic_error("not now");
        if (heard == 3) throw std::runtime_error("never");
    });
    provider.Report(AdState::Showing);
    provider.Report(AdState::Showing);
    // The same state reported twice is told twice.
    EXPECT_EQ(heard, 2);
    EXPECT_THROW(provider.Report(AdState::Finished), std::runtime_error);
    // The new state is stored before the listeners run, so it holds although one of them threw.
    EXPECT_EQ(provider.State(), AdState::Finished);
}
