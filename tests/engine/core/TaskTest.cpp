/*
 * Follows coroutines from their start through suspension to a result, an error or their end at a
 * restart. Completions, delays and workers supply what they wait for, and the main queue resumes
 * them as frames run. Where order matters, the steps are written into a string that is compared as
 * a whole.
 */
#include <gtest/gtest.h>

#include "engine/core/Event.h"
#include "engine/core/Journal.h"
#include "engine/core/Task.h"
#include "tests/support/Frames.h"

using namespace engine;

namespace {

Task<> Note(Task<int> answer, std::string& into) {
    // Written before the wait, so it shows that the body starts at the call. The string is held by
    // reference and must outlive the task.
    into += "asked ";
    into += std::to_string(co_await answer) + " ";
}

Task<int> Double(Task<int> answer) {
    co_return 2 * co_await answer;
}

/// Counts how many live, to show that dropped work lets go of its locals.
struct Counted {
    static inline int alive = 0;
    Counted() { ++alive; }
    // No copy can be made without being counted, so the number cannot drift.
    Counted(const Counted&) = delete;
    ~Counted() { --alive; }
};

}  // namespace

TEST(Task, CompletedInsideARaiseItGoesOnInTheNextQueuePass) {
    std::string story;
    const Completion<int> answer;
    Event<> event;
    const auto task = Note(answer.GetTask(), story);
    event.Subscribe([&] {
        // Set stores the answer but does not run the waiting task on the spot; otherwise 7 would
        // stand before "last handler".
        EXPECT_TRUE(answer.Set(7));
        EXPECT_FALSE(answer.Set(8)) << "the first answer wins";
    });
    event.Subscribe([&] { story += "last handler "; });
    event.Raise();
    EXPECT_EQ(story, "asked last handler ");
    RunFrames(1);
    EXPECT_EQ(story, "asked last handler 7 ");
    EXPECT_TRUE(task.IsDone());
}

TEST(Task, TheQueueRunsInOrderAndLeavesNewPostsForTheNextFrame) {
    std::string story;
    const Completion<int> answer;
    MainQueue::Post([&] {
        story += "1 ";
        MainQueue::Post([&] { story += "next frame "; });
        // The waiting task resumes behind the second post but in this pass, while the function
        // posted one line above is held back for the next frame.
        answer.Set(5);
    });
    MainQueue::Post([&] { story += "2 "; });
    const auto task = Note(answer.GetTask(), story);
    RunFrames(1);
    EXPECT_EQ(story, "asked 1 2 5 ") << "what waited already goes on in the same pass";
    RunFrames(1);
    EXPECT_EQ(story, "asked 1 2 5 next frame ");
}

TEST(Task, AnErrorReachesWhoAwaitsElseTheLog) {
    const Completion<int> answer;
    {
        const Task<int> doubled = Double(answer.GetTask());
        answer.FailWith(std::runtime_error("no signal"));
        RunFrames(1);
        // Asking for the result hands over the error, so the journal stays empty. Nobody asks the
        // ignored task below, and its error is in the journal once the block has ended.
        EXPECT_THROW(doubled.Result(), std::runtime_error);
        EXPECT_FALSE(Journal::Has("no signal"));
        const Task<int> ignored = Double(answer.GetTask());
    }
    EXPECT_TRUE(Journal::Has("no signal"));
}

TEST(Task, ADelayPassesInRealTimeOrIsCancelled) {
    Clock::SetTimeScale(0);
    const CancelSource source;
    const Task<bool> passed = Delay(50, source.Token()), cancelled = Delay(200, source.Token());
    EXPECT_TRUE(Delay(0).IsDone());
    // 60 ms are enough for the delay of 50 but not for that of 200. True means the time passed,
    // false that it was cancelled, and a token cancelled beforehand gives false at once.
    RunFor(0.06);
    EXPECT_TRUE(passed.Result());
    EXPECT_FALSE(cancelled.IsDone());
    source.Cancel();
    EXPECT_TRUE(cancelled.IsDone());
    EXPECT_FALSE(cancelled.Result());
    EXPECT_FALSE(Delay(50, source.Token()).Result());
}

TEST(Task, ANewProcessLifeLetsGoOfWorkThatCanNeverGoOn) {
    const auto work = [](Task<> other) -> Task<> {
        const Counted local;
        const CancelSource source;
        co_await Delay(1000, source.Token());
        co_await other;
    };
    // Both calls run up to their own delay, so two locals live. The restart drops what would have
    // woken them: even after 2 s the delay of 1 s has not resumed them, yet their locals are
    // destroyed.
    const auto outer = work(work({}));
    EXPECT_EQ(Counted::alive, 2);
    World::Restart();
    RunFor(2);
    EXPECT_EQ(Counted::alive, 0);
    EXPECT_FALSE(outer.IsDone());
}

TEST(Task, WorkersGiveTheirResultToTheMainThread) {
    const Task<bool> isMain = Workers::Run([] { return IsMainThread(); });
    // Finishes the task without running a frame. The result is false because the function ran on a
    // worker.
    Workers::WaitIdle();
    EXPECT_TRUE(isMain.IsDone());
    EXPECT_FALSE(isMain.Result());
}
