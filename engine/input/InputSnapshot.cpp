/*
 * Moves a snapshot of all devices from one moment to the next. Settle clears the one-time edges
 * and drops what is no longer held, Keep adds the edges of an older snapshot that went unseen, and
 * FindAnyKey sums up the keys once a frame's events are in.
 */
#include "engine/input/InputSnapshot.h"

#include <algorithm>

namespace engine {

static void Rest(Control& control) {
    control.down = control.up = false;
}

static void KeepEdges(Control& now, const Control& unseen) {
    now.down |= unseen.down;
    now.up |= unseen.up;
}

void InputSnapshot::Settle() {
    std::erase_if(touchscreen.touches, [](const Touch& touch) { return !touch.press.held; });
    for (Touch& touch : touchscreen.touches) {
        touch.delta = {};
        touch.phase = TouchPhase::Stationary;
        Rest(touch.press);
    }
    mouse.delta = mouse.scroll = {};
    for (Control* control : {&mouse.left, &mouse.right, &mouse.middle, &keyboard.anyKey}) Rest(*control);
    std::erase_if(keyboard.keys, [](const auto& key) { return !key.second.held; });
    for (auto& [code, key] : keyboard.keys) Rest(key);
}

void InputSnapshot::Keep(const InputSnapshot& unseen) {
    KeepEdges(mouse.left, unseen.mouse.left);
    KeepEdges(mouse.right, unseen.mouse.right);
    KeepEdges(mouse.middle, unseen.mouse.middle);
    KeepEdges(keyboard.anyKey, unseen.keyboard.anyKey);
    // operator[] puts back a key that was released and dropped since, so its `up` is still seen
    // with `held` false.
    for (const auto& [code, key] : unseen.keyboard.keys) KeepEdges(keyboard.keys[code], key);
    for (const Touch& old : unseen.touchscreen.touches) {
        const auto same = std::ranges::find(touchscreen.touches, old.id, &Touch::id);
        if (same == touchscreen.touches.end()) {
            touchscreen.touches.push_back(old);
            continue;
        }
        // A touch still held may be Stationary or Moved by now; it goes back to Began to match the
        // `down` that it gets.
        if (old.press.down && same->press.held) same->phase = TouchPhase::Began;
        KeepEdges(same->press, old.press);
    }
}

void InputSnapshot::FindAnyKey() {
    // KeepEdges only adds, so Settle must have cleared anyKey before.
    for (const auto& [code, key] : keyboard.keys) KeepEdges(keyboard.anyKey, key);
    keyboard.anyKey.held = std::ranges::any_of(keyboard.keys, [](const auto& key) { return key.second.held; });
}

Control KeyDevice::Key(int code) const {
    const auto key = keys.find(code);
    return key == keys.end() ? Control() : key->second;
}

}  // namespace engine
