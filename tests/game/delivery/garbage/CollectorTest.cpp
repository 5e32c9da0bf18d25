/*
 * Plays finger touches against a FloatingJoystickInput and checks that they become taps, stick
 * movement or looking around, and that a CollectorController turns these into walking and turning.
 * The side on which a touch begins decides its role: the left half of the screen drives, the right
 * half looks. The Joystick struct builds the screen and the input, and a Finger then sends the
 * events.
 */
#include <gtest/gtest.h>

#include "engine/core/Clock.h"
#include "engine/physics/CharacterController.h"
#include "game/delivery/garbage/CollectorController.h"
#include "game/delivery/garbage/FloatingJoystickInput.h"
#include "tests/support/Bodies.h"
#include "tests/support/Screen.h"

using namespace engine;

namespace {

/// A phone whose left half drives a joystick.
struct Joystick {
    Screen screen{{1000, 1000}};
    FloatingJoystickInput* input = nullptr;

    Joystick() {
        // With the reference size equal to the screen size one canvas unit is one pixel, so the
        // distances in the tests can be read as pixels.
        screen.canvas->referenceSize = {1000, 1000};
        // Centred 250 left of the middle and 500 wide, the area covers x from 0 to 500.
        auto* area = Element("Area", screen).At(-250, 0).Size(500, 1000).Rect();
        auto* root = Element("Joystick", area->Host()).Size(200, 200).Rect();
        auto* host = SceneObject::Create("Input", screen);
        // The host stays inactive until root and knob are assigned, so that the input finds both
        // when it is first activated.
        host->SetActive(false);
        input = host->Add<FloatingJoystickInput>();
        input->joystickRoot = root;
        input->joystickKnob = Element("Knob", root->Host()).Size(50, 50).Rect();
        host->SetActive(true);
        RunFrames(1);
    }
};

}  // namespace

TEST(FloatingJoystick, ShortTouchIsATapAndALongerOneDrags) {
    struct Case {
        float start, way;
        bool isTap, drives, looks;
    };
    // The limits lie between 17 and 18 pixels on the stick side and between 5 and 6 on the looking
    // side. A drag that passes the limit counts from its start: 6 pixels give a look delta of 6.
    for (const Case& c : {Case{200, 17, true, false, false}, Case{200, 18, false, true, false},
                          Case{800, 5, true, false, false}, Case{800, 6, false, false, true}}) {
        SCOPED_TRACE(std::to_string(c.start) + " + " + std::to_string(c.way));
        Joystick joystick;
        Finger finger;
        finger.At(c.start, 500).Down().MoveTo(c.start + c.way, 500);
        EXPECT_EQ(joystick.input->IsDraggingJoystick(), c.drives);
        EXPECT_EQ(joystick.input->IsLooking(), c.looks);
        EXPECT_FLOAT_EQ(joystick.input->LookDelta().x, c.looks ? c.way : 0);
        finger.Up();
        EXPECT_EQ(joystick.input->WasTapThisFrame(), c.isTap);
        if (c.isTap) {
            EXPECT_EQ(joystick.input->TapScreenPosition(), Vector2(c.start + c.way, 500));
        }
        RunFrames(1);
        EXPECT_FALSE(joystick.input->WasTapThisFrame());
        // Canvas and input are removed by hand, so that the next case does not meet those of this
        // one.
        Destroy(joystick.screen.canvas->Host());
        Destroy(joystick.screen.input->Host());
        RunFrames(2);
    }
}

TEST(FloatingJoystick, FollowsOneFingerToItsRim) {
    Joystick joystick;
    // The finger goes 400 pixels up, but the input is capped at length 1 and the knob at 90. The
    // second finger also starts in the stick's area and must change nothing.
    Finger().At(200, 300).Down().MoveTo(200, 700);
    Finger(1).At(300, 300).Down().MoveTo(400, 300);
    EXPECT_EQ(joystick.input->MoveInput(), Vector2(0, 1));
    EXPECT_EQ(joystick.input->joystickKnob->AnchorOffset(), Vector2(0, 90));
    // The stick stands where the touch began, not where the finger is now.
    EXPECT_EQ(joystick.input->joystickRoot->ToScreen(), Vector2(200, 300));
}

TEST(FloatingJoystick, LeavesTouchesToWhatHaltsTheGame) {
    Joystick joystick;
    Finger finger;
    finger.At(800, 500).Down().MoveTo(850, 500);
    ASSERT_TRUE(joystick.input->IsLooking());
    // A time scale of 0 ends the running look at the next move, and a tap made meanwhile is not
    // reported.
    Clock::SetTimeScale(0);
    finger.MoveTo(900, 500);
    EXPECT_FALSE(joystick.input->IsLooking());
    finger.Up().At(300, 500).Down().Up();
    EXPECT_FALSE(joystick.input->WasTapThisFrame());
}

TEST(Collector, WalksWhereItLooks) {
    Ground();
    Joystick joystick;
    SceneObject* body = SceneObject::Create("Collector");
    body->SetPosition({0, 1, 0});
    body->Add<CharacterController>();
    auto* collector = body->Add<CollectorController>();
    collector->joystickInput = joystick.input;
    collector->cameraPivot = SceneObject::Create("Pivot", body);
    // Gives the body time to come to rest on the ground before anything is measured.
    RunFor(0.5);

    // The step to 607 passes the tap limit. The whole way is 750 pixels for 90 degrees, or 0.12
    // degrees a pixel, and 500 pixels down give the 60 of pitch.
    Finger().At(600, 500).Down().MoveTo(607, 500).MoveTo(1350, 0).Up();  // 90 degrees to the right, to the lowest pitch
    EXPECT_NEAR(body->Forward().x, 1, 0.01f);
    EXPECT_NEAR(collector->cameraPivot->LocalAngles().x, 60, 0.1f);

    const Vector3 start = body->Position();
    // Pushing the stick up means forward, which is along x after the turn, so z must stay the
    // same.
    Finger().At(200, 300).Down().MoveTo(200, 500);
    RunFor(1);
    EXPECT_NEAR(body->Position().x - start.x, 2.8f, 0.2f);
    EXPECT_NEAR(body->Position().z, start.z, 0.1f);
    EXPECT_NEAR(body->Position().y, 1, 0.1f);
    collector->ResetCameraLook();
    RunFrames(1);
    EXPECT_LT(AngleBetween(collector->cameraPivot->LocalRotation(), Quaternion::Identity), 1);
}
