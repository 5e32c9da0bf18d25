#pragma once
#include "engine/scene/Component.h"
#include "game/level/Refs.h"

namespace engine {
class AudioClip;
class AudioSource;
}  // namespace engine

/// A hinged leaf that swings about its y axis between two limits: all the time, or after a push until it has settled.
class HingeRotate : public engine::Component {
public:
    float MaxTiltAngle = 20;                ///< degrees below the yaw at rest
    float MinTiltAngle = 20;                ///< degrees above it
    float tiltSpeed = 30;                   ///< grows the swing by that many degrees per frame in a second
    float randomizeAnglesFactor = 0;        ///< spread of the limits, as a share of their yaw
    bool onlyOnTriggerEnter = false;        ///< rests until pushed
    float afterTriggerSlowdownFactor = 75;  ///< how fast a push dies away
    bool disableInGameplay = false;         ///< nothing can push it during a run
    Refs<engine::AudioClip> audioClips;     ///< creaks

    void OnStart() override;
    void OnUpdate() override;
    void OnTriggerEnter(engine::Collider& other) override;

private:
    void ResetLimits();
    void DrawLimits();
    void Bounce();
    void Settle();
    void Creak() const;

    engine::Vector3 curRot;    ///< local angles
    float maxY = 0, minY = 0;  ///< limits as authored
    float currentMaxY = 0, currentMinY = 0, centerAngleY = 0;
    float animCursor = 0;       ///< degrees per frame
    float animCursorDelta = 0;  ///< its growth per second
    float currentTiltSpeed = 0;
    engine::Ref<engine::AudioSource> audioSource;
};
