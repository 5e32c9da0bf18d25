/*
 * Declares the companion that UpgradeButton looks up on its own object; each of the two finds the
 * other in its OnCreate.
 */
#pragma once
#include "engine/scene/Component.h"

class RotateButton;
class RotateConstant;
class ScaleButton;
class UpgradeButton;
namespace engine {
class UiImage;
}

/// Moves an upgrade button while it can be pressed and lights its icon during a press.
class UpgradeButtonAnim : public engine::Component {
public:
    // Each moving part may be missing; Enable and Reset check them one by one.
    engine::Ref<ScaleButton> shaftScale;
    engine::Ref<RotateButton> shaftRotate;
    engine::Ref<RotateConstant> rotateConstant;
    engine::Ref<engine::UiImage> iconDefault;  ///< optional
    engine::Ref<engine::SceneObject> iconOn;

    void Enable();
    void Reset();
    void PointerDown() { LightIcon(IsButtonActivated()); }
    void PointerUp() { LightIcon(false); }
    bool IsButtonActivated();

    void OnCreate() override;
    void OnPointerDown(const engine::PointerEvent&) override;
    // Puts the default icon back without asking for the state, which the press may have changed.
    void OnPointerUp(const engine::PointerEvent&) override { PointerUp(); }

private:
    void LightIcon(bool on);

    // Set in OnCreate and read unchecked by IsButtonActivated.
    engine::Ref<UpgradeButton> upgradeButton;
};
