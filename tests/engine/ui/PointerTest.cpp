/*
 * Sends finger presses, moves and releases through the whole input path and checks which object
 * hears them. The picture in front is found first; the press then goes to it or to an object above
 * it that handles presses, while a click needs a release on the same button. Other tests cover
 * scrolling, several fingers, input that is switched off, and objects in the world behind the
 * canvas. Notes records the order of events as letters, and ButtonScreen counts clicks.
 */
#include <gtest/gtest.h>

#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/storage/Resources.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UiGroup.h"
#include "tests/support/Screen.h"

using namespace engine;

namespace {

/// Notes the pointer events of its object: d, m, u, c.
struct Notes : Component {
    std::string heard;
    void OnPointerDown(const PointerEvent&) override { heard += 'd'; }
    void OnPointerDrag(const PointerEvent&) override { heard += 'm'; }
    void OnPointerUp(const PointerEvent&) override { heard += 'u'; }
    void OnPointerClick(const PointerEvent&) override { heard += 'c'; }
};

// A screen with one button in the middle, and a counter shared by all buttons made through
// AddButton. The handlers hold a pointer to this screen, so it must stay where it is for as long
// as the buttons can be clicked.
struct ButtonScreen : Screen {
    int clicks = 0;
    Button* button;

    ButtonScreen() : button(AddButton("Button", 0, 0)) {}
    Button* AddButton(std::string_view name, float x, float y) {
        Element element(name, *this);
        auto* made = element.Size(200, 100).At(x, y).With<Button>();
        made->clicked.Subscribe([this] { ++clicks; });
        return made;
    }
};

}  // namespace

TEST(Pointer, APictureInFrontTakesThePressUnlessItsGroupLetsItThrough) {
    ButtonScreen screen;
    auto* cover = Element("Cover", screen).Full().With<UiImage>();
    // Being invisible doesn't help: a fully clear picture still takes the press.
    cover->color = Color::Clear;
    Click(screen.button);
    EXPECT_EQ(screen.clicks, 0);

    cover->Host()->Add<UiGroup>()->blocksInput = false;
    Click(screen.button);
    EXPECT_EQ(screen.clicks, 1);
}

TEST(Pointer, ARowOfTapsIsForTheButtonOnWhichItBegan) {
    ButtonScreen screen;
    int after = 0;
    // These taps begin the row. The next page then opens with its button at the same place, where
    // hasty taps would hit it.
    for (int tap = 0; tap < 3; ++tap) Click(screen.button);
    EXPECT_EQ(screen.clicks, 3);
    auto* next = Element("Next page", screen).Size(200, 100).With<Button>();
    next->clicked.Subscribe([&] { ++after; });
    for (int tap = 0; tap < 4; ++tap) {
        // Each tap follows the last by 0.2 seconds, so the row goes on and none of the four counts
        // for the new button.
        RunFor(0.2);
        Click(next);
    }
    EXPECT_EQ(after, 0);
    // A button at another place isn't part of the row and gets its click at once.
    Click(screen.AddButton("Elsewhere", 0, 300));
    EXPECT_EQ(screen.clicks, 4);
    // A pause this long ends the row, so the next tap counts.
    RunFor(0.6);
    Click(next);
    EXPECT_EQ(after, 1);

    int last = 0;
    auto* third = Element("Last page", screen).Size(200, 100).With<Button>();
    third->clicked.Subscribe([&] { ++last; });
    // Without any pause the guard must still give way within eight taps, or a quick player could
    // never press the button. The exact tap is left open.
    for (int tap = 0; tap < 8; ++tap) {
        RunFor(0.2);
        Click(third);
    }
    EXPECT_GT(last, 0) << "whoever taps on and on means it";
}

TEST(Pointer, AReleaseOutsideIsNoClick) {
    ButtonScreen screen;
    auto* notes = screen.button->Host()->Add<Notes>();
    Finger().On(screen.button).Down().MoveTo(10, 10).Up();
    // The pressed object keeps hearing of the finger outside its area, but the release there
    // brings no c.
    EXPECT_EQ(notes->heard, "dmu");
    EXPECT_EQ(screen.clicks, 0);
}

TEST(Pointer, ADragOnAButtonScrollsTheListAroundIt) {
    ButtonScreen screen;
    Element window("Window", screen);
    auto* view = window.Size(400, 400).With<ScrollView>();
    // The content is 600 higher than the window, and 300 down puts their upper edges level, which
    // is position 1.
    view->content = Element("Content", view->Host()).Size(400, 1000).At(0, -300).Rect();
    screen.button->Host()->SetParent(view->content->Host());
    ASSERT_EQ(view->VerticalPosition(), 1);

    // Five pixels are still a tap: the click counts and the list stays.
    Finger().On(screen.button).Down().MoveTo(540, 965).Up();
    EXPECT_EQ(screen.clicks, 1);
    EXPECT_EQ(view->VerticalPosition(), 1);
    // Thirty pixels are a drag, which takes the click from the button and scrolls by 30 / 600 =
    // 0.05.
    Finger().On(screen.button).Down().MoveTo(540, 990).Up();
    EXPECT_EQ(screen.clicks, 1);
    EXPECT_NEAR(view->VerticalPosition(), 0.95f, 0.001f);

    // What lies in the content but outside the window can't be hit.
    screen.button->Area()->SetAnchorOffset({0, -400});
    Click(screen.button);
    EXPECT_EQ(screen.clicks, 1);
}

