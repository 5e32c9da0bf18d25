/*
 * Converts a world or screen point to canvas coordinates in two steps: a camera turns it into
 * viewport fractions, which are then measured from the rectangle's pivot and scaled by its size.
 */
#include "game/core/ui/CanvasExtensions.h"

#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UiRect.h"

using namespace engine;

namespace {
Vector2 OnCanvas(Vector2 viewport, Canvas* canvas, UiRect* area) {
    if (!area) area = canvas->Area();
    // On an 800 by 600 area with its pivot at (0.5, 0.5), viewport (0.75, 0.5) gives (200, 0).
    return (viewport - area->Pivot()) * area->Size();
}

/// May be absent, which the first use reports.
Ref<Camera> CameraOf(Canvas* canvas, Camera* given) {
    if (given) return given;
    return canvas->camera ? canvas->camera.Get() : Camera::Main();
}
}  // namespace

Vector2 CanvasExtensions::WorldToCanvas(Canvas* canvas, const Vector3& worldPosition, Camera* camera,
                                        UiRect* canvasRect) {
    return OnCanvas(CameraOf(canvas, camera)->WorldToViewport(worldPosition).XY(), canvas, canvasRect);
}

Vector2 CanvasExtensions::ScreenToCanvas(Canvas* canvas, const Vector3& screenPosition, Camera* camera,
                                         UiRect* canvasRect) {
    return OnCanvas(CameraOf(canvas, camera)->ScreenToViewport(screenPosition.XY()), canvas, canvasRect);
}
