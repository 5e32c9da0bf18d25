/*
 * Drives the host component service frame by frame and checks its delayed calls, routines and
 * frame updates, as well as the passing of work from other threads to the main one. The fixture
 * starts a service for each of its tests, and time advances only through RunFrames. Tests with
 * worker threads wait for the workers to become idle before looking at results, so the outcome
 * does not depend on timing. The thread tests at the end run without a service and therefore empty
 * the queue by hand.
 */
#include "sdk/foundation/core/HostComponentService.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/Clock.h"
#include "engine/core/Journal.h"
#include "sdk/foundation/core/ThreadUtility.h"
#include "tests/support/Frames.h"

using namespace engine;
using Quorvane::Engine::HostComponentService;
using Quorvane::Utility::ThreadUtility;
using testing::ElementsAre;

namespace {
/// Notes when it is called.
class Caller : public Object {
public:
    int calls = 0;
    void Call() { ++calls; }
};

class HostComponent : public testing::Test {
protected:
    HostComponent() { service.Initialize(); }
    HostComponentService service;
    Caller caller;
};
}  // namespace

TEST_F(HostComponent, DelayedCallsFollowTheirOwnClock) {
    // With frames of 0.02 s, a delay of 0.1 s takes 5 frames, and 10 at half speed. At time scale
    // 0 only the real-time call arrives.
    const struct {
        const char* what;
        float seconds, timeScale;
        bool isRealTime;
        int framesBefore;  ///< of 0.02 s; -1: never
    } cases[] = {
        {"at once is the next frame", 0, 1, false, 1},
        {"game time", 0.1f, 1, false, 5},
        {"game time at half speed", 0.1f, 0.5f, false, 10},
        {"game time stands still", 0.1f, 0, false, -1},
        {"real time goes on", 0.1f, 0, true, 5},
        {"a negative delay never ends", -1, 1, false, -1},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.what);
        Clock::SetTimeScale(one.timeScale);
        RunFrames(1);
        // Hides the fixture's caller, so each case counts from zero.
        Caller caller;
        if (one.isRealTime)
            service.InvokeAfterRealtime(Handler<>(&caller, &Caller::Call), one.seconds);
        else
            service.InvokeAfter(Handler<>(&caller, &Caller::Call), one.seconds);
        // The limit of 20 frames is 0.4 s, twice what the slowest case needs. The comparison below
        // allows one frame of difference.
        int frames = 0;
        while (caller.calls == 0 && frames < 20) RunFrames(1), ++frames;
        if (one.framesBefore < 0)
            EXPECT_EQ(caller.calls, 0);
        else
            EXPECT_NEAR(frames, one.framesBefore, 1);
    }
}

TEST_F(HostComponent, ACancelledCallNeverComes) {
    const Handler<> call(&caller, &Caller::Call);
    service.InvokeAfter(call, 0.1f);
    // The call is found by an equal handler. Once it has been removed, the second cancel further
    // down finds nothing and logs that.
    service.CancelInvokeAfter(call);
    RunFrames(20);
    EXPECT_EQ(caller.calls, 0);
    EXPECT_FALSE(Journal::Has("Could not find delegate"));
    service.CancelInvokeAfter(call);
    EXPECT_TRUE(Journal::Has("Could not find delegate. Impossible to cancel invokation."));
}

static Routine Wait(int frames) {
    while (frames-- > 0) co_await NextFrame();
}

TEST_F(HostComponent, TellsWhenARoutineEndedButNotWhenItWasStopped) {
    int finished = 0;
    service.StartRoutine(Wait(2), [&] { ++finished; });
    // Adding 10 instead of 1 reveals which callback ran: a wrongly reported stop would give 11.
    const RoutineHandle stopped = service.StartRoutine(Wait(2), [&] { finished += 10; });
    RunFrames(1);
    service.StopRoutine(stopped);
    RunFrames(5);
    EXPECT_EQ(finished, 1);
}

TEST_F(HostComponent, AStopEndsEverything) {
    service.FrameUpdate().Subscribe(&caller, &Caller::Call);
    const RoutineHandle routine = service.StartRoutine(Wait(100));
    RunFrames(2);
    EXPECT_EQ(caller.calls, 2);

    service.Deinitialize();
    // After the stop, subscriptions and delayed calls are accepted without effect, and a new
    // routine does not run. The count therefore stays at 2, even after the restart below.
    service.FrameUpdate().Subscribe(&caller, &Caller::Call);
    service.InvokeAfter(Handler<>(&caller, &Caller::Call), 0);
    EXPECT_FALSE(service.StartRoutine(Wait(1)).IsRunning());
    RunFrames(2);
    EXPECT_FALSE(routine.IsRunning());
    EXPECT_EQ(caller.calls, 2);

    service.Initialize();
    RunFrames(2);
    EXPECT_EQ(caller.calls, 2) << "a new start has no subscribers";
}

TEST_F(HostComponent, RunsTheWorkOfOtherThreadsInTheNextFrame) {
    // The main thread must be known first; only then can work from a worker be told apart and
    // queued.
    ThreadUtility::SetMainThreadId();
    std::vector<std::string> heard;
    Workers::Post([&] {
        ThreadUtility::ExecuteOnMainThread([&] {
            heard.push_back("first");
            throw std::runtime_error("lost");
        });
        ThreadUtility::ExecuteOnMainThread([&] { heard.push_back("second"); });
    });
    // By now both callbacks are queued but neither has run, since that takes a frame.
    Workers::WaitIdle();
    EXPECT_TRUE(heard.empty());
    RunFrames(1);
    EXPECT_THAT(heard, ElementsAre("first", "second")) << "a failing callback must not hold up the others";

    ThreadUtility::ExecuteOnMainThread([&] { heard.push_back("at once"); });
    EXPECT_EQ(heard.back(), "at once");
}

TEST(ThreadUtility, QueuesEverythingUntilTheMainThreadIsKnown) {
    int calls = 0;
    ThreadUtility::ExecuteOnMainThread([&] { ++calls; });
    EXPECT_EQ(calls, 0);

    ThreadUtility::SetMainThreadId();
    // Now that the thread is known, this call runs at once and overtakes the one still waiting, so
    // the count is 1 until the queue is emptied.
    ThreadUtility::ExecuteOnMainThread([&] { ++calls; });
    EXPECT_EQ(calls, 1);
    EXPECT_TRUE(Journal::Has("The main thread dispatcher was never called"));
    ThreadUtility::InvokeAwaitingCallbacks();
    EXPECT_EQ(calls, 2);
}

TEST(ThreadUtility, AThreadReportsItsEndWhateverHappens) {
    for (const char* failure : {"", "broken"}) {
        int ends = 0;
        // The end callback runs once whether the work returns normally or throws. The exception
        // goes to the journal, and the task still counts as done.
        const Task<> work = ThreadUtility::RunMethodInThread(
            "Load",
            [failure] {
                if (*failure) throw std::runtime_error(failure);
            },
            [&] { ++ends; });
        Workers::WaitIdle();
        EXPECT_TRUE(work.IsDone());
        EXPECT_EQ(ends, 1);
    }
    EXPECT_TRUE(Journal::Has("Exception while executing thread:\nbroken"));

    // The asynchronous variant keeps the same promise when its task fails.
    bool isTold = false;
    (void)ThreadUtility::RunMethodInThreadAsync(
        "Ask", []() -> Task<> { throw std::runtime_error("no task"); }, [&] { isTold = true; });
    Workers::WaitIdle();
    EXPECT_TRUE(isTold);
}
