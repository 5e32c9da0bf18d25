/*
 * Feeds raw events into Input, runs frames, and checks what the mouse, keyboard, touchscreen and
 * pointer then report. A frame turns the waiting events into states, so the tests feed first, run
 * next and read last. A down or up lasts one frame, which is why frames are mostly run singly.
 * Input, Loop and Device are static state that the tests change directly.
 */
#include "engine/input/Input.h"

#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "tests/support/Frames.h"

using namespace engine;

namespace {

struct InputTest : testing::Test {
    static std::vector<TouchPhase> Phases() {
        std::vector<TouchPhase> phases;
        for (const Touch& touch : Input::Touchscreen()->touches) phases.push_back(touch.phase);
        return phases;
    }
};

using Phases = std::vector<TouchPhase>;
// Short enough that the three such frames in the first test complete no physics step, even with
// the time left over before them.
constexpr double WithoutStep = 0.001;

/// Counts in which physics steps the mouse went down and up.
struct StepWatcher : Component {
    std::vector<bool> downs, ups, keyDowns;
    void OnPhysicsStep() override {
        downs.push_back(Input::Mouse()->left.down);
        ups.push_back(Input::Mouse()->left.up);
        keyDowns.push_back(Input::Keyboard()->Key('q').down);
    }
};

}  // namespace

TEST_F(InputTest, APhysicsStepSeesAPressOnceHoweverLateItComes) {
    auto* watcher = SceneObject::Create("Watcher")->Add<StepWatcher>();
    // With steps of 0.02 seconds, this frame runs one and leaves 0.0001 over. The short frames
    // raise that to 0.0031, still below a step.
    RunFrames(1, 0.0201);
    watcher->downs.clear(), watcher->ups.clear(), watcher->keyDowns.clear();

    Input::Feed(InputEvent::Press(5, {10, 10}));
    Input::Feed(InputEvent::KeyPress('q'));
    RunFrames(1, WithoutStep);
    EXPECT_TRUE(Input::Mouse()->left.down);
    // For code that runs by frame the press is over after one frame, although no physics step has
    // seen it yet.
    RunFrames(1, WithoutStep);
    EXPECT_FALSE(Input::Mouse()->left.down);
    Input::Feed(InputEvent::Release(5));
    RunFrames(1, WithoutStep);
    ASSERT_TRUE(watcher->downs.empty());

    // The 0.06 seconds make three steps. The first gets the press and the release kept from the
    // stepless frames, and the other two must not see them again.
    RunFrames(1, 0.06);
    EXPECT_EQ(watcher->downs, (std::vector{true, false, false}));
    EXPECT_EQ(watcher->ups, (std::vector{true, false, false}));
    EXPECT_EQ(watcher->keyDowns, (std::vector{true, false, false}));
}

TEST_F(InputTest, LeavingTheGameCancelsTouchesOnce) {
    Input::Feed(InputEvent::Press(0, {10, 10}));
    Input::Feed(InputEvent::Press(1, {20, 10}));
    Input::Feed(InputEvent::KeyPress('a'));
    RunFrames(2);
    // Inside a fixture test, plain Phases is the static method, so the vector type needs the
    // leading colons.
    EXPECT_EQ(Phases(), (::Phases{TouchPhase::Stationary, TouchPhase::Stationary}));

    Loop::SetAway(true);
    RunFrames(3);
    Loop::SetAway(false);
    RunFrames(1);
    // The cancellation must still be there in the first frame after the return, not used up while
    // away. The mouse button goes up too, because a touch also drives the left button.
    EXPECT_EQ(Phases(), (::Phases{TouchPhase::Cancelled, TouchPhase::Cancelled}));
    EXPECT_TRUE(Input::Keyboard()->Key('a').up);
    EXPECT_TRUE(Input::Mouse()->left.up);
    RunFrames(1);
    EXPECT_EQ(Phases(), ::Phases());
    EXPECT_FALSE(Input::AnyHeld() || Input::AnyUp());
}

