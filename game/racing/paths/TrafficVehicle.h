#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Shapes.h"
#include "engine/scene/Component.h"

class HermitSpline;
class Traffic;

/// Drives round a traffic loop at an even speed, whatever the frame rate.
class TrafficVehicle : public engine::Component {
public:
    engine::Ref<Traffic> traffic;
    float progress = 0;                 ///< 0..1 on its curve
    float speed = 0;                    ///< metres for each physics step
    float t = 0;                        ///< physics steps for one round
    float lenght = 0;                   ///< metres of one round
    bool forceVectorUp = false;         ///< stays upright on slopes
    engine::Vector3 vectorUp{0, 1, 0};  ///< of those that do

    void Initialize(Traffic* loop, const HermitSpline& spline, float speedPerStep, float startProgress, bool upright);
    void SetVehicle(float newProgress);
    /// The longest edge of its box in metres, measured once.
    float MaxSize();
    /// Around everything seen of an object; a point at the origin when there is nothing.
    static engine::Bounds GetBounds(const engine::SceneObject& object);

    void OnPhysicsStep() override;

private:
    float maxSize = 0;
};
