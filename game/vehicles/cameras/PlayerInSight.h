#pragma once
#include <vector>

#include "game/vehicles/cameras/CameraMove.h"

namespace engine {
class Collider;
}

/// Keeps the player in the picture from the end of the run on, before the goal that he reached or missed. The
/// camera's object follows its own rules; only the eye comes nearer, steps aside from what stands before the player and
/// turns after him. What still hides him opens.
class PlayerInSight : public engine::Component {
public:
    float leastShare = 0.2f;  ///< of the picture's height that the player takes
    float mostShare = 0.4f;
    engine::Vector2 middle{0.5f, 0.35f};  ///< half the part of the picture in which he is kept; 1 = up to its edges
    float easeTime = 0.35f;               ///< seconds for a step aside
    float counters = 0.08f;               ///< of the picture's height, above the player beside the result page

    std::vector<engine::Ref<engine::SceneObject>> insideOnly;  ///< what belongs to a view from within the vehicle

    /// After the camera's object has its pose for this frame.
    void Look(engine::Camera& camera, engine::SceneObject& player, CameraMove::State phase);

private:
    /// A way around the player, degrees.
    struct Step {
        float aside = 0, up = 0;
    };

    void FollowSubject(engine::SceneObject& player);
    void PlaceEye(engine::Camera& camera);
    void Measure(engine::SceneObject& player, const std::vector<engine::SceneObject*>& parts);
    float FittingDistance(const engine::Camera& camera, float distance) const;
    float Highest(float fieldOfView) const;
    float TurnToGoal(const engine::Quaternion& view);
    void FindStep(const engine::Vector3& offset, const engine::Quaternion& view, float nearest);
    void EaseStep();
    void MakeRoomForPage();
    void ComeOutOfThings(const engine::Vector3& offset);
    bool IsWithinThings(const engine::Vector3& place) const;
    float FreeShare(const engine::Vector3& from, const engine::Vector3& to) const;
    float Clutter(const engine::Vector3& offset, const engine::Quaternion& view) const;
    bool IsInTheWay(const engine::Collider& thing) const;
    engine::Quaternion TurnToPlayer(const engine::Camera& camera, const engine::Vector3& eye,
                                    const engine::Quaternion& turn) const;

    engine::Camera::Subject subject;
    engine::Ref<engine::SceneObject> measured;
    engine::Vector3 centre;  ///< of the player, in his object's own axes
    Step step, goal, stepSpeed;
    float nearness = 1, nearnessGoal = 1, nearnessSpeed = 0;  ///< share of the way to the eye that is free
    std::optional<float> heading;                             ///< degrees from north that the picture looks
    float headingSpeed = 0;
    std::optional<engine::Vector3> finish;  ///< the goal's place
    float weight = 0;                       ///< 0 = the rules' own view, 1 = this one
    std::optional<float> surface;           ///< height at which he has fallen into water
    float band = 1, bandSpeed = 0;          ///< share of the picture's height above the result page
    double nextSearch = 0;                  ///< unscaled time
};
