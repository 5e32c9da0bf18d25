/*
 * Checks the selectors that follow a fixed order, or take whoever is ready first, with providers
 * that answer as the test tells them. In the first test the requests to prepare are kept as a
 * string of letters.
 */
#include <gtest/gtest.h>

#include "Sources.h"
#include "sdk/ads/selectors/CrossPromoFirstSelector.h"
#include "sdk/ads/selectors/CrossPromoLastSelector.h"

using namespace Sources;
using namespace Quorvane::Advertisements::Selectors;

/// The mediation is written m, the maker's own ads c.
TEST(SimpleSelectors, AskTheirProvidersInTurn) {
    ConfigureAds();
    enum Has { Now, Later, None };
    FirstReadySelector firstReady;
    CrossPromoFirstSelector ownFirst;
    CrossPromoLastSelector ownLast;
    // The letters of prepared are requests in order. With ownFirst, Later and None give "cmc": the
    // own ad fails, the mediation gets ready, the own one is asked once more, and m is taken.
    // ownLast asks both twice before it gives up, firstReady once.
    const struct {
        ISelector& selector;
        Has mediation, own;
        const char *prepared, *chosen;
    } cases[] = {
        {firstReady, None, Now, "", "c"},  {firstReady, None, Later, "mc", "c"}, {firstReady, None, None, "mc", ""},
        {ownFirst, Now, Later, "c", "c"},  {ownFirst, Later, None, "cmc", "m"},  {ownLast, Later, Now, "m", "m"},
        {ownLast, None, Later, "mc", "c"}, {ownLast, None, None, "mcmc", ""},
    };
    for (const auto& one : cases) {
        std::string prepared;
        const auto make = [&](auto provider, Has has, char letter) {
            provider->isReady = has == Now;
            // Answers inside the call, so the choice is done without running frames. has and
            // letter are copied because make has returned by the time this is called.
            provider->onPrepare = [&prepared, has, letter](ScriptedProvider& it) {
                prepared += letter;
                it.Report(has == Later ? AdState::Ready : AdState::PrepareFailed);
            };
            return provider;
        };
        const auto mediation = make(std::make_shared<Mediation>(), one.mediation, 'm');
        const auto own = make(std::make_shared<OwnAds>(), one.own, 'c');
        const auto chosen = one.selector.SelectProvider({mediation, own}, "menu", false, {}).Result();
        EXPECT_EQ(prepared, one.prepared);
        EXPECT_EQ(chosen == mediation ? "m" : chosen == own ? "c" : "", std::string(one.chosen)) << prepared;
    }
}

TEST(FirstReadySelector, TakesWhoeverGetsReadyFirst) {
    ConfigureAds();
    FirstReadySelector selector;
    const AdUnitProviders providers{std::make_shared<Mediation>(), std::make_shared<Mediation>(),
                                    std::make_shared<Mediation>()};
    // Provider 1 never reports: one failure does not end the wait, and a ready ad does not wait
    // for the rest.
    const auto task = selector.SelectProvider(providers, "menu", false, {});
    const auto report = [&](int number, AdState state) {
        dynamic_cast<Mediation&>(*providers[number]).Report(state);
        RunFrames(2);
    };
    report(0, AdState::PrepareFailed);
    EXPECT_FALSE(task.IsDone());
    report(2, AdState::Ready);
    EXPECT_EQ(task.Result(), providers[2]);
}
