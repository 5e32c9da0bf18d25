#pragma once
#include <deque>

#include "engine/math/Curve.h"
#include "engine/scene/Component.h"

namespace engine {
class Sprite;
class UiImage;
class UiRect;
}  // namespace engine

/// Lets a burst of small images (coins, stars) spring up in one area of the screen, scatter, and fly to another one.
/// Places are anchored positions below `particlesParent`; game time.
class UIParticleMover : public engine::Component {
public:
    engine::Ref<engine::UiRect> startArea, endArea, particlesParent;
    engine::Ref<engine::Sprite> particleSprite;       ///< optional
    engine::Ref<engine::SceneObject> particlePrefab;  ///< optional
    engine::Vector2 baseSize;                         ///< zero: the sprite's own
    float randomScale = 0.2f;                         ///< spread to either side of 1
    // Seconds, one after the other.
    float disperseDuration = 0.25f, idleDuration = 0.15f, travelDuration = 0.6f;
    float disperseRadius = 40;
    engine::Curve disperseCurve = engine::Curve::EaseInOut(0, 0, 1, 1);
    engine::Curve travelCurve = engine::Curve::EaseInOut(0, 0, 1, 1);
    float fadeOutPortion = 0.2f;  ///< last share of the flight
    int particleCount = 50;
    bool playOnStart = true;
    bool returnToPoolOnArrive = true;  ///< else they stay until the next burst
    bool useRandomStartDelay = true;
    float startDelayMin = 0, startDelayMax = 0.3f;  ///< seconds
    int poolPrewarm = 100;
    bool poolAutoExpand = true;  ///< off: warns whenever the pool was too small
    int poolHardCap = 0;         ///< most images ever made; 0: no limit

    /// Cuts off the burst under way.
    void Play();
    void Prewarm(int count);

    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override;

private:
    struct Flight {
        engine::Ref<engine::UiImage> image;
        engine::RoutineHandle routine;
    };

    bool ValidateSetup() const;
    engine::UiImage* CreateGraphic();
    engine::UiImage* GetFromPool();
    void ReturnToPool(engine::UiImage* image);
    void PrepareGraphic(engine::UiImage& image) const;
    void CallBack();
    void Launch();
    engine::Vector2 GetRandomPointInArea(const engine::UiRect& area) const;
    engine::Routine ParticleRoutine(engine::Ref<engine::UiImage> image, engine::Vector2 start, engine::Vector2 end,
                                    float delay);
    void Arrive(engine::UiImage* image);

    std::deque<engine::Ref<engine::UiImage>> pool;  ///< free ones, the longest waiting first
    std::vector<Flight> flights;                    ///< of this burst, arrived ones too when they stay
    int totalAllocated = 0;
};
