#pragma once
#include <cstdint>
#include <unordered_map>
#include <vector>

#include "engine/core/Static.h"
#include "engine/input/Keys.h"
#include "engine/math/Vector.h"

namespace engine {

/// Something that can be pressed. `down` and `up` are true for the one frame in which it happened.
struct Control {
    bool held = false, down = false, up = false;
};

enum class TouchPhase { None, Began, Moved, Stationary, Ended, Cancelled };
enum class MouseButton { Left, Right, Middle };

/// One finger on the screen. A finished one stays listed for one frame more.
struct Touch {
    int id = 0;  ///< from 0, the lowest free one
    Vector2 position, delta;
    TouchPhase phase = TouchPhase::None;
    Control press;
    bool isPrimary = false;  ///< the one that `Input::Pointer()` follows
};

struct MouseDevice {
    Vector2 position, delta;
    Vector2 scroll;  ///< notches, y up
    Control left, right, middle;
};

struct TouchDevice {
    std::vector<Touch> touches;  ///< in order of beginning
};

struct KeyDevice {
    std::unordered_map<int, Control> keys;  ///< those that do something
    Control anyKey;

    /// By code: see Keys.h.
    Control Key(int code) const;
};

/// The first finger, else the left mouse button.
struct PrimaryPointer : Control {
    Vector2 position, delta;
    Vector2 viewport;  ///< position as share of the screen
};

/// One thing that a finger, mouse or keyboard did; `InputEvent::Press(0, {540, 200})`.
struct InputEvent {
    enum class Kind {
        Press,
        Move,
        Release,
        Cancel,  // of a finger
        MousePress,
        MouseMove,
        MouseRelease,
        Scroll,
        KeyPress,
        KeyRelease,
        LetGo
    };

    Kind kind = Kind::LetGo;
    int64_t code = 0;      ///< finger (any number of the sender's), mouse button or key
    Vector2 position;      ///< pixels, y up
    bool mayWait = false;  ///< a release that comes one frame after its press at the earliest

    static InputEvent Press(int64_t finger, Vector2 position) { return {Kind::Press, finger, position}; }
    static InputEvent Move(int64_t finger, Vector2 position) { return {Kind::Move, finger, position}; }
    static InputEvent Release(int64_t finger) { return {Kind::Release, finger}; }
    static InputEvent Cancel(int64_t finger) { return {Kind::Cancel, finger}; }
    static InputEvent MousePress(MouseButton button, Vector2 position) {
        return {Kind::MousePress, int64_t(button), position};
    }
    static InputEvent MouseMove(Vector2 position) { return {Kind::MouseMove, 0, position}; }
    static InputEvent MouseRelease(MouseButton button) { return {Kind::MouseRelease, int64_t(button)}; }
    static InputEvent Scroll(Vector2 notches) { return {Kind::Scroll, 0, notches}; }
    static InputEvent KeyPress(int key) { return {Kind::KeyPress, key}; }
    static InputEvent KeyRelease(int key) { return {Kind::KeyRelease, key}; }
    /// Cancels all touches and releases all keys and buttons.
    static InputEvent LetGo() { return {}; }
};

/// What the player does with fingers, mouse and keys, frozen for the frame: what arrives later counts for the next one.
/// Pixels, y up. In a physics step `down` and `up` are true in the first step after the event, however late it comes.
/// The left mouse button also appears as a finger, and the first finger also drives the mouse.
class Input {
public:
    /// Null without the device.
    static const MouseDevice* Mouse();
    static const TouchDevice* Touchscreen();
    static const KeyDevice* Keyboard();

    static PrimaryPointer Pointer();
    /// Every finger and the left mouse button as one of them, whatever devices exist: what pointer events follow.
    static const std::vector<Touch>& Presses();

    /// Any key, mouse button or finger.
    static bool AnyDown();
    static bool AnyHeld();
    static bool AnyUp();

    static Static<bool> multiTouch;    ///< off: further fingers are ignored while one is down
    static Static<bool> cursorLocked;  ///< kept only: a locked cursor would make the game unplayable with a mouse

    /// The only road in, for the window, tests and play scripts alike. Main thread.
    static void Feed(const InputEvent& event);
    static void SetDevices(bool mouse, bool touchscreen, bool keyboard);
};

}  // namespace engine
