/*
 * Translates SDL events into InputEvents and typed text. FeedWindowEvent picks the handler by
 * type; the handlers turn positions into screen pixels with y up and key codes into those of Keys,
 * offer presses to OnDisplay first, and feed what it doesn't take. A press taken there needs no
 * cleanup: its later release finds nothing held and changes nothing.
 */
#include "engine/input/WindowInput.h"

#include <SDL.h>

#include <optional>

#include "engine/device/Device.h"
#include "engine/device/OnDisplay.h"
#include "engine/input/Input.h"
#include "engine/input/TypedText.h"

namespace engine {

namespace {

struct KeyPair {
    SDL_Keycode window;
    int key;
};
// Several window keys may share one key, such as both codes for Print. SDLK_AC_BACK, the back
// button on Android, acts as Escape.
constexpr KeyPair SpecialKeys[] = {
    {SDLK_AC_BACK, Keys::Escape},
    {SDLK_UP, Keys::Up},
    {SDLK_DOWN, Keys::Down},
    {SDLK_LEFT, Keys::Left},
    {SDLK_RIGHT, Keys::Right},
    {SDLK_INSERT, Keys::Insert},
    {SDLK_HOME, Keys::Home},
    {SDLK_END, Keys::End},
    {SDLK_PAGEUP, Keys::PageUp},
    {SDLK_PAGEDOWN, Keys::PageDown},
    {SDLK_PAUSE, Keys::Pause},
    {SDLK_PRINTSCREEN, Keys::Print},
    {SDLK_SYSREQ, Keys::Print},
    {SDLK_APPLICATION, Keys::Menu},
    {SDLK_MENU, Keys::Menu},
    {SDLK_NUMLOCKCLEAR, Keys::NumLock},
    {SDLK_CAPSLOCK, Keys::CapsLock},
    {SDLK_SCROLLLOCK, Keys::ScrollLock},
    {SDLK_LSHIFT, Keys::LeftShift},
    {SDLK_RSHIFT, Keys::RightShift},
    {SDLK_LCTRL, Keys::LeftControl},
    {SDLK_RCTRL, Keys::RightControl},
    {SDLK_LALT, Keys::LeftAlt},
    {SDLK_RALT, Keys::RightAlt},
    {SDLK_MODE, Keys::RightAlt},
    {SDLK_LGUI, Keys::LeftMeta},
    {SDLK_RGUI, Keys::RightMeta},
    {SDLK_KP_0, Keys::Pad0},
    {SDLK_KP_1, Keys::Pad1},
    {SDLK_KP_2, Keys::Pad2},
    {SDLK_KP_3, Keys::Pad3},
    {SDLK_KP_4, Keys::Pad4},
    {SDLK_KP_5, Keys::Pad5},
    {SDLK_KP_6, Keys::Pad6},
    {SDLK_KP_7, Keys::Pad7},
    {SDLK_KP_8, Keys::Pad8},
    {SDLK_KP_9, Keys::Pad9},
    {SDLK_KP_DIVIDE, Keys::PadDivide},
    {SDLK_KP_MULTIPLY, Keys::PadMultiply},
    {SDLK_KP_MINUS, Keys::PadMinus},
    {SDLK_KP_PLUS, Keys::PadPlus},
    {SDLK_KP_ENTER, Keys::PadEnter},
    {SDLK_KP_PERIOD, Keys::PadPeriod},
    {SDLK_KP_COMMA, Keys::PadPeriod},
    {SDLK_KP_EQUALS, Keys::PadEquals},
    {SDLK_RETURN2, Keys::Enter},
};

/// The window's codes of printable keys are their lower-case characters already.
int KeyOf(SDL_Keycode code) {
    for (const KeyPair& pair : SpecialKeys)
        if (pair.window == code) return pair.key;
    // SDL numbers F1 to F12 and F13 to F24 in two separate runs, while Keys has one: SDLK_F14
    // gives F13 + 1, which is F14.
    if (code >= SDLK_F1 && code <= SDLK_F12) return Keys::F1 + (code - SDLK_F1);
    if (code >= SDLK_F13 && code <= SDLK_F24) return Keys::F13 + (code - SDLK_F13);
    // The mask bit marks codes made from a scancode, which have no character. Those not matched
    // above become None, and the input ignores None.
    return code & SDLK_SCANCODE_MASK ? Keys::None : code;
}

std::optional<MouseButton> ButtonOf(uint8_t button) {
    switch (button) {
        case SDL_BUTTON_LEFT:
            return MouseButton::Left;
        case SDL_BUTTON_RIGHT:
            return MouseButton::Right;
        case SDL_BUTTON_MIDDLE:
            return MouseButton::Middle;
        default:
            // Further buttons, such as the side ones, have no counterpart; FeedButton drops them.
            return std::nullopt;
    }
}

/// Shares of the window, y down, as pixels of the screen.
Vector2 ToScreen(float x, float y) {
    // With a screen of 1000 by 2000, the shares (0.25, 0.25) become (250, 1500).
    return Vector2(x, 1 - y) * Device::facts.screenSize;
}

Vector2 FromWindow(uint32_t window, int x, int y) {
    // Goes by shares because the window's size may be in other units than the screen's pixels. An
    // unknown or empty window gives (0, 0) and no division by zero.
    int width = 0, height = 0;
    if (SDL_Window* found = SDL_GetWindowFromID(window)) SDL_GetWindowSize(found, &width, &height);
    return width > 0 && height > 0 ? ToScreen(float(x) / width, float(y) / height) : Vector2();
}

void FeedFinger(const SDL_TouchFingerEvent& finger) {
    const Vector2 position = ToScreen(finger.x, finger.y);
    if (finger.type == SDL_FINGERDOWN && OnDisplay::Tap(position)) return;
    Input::Feed(finger.type == SDL_FINGERDOWN     ? InputEvent::Press(finger.fingerId, position)
                : finger.type == SDL_FINGERMOTION ? InputEvent::Move(finger.fingerId, position)
                                                  : InputEvent::Release(finger.fingerId));
}

void FeedButton(const SDL_MouseButtonEvent& button) {
    const auto which = ButtonOf(button.button);
    if (!which) return;
    InputEvent event = InputEvent::MousePress(*which, FromWindow(button.windowID, button.x, button.y));
    if (button.type == SDL_MOUSEBUTTONDOWN && OnDisplay::Tap(event.position)) return;
    if (button.type == SDL_MOUSEBUTTONUP) event.kind = InputEvent::Kind::MouseRelease;
    // A click shorter than a frame then still shows as held for one frame, its release put off to
    // the next.
    event.mayWait = true;
    Input::Feed(event);
}

void FeedKey(const SDL_KeyboardEvent& key) {
    const int code = KeyOf(key.keysym.sym);
    InputEvent event = key.type == SDL_KEYDOWN ? InputEvent::KeyPress(code) : InputEvent::KeyRelease(code);
    event.mayWait = true;
    if (key.type == SDL_KEYDOWN && OnDisplay::Press(code == Keys::Escape)) return;
    // Repeats don't reach the keys, which are held already, but further down they still type
    // Backspace and Enter.
    if (!key.repeat) Input::Feed(event);
    if (key.type != SDL_KEYDOWN) return;
    // SDL_TEXTINPUT brings no text for these two keys, so they are added here.
    if (code == Keys::Backspace) TypedText::Feed({TypedText::Backspace});
    if (code == Keys::Enter || code == Keys::PadEnter) TypedText::Feed({TypedText::Enter});
}

}  // namespace

// The window imitates fingers by its mouse and the other way round; the input does that itself.
bool FeedWindowEvent(const SDL_Event& event) {
    switch (event.type) {
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP:
            // Imitated events are dropped but still count as handled, hence true.
            if (event.tfinger.touchId != SDL_MOUSE_TOUCHID) FeedFinger(event.tfinger);
            return true;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            if (event.button.which != SDL_TOUCH_MOUSEID) FeedButton(event.button);
            return true;
        case SDL_MOUSEMOTION:
            if (event.motion.which != SDL_TOUCH_MOUSEID)
                Input::Feed(InputEvent::MouseMove(FromWindow(event.motion.windowID, event.motion.x, event.motion.y)));
            return true;
        case SDL_MOUSEWHEEL: {
            // SDL reports a flipped wheel with the opposite sign: 2 notches become -2.
            const float sign = event.wheel.direction == SDL_MOUSEWHEEL_FLIPPED ? -1 : 1;
            Input::Feed(InputEvent::Scroll(Vector2(event.wheel.preciseX, event.wheel.preciseY) * sign));
            return true;
        }
        case SDL_KEYDOWN:
        case SDL_KEYUP:
            FeedKey(event.key);
            return true;
        case SDL_TEXTINPUT:
            TypedText::Feed(event.text.text);
            return true;
        case SDL_WINDOWEVENT:
            // Keys let go while another window has the focus may never be reported here, so
            // nothing may stay held. The result is false, as for other window events.
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) Input::Feed(InputEvent::LetGo());
            return false;
        default:
            return false;
    }
}

}  // namespace engine
