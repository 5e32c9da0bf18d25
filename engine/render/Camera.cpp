/*
 * Converts points between world, viewport and screen for a camera, and tells which boxes lie in
 * its view. View and Projection are the base: the conversions, rays and clip planes are derived
 * from them, so a custom matrix or a moved eye takes effect everywhere at once. PixelArea ties
 * viewport shares to pixels of the target or screen. Nothing is cached, so each call sees the
 * current fields.
 */
#include "engine/render/Camera.h"

#include "engine/core/Describe.h"
#include "engine/device/Device.h"
#include "engine/render/CommandList.h"
#include "engine/render/Picture.h"
#include "engine/render/RenderTexture.h"

namespace engine {

Camera* Camera::Main() {
    for (Camera* camera : FindAll<Camera>())
        if (camera->IsEnabled() && camera->Host()->tag == "MainCamera") return camera;
    return nullptr;
}

std::vector<Camera*> Camera::Active() {
    std::vector<Camera*> cameras = FindAll<Camera>();
    std::erase_if(cameras, [](const Camera* camera) { return !camera->IsEnabled(); });
    // Stable, so that cameras of equal depth keep the order in which FindAll gave them.
    std::ranges::stable_sort(cameras, {}, &Camera::depth);
    return cameras;
}

Rect Camera::PixelArea() const {
    const Vector2 size = target ? Vector2(float(target->Width()), float(target->Height())) : Device::facts.screenSize;
    // The edges are clamped, not the width: x = 0.75 with width 0.5 covers 0.75 to 1, which is 200
    // pixels from 600 on when the target is 800 wide.
    const float left = Clamp01(viewport.x), right = Clamp01(viewport.x + viewport.width);
    const float bottom = Clamp01(viewport.y), top = Clamp01(viewport.y + viewport.height);
    return {left * size.x, bottom * size.y, (right - left) * size.x, (top - bottom) * size.y};
}

int Camera::PixelWidth() const {
    return RoundToInt(PixelArea().width);
}
int Camera::PixelHeight() const {
    return RoundToInt(PixelArea().height);
}

Matrix4 Camera::View() const {
    // The transpose of a rotation is its inverse. With an unturned eye at z = -10 the translation
    // is +10, so the world's origin lies 10 in front.
    const Matrix3 toOwn = Matrix3::Rotation(EyeRotation()).Transposed();
    return Matrix4::Pose(toOwn, -(toOwn * EyePosition()));
}

Matrix4 Camera::Projection() const {
    if (projection) return *projection;
    const Rect area = PixelArea();
    // An empty area would divide by zero, so it counts as square.
    const float aspect = area.width > 0 && area.height > 0 ? area.width / area.height : 1;
    if (!orthographic) return Matrix4::Perspective(fieldOfView, aspect, nearPlane, farPlane);
    const float height = orthographicSize, width = height * aspect;
    return Matrix4::Orthographic(-width, width, -height, height, nearPlane, farPlane);
}

Vector3 Camera::WorldToViewport(const Vector3& point) const {
    const Vector4 own = View() * Vector4{point.x, point.y, point.z, 1};
    const Vector4 clip = Projection() * own;
    const float w = clip.w == 0 ? 1e-7f : clip.w;  // beside the camera: far out, but a number
    // The z is the distance along the view axis, not the clip depth, because ViewportToWorld takes
    // it back in that form.
    return {clip.x / w / 2 + 0.5f, clip.y / w / 2 + 0.5f, own.z};
}

Vector3 Camera::ViewportToWorld(const Vector3& point) const {
    // Which x and y in the camera's own axes does the projection bring to this point at this distance?
    const Matrix4 p = Projection();
    // Matrices are indexed by column, then row. With z known, clip.x = x * clip.w and clip.y = y *
    // clip.w are two linear equations in the camera's own x and y, solved below by Cramer's rule,
    // so skewed projections work too. In a square view of 90 degrees, viewport (1, 0.5) at
    // distance 10 gives own x = 10 and y = 0.
    const float x = point.x * 2 - 1, y = point.y * 2 - 1, z = point.z;
    const float w = p.m[2][3] * z + p.m[3][3];
    const float a = p.m[0][0] - x * p.m[0][3], b = p.m[1][0] - x * p.m[1][3], c = x * w - p.m[2][0] * z - p.m[3][0];
    const float d = p.m[0][1] - y * p.m[0][3], e = p.m[1][1] - y * p.m[1][3], f = y * w - p.m[2][1] * z - p.m[3][1];
    const float determinant = a * e - b * d;
    // Without a unique solution the eye's own place is the answer, which avoids a division by
    // zero.
    if (determinant == 0) return EyePosition();
    const Vector3 own{(c * e - b * f) / determinant, (a * f - c * d) / determinant, z};
    return EyePosition() + EyeRotation() * own;
}

Vector3 Camera::WorldToScreen(const Vector3& point) const {
    const Vector3 share = WorldToViewport(point);
    const Rect area = PixelArea();
    return {area.x + share.x * area.width, area.y + share.y * area.height, share.z};
}

Vector2 Camera::ScreenToViewport(Vector2 point) const {
    const Rect area = PixelArea();
    return {area.width > 0 ? (point.x - area.x) / area.width : 0,
            area.height > 0 ? (point.y - area.y) / area.height : 0};
}

Vector3 Camera::ScreenToWorld(const Vector3& point) const {
    return ViewportToWorld(Vector3(ScreenToViewport(point.XY()), point.z));
}

Ray Camera::ScreenRay(Vector2 point) const {
    const Vector2 share = ScreenToViewport(point);
    // The second point lies one metre deeper at the same viewport place. Their difference gives
    // the direction in perspective and orthographic views alike.
    const Vector3 origin = ViewportToWorld({share.x, share.y, nearPlane});
    return {origin, Normalized(ViewportToWorld({share.x, share.y, nearPlane + 1}) - origin)};
}

std::array<Plane, 6> Camera::Planes() const {
    return ClipPlanes(Projection() * View());
}

std::array<Plane, 6> ClipPlanes(const Matrix4& all) {
    std::array<Plane, 6> planes;
    for (int i = 0; i < 6; ++i) {
        const float side = i % 2 == 0 ? 1.0f : -1.0f;
        // A point is in the picture where -w <= x, y, z <= w. Row 3 plus row i / 2 gives the lower
        // side and row 3 minus it the upper one: i = 0 is w + x >= 0, the left plane.
        const auto value = [&](int column) { return all.m[column][3] + side * all.m[column][i / 2]; };
        const Vector3 normal{value(0), value(1), value(2)};
        const float length = normal.Length();
        // Divided by the normal's length, so that DistanceTo gives true distances.
        planes[i] = length > 0 ? Plane{normal / length, value(3) / length} : Plane();
    }
    return planes;
}

bool IsInside(const std::array<Plane, 6>& planes, const Bounds& bounds) {
    return std::ranges::all_of(planes, [&](const Plane& plane) {
        const Vector3& n = plane.normal;
        // How far the box extends along the normal: extents (1, 2, 3) and normal (1, 0, 0) give 1,
        // so a centre 0.5 behind the plane still passes. A box is refused when it lies wholly
        // behind one plane; one outside near a corner may pass.
        const float reach = Dot(bounds.extents, {std::fabs(n.x), std::fabs(n.y), std::fabs(n.z)});
        return plane.DistanceTo(bounds.center) + reach >= 0;
    });
}

bool Camera::Sees(const Bounds& bounds) const {
    return IsInside(Planes(), bounds);
}

void Camera::Render() {
    Picture::DrawNow(*this);
}

void Camera::Attach(CommandList* list) {
    if (list) lists.emplace_back(list);
}

void Camera::Detach(CommandList* list) {
    // Removes every entry of a list attached more than once, and also entries whose list is gone.
    std::erase_if(lists, [&](const Ref<CommandList>& one) { return !one || one == list; });
}

ENUM(CameraClear, Sky, Color, Depth, Nothing);
DESCRIBE(Camera, Component) {
    FIELDS(fieldOfView, nearPlane, farPlane, orthographic, orthographicSize, depth, viewport, clear, background, layers,
           target, depthTexture);
}

}  // namespace engine
