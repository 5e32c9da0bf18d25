#pragma once
#include <limits>
#include <optional>
#include <vector>

#include "engine/core/Static.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Layers.h"

namespace engine {

/// Whether a query finds colliders that are triggers.
enum class Triggers { Hit, Ignore };

/// What a ray or a moving shape met.
struct Hit {
    Vector3 point;
    Vector3 normal;  ///< away from the surface
    float distance = 0;
    Collider* collider = nullptr;
    Body* body = nullptr;           ///< null when it stands still
    SceneObject* object = nullptr;  ///< of the body, else of the collider
};

/// The 3D simulation and questions to it. Queries see every pose that was set before them.
class Physics {
public:
    static Static<Vector3> gravity;        ///< metres per second squared
    static Static<float> bounceThreshold;  ///< slower hits don't bounce, metres per second
    /// For a picture at its own pace: objects of bodies with `interpolation` are shown between the last two steps.
    static Static<bool> showsBetweenSteps;

    struct Sphere {
        Vector3 centre;
        float radius;
    };
    struct Box {
        Vector3 centre;
        Vector3 halfSize;
        Quaternion rotation;
    };
    /// Either of them.
    struct Probe {
        Probe(const Sphere& sphere) : centre(sphere.centre), size(sphere.radius, 0, 0), isBox(false) {}
        Probe(const Box& box) : centre(box.centre), size(box.halfSize), rotation(box.rotation), isBox(true) {}
        Vector3 centre, size;
        Quaternion rotation;
        bool isBox;
    };

    static constexpr float Endless = std::numeric_limits<float>::infinity();
    /// All layers but "Ignore Raycast".
    static LayerMask Visible();

    /// The nearest hit. What the ray starts in is passed over.
    static std::optional<Hit> Ray(const Vector3& origin, const Vector3& direction, float length = Endless,
                                  LayerMask mask = Visible(), Triggers triggers = Triggers::Hit);
    static std::optional<Hit> Line(const Vector3& from, const Vector3& to, LayerMask mask = Visible(),
                                   Triggers triggers = Triggers::Hit);
    /// Near to far.
    static std::vector<Hit> RayAll(const Vector3& origin, const Vector3& direction, float length = Endless,
                                   LayerMask mask = Visible(), Triggers triggers = Triggers::Hit);
    /// The first thing that a moving sphere or box meets; what it starts in is passed over.
    static std::optional<Hit> Sweep(const Probe& probe, const Vector3& direction, float length = Endless,
                                    LayerMask mask = Visible(), Triggers triggers = Triggers::Hit);
    /// Everything on the way, near to far. What the sphere starts in comes first, with distance 0.
    static std::vector<Hit> SweepAll(const Probe& probe, const Vector3& direction, float length = Endless,
                                     LayerMask mask = Visible(), Triggers triggers = Triggers::Hit);

    static std::vector<Collider*> Overlap(const Probe& probe, LayerMask mask = Visible(),
                                          Triggers triggers = Triggers::Hit);
    /// Into a list that the caller keeps; its old contents go.
    static void Overlap(const Probe& probe, std::vector<Collider*>& found, LayerMask mask = Visible(),
                        Triggers triggers = Triggers::Hit);
    static bool Touches(const Probe& probe, LayerMask mask = Visible(), Triggers triggers = Triggers::Hit);

    struct Way {
        Vector3 direction;
        float distance;
    };
    /// The shortest way that frees a from b; none when they don't overlap.
    static std::optional<Way> Penetration(const Collider& a, const Collider& b);

    /// One step of 0.02 s, without its calls; run by the frame loop.
    static void Step();
    /// The trigger and contact calls of the last step.
    static void TellEvents();
};

}  // namespace engine
