/*
 * Checks how the clip player moves time, weights, queues and events from frame to frame. The clips
 * move an object along x, so its position tells which time was posed and with what weight. Frame
 * lengths are given by hand, which makes the expected times plain sums. A witness component
 * records what other code sees: the pose in late updates, the event calls and the end of a wait.
 */
#include <gtest/gtest.h>

#include "engine/core/Journal.h"
#include "tests/engine/animation/Clips.h"

using namespace engine;

namespace {

/// Notes the pose that late calls find, and the calls of clips.
struct Witness : Component {
    std::vector<float> lateX;
    std::vector<std::string> calls;
    void OnLateUpdate() override { lateX.push_back(Host()->LocalPosition().x); }
    void Step(const ClipEvent& event) { calls.push_back(event.clip->name); }
    void Note(const std::string& text) { calls.push_back(text); }
    void Ring() { calls.push_back("ring"); }
    Routine WaitForEnd(Ref<ClipPlayer> player) {
        while (player->IsPlaying("Move")) co_await NextFrame();
        calls.push_back("ended");
    }
};
// Clip events find their target by these names. The three differ in what they take: the event
// itself, its text value or nothing.
DESCRIBE(Witness, engine::Component) {
    OPERATIONS(Step, Note, Ring);
}

}  // namespace

TEST(ClipPlayer, AOnceClipIsPosedAtItsEndAndStopsThere) {
    struct Case {
        float startTime, speed, end;
    };
    // At speed 7 two frames of 0.1 lead from 0 to 1.4, past the end at 1; backwards they lead from
    // 0.5 to -0.9, past 0. The pose must be the end itself, not the last time before it.
    for (const Case& run : {Case{0, 7, 1}, Case{0.5f, -7, 0}}) {
        ClipPlayer* player = PlayerWith({MovingClip("Move", 1, WrapMode::Once)});
        ClipState* state = player->State("Move");
        state->speed = run.speed;
        // Written before the start, and Play keeps it.
        state->SetTime(run.startTime);
        player->Play("Move");
        EXPECT_EQ(state->Time(), run.startTime);
        RunFrames(2, 0.1);
        EXPECT_EQ(X(player), run.end);
        EXPECT_EQ(state->NormalizedTime(), run.end);
        EXPECT_FALSE(player->IsPlaying());

        state->speed = 1;
        // After a finished run Play begins at 0 again, not at the end where the clip stopped.
        player->Play("Move");
        EXPECT_EQ(state->Time(), 0);
    }
}

TEST(ClipPlayer, AHeldClipNeverEndsAndStopForgetsAWrittenTime) {
    ClipPlayer* player = PlayerWith({MovingClip("Move", 1, WrapMode::Once)});
    ClipState* state = player->State("Move");
    player->Play();
    // With speed 0 the clip stays on through 100 seconds, a hundred times its length, as only
    // reaching the end stops it.
    state->speed = 0;
    RunFrames(1000, 0.1);
    EXPECT_TRUE(player->IsPlaying("Move"));

    // Unlike a time written before a plain Play, one written before Stop is gone.
    state->SetTime(0.7f);
    player->Stop();
    player->Play();
    EXPECT_EQ(state->Time(), 0);
}

TEST(ClipPlayer, AQueuedClipTakesOverWithoutAGap) {
    ClipPlayer* player = PlayerWith({MovingClip("Move", 1, WrapMode::Once), MovingClip("Loop", 1, WrapMode::Loop, 10)});
    player->Play("Move");
    player->Queue("Loop");
    player->Queue("Move");
    // Fifteen frames of 0.07 make 1.05 seconds. The first clip ends at 1, within the last frame,
    // and the loop gets the remaining 0.05. It moves ten units a second, hence x at 0.5.
    for (int i = 0; i < 15; ++i) {
        RunFrames(1, 0.07);
        ASSERT_TRUE(player->IsPlaying());
    }
    EXPECT_NEAR(player->State("Loop")->Time(), 0.05f, 1e-4f) << "the rest of the frame";
    EXPECT_NEAR(X(player), 0.5f, 1e-3f);
    // The second "Move" in the queue waits for the end of the loop and so does not get its turn.
    // The normalized time counts whole rounds and therefore exceeds 1.
    RunFor(5);
    EXPECT_FALSE(player->IsPlaying("Move")) << "a loop never ends";
    EXPECT_GT(player->State("Loop")->NormalizedTime(), 2);
}

