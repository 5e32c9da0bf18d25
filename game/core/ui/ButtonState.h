/*
 * Declares a component that swaps position, scale and two object lists between a raised and a
 * pressed look on pointer events, and starts raised whenever it is enabled.
 */
#pragma once
#include <vector>

#include "engine/scene/Component.h"

/// Shows that a button is held down.
class ButtonState : public engine::Component {
public:
    bool usePosition = false;
    engine::Vector3 upPosition, downPosition;
    bool useScale = false;
    engine::Vector3 upScale{1, 1, 1}, downScale{1, 1, 1};
    std::vector<engine::Ref<engine::SceneObject>> upObjects, downObjects;

    void OnEnable() override { Apply(false); }
    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnPointerUp(const engine::PointerEvent& event) override;

private:
    void Apply(bool down);
};
