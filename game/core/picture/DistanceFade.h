#pragma once
#include "engine/render/Renderer.h"

/// Fades its renderer out with the distance from a target.
class DistanceFade : public engine::Component {
public:
    bool useMainTrain = false;  ///< the target is the delivery vehicle's lead unit
    engine::Ref<engine::SceneObject> target;
    float minDistance = 300, maxDistance = 500;  ///< metres: fully seen, and not at all
    bool disableRendererWhenInvisible = true;
    float disableThreshold = 0.02f;  ///< alpha up to which it counts as invisible
    float updateInterval = 0.25f;    ///< seconds

    void OnCreate() override;
    void OnUpdate() override;

    float CurrentDistance() const { return currentDistance; }

private:
    void FollowMainTrain();
    void Show(float alpha);

    engine::Ref<engine::Renderer> renderer;
    engine::Color _baseColor = engine::Color::White;
    float currentDistance = 0;
    float _lastAlpha = -1;
    bool _lastRendererEnabled = false;
    float _timeToNextUpdate = 0;
};
