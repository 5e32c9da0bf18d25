/*
 * Checks the task that prepares a provider and answers whether it became ready. The provider's
 * reports, a time limit, a cancel token or an exception can end it, and the tests try these in
 * turn, using both the overload with a limit in milliseconds and the one without.
 */
#include <gtest/gtest.h>

#include "ScriptedAds.h"
#include "sdk/ads/core/AdvertisementsExtensions.h"

using namespace engine;
using namespace Quorvane::Advertisements;

TEST(PrepareOrTimeout, TheFirstStateThatTellsAnOutcomeAnswers) {
    ConfigureAds();
    // Preparing and Default leave the question open, Ready answers yes, and PrepareFailed and
    // Hidden answer no.
    const struct {
        std::vector<AdState> reported;
        bool isDone, isReady;
    } cases[] = {
        {{}, false, false},
        {{AdState::Preparing, AdState::Default}, false, false},
        {{AdState::Preparing, AdState::Ready}, true, true},
        {{AdState::PrepareFailed}, true, false},
        {{AdState::Hidden}, true, false},
    };
    for (const auto& [reported, isDone, isReady] : cases)
        for (const bool isAtOnce : {true, false}) {
            SCOPED_TRACE(testing::Message() << reported.size() << " states, at once: " << isAtOnce);
            const auto provider = std::make_shared<ScriptedProvider>();
            // Holds its own copy of the states, as the provider may keep this function in
            // onPrepare.
            const auto report = [states = reported](ScriptedProvider& it) {
                for (const AdState state : states) it.Report(state);
            };
            // Reports from within Prepare, before the caller has the task; an answer given that
            // early must not be lost. In the other round the states arrive once the task is
            // waiting.
            if (isAtOnce) provider->onPrepare = report;
            const Task<bool> task = AdvertisementsExtensions::PrepareOrTimeout(provider, "coins", 3000, {});
            if (!isAtOnce) report(*provider);
            RunFrames(2);
            EXPECT_EQ(task.IsDone(), isDone);
            // Also read while the task is still open, where it has to be false.
            EXPECT_EQ(task.Result(), isReady);
            // Goes past the limit of 3000 ms, so even the cases without an outcome must be done by
            // now.
            RunFor(3.1);
            EXPECT_TRUE(task.IsDone());
        }
}

TEST(PrepareOrTimeout, EndsWhenCancelledAndWhenTheProviderFails) {
    ConfigureAds();
    const auto provider = std::make_shared<ScriptedProvider>();
    const CancelSource source;
    const Task<bool> cancelled = AdvertisementsExtensions::PrepareOrTimeout(provider, "coins", source.Token());
    EXPECT_FALSE(cancelled.IsDone());
    source.Cancel();
    RunFrames(2);
    EXPECT_TRUE(cancelled.IsDone());
    EXPECT_FALSE(cancelled.Result());

    provider->onPrepare = [](ScriptedProvider&) { throw std::runtime_error("no network"); };
    const Task<bool> failed = AdvertisementsExtensions::PrepareOrTimeout(provider, "coins", CancelToken());
    // No frames run in between: an exception from Prepare ends the task at once, as a plain no.
    EXPECT_TRUE(failed.IsDone());
    EXPECT_FALSE(failed.Result());

    provider->isReady = true;
    EXPECT_TRUE(AdvertisementsExtensions::PrepareOrTimeout(provider, "coins", CancelToken()).Result());
    // The two calls are the cancelled one and the one that threw, which is counted before it
    // throws. A provider that is ready already is not prepared again, or onPrepare would throw
    // once more.
    EXPECT_EQ(provider->prepareTimes.size(), 2u);
}
