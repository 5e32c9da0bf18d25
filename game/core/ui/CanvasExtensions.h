#pragma once
#include "engine/math/Vector.h"

namespace engine {
class Camera;
class Canvas;
class UiRect;
}  // namespace engine

/// Places on a canvas that lie over a point of the world or of the screen, as offsets from the canvas's pivot.
class CanvasExtensions {
public:
    /// Without a camera and rectangle those of the canvas.
    static engine::Vector2 WorldToCanvas(engine::Canvas* canvas, const engine::Vector3& worldPosition,
                                         engine::Camera* camera = nullptr, engine::UiRect* canvasRect = nullptr);
    static engine::Vector2 ScreenToCanvas(engine::Canvas* canvas, const engine::Vector3& screenPosition,
                                          engine::Camera* camera = nullptr, engine::UiRect* canvasRect = nullptr);
};