TEST(ClipPlayer, NoFrameLengthLeavesAGapInTheQueue) {
    ClipPlayer* player = PlayerWith({MovingClip("Move", 1, WrapMode::Once), MovingClip("Loop", 1, WrapMode::Loop)});
    for (const double frame : {0.02, 0.025, 0.05, 0.1})
        for (const float speed : {0.1f, 1.0f, 3.0f}) {
            player->State("Move")->speed = speed;
            player->Play("Move");
            player->Queue("Loop");
            // Runs a tenth longer than the clip lasts. At speed 3 it ends after 0.333 seconds,
            // which frames of 0.1 reach in the fourth, and the loop has to be on in that same
            // frame.
            for (double time = 0; time < 1.1 / speed; time += frame) {
                RunFrames(1, frame);
                ASSERT_TRUE(player->IsPlaying()) << frame << " at speed " << speed << " after " << time;
            }
            EXPECT_TRUE(player->IsPlaying("Loop"));
        }
}

TEST(ClipPlayer, AQueuedFadeBeginsBeforeTheEnd) {
    ClipPlayer* player = PlayerWith({MovingClip("Move", 1, WrapMode::Once), MovingClip("Next", 1, WrapMode::Once)});
    player->Play("Move");
    // A fade of 0.5 has to start at 0.5 to be done when the clip ends at 1. At 0.75 it is half
    // way, so both weights are 0.5; at 1.05 it is over.
    player->Queue("Next", 0.5f);
    RunFrames(75, 0.01);
    EXPECT_NEAR(player->State("Next")->Weight(), 0.5f, 0.01f);
    EXPECT_NEAR(player->State("Move")->Weight(), 0.5f, 0.01f);
    RunFrames(30, 0.01);
    EXPECT_EQ(player->State("Next")->Weight(), 1);
    EXPECT_FALSE(player->IsPlaying("Move"));
}

TEST(ClipPlayer, WeightsByHandMixUntilAFadeLeadsBack) {
    ClipPlayer* player = PlayerWith({MovingClip("Ride", 4, WrapMode::Loop), MovingClip("Lean", 4, WrapMode::Once)});
    ClipState &ride = *player->State("Ride"), &lean = *player->State("Lean");
    player->Play("Ride");
    player->CrossFade("Lean");
    // Switched off, the player no longer moves times or weights, so the values written by hand
    // stay until Sample poses them.
    player->SetEnabled(false);
    ride.SetWeight(0.25f), ride.SetTime(4);
    lean.SetWeight(0.75f), lean.SetTime(2);
    // The last time written counts: the pose is 0.25 of 1 plus 0.75 of 2, which is 1.75, with
    // nothing left of the 4.
    ride.SetTime(1);
    player->Sample();
    EXPECT_NEAR(X(player), 0.25f * 1 + 0.75f * 2, 1e-5f);
    RunFrames(3);
    EXPECT_EQ(ride.Time(), 1) << "frozen while switched off";

    player->SetEnabled(true);
    // The fade has to undo the weights set by hand. After half a second the ride alone decides the
    // pose, and its time has gone on from 1 instead of starting over.
    player->CrossFade("Ride");
    RunFor(0.5);
    EXPECT_FALSE(player->IsPlaying("Lean"));
    EXPECT_NEAR(X(player), ride.Time(), 1e-4f);
    EXPECT_GT(ride.Time(), 1.4f);
}