TEST(Pointer, FingersHoldTheirOwnButtons) {
    ButtonScreen screen;
    Button* other = screen.AddButton("Other", 0, 400);
    // The numbers tell the fingers apart; each must keep its own pressed button.
    Finger first(1), second(2);
    first.On(screen.button).Down();
    second.On(other).Down();
    EXPECT_TRUE(screen.button->IsPressed() && other->IsPressed());
    first.Up();
    EXPECT_FALSE(screen.button->IsPressed());
    EXPECT_TRUE(other->IsPressed());
}

TEST(Pointer, BothSwitchesOfTheInputMustBeOn) {
    ButtonScreen screen;
    screen.input->SetEnabled(false);    // the tester menu opens
    screen.input->acceptInput = false;  // a video starts
    // Closing the menu must not bring back input that the video has turned off, so the two
    // switches are kept apart.
    screen.input->SetEnabled(true);
    Click(screen.button);
    EXPECT_EQ(screen.clicks, 0);
    screen.input->acceptInput = true;
    Click(screen.button);
    EXPECT_EQ(screen.clicks, 1);
}

TEST(Pointer, SwitchedOffInMidPressItLetsGoOnce) {
    ButtonScreen screen;
    auto* notes = screen.button->Host()->Add<Notes>();
    Finger finger;
    finger.On(screen.button).Down();
    // Switching off sends the release right away, without a click. The real release later finds
    // nothing held, so there is no second u.
    screen.input->acceptInput = false;
    RunFrames(2);
    screen.input->acceptInput = true;
    finger.Up();
    EXPECT_EQ(notes->heard, "du");
    EXPECT_EQ(screen.clicks, 0);
}

TEST(Pointer, PressAndClickMayGoToTwoObjects) {
    ButtonScreen screen;
    struct Area : Component {
        int presses = 0;
        void OnPointerDown(const PointerEvent&) override { ++presses; }
    };
    // Sits on the canvas's object, above both the button and the picture, and gets a press only if
    // nothing nearer handles it.
    auto* area = screen.canvas->Host()->Add<Area>();
    Click(screen.button);
    EXPECT_EQ(area->presses, 0) << "a button keeps the press from the area around it";
    Element picture("Picture", screen);
    Click(picture.At(0, 300).With<UiImage>());
    EXPECT_EQ(area->presses, 1);
}

TEST(Pointer, AShapeInTheWorldHearsOfPressesBehindTheUi) {
    struct Shape : Notes {
        bool wasOverUi = false;
        void OnPointerDown(const PointerEvent& event) override {
            // The base must be called to keep the d in the notes. The pointer is asked for within
            // the event, as the answer changes from frame to frame.
            Notes::OnPointerDown(event);
            wasOverUi = UiInput::IsPointerOver();
        }
    };
    ButtonScreen screen;
    SceneObject* eye = SceneObject::Create("Camera");
    eye->tag = "MainCamera";
    eye->Add<Camera>();
    SceneObject* box = SceneObject::Create("Box");
    // Straight ahead of the camera, and so behind the button at the centre of the screen.
    box->SetPosition({0, 0, 10});
    box->Add<BoxCollider>();
    auto* shape = box->Add<Shape>();

    Click(screen.button);
    // The shape hears everything although the button took the click; a game has to ask
    // IsPointerOver itself to ignore such presses.
    EXPECT_EQ(shape->heard, "duc");
    EXPECT_TRUE(shape->wasOverUi);
    EXPECT_EQ(screen.clicks, 1);
    EXPECT_TRUE(UiInput::IsPointerOver()) << "in the frame of the release";
    RunFrames(1);
    // With the finger gone, one frame later nothing is pointed at.
    EXPECT_FALSE(UiInput::IsPointerOver());
}

TEST(Pointer, AClickMayDestroyItsObjectOrReloadTheScene) {
    ButtonScreen screen;
    Ref<Button> button = screen.button;
    // The button is destroyed while its own event is still running, so the input code must not
    // touch it afterwards. The Ref turns empty.
    button->clicked.Subscribe([&] { Destroy(button->Host()); });
    Click(button);
    EXPECT_FALSE(button);

    Resources::Provide("Scenes/Main.json", R"({"scene": "Main", "objects": []})");
    button = screen.AddButton("Again", 0, 200);
    button->clicked.Subscribe([] { Scenes::Load("Main"); });
    Click(button);
    RunFrames(1);
    // One click from each button. The counter belongs to the test's screen and not to the scene,
    // so loading doesn't reset it.
    EXPECT_EQ(screen.clicks, 2);
    EXPECT_FALSE(button);
}
