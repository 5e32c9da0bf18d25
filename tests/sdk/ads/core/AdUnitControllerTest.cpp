/*
 * Drives an ad unit through preparing, showing and finishing with scripted providers in place of
 * real ones. A provider reports its states by hand or from its onPrepare and onShow hooks; the
 * unit turns them into events, collected in heard, and into results for the callbacks, collected
 * in results. The simulated clock moves its time-outs and retries on. Most tests compare whole
 * lists, so an event that is missing, doubled or out of order fails them.
 */
#include "sdk/ads/core/AdUnitController.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "ScriptedAds.h"

using namespace engine;
using namespace Quorvane::Advertisements;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class VideoUnit : public AdUnitController<IRewardedAdResult> {
public:
    // One flag sets both ways of preparing again, after a show and after a failure. The fixture's
    // own unit has it off, so nothing happens there unasked.
    explicit VideoUnit(bool preparesAgain) { prepareOnFinished = retryPrepareOnFailed = preparesAgain; }

protected:
    // Gives a result that carries the placement even when the provider has none, as when a show
    // times out or throws.
    std::shared_ptr<IAdResult> GetDefaultResult() const override {
        return std::make_shared<RewardedAdResult>(currentPlacement);
    }
};

class AdUnit : public testing::Test {
protected:
    AdUnit() {
        ConfigureAds(R"("debugProviderStateChanges":true)");  // more lines in the log, nothing else
        Use(unit);
    }
    // Hands over the providers in the order in which they are to be tried and records every event
    // of the unit.
    void Use(VideoUnit& used) {
        used.Initialize({first, second}, selector);
        used.Ready.Subscribe([this] { heard.push_back("ready"); });
        used.PrepareFailed.Subscribe([this] { heard.push_back("no ad"); });
        // If the provider has been asked to show before this event arrives, another text is
        // recorded and the expected order no longer matches.
        used.WillShow.Subscribe([this] { heard.push_back(first->shows ? "too late" : "will show"); });
        used.Showing.Subscribe([this] { heard.push_back("showing"); });
        used.Clicked.Subscribe([this] { heard.push_back("clicked"); });
        used.ShowFailed.Subscribe([this] { heard.push_back("failed"); });
        used.Finished.Subscribe([this](IRewardedAdResult& result) { heard.push_back("finished " + result.Placement); });
    }
    std::function<void(IRewardedAdResult&)> Keep() {
        return [this](IRewardedAdResult& result) {
            results.push_back(result.Placement + (result.WasSuccess ? ": shown" : ": " + result.ErrorDescription));
        };
    }

    std::vector<std::string> heard, results;
    std::shared_ptr<ScriptedProvider> first = std::make_shared<ScriptedProvider>(),
                                      second = std::make_shared<ScriptedProvider>();
    std::shared_ptr<ScriptedSelector> selector = std::make_shared<ScriptedSelector>();
    // Declared last, so it is destroyed first, while the lists that its listeners write to still
    // exist.
    VideoUnit unit{false};
};

void FinishWell(ScriptedProvider& provider) {
    // Set before the report, because the unit hands the result on while Finished is being
    // reported.
    provider.result->WasSuccess = true;
    provider.Report(AdState::Finished);
}
void ShowAndFinish(ScriptedProvider& provider) {
    provider.Report(AdState::WillShow);
    provider.Report(AdState::Showing);
    FinishWell(provider);
}

}  // namespace

TEST_F(AdUnit, PreparesAndShowsAndTellsOfEveryStep) {
    first->isReady = true;
    bool isReady = false;
    unit.Prepare([&](bool answer) { isReady = answer; });
    // The provider already has an ad, so the answer comes during the call and no frame has to run.
    EXPECT_TRUE(isReady);
    EXPECT_EQ(unit.CurrentProvider(), first);

    unit.Show(Keep(), "coins");
    // A second request during a show starts no other ad. Its callback joins the first one and gets
    // the same result, with the placement "coins".
    unit.Show(Keep(), "a second tap");
    // The unit has raised its own event before calling the provider, so this report adds no second
    // "will show" to the list.
    first->Report(AdState::WillShow);
    first->Report(AdState::Showing);
    EXPECT_TRUE(unit.IsShowing());
    first->Report(AdState::Clicked);
    FinishWell(*first);
    EXPECT_THAT(heard, ElementsAre("ready", "will show", "showing", "clicked", "finished coins"));
    EXPECT_THAT(results, ElementsAre("coins: shown", "coins: shown"));
    EXPECT_THAT(selector->finished, ElementsAre("coins"));
    EXPECT_EQ(first->result->ProviderType, &Types::Of<ScriptedProvider>());
    EXPECT_EQ(first->shows, 1);
    EXPECT_FALSE(unit.IsShowing());
    // After the finish the unit is back in its resting state and can be used again.
    EXPECT_EQ(unit.State(), AdState::Default);
}