TEST(ClipPlayer, LateCallsFindThePoseOfTheFrame) {
    ClipPlayer* player = PlayerWith({MovingClip("Move", 1, WrapMode::Once)});
    auto* witness = player->Host()->Add<Witness>();
    player->Play();
    RunFrames(2, 0.05);
    // If the pose were set after the late updates, the witness would find 0 and 0.05 here.
    EXPECT_NEAR(witness->lateX.at(0), 0.05f, 1e-5f);
    EXPECT_NEAR(witness->lateX.at(1), 0.1f, 1e-5f);
}

TEST(ClipPlayer, CallsComeAsOftenAsTheyArePassed) {
    AnimationClip* loop = MovingClip("Loop", 0.1f, WrapMode::Loop);
    loop->events = {{0.05f, "Step"}, {0.075f, "Ring"}, {0.09f, "Note", Value::Of<std::string>("late")}};
    loop->events.push_back({0.01f, "Nobody"});
    ClipPlayer* player = PlayerWith({loop});
    auto* witness = player->Host()->Add<Witness>();
    const uint64_t mark = Journal::Mark();
    player->Play();
    player->State("Loop")->speed = 2;
    // At speed 2 a frame of 0.08 moves the clip by 0.16, more than its length of 0.1. It passes
    // 0.05, 0.075 and 0.09, wraps, and passes 0.05 again, so the first call comes twice.
    RunFrames(1, 0.08);
    EXPECT_EQ(witness->calls, (std::vector<std::string>{"Loop", "ring", "late", "Loop"}));
    loop->Sample(player->Host(), 0.08f);
    // The event without a receiver is passed many more times, but must be logged just once.
    RunFrames(5, 0.08);
    EXPECT_EQ(Journal::Since(mark, {Journal::Kind::Log}).size(), 1u) << "one warning for the unknown name";
}

TEST(ClipPlayer, HidingTheObjectEndsWaitsForItsClip) {
    ClipPlayer* player = PlayerWith({MovingClip("Move", 10, WrapMode::Once)});
    // The witness sits on an object of its own, so its routine goes on when the player's object is
    // hidden.
    auto* witness = SceneObject::Create("Witness")->Add<Witness>();
    player->Play();
    witness->StartRoutine(witness->WaitForEnd(player));
    RunFrames(3);
    EXPECT_TRUE(witness->calls.empty());
    // Only a few frames of the 10 seconds have run, so it is the hiding that ends the wait.
    player->Host()->SetActive(false);
    RunFrames(2);
    EXPECT_EQ(witness->calls, std::vector<std::string>{"ended"});
}

TEST(ClipPlayer, ActivationPlaysTheDefaultClipAndEnablingDoesNot) {
    auto* object = SceneObject::Create("Prop");
    // Kept inactive while the clips and the time are set, so that activation finds them in place.
    // The first clip in the list is the default.
    object->SetActive(false);
    auto* player = object->Add<ClipPlayer>();
    player->clips = {MovingClip("First", 5, WrapMode::Loop), MovingClip("Second", 5, WrapMode::Loop)};
    player->State("First")->SetTime(2);
    object->SetActive(true);
    EXPECT_TRUE(player->IsPlaying("First"));
    EXPECT_EQ(player->State("First")->Time(), 2) << "what creation calls wrote";

    player->Play("Second");
    player->SetEnabled(false);
    player->SetEnabled(true);
    EXPECT_TRUE(player->IsPlaying("Second"));
    // Hiding the object, unlike switching off the player, drops the running clip and its time: the
    // default starts again from 0.
    object->SetActive(false);
    object->SetActive(true);
    EXPECT_TRUE(player->IsPlaying("First"));
    EXPECT_FALSE(player->IsPlaying("Second"));
    EXPECT_EQ(player->State("First")->Time(), 0);
}
