#pragma once
#include <string_view>

#include "engine/core/Static.h"
#include "engine/input/Input.h"

/// The polling calls that the game's code is written in, on top of the engine's devices.
/// What needs an absent device answers that nothing is pressed.
class InputWrapper {
public:
    static inline engine::Static<bool> multiTouchEnabled{true};

    struct TouchRecord {
        int fingerId = -1;
        engine::Vector2 position, deltaPosition;
        engine::TouchPhase phase = engine::TouchPhase::None;
    };

    static int touchCount();
    /// The index-th pressed finger; finger id -1 when there is none. Throws std::out_of_range without a touchscreen.
    static TouchRecord GetTouch(int index);
    static engine::TouchPhase ConvertPhase(engine::TouchPhase phase);

    static engine::Vector3 mousePosition();
    /// The wheel; without a mouse two fingers moving apart.
    static engine::Vector2 mouseScrollDelta();
    static engine::Vector2 GetMouseDelta();
    static bool GetMouseButtonDown(int button) { return Button(button, &engine::Control::down); }
    static bool GetMouseButton(int button) { return Button(button, &engine::Control::held); }
    static bool GetMouseButtonUp(int button) { return Button(button, &engine::Control::up); }

    /// "Horizontal", "Vertical", "Mouse X", "Mouse Y", "Mouse ScrollWheel".
    static float GetAxis(std::string_view axisName);

    /// Codes as in engine/input/Keys.h.
    static bool GetKey(int keyCode) { return Key(keyCode).held; }
    static bool GetKeyDown(int keyCode) { return Key(keyCode).down; }
    static bool GetKeyUp(int keyCode) { return Key(keyCode).up; }
    static bool anyKey() { return AnyKey().held; }
    static bool anyKeyDown() { return AnyKey().down; }
    static bool anyKeyUp() { return AnyKey().up; }

private:
    static bool Button(int button, bool engine::Control::*state);
    static engine::Control Key(int keyCode);
    static engine::Control AnyKey();

    static inline engine::Static<float> _lastPinchDistance{0.0f};
};
