#pragma once
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"

namespace engine {
class Collider;
}

/// A water lily that bobs while the camera is near and slides aside from what passes through it: the faster, the
/// farther.
class LillyAnim : public engine::Component {
public:
    // Sliding aside
    float maxOffsetDistance = 0.25f;  ///< metres
    float sampleDuration = 0.5f;      ///< seconds in which the passer's speed is measured
    float speedForMaxOffset = 2;      ///< metres per second
    float moveOutDuration = 0.15f, holdAtMaxDuration = 0, returnDuration = 0.25f;  ///< seconds
    bool ignoreYPosition = true;                                                   ///< level motion only

    // Bobbing
    bool enableIdleMotion = true;
    float idleAmplitude = 0.03f;  ///< metres
    float idleFrequency = 0.6f;   ///< per second
    float idleNoise = 0.35f;      ///< share of chance in it, 0..1
    engine::Vector3 idleAxis{1, 0.3f, 1};
    float maxIdleDistance = 35;                  ///< metres from the camera
    float idleCullingCheckInterval = 0.15f;      ///< seconds, at least 0.02
    engine::Ref<engine::Camera> overrideCamera;  ///< none: the main one
    float cameraRefreshInterval = 1;             ///< seconds

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnUpdate() override;
    void OnTriggerEnter(engine::Collider& other) override;

private:
    void ApplyOffsets();
    void ClearOffsets();

    void FindCamera(bool force);
    bool IsSeenNearby();
    void StopBobbing();
    void Bob();

    engine::Routine ReactToColliderRoutine(engine::Ref<engine::Collider> passer);
    engine::Routine MoveReactionOffset(engine::Vector3 from, engine::Vector3 to, float duration);
    engine::Vector3 PlaceOf(const engine::Collider& passer) const;
    engine::Vector3 WayAside(const engine::Collider& passer) const;
    engine::Vector3 GoalOffset(const engine::Collider& passer, float speed) const;

    engine::Vector3 _initialLocalPos, _reactionOffsetLocal, _idleOffsetLocal;
    engine::RoutineHandle _routine;
    bool _busy = false;  ///< it measures and slides out
    float _phase = 0, _noiseSeed = 0;
    engine::Ref<engine::Renderer> _renderer;
    engine::Ref<engine::Camera> _cam;
    double _nextCullingCheckTime = 0, _nextCameraRefreshTime = 0;  ///< game time
    bool _idleActive = false;
};
