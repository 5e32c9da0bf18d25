/*
 * Fits the rectangle of a canvas to the screen or to a camera's view, and converts between pixels
 * and the world. Drive compares the present Causes with those of its last run; on a difference
 * Follow works out size and pose, and Place writes them. A canvas below another is not driven and
 * passes questions about pixels on to the one above.
 */
#include "engine/ui/Canvas.h"

#include "engine/device/Device.h"
#include "engine/render/Camera.h"
#include "engine/ui/UiRect.h"

namespace engine {

// CanvasAbove finds canvases through this pointer in the rectangle, so the destructor has to clear
// it again.
void Canvas::OnAttached() {
    Area()->canvas = this;
    Transform::CountChange();
}

Canvas::~Canvas() {
    if (UiRect* rect = Area()) rect->canvas = nullptr;
}

UiRect* Canvas::Area() const {
    return UiRect::Of(Host());
}

Canvas* Canvas::Above(const SceneObject* object) {
    return object ? object->Above<Canvas>() : nullptr;
}

// The search begins at the parent, so a canvas never finds itself.
Canvas* Canvas::CanvasAbove() const {
    for (const Transform* one = Host()->TransformAbove(); one; one = one->TransformAbove())
        if (const UiRect* above = UiRect::Of(one); above && above->canvas) return above->canvas;
    return nullptr;
}

Canvas* Canvas::Root() {
    Canvas* above = CanvasAbove();
    return above ? above->Root() : this;
}

engine::Camera* Canvas::ViewCamera() const {
    if (space == CanvasSpace::Screen) return nullptr;
    return camera ? camera.Get() : Camera::Main();
}

// Pixels per canvas unit, a weighted geometric mean of both side ratios. With the reference 1080 x
// 1920 and fit 0, a screen of 1536 x 2048 has ratios 1.42 and 1.07; the smaller one wins and the
// canvas becomes 1440 x 1920 units.
float Canvas::Scale(Vector2 screen) const {
    const Vector2 sides(screen.x / referenceSize.x, screen.y / referenceSize.y);
    // On a screen that is wider, as a tablet's, the top and the bottom must stay in sight.
    return std::min(std::pow(sides.x, 1 - fit) * std::pow(sides.y, fit), sides.y);
}

// The frame count is among the causes, so the first Drive in a new frame always works things out
// anew.
Canvas::Causes Canvas::Now() const {
    return {Transform::Changes(), Clock::FrameCount(),     space, camera, planeDistance, fit,
            referenceSize,        Device::facts.screenSize};
}

bool Canvas::Drive() {
    // Copies of a template may come to hang below another canvas.
    if (!Host()->GetScene()) return false;
    // Follow reads the camera's pose, which may lead back here; isDriving ends that circle with
    // the previous answer.
    if (isDriving || Now() == drivenBy) return isDriven;  // the camera may hang below the canvas
    isDriven = space != CanvasSpace::World && !CanvasAbove();
    if (isDriven) Follow();
    // Taken again because Place itself may raise the change count; the older causes would make the
    // next call run once more.
    drivenBy = Now();
    return isDriven;
}

void Canvas::Follow() {
    isDriving = true;
    if (const auto* view = ViewCamera()) {
        const Matrix4 projection = view->Projection();
        const Vector2 screen(float(view->PixelWidth()), float(view->PixelHeight()));
        const float scale = Scale(screen);
        // Half the height seen at planeDistance: the clip w at that depth divided by the vertical
        // scale. In an orthographic projection the depth drops out. The sign depends on the
        // projection, hence fabs below.
        const float halfHeight = (projection.m[2][3] * planeDistance + projection.m[3][3]) / projection.m[1][1];
        Place(screen / scale, view->Position() + view->Host()->Forward() * planeDistance, view->Rotation(),
              std::fabs(halfHeight) * 2 / screen.y * scale);
    } else {
        // Also the way for a Camera canvas that finds no camera.
        const Vector2 screen = Device::facts.screenSize;
        const float scale = Scale(screen);
        Place(screen / scale, screen / 2, {}, scale);
    }
    isDriving = false;
}

// Position and rotation are given in the world and turned into the parent's space. The position is
// the middle of the view, so the pivot must be the centre.
void Canvas::Place(Vector2 size, const Vector3& position, const Quaternion& rotation, float scale) {
    Vector3 local = position;
    Quaternion turn = rotation;
    Vector3 scales(scale, scale, scale);
    if (const Transform* above = Host()->TransformAbove()) {
        const Vector3 aboveScale = above->WorldScale();
        local = above->PointToLocal(position);
        turn = above->Rotation().Inverse() * rotation;
        scales = {scale / aboveScale.x, scale / aboveScale.y, scale / aboveScale.z};
    }
    UiRect* rect = Area();
    if (size.x != rect->extraSize.x || size.y != rect->extraSize.y) Transform::CountChange();
    rect->extraSize = size;
    rect->pivot = {0.5f, 0.5f};
    rect->offset = local.XY();
    Host()->PlaceLocal(local, turn, scales);
}

std::optional<Ray> Canvas::SightThrough(Vector2 pixel) {
    if (Canvas* above = CanvasAbove()) return above->SightThrough(pixel);
    if (const auto* view = ViewCamera()) return view->ScreenRay(pixel);
    if (space == CanvasSpace::World) return std::nullopt;
    constexpr float farInFront = -100000;  // turned elements reach out of the plane
    return Ray{{pixel.x, pixel.y, farInFront}, Vector3::Forward};
}

std::optional<Matrix4> Canvas::ToPixels() {
    if (Canvas* above = CanvasAbove()) return above->ToPixels();
    const auto* view = ViewCamera();
    // On the screen world units are pixels already, so the identity does.
    if (!view) return space == CanvasSpace::World ? std::nullopt : std::optional(Matrix4());
    const Rect area = view->PixelArea();
    // Maps clip coordinates from -1 to 1 onto the camera's pixels: for an area 1080 wide from x =
    // 0, -1 gives 0 and 1 gives 1080. The shift is multiplied by w, so it still holds after the
    // caller's division.
    Matrix4 fromClip;
    fromClip.m[0][0] = area.width / 2;
    fromClip.m[1][1] = area.height / 2;
    fromClip.m[3][0] = area.Center().x;
    fromClip.m[3][1] = area.Center().y;
    return fromClip * view->Projection() * view->View();
}

ENUM(CanvasSpace, Screen, Camera, World);

DESCRIBE(Canvas, Component) {
    FIELDS(space, camera, planeDistance, referenceSize, fit, sortingOrder);
    NEEDS(UiRect);
}

}  // namespace engine
