#pragma once

/// Codes of keys. A printable key is its lower-case character: `Key('q')`; 0 is no key.
namespace engine::Keys {

inline constexpr int None = 0, Backspace = 8, Tab = 9, Enter = 13, Escape = 27, Space = 32, Delete = 127;

/// Keys without a character lie above all characters.
// clang-format off
enum Special : int {
    Up = 0x200000, Down, Left, Right, Insert, Home, End, PageUp, PageDown,
    Pause, Print, Menu, NumLock, CapsLock, ScrollLock,
    LeftShift, RightShift, LeftControl, RightControl, LeftAlt, RightAlt, LeftMeta, RightMeta,
    Pad0, Pad1, Pad2, Pad3, Pad4, Pad5, Pad6, Pad7, Pad8, Pad9,
    PadDivide, PadMultiply, PadMinus, PadPlus, PadEnter, PadPeriod, PadEquals,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12, F13, F14, F15, F16, F17, F18, F19, F20, F21, F22, F23, F24
};
// clang-format on

}  // namespace engine::Keys
