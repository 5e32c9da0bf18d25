/*
 * Turns queued events into one settled picture of mouse, touches and keys per frame, and a second
 * one for physics steps. Feed only appends to the queue; FreezeInput, hooked to Phase::Input,
 * settles the last frame, runs the queue through Take and ends with PrepareSteps. Take puts an
 * event back when applying it now would hide a press or release, and otherwise sends it on by
 * source. The left button and the primary finger feed each other, with MouseFinger marking the
 * touch that came from the mouse.
 */
#include "engine/input/Input.h"

#include <algorithm>
#include <deque>
#include <limits>

#include "engine/core/Clock.h"
#include "engine/core/Loop.h"
#include "engine/device/Device.h"
#include "engine/input/InputSnapshot.h"

namespace engine {

Static<bool> Input::multiTouch(true);
Static<bool> Input::cursorLocked(false);

namespace {

struct InputState {
    std::deque<InputEvent> queue;
    InputSnapshot frame;
    // Runs parallel to frame.touchscreen.touches: index i is the same touch in both, so they have
    // to grow and shrink together.
    std::vector<int64_t> senders;  ///< who moves each touch of the frame
    InputSnapshot step;            ///< the frame as physics steps see it, with all that happened since the last one
    bool stepIsSeen = true;
    bool hasMouse = true, hasTouchscreen = true, hasKeyboard = true;
    bool isAway = false;
};
Static<InputState> state;

// Sender of the touch that stands for the left mouse button. It shares the number space of real
// fingers, so no finger may use this value.
constexpr int64_t MouseFinger = std::numeric_limits<int64_t>::min();
using Kind = InputEvent::Kind;

const InputSnapshot& View() {
    return Clock::IsInStep() ? state.step : state.frame;
}

void Press(Control& control) {
    if (!control.held) control.held = control.down = true;
}
void Release(Control& control) {
    if (!control.held) return;
    control.held = false;
    control.up = true;
}

Control& Button(int64_t button) {
    MouseDevice& mouse = state.frame.mouse;
    return button == int64_t(MouseButton::Left)    ? mouse.left
           : button == int64_t(MouseButton::Right) ? mouse.right
                                                   : mouse.middle;
}

// What has to wait a frame

enum class Source { Fingers, Mouse, Keys };
// Relies on the order of the enumerators in InputEvent::Kind: a new kind has to stand inside the
// range of its source. LetGo would come out as Keys, so Take handles it first.
Source SourceOf(Kind kind) {
    return kind <= Kind::Cancel ? Source::Fingers : kind <= Kind::Scroll ? Source::Mouse : Source::Keys;
}

// All mouse events count as one source, so a move can't overtake a waiting click; fingers and keys
// only hold back their own code. LetGo belongs to everything: nothing passes it and it passes
// nothing.
bool IsSameSource(const InputEvent& a, const InputEvent& b) {
    if (a.kind == Kind::LetGo || b.kind == Kind::LetGo) return true;
    const Source source = SourceOf(a.kind);
    return source == SourceOf(b.kind) && (source == Source::Mouse || a.code == b.code);
}

Touch* TouchOf(int64_t sender) {
    auto& touches = state.frame.touchscreen.touches;
    for (size_t i = touches.size(); i-- > 0;)
        if (state.senders[i] == sender) return &touches[i];
    return nullptr;
}

/// A touch never begins and ends in one frame, and one that waits keeps those behind it waiting.
bool MustWait(const InputEvent& event) {
    // During FreezeInput the queue holds only what was put off in this same pass, since the
    // earlier content has been taken out.
    if (std::ranges::any_of(state.queue, [&](const InputEvent& other) { return IsSameSource(event, other); }))
        return true;
    switch (event.kind) {
        case Kind::Press: {
            // If the finger's last touch ended in this frame, it is still listed; a new one has to
            // wait until Settle has dropped it.
            const Touch* touch = TouchOf(event.code);
            return touch && touch->press.up;
        }
        case Kind::Release:
        case Kind::Cancel: {
            const Touch* touch = TouchOf(event.code);
            return touch && touch->press.down;
        }
        case Kind::LetGo:
            return std::ranges::any_of(state.frame.touchscreen.touches, [](const Touch& t) { return t.press.down; });
        case Kind::MouseRelease:
            return event.mayWait && Button(event.code).down;
        case Kind::KeyRelease:
            return event.mayWait && state.frame.keyboard.Key(int(event.code)).down;
        default:
            return false;
    }
}

// Fingers

const Touch* HeldPrimary() {
    const auto& touches = state.frame.touchscreen.touches;
    const auto found = std::ranges::find_if(touches, [](const Touch& t) { return t.isPrimary && t.press.held; });
    return found == touches.end() ? nullptr : &*found;
}
// True while a real finger holds the primary touch. mouse.left then belongs to that finger, and
// the real button must not press or release it.
bool FingerDrivesMouse() {
    const Touch* primary = HeldPrimary();
    return primary && primary != TouchOf(MouseFinger);
}

int LowestFreeId() {
    const auto& touches = state.frame.touchscreen.touches;
    // Ended touches stay listed until the next frame and keep their ids: with 0 and 2 listed, the
    // next is 1.
    int id = 0;
    while (std::ranges::find(touches, id, &Touch::id) != touches.end()) ++id;
    return id;
}

void MoveMouse(Vector2 position) {
    MouseDevice& mouse = state.frame.mouse;
    mouse.delta += position - mouse.position;
    mouse.position = position;
}

void BeginTouch(int64_t sender, Vector2 position) {
    auto& touches = state.frame.touchscreen.touches;
    const bool isAnyHeld = std::ranges::any_of(touches, [](const Touch& t) { return t.press.held; });
    if (isAnyHeld && !Input::multiTouch) return;
    if (const Touch* known = TouchOf(sender); known && known->press.held) return;

    // A touch is primary only if no primary one is held. When the first of two fingers lifts, the
    // second stays non-primary, and the next to begin takes the role.
    Touch touch{LowestFreeId(), position, {}, TouchPhase::Began, {}, !HeldPrimary()};
    Press(touch.press);
    touches.push_back(touch);
    state.senders.push_back(sender);
    if (touch.isPrimary && sender != MouseFinger) {
        // The position is set without MoveMouse, so the jump to a new finger doesn't count as
        // movement in `delta`.
        state.frame.mouse.position = position;
        Press(state.frame.mouse.left);
    }
}

void MoveTouch(int64_t sender, Vector2 position) {
    Touch* touch = TouchOf(sender);
    if (!touch || !touch->press.held) return;
    touch->delta += position - touch->position;
    touch->position = position;
    if (touch->phase == TouchPhase::Stationary) touch->phase = TouchPhase::Moved;
    if (touch->isPrimary && sender != MouseFinger) MoveMouse(position);
}

void EndTouch(int64_t sender, TouchPhase how) {
    Touch* touch = TouchOf(sender);
    if (!touch || !touch->press.held) return;
    Release(touch->press);
    touch->phase = how;
    if (touch->isPrimary && sender != MouseFinger) Release(state.frame.mouse.left);
}

void LetAllGo() {
    for (const int64_t sender : std::vector(state.senders)) EndTouch(sender, TouchPhase::Cancelled);
    for (const MouseButton button : {MouseButton::Left, MouseButton::Right, MouseButton::Middle})
        Release(Button(int64_t(button)));
    for (auto& [code, key] : state.frame.keyboard.keys) Release(key);
}

// The frame

void Take(const InputEvent& event);

void TakeMouse(const InputEvent& event) {
    const bool isLeft = event.code == int64_t(MouseButton::Left);
    switch (event.kind) {
        case Kind::MousePress:
            state.frame.mouse.position = event.position;
            if (!isLeft || !FingerDrivesMouse()) Press(Button(event.code));
            if (isLeft) Take(InputEvent::Press(MouseFinger, event.position));
            break;
        case Kind::MouseMove:
            MoveMouse(event.position);
            Take(InputEvent::Move(MouseFinger, event.position));
            break;
        case Kind::MouseRelease:
            if (!isLeft || !FingerDrivesMouse()) Release(Button(event.code));
            // Goes through Take and not straight to EndTouch, so that a touch begun in this frame
            // keeps its `down` and ends in the next one.
            if (isLeft) Take(InputEvent::Release(MouseFinger));
            break;
        default:
            state.frame.mouse.scroll += event.position;
    }
}

void TakeKey(const InputEvent& event) {
    if (event.code == Keys::None) return;
    Control& key = state.frame.keyboard.keys[int(event.code)];
    event.kind == Kind::KeyPress ? Press(key) : Release(key);
}

void Take(const InputEvent& event) {
    if (MustWait(event)) return state.queue.push_back(event);
    if (event.kind == Kind::LetGo) return LetAllGo();
    switch (SourceOf(event.kind)) {
        case Source::Fingers:
            if (!state.hasTouchscreen && event.code != MouseFinger) return;
            if (event.kind == Kind::Press) return BeginTouch(event.code, event.position);
            if (event.kind == Kind::Move) return MoveTouch(event.code, event.position);
            return EndTouch(event.code, event.kind == Kind::Release ? TouchPhase::Ended : TouchPhase::Cancelled);
        case Source::Mouse:
            if (state.hasMouse) TakeMouse(event);
            return;
        case Source::Keys:
            if (state.hasKeyboard) TakeKey(event);
    }
}

/// The second physics step and those after it find everything settled. Runs before the step's calls.
void BeginInputStep() {
    // The first step after a frame gets false here and keeps the edges; a second one gets true and
    // settles them, so a press counts in one step only.
    if (std::exchange(state.stepIsSeen, true)) state.step.Settle();
}
PHASE_HOOK(Phase::StepCalls, BeginInputStep);

/// The steps to come see the frame and what no step has seen yet.
void PrepareSteps() {
    // Press in frame 1, no step, then frame 2: the new copy has `held` but no `down`, so Keep
    // brings `down` over from the old one.
    const InputSnapshot before = std::exchange(state.step, state.frame);
    if (!std::exchange(state.stepIsSeen, false)) state.step.Keep(before);
}

/// No frames run while the player is away: the next one finds everything let go.
void FreezeInput() {
    if (Loop::IsAway()) {
        // Fed once per absence and taken on return, as this method leaves the queue alone until
        // then.
        if (!std::exchange(state.isAway, true)) Input::Feed(InputEvent::LetGo());
        return;
    }
    state.isAway = false;
    const auto& touches = state.frame.touchscreen.touches;
    // Has to run before Settle, which drops the same touches from the list; afterwards the indices
    // would no longer match. Going backwards keeps the indices still to come valid.
    for (size_t i = touches.size(); i-- > 0;)
        if (!touches[i].press.held) state.senders.erase(state.senders.begin() + i);
    state.frame.Settle();
    // Take may push events back, so the loop walks a detached queue while state.queue collects
    // those for the next frame.
    for (const InputEvent& event : std::exchange(state.queue, {})) Take(event);
    state.frame.FindAnyKey();
    PrepareSteps();
}
PHASE_HOOK(Phase::Input, FreezeInput);

template <bool Control::*flag>
bool Any() {
    const InputSnapshot& now = View();
    const MouseDevice& mouse = now.mouse;
    // The primary touch is left out as it already shows up as the left mouse button.
    return now.keyboard.anyKey.*flag || mouse.left.*flag || mouse.right.*flag || mouse.middle.*flag ||
           std::ranges::any_of(now.touchscreen.touches, [](const Touch& t) { return !t.isPrimary && t.press.*flag; });
}

}  // namespace

const MouseDevice* Input::Mouse() {
    return state.hasMouse ? &View().mouse : nullptr;
}
const TouchDevice* Input::Touchscreen() {
    return state.hasTouchscreen ? &View().touchscreen : nullptr;
}
const KeyDevice* Input::Keyboard() {
    return state.hasKeyboard ? &View().keyboard : nullptr;
}
const std::vector<Touch>& Input::Presses() {
    return View().touchscreen.touches;
}

PrimaryPointer Input::Pointer() {
    const MouseDevice& mouse = View().mouse;
    return {mouse.left, mouse.position, mouse.delta, mouse.position / Device::facts.screenSize};
}

bool Input::AnyDown() {
    return Any<&Control::down>();
}
bool Input::AnyHeld() {
    return Any<&Control::held>();
}
bool Input::AnyUp() {
    return Any<&Control::up>();
}

void Input::Feed(const InputEvent& event) {
    state.queue.push_back(event);
}

void Input::SetDevices(bool mouse, bool touchscreen, bool keyboard) {
    const bool isLost =
        (state.hasMouse && !mouse) || (state.hasTouchscreen && !touchscreen) || (state.hasKeyboard && !keyboard);
    // The flags below change at once, while LetGo waits for the next frame. Take doesn't check it
    // against them, so what the lost device holds still ends.
    if (isLost) Feed(InputEvent::LetGo());
    state.hasMouse = mouse;
    state.hasTouchscreen = touchscreen;
    state.hasKeyboard = keyboard;
}

}  // namespace engine
