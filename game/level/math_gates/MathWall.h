#pragma once
#include "engine/render/Renderer.h"
#include "game/level/math_gates/MathMultiplierController.h"

namespace engine {
class Text3D;
}

/// A gate that does a sum with the run's multiplier when the vehicle drives through.
class MathWall : public engine::Component {
public:
    /// The gate's operation and what has entered.
    using MathActionMethod = engine::Handler<const MathMultiplierController::MathActionParams&, engine::SceneObject*>;

    engine::Ref<engine::Text3D> wallIndicator;  ///< none: the first one below
    engine::Ref<engine::Renderer> rend;         ///< none: the first surface below
    MathMultiplierController::MathActionParams mathActionParams{MathMultiplierController::MathActionEnum::add, 0};

    /// Once.
    void Init(MathActionMethod method);
    void SetWall(const MathMultiplierController::MathActionParams& action, engine::Material* material);
    engine::Vector3 Pos() const { return Position(); }

    void OnTriggerEnter(engine::Collider& other) override;

private:
    bool isInited = false, isTriggered = false;
    MathActionMethod mathActionMethod;
};
