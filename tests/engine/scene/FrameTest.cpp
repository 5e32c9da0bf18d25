/*
 * Checks how the loop divides a frame: which time each callback reads, where clip poses fall among
 * the phases, and what goes on while the player is away. Probe components note what they see as
 * frames are run by hand, 0.02 s each unless a test gives another length. The tests then compare
 * these notes with the clock.
 */
#include <gmock/gmock.h>

#include "engine/scene/Find.h"
#include "tests/engine/scene/Teller.h"
#include "tests/support/Frames.h"

using namespace engine;
using testing::Each;
using testing::ElementsAre;

namespace {

/// Notes the times that its calls read.
struct Watch : Component {
    std::vector<float> frames, steps;
    std::string ended;
    void OnUpdate() override { frames.push_back(Clock::FrameTime()); }
    void OnPhysicsStep() override { steps.push_back(Clock::FrameTime()); }
    Routine WaitFor(Seconds wait) {
        co_await wait;
        ended += "game ";
    }
    Routine WaitFor(RealSeconds wait) {
        co_await wait;
        ended += "real ";
    }
};

/// In the place of a clip player: poses its object in the animation phase.
struct Posed : Component {
    float seen = 0;
    void OnLateUpdate() override { seen = Position().y; }
};
void PoseByClip() {
    // The hook is registered for the whole program, so it also runs in tests that have no Posed;
    // hence the null check.
    if (auto* posed = FindFirst<Posed>()) posed->SetPosition({0, float(Clock::FrameCount()), 0});
}
PHASE_HOOK(Phase::Clips, PoseByClip);

}  // namespace

TEST(Frame, AtScaleZeroFramesGoOnAndGameTimeStands) {
    auto* watch = SceneObject::Create("Watch")->Add<Watch>();
    Clock::SetTimeScale(0);
    watch->StartRoutine(watch->WaitFor(Seconds(0.1)));
    watch->StartRoutine(watch->WaitFor(RealSeconds(0.1)));
    RunFor(1);
    EXPECT_THAT(watch->frames, Each(0.0f));
    EXPECT_EQ(watch->frames.size(), 50u);
    EXPECT_TRUE(watch->steps.empty());
    EXPECT_EQ(watch->ended, "real ");
}

TEST(Frame, AFrameOfTwoSecondsCountsATenth) {
    auto* watch = SceneObject::Create("Watch")->Add<Watch>();
    RunFrames(1, 2);
    // Game time is cut to 0.1 s while real time takes the full 2 s. That 0.1 s makes five physics
    // steps of 0.02 s, inside which FrameTime reads the length of the step.
    EXPECT_THAT(watch->frames, ElementsAre(0.1f));
    EXPECT_THAT(watch->steps, ElementsAre(0.02f, 0.02f, 0.02f, 0.02f, 0.02f));
    EXPECT_EQ(Clock::RealTime(), 2);
    EXPECT_EQ(Clock::FrameDuration(), 2);
}

TEST(Frame, LateCallsReadThePoseOfTheSameFramesClip) {
    auto* posed = SceneObject::Create("Posed")->Add<Posed>();
    RunFrames(3);
    // The hook writes y = 3 in frame 3; a late update that ran before it would still see 2.
    EXPECT_EQ(posed->seen, 3);
}

TEST(Frame, NoFramesRunWhileThePlayerIsAway) {
    struct Pausing : Component {
        std::string told;
        void OnPause(bool paused) override { told += paused ? "pause " : "resume "; }
        void OnFocus(bool focused) override { told += focused ? "focus " : "blur "; }
        void OnQuit() override { story.push_back("quit"); }
    };
    auto* pausing = SceneObject::Create("A")->Add<Pausing>();
    // Switched off first: pause, focus and quit calls reach a disabled component too.
    pausing->SetEnabled(false);
    RunFrames(1);
    Loop::SetAway(true);
    RunFrames(1);
    const auto frames = Clock::FrameCount();
    RunFrames(10, 1);
    EXPECT_EQ(Clock::FrameCount(), frames);
    // Two frames of 0.02 s and ten of 1 s: real time runs on while away.
    EXPECT_EQ(Clock::RealTime(), 10.04);
    Loop::SetAway(false);
    RunFrames(1);
    EXPECT_EQ(pausing->told, "pause blur resume focus ");
    EXPECT_LT(Clock::Time(), 0.1);

    Loop::Quit();
    RunFrames(1);
    EXPECT_THAT(Told(), ElementsAre("quit"));
    EXPECT_FALSE(Loop::IsRunning());
    EXPECT_TRUE(Scenes::Open().empty());
}
