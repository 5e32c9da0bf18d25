/*
 * Keeps a UI element at the screen position of a world target, in one of three modes. Each late
 * update first finds out whether the target is in front and in view, then projects it to a pixel,
 * which may be mirrored and clamped before it is converted to a place on the canvas. Alpha decides
 * both how visible the element is and whether it takes input.
 */
#include "game/delivery/garbage/UIWorldTargetFollower.h"

#include <cmath>

#include "engine/core/Clock.h"
#include "engine/device/Device.h"
#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UiGroup.h"
#include "engine/ui/UiRect.h"

using namespace engine;

void UIWorldTargetFollower::OnCreate() {
    rectTransform = Get<UiRect>();
    if (!canvas) canvas = Canvas::Above(Host());
    if (canvas) canvasRect = canvas->Area();
    // Added when absent, so the alpha methods can use it without a check.
    canvasGroup = Host()->GetOrAdd<UiGroup>();
}

void UIWorldTargetFollower::OnLateUpdate() {
    if (!worldCamera) worldCamera = Camera::Main();
    if (!target || !canvasRect || !rectTransform || !worldCamera) return;
    LookForTarget();
    const Vector2 pixel = worldCamera->WorldToScreen(target->Position()).XY();
    switch (mode) {
        case FollowMode::FollowCanLeaveScreen:
            if (isTargetInFront) PlaceAt(pixel);
            return SetAlpha(isTargetInFront ? 1 : 0);
        case FollowMode::FollowClampedToScreen:
            PlaceAt(ClampToScreen(isTargetInFront ? pixel : Mirrored(pixel)));
            return SetAlpha(1);
        case FollowMode::ShowOnlyWhenTargetOffscreen:
            // With the target behind the camera the marker keeps its last place and only fades.
            if (isTargetInFront) PlaceAt(ClampToScreen(pixel));
            return FadeTo(IsTargetOffscreen() ? 1 : 0);
    }
}

void UIWorldTargetFollower::LookForTarget() {
    const Vector3 seen = worldCamera->WorldToViewport(target->Position());
    isTargetInFront = seen.z > 0;
    // Viewport coordinates run from 0 to 1 across the view, borders included; a target in front at
    // x = 1.2 is out of view.
    isTargetVisible = isTargetInFront && seen.x >= 0 && seen.x <= 1 && seen.y >= 0 && seen.y <= 1;
}

Vector2 UIWorldTargetFollower::Mirrored(Vector2 pixel) const {
    // A point behind the camera projects to the opposite side, so it is reflected through the
    // centre. On a 1000 x 2000 screen, pixel (800, 1000) becomes (200, 1000), or (-1500, 1000)
    // when stretched to the edge, which the clamp then pulls back in.
    const Vector2 centre = Device::facts.screenSize / 2, away = centre - pixel;
    // A target straight behind gives no direction, and dividing by its length would fail; up is
    // taken instead.
    const Vector2 side = Dot(away, away) < 0.001f ? Vector2{0, 1} : away;
    return centre + (isAtEdgeWhenBehind ? side * (Device::facts.screenSize.y / side.Length()) : side);
}

Vector2 UIWorldTargetFollower::ClampToScreen(Vector2 pixel) const {
    // The pivot splits the size between the two sides, so the whole element stays inside the
    // padding: 100 pixels wide with pivot 0.5 and padding 10, x stays within 60..940 on a 1000
    // pixel screen.
    const Vector2 size = SizeOnScreen(), pivot = rectTransform->Pivot(), screen = Device::facts.screenSize;
    return {
        Clamp(pixel.x, screenPadding.left + size.x * pivot.x, screen.x - size.x * (1 - pivot.x) - screenPadding.right),
        Clamp(pixel.y, screenPadding.bottom + size.y * pivot.y, screen.y - size.y * (1 - pivot.y) - screenPadding.top)};
}

Vector2 UIWorldTargetFollower::SizeOnScreen() const {
    const auto toPixels = canvas->ToPixels();
    // Without a matrix the size counts as zero, and only the padding limits the place.
    if (!toPixels) return {};
    const auto onScreen = [&](const Vector3& corner) {
        const Vector4 pixel = *toPixels * Vector4{corner.x, corner.y, corner.z, 1};
        return Vector2{pixel.x / pixel.w, pixel.y / pixel.w};
    };
    const auto corners = rectTransform->WorldCorners();
    const Vector2 diagonal = onScreen(corners[2]) - onScreen(corners[0]);
    return {std::fabs(diagonal.x), std::fabs(diagonal.y)};
}

void UIWorldTargetFollower::PlaceAt(Vector2 pixel) {
    // If the conversion fails, the element stays where it was.
    if (Vector2 place; canvasRect->FromScreen(pixel, place)) rectTransform->SetAnchorOffset(place);
}

void UIWorldTargetFollower::SetAlpha(float alpha) {
    canvasGroup->alpha = alpha;
    // A marker faded to 0.01 or less must not catch taps.
    canvasGroup->interactable = canvasGroup->blocksInput = alpha > 0.01f;
}

void UIWorldTargetFollower::FadeTo(float alpha) {
    SetAlpha(MoveToward(canvasGroup->alpha, alpha, fadeSpeed * Clock::UnscaledFrameTime()));
}

ENUM(UIWorldTargetFollower::FollowMode, FollowCanLeaveScreen, FollowClampedToScreen, ShowOnlyWhenTargetOffscreen);
DESCRIBE(UIWorldTargetFollower::ScreenPadding) {
    FIELDS(top, bottom, left, right);
}
DESCRIBE(UIWorldTargetFollower, Component) {
    FIELDS(target, canvas, worldCamera, mode, screenPadding, isAtEdgeWhenBehind, fadeSpeed);
}
