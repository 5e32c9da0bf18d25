/*
 * Feeds touches and keys into the engine's input and reads them back through the wrapper, covering
 * pinch as scroll, missing devices and opposing keys.
 */
#include "game/core/utils/InputWrapper.h"

#include <gtest/gtest.h>

#include "tests/support/Frames.h"

using namespace engine;

namespace {

// Events are fed together and then one frame runs, so a test reads the state after the whole
// batch.
void Feed(std::initializer_list<InputEvent> events) {
    for (const InputEvent& event : events) Input::Feed(event);
    RunFrames(1);
}

}  // namespace

TEST(InputWrapper, TwoFingersMovingApartAreAScroll) {
    Input::SetDevices(false, true, false);
    Feed({InputEvent::Press(0, {100, 100}), InputEvent::Press(1, {400, 100})});
    EXPECT_EQ(InputWrapper::mouseScrollDelta(), Vector2());  // a new pinch starts without a jump
    Feed({InputEvent::Move(1, {500, 100})});
    // The gap between the fingers grows from 300 to 400, which is expected to read as one step of
    // upward scroll.
    EXPECT_EQ(InputWrapper::mouseScrollDelta(), Vector2(0, 1));
    EXPECT_EQ(InputWrapper::GetTouch(1).position, Vector2(500, 100));
    // With touch present, an index without a finger gives a touch with id -1. Without a touch
    // device the same call throws.
    EXPECT_EQ(InputWrapper::GetTouch(2).fingerId, -1);

    InputWrapper::multiTouchEnabled = false;
    EXPECT_EQ(InputWrapper::touchCount(), 1);
}

TEST(InputWrapper, AnAbsentDeviceIsNeverPressed) {
    Input::SetDevices(false, false, false);
    EXPECT_EQ(InputWrapper::touchCount(), 0);
    EXPECT_EQ(InputWrapper::mousePosition(), Vector3());
    EXPECT_FALSE(InputWrapper::GetMouseButton(0) || InputWrapper::GetKey('a') || InputWrapper::anyKey());
    EXPECT_THROW(InputWrapper::GetTouch(0), std::out_of_range);
}

TEST(InputWrapper, OppositeKeysCancelOut) {
    Feed({InputEvent::KeyPress('a')});
    EXPECT_EQ(InputWrapper::GetAxis("Horizontal"), -1);
    Feed({InputEvent::KeyPress(Keys::Right)});
    // 'a' is still held from the first batch, so -1 and +1 add up to 0.
    EXPECT_EQ(InputWrapper::GetAxis("Horizontal"), 0);
}
