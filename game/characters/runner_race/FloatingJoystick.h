#pragma once
#include <vector>

#include "engine/scene/Component.h"

namespace engine {
class UiGroup;
class UiRect;
}  // namespace engine
class GuiRectAnim;
class RunnerInputs;

/// Steers the player's runner with a joystick that comes to wherever the finger goes down. Sits on the touch area.
class FloatingJoystick : public engine::Component {
public:
    engine::Ref<engine::UiRect> joystickTransform;  ///< the base
    engine::Ref<engine::UiRect> joystickThumb;      ///< the knob, on the base
    engine::Ref<engine::UiGroup> canvasGroup;
    engine::Ref<engine::UiRect> canvasRectTransform;
    engine::Vector2 staticPosition;                      ///< of the resting base
    bool setStaticPositionWithMiddleLeftAnchor = false;  ///< counted from the left edges
    bool responsiveHorizontalAbove = false;              ///< kept only: above the knob's range it is always so
    engine::Ref<RunnerInputs> input;
    bool setRadiusFromScreenWidth = true;
    float maxRadius = 0;  ///< of the knob's way, canvas units
    std::vector<engine::Ref<GuiRectAnim>> enableWithJoystickAnims;

    void SetInput(RunnerInputs* newInput) { input = newInput; }
    void OnStartGameplayInput();
    void GameplayEndHideJoystick();
    void RecalculateJoystickSize();
    void ApplyStaticPosition();
    engine::Vector2 GetStaticPos() const;
    engine::Vector2 SquareClamp(engine::Vector2 delta) const;
    void UpdateThumbAndInput(engine::Vector2 currentPos);

    void OnStart() override;
    void OnUpdate() override;
    void OnRectChanged() override;
    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnPointerDrag(const engine::PointerEvent& event) override;
    void OnPointerUp(const engine::PointerEvent& event) override;

private:
    bool HasPicture() const;

    engine::Vector2 startPos;  ///< where the knob rests, canvas units
    bool isDragging = false;
    int finger = 0;  ///< that drags; another one may tap meanwhile
};
