#pragma once
#include "engine/math/Vector.h"

namespace engine {

/// Who stands in front of the canvases and takes presses first. A press belongs to the frontmost taker that wants it;
/// nothing behind hears of it.
enum class PointerOrder { ScreenDraw, Panels, Count };

/// What a taker hears of a finger. Screen pixels, origin at the bottom left.
struct TakenPointer {
    int id;
    Vector2 position, pressPosition, delta;
};

struct PointerTaker {
    /// Whether something there lies under the point and keeps it from what lies behind.
    bool (*isOver)(Vector2 position);
    /// The calls for a press that it took: `up` comes once, `dragged` in each frame in which the finger moved.
    void (*down)(const TakenPointer& pointer);
    void (*dragged)(const TakenPointer& pointer);
    void (*up)(const TakenPointer& pointer);
    /// Fingers on this taker count for `UiInput::IsPointerOver`.
    bool countsAsUi = true;
};

class PointerTakers {
public:
    static void Add(PointerOrder order, const PointerTaker& taker);
};

}  // namespace engine

#define ENGINE_TAKER_NAME(line) ENGINE_TAKER_NAME_NOW(line)
#define ENGINE_TAKER_NAME_NOW(line) pointerTaker##line
/// POINTER_TAKER(Panels, IsOverPanel, PanelDown, PanelDragged, PanelUp); the functions are plain ones.
#define POINTER_TAKER(order, ...)                                       \
    [[maybe_unused]] static const bool ENGINE_TAKER_NAME(__COUNTER__) = \
        (::engine::PointerTakers::Add(::engine::PointerOrder::order, {__VA_ARGS__}), true)
