/*
 * Checks that key events reach the objects tied to a key, whether they come from the keyboard,
 * from a button on the screen or from direct calls. KeyboardHandler's static events connect the
 * two sides, so the tests can raise them by hand or listen to them.
 */
#include <gtest/gtest.h>

#include "engine/input/Input.h"
#include "game/vehicles/input/KeyInputEnabler.h"
#include "game/vehicles/input/KeyInputHandler.h"
#include "game/vehicles/input/KeyboardHandler.h"
#include "tests/support/Screen.h"

using namespace engine;

namespace {

/// Shown by its key.
KeyInputEnabler* PlaceShownBy(int key) {
    auto* enabler = SceneObject::Create("Shown by a key")->Add<KeyInputEnabler>();
    enabler->keyCode = key;
    return enabler;
}

/// What a component heard of each key, as in "d119 h119 u119".
std::shared_ptr<std::string> ListenToKeys() {
    // The handlers share ownership of the string, since they go on writing after this function has
    // returned.
    auto heard = std::make_shared<std::string>();
    const auto listen = [&](Event<int>& event, const char* name) {
        event.Subscribe([heard, name](int key) { *heard += name + std::to_string(key) + " "; });
    };
    listen(KeyboardHandler::DownKeyCodeEvent, "d");
    listen(KeyboardHandler::HeldKeyCodeEvent, "h");
    listen(KeyboardHandler::UpKeyCodeEvent, "u");
    return heard;
}

}  // namespace

TEST(Keys, TheLastPressedOneShowsItsObjects) {
    KeyInputEnabler *q = PlaceShownBy('q'), *w = PlaceShownBy('w');
    SceneObject* part = SceneObject::Create("Part");
    w->objects = {part};
    // Each press of w raises this part by 2, so two presses put it at a height of 4.
    w->parentToHeight = part;
    w->addHeightOnIput = 2;
    int pressed = 0;
    q->OnDownEvent.Subscribe([&] { ++pressed; });
    // The keyboard presses q by itself when it starts, so q is shown and counts 1; the two presses
    // of w make it 3. The subscription has to come before this.
    SceneObject::Create("Keyboard")->Add<KeyboardHandler>();
    RunFrames(1);
    EXPECT_TRUE(q->Host()->IsActive());
    EXPECT_FALSE(w->Host()->IsActive() || part->IsActive());

    for (int i = 0; i < 2; ++i) KeyboardHandler::OnDownKeyCodeEvent('w');
    KeyboardHandler::OnUpKeyCodeEvent('w');
    EXPECT_FALSE(q->Host()->IsActive());
    EXPECT_TRUE(w->Host()->IsActive() && part->IsActive());
    EXPECT_FLOAT_EQ(part->Position().y, 4);
    EXPECT_EQ(pressed, 3) << "it hears of every key, also while hidden";
}

TEST(Keys, ButtonAndKeyboardGiveTheSameEvents) {
    Screen screen;
    SceneObject::Create("Keyboard")->Add<KeyboardHandler>()->startKeyCode = Keys::None;
    auto* button = Element("W", screen).Size(200, 200).With<KeyInputHandler>();
    button->keyCode = 'w';
    RunFrames(1);
    const auto heard = ListenToKeys();

    Input::Feed(InputEvent::KeyPress('w'));
    RunFrames(2);
    EXPECT_EQ(button->Get<UiImage>()->color, button->clickedColor);
    EXPECT_TRUE(KeyboardHandler::IsKeyDown);
    Input::Feed(InputEvent::KeyRelease('w'));
    RunFrames(2);
    EXPECT_EQ(*heard, "d119 h119 u119 ");
    EXPECT_EQ(button->Get<UiImage>()->color, Color::White);

    heard->clear();
    Finger().On(button).Down().Up();
    EXPECT_EQ(*heard, "d119 u119 ");
    EXPECT_FALSE(KeyboardHandler::IsKeyDown);

    heard->clear();
    // The keyboard hears w through the button that names it, so once the button is destroyed and a
    // frame has passed, pressing w raises nothing.
    Destroy(button->Host());
    RunFrames(1);
    Input::Feed(InputEvent::KeyPress('w'));
    RunFrames(2);
    EXPECT_EQ(*heard, "") << "its key went with it";
}
