/*
 * Checks when routines start, go on and end. A Runner holds small coroutines that raise `steps` as
 * they get past a wait, so the number tells how far they got. StartRoutine runs a routine at once
 * up to its first wait; after that the tests drive it by frames, or end it by name, by hiding its
 * object or by an exception.
 */
#include <gmock/gmock.h>

#include "engine/core/Journal.h"
#include "tests/support/Frames.h"

using namespace engine;

namespace {

/// Runs the routines of a test; `steps` grows as they go on.
struct Runner : Component {
    int steps = 0;
    RoutineHandle newer;

    // Stops the name it runs under itself, then gives that name to CountFrames. The current step
    // still goes on to its co_await, so `newer` and `steps` are set; the await is where it ends.
    Routine Restart() {
        StopRoutine("Loop");
        newer = StartRoutine(CountFrames(), "Loop");
        ++steps;
        co_await NextFrame();
        steps = 1000;  // never: it has stopped itself
    }
    Routine CountFrames() {
        while (true) {
            co_await NextFrame();
            ++steps;
        }
    }
    Routine WaitUntilTrue() {
        co_await Until([] { return true; });
        ++steps;
    }
    Routine TwoEndsOfFrame() {
        for (int i = 0; i < 2; ++i) {
            co_await EndOfFrame();
            ++steps;
        }
    }
    Routine Await(RoutineHandle other) {
        co_await other;
        ++steps;
    }
    Routine AwaitPart() {
        co_await Fail();
        steps += 10;
    }
    Routine Fail() {
        co_await NextFrame();
        throw std::runtime_error("out of petrol");
    }
    Routine AwaitTask(Task<int> task) { steps = co_await task; }
};

Runner* MakeRunner() {
    return SceneObject::Create("Runner")->Add<Runner>();
}

}  // namespace

TEST(Routine, ARoutineReplacesItselfByName) {
    Runner* runner = MakeRunner();
    runner->StartRoutine(runner->Restart(), "Loop");
    EXPECT_EQ(runner->steps, 1) << "the step that stopped it runs to its end";
    RunFrames(3);
    // 1 from Restart, and 1 for each of the 3 frames from its successor.
    EXPECT_EQ(runner->steps, 4);
    EXPECT_TRUE(runner->newer.IsRunning());
}

TEST(Routine, WaitsThatAreFulfilledAtOnceStillTakeTheirFrames) {
    Runner* runner = MakeRunner();
    struct Starter : Component {
        void OnUpdate() override {
            if (Clock::FrameCount() == 1) {
                auto* runner = Get<Runner>();
                runner->StartRoutine(runner->WaitUntilTrue());
            }
        }
    };
    runner->Host()->Add<Starter>();
    RunFrames(1);
    // Started in the update of frame 1 with a condition that already holds, it still waits for
    // frame 2.
    EXPECT_EQ(runner->steps, 0);
    RunFrames(1);
    EXPECT_EQ(runner->steps, 1);

    runner->StartRoutine(runner->TwoEndsOfFrame());
    RunFrames(1);
    EXPECT_EQ(runner->steps, 2);
    RunFrames(1);
    EXPECT_EQ(runner->steps, 3);
}

TEST(Routine, WhoAwaitsAStoppedOneEndsToo) {
    Runner* runner = MakeRunner();
    const RoutineHandle awaited = runner->StartRoutine(runner->CountFrames(), "Count");
    const RoutineHandle waiting = runner->StartRoutine(runner->Await(awaited));
    runner->StopRoutine("Count");
    // The waiter ends with the stop itself, before a frame runs, and skips its `++steps`.
    EXPECT_FALSE(waiting.IsRunning());
    RunFrames(2);
    EXPECT_EQ(runner->steps, 0);
}

TEST(Routine, AFailureEndsItWithALogLineAndItsWaiterGoesOn) {
    Runner* runner = MakeRunner();
    runner->StartRoutine(runner->AwaitPart(), "Drive");
    RunFrames(1);
    // The exception ends Fail alone; AwaitPart goes on in the same frame and adds its 10.
    EXPECT_EQ(runner->steps, 10);
    EXPECT_TRUE(Journal::Has("Runner on Runner, routine Drive: out of petrol"));
}

TEST(Routine, HidingEndsRoutinesForGoodButThoseThatGoOn) {
    Runner* runner = MakeRunner();
    const RoutineHandle ending = runner->StartRoutine(runner->CountFrames());
    runner->StartRoutine(runner->CountFrames(), "", WhenHidden::GoOn);
    runner->Host()->SetActive(false);
    EXPECT_FALSE(ending.IsRunning());
    EXPECT_FALSE(runner->StartRoutine(runner->CountFrames()).IsRunning());
    runner->Host()->SetActive(true);
    RunFrames(2);
    // One routine over two frames: had the ended one come back with the object, this would be 4.
    EXPECT_EQ(runner->steps, 2);
}

TEST(Routine, ATaskIsAwaitedWithItsResult) {
    Runner* runner = MakeRunner();
    const Completion<int> answer;
    runner->StartRoutine(runner->AwaitTask(answer.GetTask()));
    RunFrames(2);
    answer.Set(7);
    // Set does not resume the routine; the next frame does.
    EXPECT_EQ(runner->steps, 0);
    RunFrames(1);
    EXPECT_EQ(runner->steps, 7);
}