TEST_F(AdUnit, TriesTheNextProviderWhenOneFails) {
    // The provider fails from within its own Prepare call, so the unit has to move on to the
    // second one while the first call is still running.
    first->onPrepare = [](ScriptedProvider& it) { it.Report(AdState::PrepareFailed); };
    second->onPrepare = [](ScriptedProvider& it) { it.Report(AdState::Ready); };
    unit.Prepare();
    EXPECT_EQ(unit.CurrentProvider(), second);
    heard.clear();
    // The second provider is the current one now, and reports of the first must not appear as
    // events of the unit.
    first->Report(AdState::Clicked);
    EXPECT_THAT(heard, IsEmpty()) << "it is no longer listened to";
}

TEST_F(AdUnit, AShowWaitsForAnAdOnlyAMoment) {
    unit.Show(Keep(), "coins");
    // The limit is 1.5 s, checked just before at 1.4 and just after at 1.6.
    RunFor(1.4);
    EXPECT_THAT(results, IsEmpty());
    RunFor(0.2);
    EXPECT_THAT(heard, ElementsAre("failed", "finished coins"));
    EXPECT_THAT(results, ElementsAre("coins: Show prepare timed out after 1500ms"));

    unit.Show(Keep(), "revive");
    RunFor(1);
    // After 1 s there is still time left. The two frames let the waiting show notice the ad and
    // start it.
    first->Report(AdState::Ready);
    RunFrames(2);
    EXPECT_EQ(first->shows, 1);
    // A failure reported by the provider itself gives a different text from the time-out, with the
    // provider's type in it.
    first->Report(AdState::ShowFailed);
    EXPECT_EQ(results.back(), "revive: Show Failed Provider was: ScriptedProvider");
}

TEST_F(AdUnit, AShowTakesOverFromASlowPreparation) {
    unit.Prepare();
    unit.Show(Keep(), "coins");
    // The show first waits up to 1.5 s for the preparation that is already running, then starts
    // its own with a fresh limit. That is why an ad that is ready after 1.6 s is still shown.
    RunFor(1.6);
    first->Report(AdState::Ready);
    RunFrames(2);
    ShowAndFinish(*first);
    // Long enough for anything left of the abandoned preparation to speak up. The list below must
    // still hold one "ready".
    RunFor(12);
    EXPECT_THAT(heard, ElementsAre("ready", "will show", "showing", "finished coins"));
    EXPECT_THAT(results, ElementsAre("coins: shown"));
}

/// The current provider's ad has expired, and a preparation that found no other one in time is given up for the show.
TEST_F(AdUnit, HearsTheProviderThatItShows) {
    first->isReady = true;
    unit.Prepare();
    // The provider remains the current one but has no ad any more, so the second Prepare has to
    // wait.
    first->isReady = false;
    unit.Prepare();
    unit.Show("coins");
    RunFor(1.48);
    // Set without a report, so the unit can find the ad only by asking. It happens shortly before
    // the limit of 1.5 s, and the four frames lead across it.
    first->isReady = true;
    RunFrames(4);
    ASSERT_EQ(first->shows, 1);
    ShowAndFinish(*first);
    EXPECT_THAT(heard, ElementsAre("ready", "will show", "showing", "finished coins"));
}

/// The preparation has not heard of its own success then.
TEST_F(AdUnit, CanBeShownByAListenerAsSoonAsItIsReady) {
    first->onPrepare = [](ScriptedProvider& it) { it.Report(AdState::Ready); };
    first->onShow = [](ScriptedProvider& it) { it.Report(AdState::Showing); };
    // The show starts inside the Ready event, which is itself raised inside Prepare. It must
    // neither wait for that preparation nor be undone when Prepare returns.
    unit.Ready.Subscribe([this] { unit.Show("coins"); });
    unit.Prepare();
    RunFrames(4);
    FinishWell(*first);
    EXPECT_THAT(heard, ElementsAre("ready", "will show", "showing", "finished coins"));
}

TEST_F(AdUnit, AProviderThatThrowsGivesAFailedResult) {
    first->isReady = true;
    first->onShow = [](ScriptedProvider& it) {
        // With no result from the provider, the unit must supply one of its own for the exception
        // text.
        it.result = nullptr;
        throw std::runtime_error("no window");
    };
    unit.Show(Keep(), "coins");
    EXPECT_THAT(results, ElementsAre("coins: Exception while showing: no window"));
}

