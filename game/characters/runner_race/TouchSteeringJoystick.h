#pragma once
#include "engine/scene/Component.h"

namespace engine {
class UiRect;
}
class RunnerInputs;

/// A strip on which the player drags to the side to steer: the runner runs as long as it is touched.
class TouchSteeringJoystick : public engine::Component {
public:
    engine::Ref<RunnerInputs> input;  ///< none: of the player's runner
    engine::Ref<engine::UiRect> joystickArea, joystickThumb;
    float maxDragDistance = 150;  ///< canvas units on a screen 1125 pixels wide
    float maxTurnAngle = 90;      ///< degrees
    float deadZone = 0.05f;       ///< share of the way

    void OnStart() override;
    void OnUpdate() override;
    void OnDisable() override;
    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnPointerDrag(const engine::PointerEvent& event) override;
    void OnPointerUp(const engine::PointerEvent& event) override;

private:
    float Reach() const;
    void Steer();

    engine::Vector2 startTouchPos;
    float baseThumbX = 0;
    bool isDragging = false;
    int finger = 0;  ///< that drags; another one may tap meanwhile
};