TEST_F(InputTest, PointerFollowsAFingerWithoutAMouse) {
    Device::facts.screenSize = {1000, 2000};
    // With these devices Mouse() returns null, so the pointer has to take its values from the
    // touch.
    Input::SetDevices(false, true, false);
    Input::Feed(InputEvent::Press(7, {100, 500}));
    RunFrames(1);
    EXPECT_EQ(Input::Mouse(), nullptr);
    EXPECT_TRUE(Input::Pointer().down);
    // The viewport position is the pixel position divided by the screen size: 100 / 1000 and 500 /
    // 2000.
    EXPECT_EQ(Input::Pointer().viewport, Vector2(0.1f, 0.25f));

    Input::Feed(InputEvent::Press(8, {900, 900}));
    Input::Feed(InputEvent::Move(7, {110, 500}));
    RunFrames(1);
    EXPECT_EQ(Input::Pointer().position, Vector2(110, 500)) << "a second finger does not take over";
    EXPECT_EQ(Input::Pointer().delta, Vector2(10, 0));

    Input::Feed(InputEvent::Release(7));
    RunFrames(2);
    EXPECT_FALSE(Input::Pointer().held);
    // Finger 8 is still down, so something is held although the pointer has let go. The pointer
    // keeps its last place.
    EXPECT_TRUE(Input::AnyHeld());
    EXPECT_EQ(Input::Pointer().position, Vector2(110, 500));
}

TEST_F(InputTest, AClickIsMouseAndFingerButCountsOnce) {
    Input::Feed(InputEvent::MousePress(MouseButton::Left, {50, 60}));
    Input::Feed(InputEvent::MouseRelease(MouseButton::Left));
    int downs = 0, ups = 0;
    std::vector<::Phases> touches;
    for (int i = 0; i < 4; ++i) {
        RunFrames(1);
        // Press and release are both waiting when the first frame runs, so the button is not
        // reported as held, while the touch takes two frames to show its beginning and its end.
        EXPECT_FALSE(Input::Mouse()->left.held);
        downs += Input::AnyDown();
        ups += Input::AnyUp();
        touches.push_back(Phases());
    }
    EXPECT_EQ(downs, 1);
    EXPECT_EQ(ups, 1);
    EXPECT_EQ(touches, (std::vector<::Phases>{{TouchPhase::Began}, {TouchPhase::Ended}, {}, {}}));
}

TEST_F(InputTest, TapsOfOneFrameAreSpreadOverFrames) {
    // Four events with the same finger id wait before the first frame. Merging them would lose a
    // tap, so each press and release gets a frame of its own.
    for (int tap = 0; tap < 2; ++tap) {
        Input::Feed(InputEvent::Press(3, {float(tap), 0}));
        Input::Feed(InputEvent::Release(3));
    }
    std::string story;
    for (int i = 0; i < 6; ++i) {
        RunFrames(1);
        story += Input::Pointer().down ? 'd' : Input::Pointer().up ? 'u' : '-';
    }
    EXPECT_EQ(story, "dudu--");
}

TEST_F(InputTest, TheWindowsReleasesComeAFrameAfterThePress) {
    InputEvent release = InputEvent::KeyRelease(Keys::Escape);
    // A release that may wait is put off by a frame, so that the key is seen held at least once.
    release.mayWait = true;
    Input::Feed(InputEvent::KeyPress(Keys::Escape));
    Input::Feed(release);
    RunFrames(1);
    EXPECT_TRUE(Input::Keyboard()->Key(27).held);
    RunFrames(1);
    EXPECT_TRUE(Input::Keyboard()->Key(27).up);
    EXPECT_FALSE(Input::Keyboard()->anyKey.held);
}

TEST_F(InputTest, OneFingerOnlyWhereSeveralAreNotWanted) {
    Input::multiTouch = false;
    Input::Feed(InputEvent::Press(0, {}));
    Input::Feed(InputEvent::Press(1, {}));
    RunFrames(1);
    EXPECT_EQ(Phases().size(), 1u);
    Input::Feed(InputEvent::Release(0));
    RunFrames(1);
    Input::Feed(InputEvent::Press(2, {}));
    RunFrames(1);
    ASSERT_EQ(Phases().size(), 1u);
    // The touch reports id 0 though finger 2 was fed last, so ids are not simply those of the
    // latest event.
    EXPECT_EQ(Input::Touchscreen()->touches[0].id, 0);
}