TEST_F(AdUnit, EachResultCallbackIsCalledOnceWhateverTheOthersDo) {
    first->isReady = true;
    // Neither this listener nor the first callback below may keep the others from being called by
    // throwing.
    unit.Finished.Subscribe([](IRewardedAdResult&) { throw std::runtime_error("a listener's fault"); });
    unit.Show([](IRewardedAdResult&) { throw std::runtime_error("a caller's fault"); }, "coins");
    unit.Show(
        [this](IRewardedAdResult&) {
            // The callback asks for a new show while the old one is still handing out its result,
            // and the provider needs an ad again for it.
            first->isReady = true;
            unit.Show(Keep(), "another one");
        },
        "a second tap");
    ShowAndFinish(*first);
    // The new callback must not be given the result that is being handed out, but that of the
    // second show. Each earlier callback is used once, otherwise the nested show would start
    // again.
    EXPECT_THAT(results, IsEmpty());
    ShowAndFinish(*first);
    EXPECT_THAT(results, ElementsAre("another one: shown"));
}

TEST_F(AdUnit, AListenerThatShowsTheNextAdGetsItsOwnResult) {
    first->isReady = true;
    bool isFirst = true;
    unit.Finished.Subscribe([&](IRewardedAdResult&) {
        // Lets the listener act on the first finish alone, as it would otherwise start a further
        // show after each one.
        if (!std::exchange(isFirst, false)) return;
        first->isReady = true;
        unit.Show(Keep(), "the next one");
    });
    unit.Show("coins");
    ShowAndFinish(*first);
    // The callback was added during the Finished event, before the callbacks of the old show are
    // done, and still has to wait for its own show.
    EXPECT_THAT(results, IsEmpty());
    ShowAndFinish(*first);
    EXPECT_THAT(results, ElementsAre("the next one: shown"));
}

TEST_F(AdUnit, PreparesAgainAfterAShowThatCameTooEarly) {
    VideoUnit eager(true);
    Use(eager);
    eager.Prepare();
    eager.Show("coins");  // gives up the preparation, then its own
    // Two limits of 1.5 s, one for the running preparation and one for the show's own, and a
    // little more.
    RunFor(3.1);
    EXPECT_EQ(heard.back(), "finished coins");
    // From now on the provider delivers. No one calls Prepare again, so being ready after 3 s
    // proves that the unit tried by itself.
    first->onPrepare = [](ScriptedProvider& it) { it.Report(AdState::Ready); };
    RunFor(3);
    EXPECT_TRUE(eager.IsReady());
}

TEST_F(AdUnit, TriesAgainAfterGrowingDelaysUntilItIsStopped) {
    VideoUnit eager(true);
    Use(eager);
    // Both providers fail, so every preparation fails as a whole.
    first->onPrepare = second->onPrepare = [](ScriptedProvider& it) { it.Report(AdState::PrepareFailed); };
    const double start = Clock::RealTime();
    eager.Prepare();
    RunFor(8);
    ASSERT_EQ(first->prepareTimes.size(), 4u) << "one retry for each preparation, however often it fails";
    // The delays double: 1, 2 and 4 s after the failures, which puts the attempts at 0, 1, 3 and 7
    // s. Each pass removes the time it has checked, so the list is empty when the loop ends.
    for (const double after : {0, 1, 3, 7}) {
        EXPECT_NEAR(first->prepareTimes.front() - start, after, 0.1);
        first->prepareTimes.erase(first->prepareTimes.begin());
    }
    eager.Deinitialize();
    // By this pattern the next attempt would come after 8 s more. In 20 s it would have shown up
    // in the emptied list.
    RunFor(20);
    EXPECT_THAT(first->prepareTimes, IsEmpty());
}

TEST_F(AdUnit, PreparesTheNextAdAfterAShow) {
    VideoUnit eager(true);
    Use(eager);
    first->isReady = true;
    // The whole show, from the first report to the result, takes place inside the call of Show.
    first->onShow = ShowAndFinish;
    first->onPrepare = [](ScriptedProvider& it) { it.Report(AdState::Ready); };
    eager.Show("coins");
    // The next preparation doesn't start within the show but a moment later, and 1.2 s are enough
    // for it.
    EXPECT_FALSE(eager.IsReady());
    RunFor(1.2);
    EXPECT_TRUE(eager.IsReady());
}
