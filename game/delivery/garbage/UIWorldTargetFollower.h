#pragma once
#include "engine/math/Vector.h"
#include "engine/scene/Component.h"

namespace engine {
class Camera;
class Canvas;
class UiGroup;
class UiRect;
}  // namespace engine

/// A marker on the screen that follows a point in the world.
class UIWorldTargetFollower : public engine::Component {
public:
    enum class FollowMode : int32_t { FollowCanLeaveScreen, FollowClampedToScreen, ShowOnlyWhenTargetOffscreen };
    /// Pixels kept free at the edges.
    struct ScreenPadding {
        float top = 0, bottom = 0, left = 0, right = 0;
    };

    engine::Ref<engine::SceneObject> target;
    engine::Ref<engine::Canvas> canvas;       ///< none: the one above
    engine::Ref<engine::Camera> worldCamera;  ///< none: the main camera
    FollowMode mode = FollowMode::FollowClampedToScreen;
    ScreenPadding screenPadding;
    bool isAtEdgeWhenBehind = false;  ///< else a point behind the camera may be marked in the middle of the picture
    float fadeSpeed = 8;              ///< alpha per second, for a marker that shows only now and then

    void SetTarget(engine::SceneObject* now) { target = now; }
    bool IsTargetVisibleInCamera() const { return isTargetVisible; }
    bool IsTargetInFrontOfCamera() const { return isTargetInFront; }
    bool IsInFrontOfCamera() const { return isTargetInFront; }
    bool IsTargetOffscreen() const { return isTargetInFront && !isTargetVisible; }

    void OnCreate() override;
    void OnLateUpdate() override;

private:
    void LookForTarget();
    /// For a point behind the camera: the side to which the player has to turn.
    engine::Vector2 Mirrored(engine::Vector2 pixel) const;
    engine::Vector2 ClampToScreen(engine::Vector2 pixel) const;
    /// The own size in pixels.
    engine::Vector2 SizeOnScreen() const;
    void PlaceAt(engine::Vector2 pixel);
    void SetAlpha(float alpha);
    void FadeTo(float alpha);

    engine::Ref<engine::UiRect> rectTransform, canvasRect;
    engine::Ref<engine::UiGroup> canvasGroup;
    bool isTargetVisible = false, isTargetInFront = false;
};
