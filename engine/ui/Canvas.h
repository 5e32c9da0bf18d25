#pragma once
#include <optional>

#include "engine/math/Matrix.h"
#include "engine/math/Shapes.h"
#include "engine/scene/Component.h"

namespace engine {

class Camera;
class UiRect;

/// Where a canvas stands: on the screen itself, in front of a camera, or anywhere in the world.
enum class CanvasSpace { Screen, Camera, World };

/// The root of a screen of UI elements. It drives the rectangle of its own object, except in the world.
/// On the screen one world unit is one pixel, with the origin at the bottom left.
/// A canvas below another belongs to it.
class Canvas : public Component {
public:
    CanvasSpace space = CanvasSpace::Screen;
    Ref<engine::Camera> camera;         ///< for Camera and World; none: the main camera
    float planeDistance = 100;          ///< metres in front of the camera
    Vector2 referenceSize{1080, 1920};  ///< the screen for which the elements were laid out
    float fit = 0;                      ///< which side keeps its size in canvas units: 0 = width, 1 = height
    int sortingOrder = 0;               ///< higher lies in front; below another canvas 0 = among its neighbours

    ~Canvas() override;

    /// The nearest canvas on the object or above it, inactive ones included; null when there is none.
    static Canvas* Above(const SceneObject* object);
    /// The topmost canvas above, or this one.
    Canvas* Root();
    UiRect* Area() const;

    /// The line of sight through a pixel; none when a canvas in the world has no camera to be seen by.
    std::optional<Ray> SightThrough(Vector2 pixel);
    /// From the world to screen pixels: x and y are to be divided by w, which is negative behind the camera.
    /// None like the line of sight.
    std::optional<Matrix4> ToPixels();

    /// Does at once what the next layout step would: for all lists, or for those on a rectangle and below it.
    static void UpdateLayouts();
    static void UpdateLayout(UiRect* rect);

protected:
    void OnAttached() override;

private:
    friend class UiRect;

    /// Brings the size and pose of the own rectangle up to date; false when they are its own.
    bool Drive();
    void Follow();
    void Place(Vector2 size, const Vector3& position, const Quaternion& rotation, float scale);
    /// Pixels for one canvas unit.
    float Scale(Vector2 screen) const;
    Canvas* CanvasAbove() const;
    /// Null on the screen itself.
    engine::Camera* ViewCamera() const;

    /// What size and pose follow: they are worked out anew only when any of it changed.
    struct Causes {
        uint64_t changes = 0, frame = 0;
        CanvasSpace space = CanvasSpace::Screen;
        Ref<engine::Camera> camera;
        float planeDistance = 0, fit = 0;
        Vector2 referenceSize, screen;
        bool operator==(const Causes&) const = default;
    };
    Causes Now() const;

    Causes drivenBy;
    bool isDriven = false, isDriving = false;
};

}  // namespace engine
