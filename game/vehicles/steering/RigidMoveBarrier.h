#pragma once
#include <vector>

#include "engine/math/Curve.h"
#include "game/vehicles/triggers/VehicleFollower.h"

namespace engine {
class Line;
class SpriteRenderer;
}  // namespace engine

/// Two glowing barriers at the edges of the steering band, each brighter the nearer the vehicle comes.
class RigidMoveBarrier : public VehicleFollower {
public:
    engine::Color barrierColor{0, 1, 1, 1};
    engine::Curve alphaCurve = engine::Curve::Linear(0, 0, 1, 1);  ///< over the share of the way to the barrier
    engine::Ref<engine::SceneObject> leftBarrier, rightBarrier;

    void SelectedCar(const NewCarCounterManager::CarSettings& settings) override;
    void Show() { SetShown(true); }
    void Hide() { SetShown(false); }
    void EndGame() { Hide(); }
    void UpdateBarrierPositions(float minMaxRange);
    void SetSpritesAlpha(float alphaFactor, bool isLeft);

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    struct Side {
        engine::Ref<engine::SceneObject> barrier;
        std::vector<engine::Ref<engine::SpriteRenderer>> sprites;
        std::vector<engine::Ref<engine::Line>> lines;
        float nearness;  ///< of the vehicle, 1 = there
    };
    static Side PartsOf(engine::SceneObject* barrier);
    void SetShown(bool on);
    void ShowNearness(Side& side);

    Side left, right;
};
