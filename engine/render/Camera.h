#pragma once
#include <array>
#include <optional>

#include "engine/math/Color.h"
#include "engine/math/Shapes.h"
#include "engine/scene/Component.h"

namespace engine {

class CommandList;

/// What a camera does to its part of the picture before it draws.
enum class CameraClear { Sky, Color, Depth, Nothing };

/// Looks along its object's forward axis. Screen points are pixels of the whole screen, or of the target when one is
/// set, from the lower left corner; their z is the distance along the view axis. A disabled camera still converts.
class Camera : public Component {
public:
    float fieldOfView = 60;  ///< degrees, vertical
    float nearPlane = 0.3f, farPlane = 1000;
    bool orthographic = false;
    float orthographicSize = 5;  ///< half the height in metres
    float depth = 0;             ///< lower ones draw first
    Rect viewport{0, 0, 1, 1};   ///< share of the screen
    CameraClear clear = CameraClear::Sky;
    Color background{0.19f, 0.3f, 0.47f, 1};
    LayerMask layers;
    Ref<RenderTexture> target;
    bool depthTexture = false;

    /// The first active, enabled camera on an object tagged "MainCamera"; none is legal.
    static Camera* Main();
    /// All active, enabled ones in the order in which they draw.
    static std::vector<Camera*> Active();

    int PixelWidth() const;
    int PixelHeight() const;
    /// Pixels of the screen or target that the viewport covers.
    Rect PixelArea() const;

    /// Behind the camera z is negative, with x and y as the plain division gives them.
    Vector3 WorldToViewport(const Vector3& point) const;
    Vector3 WorldToScreen(const Vector3& point) const;
    Vector3 ViewportToWorld(const Vector3& point) const;
    Vector3 ScreenToWorld(const Vector3& point) const;
    Vector2 ScreenToViewport(Vector2 point) const;
    /// Starts on the near plane.
    Ray ScreenRay(Vector2 point) const;

    /// Left, right, bottom, top, near, far; normals point inward.
    std::array<Plane, 6> Planes() const;
    bool Sees(const Bounds& bounds) const;

    /// All conversions follow the matrix; a mirroring one also swaps the front faces.
    void SetProjection(const Matrix4& matrix) { projection = matrix; }
    Matrix4 Projection() const;
    void ResetProjection() { projection.reset(); }
    /// From the world to the camera's own axes, without its scale.
    Matrix4 View() const;

    /// Sees from another place than its object's, which stays where it is. All conversions follow.
    void LookFrom(const Vector3& place, const Quaternion& turn) { eye = {place, turn}; }
    void ResetEye() { eye.reset(); }
    Vector3 EyePosition() const { return eye ? eye->position : Position(); }
    Quaternion EyeRotation() const { return eye ? eye->rotation : Rotation(); }

    /// What has to be seen: whatever else hides this ball from the eye opens around it, and what comes so close to the
    /// eye that it would fill the picture fades.
    struct Subject {
        Vector3 centre;
        float radius = 0;                     ///< metres; 0 = nothing
        std::vector<Ref<SceneObject>> parts;  ///< with all below them they stay whole
        bool opensThings = true;              ///< else only what comes close fades
    };
    Subject subject;

    /// Draws once, now, into its target, also when disabled.
    void Render();

    /// Run in order with each picture.
    void Attach(CommandList* list);
    void Detach(CommandList* list);
    const std::vector<Ref<CommandList>>& CommandLists() const { return lists; }

private:
    struct Eye {
        Vector3 position;
        Quaternion rotation;
    };

    std::optional<Matrix4> projection;
    std::optional<Eye> eye;
    std::vector<Ref<CommandList>> lists;
};

/// Left, right, bottom, top, near, far of what a matrix brings into the picture; normals point inward.
std::array<Plane, 6> ClipPlanes(const Matrix4& worldToClip);
/// For many boxes against one camera's planes.
bool IsInside(const std::array<Plane, 6>& planes, const Bounds& bounds);

}  // namespace engine
