#pragma once
#include "engine/core/Static.h"
#include "engine/scene/Component.h"

namespace engine {
class Camera;
class Canvas;
class UiRect;
class UiText;
}  // namespace engine
class AnimatedObject;
class GuiRectAnim;

/// Shows the multiplier of the math gates until the jump, as a number or as a speed.
class MathMultiplierIndicator : public engine::Component {
public:
    static constexpr const char* mphString = " mph";
    static inline engine::Static<bool> UsingMph{false};  ///< of the last indicator; a speed starts at 20

    bool useMph = false;
    bool useVehiclePosOnCanvas = false;        ///< stays above the vehicle
    engine::Vector3 contentShift{0, 375, 0};   ///< from there, canvas units
    engine::Ref<engine::SceneObject> content;  ///< what moves; none: the own object

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    void ShowValue(int oldValue, int newValue);
    void VehicleJumped();
    void HidePanel();

    engine::Ref<engine::Canvas> canvas;
    engine::Ref<engine::UiRect> canvasRect;
    engine::Ref<engine::Camera> cam3D;
    engine::Ref<engine::UiText> indicator;
    engine::Ref<AnimatedObject> anim;  ///< pulse on a change
    engine::Ref<GuiRectAnim> guiAnim;
};
