/*
 * Writes the multiplier into a text whenever the controller reports a value, and hides the panel
 * some time after the car jumps. On request it also follows the vehicle on the canvas, which is
 * the only work done per frame. Text and following are independent: the text comes through events,
 * the position through OnUpdate.
 */
#include "game/level/math_gates/MathMultiplierIndicator.h"

#include "engine/text/Format.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UiText.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/core/ui/CanvasExtensions.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/level/math_gates/MathMultiplierController.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/cameras/CameraMove.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/car/VehicleEvents.h"

using namespace engine;

void MathMultiplierIndicator::OnCreate() {
    // Copied to the static here because the controller reads it in OnStart to decide on the
    // starting speed.
    UsingMph = useMph;
    indicator = Get<UiText>();
    anim = Get<AnimatedObject>();
    guiAnim = Above<GuiRectAnim>();
    // Subscribed in OnCreate so that the starting value, raised in the controller's OnStart, is
    // not missed.
    MathMultiplierController::MultiplierValueChangedEvent.Subscribe(this, &MathMultiplierIndicator::ShowValue);
    VehicleEvents::OnCarJumpEvent.Subscribe(this, &MathMultiplierIndicator::VehicleJumped);
}

void MathMultiplierIndicator::OnStart() {
    // Without following, OnUpdate has nothing to do, and the canvas and camera are not looked up.
    SetEnabled(useVehiclePosOnCanvas);
    if (!useVehiclePosOnCanvas) return;
    canvas = Canvas::Above(Host());
    if (canvas) canvasRect = canvas->Area();
    if (const auto* camera = CameraMove::Instance()) cam3D = camera->Cam();
    if (!content) content = Host();
}

void MathMultiplierIndicator::ShowValue(int oldValue, int newValue) {
    // The first report carries the same value twice and so causes no pulse.
    if (newValue != oldValue && anim) anim->Enable();
    // With useMph a value of 20 reads "20 mph".
    if (indicator) indicator->SetText(ToText(newValue, "N0") + (useMph ? mphString : ""));
}

void MathMultiplierIndicator::VehicleJumped() {
    // The delay of 0.75 leaves the last value readable for a moment after the jump.
    CallAfter(0.75, &MathMultiplierIndicator::HidePanel);
}

void MathMultiplierIndicator::HidePanel() {
    if (guiAnim) guiAnim->Hide();
}

void MathMultiplierIndicator::OnUpdate() {
    const RearWheelDrive* vehicle = CurrentVehicle();
    if (!vehicle || !vehicle->rigid || !canvas) return;
    const Vector3 above = CanvasExtensions::WorldToCanvas(canvas, vehicle->rigid->Position(), cam3D, canvasRect);
    // Moves by a share of the remaining distance, 16 % in a frame of 0.02 s, so the text trails
    // the vehicle smoothly instead of sticking to it.
    content->SetLocalPosition(Lerp(content->LocalPosition(), above + contentShift, Clock::FrameTime() * 8));
}

DESCRIBE(MathMultiplierIndicator, Component) {
    FIELDS(useMph, useVehiclePosOnCanvas, contentShift, content);
}
