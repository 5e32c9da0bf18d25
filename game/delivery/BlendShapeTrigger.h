#pragma once
#include "engine/scene/Component.h"

namespace engine {
class BoxCollider;
class FigureRenderer;
}  // namespace engine

/// Ground that is pressed down by who drives over it and slowly rises again.
class BlendShapeTrigger : public engine::Component {
public:
    enum class State : int32_t { waitForCar, waitForDry };

    engine::Ref<engine::FigureRenderer> skinnedMesh;  ///< none: the own one
    int blendShapeIndex = 0;
    bool resizeBoxCollider = true;  ///< to a tenth of its width and height
    float targetBlendShapeValue = 100;
    float animationDuration = 1;  ///< seconds

    engine::Ref<engine::BoxCollider> collider;
    State myState = State::waitForCar;
    bool anyRoutineInProgress = false;

    void OnStart() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

private:
    void Change(State from, State to, float weight, float seconds);
    engine::Routine ChangeWeight(float target, float seconds);
};
