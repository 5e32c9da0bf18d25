/*
 * Moves the pivot of the preview camera: by dragging, by a turn of its own, or to fixed angles
 * when an outfit item is chosen. The pointer methods only note the touch and reset speeds;
 * OnUpdate eases the speeds frame by frame and applies them in Turn and Tilt. OutfitItemSelected
 * may start a routine that takes over the pivot, and `isInPredefiniteRotation` holds OnUpdate back
 * until it ends. The shared AllowRotateInput governs the turn of its own, not the dragging.
 */
#include "game/economy/store/StorePreviewCameraRotate.h"

#include "engine/core/Clock.h"
#include "engine/ui/UiRect.h"
#include "game/characters/roster/OutfitLoader.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/utils/InputWrapper.h"

using namespace engine;
using Game::Character::Outfit::OutfitLoader;
using Game::Character::Outfit::OutfitManager;

static constexpr const char* PredefiniteRoutine = "DoCameraPredefiniteRotation";

/// The share of the way to a goal that is covered in this frame.
static float Approach(float rate) {
    // Rate 5 and a frame time of 0.02 cover 0.1 of the rest. The clamp makes a long frame land on
    // the goal instead of passing it.
    return Clamp01(Clock::FrameTime() * rate);
}

void StorePreviewCameraRotate::OnCreate() {
    // Read before the flag may be cleared below: a view with fixed rotations can start with some
    // speed, which Turn then lets die away.
    currentSpeed = OwnSpeed();
    if (!cameraPredefiniteRotations.empty()) AllowRotateInput = false;
}

void StorePreviewCameraRotate::OnEnable() {
    ignorePredefiniteRotation = isInPredefiniteRotation = false;
}

void StorePreviewCameraRotate::OnStart() {
    using Roster = NewCarCounterManager;
    Roster::BeforeSelectedCarEvent.Subscribe(this, &StorePreviewCameraRotate::BeforeSelectedCarEvent);
    Roster::SelectedCarEvent.Subscribe(this, &StorePreviewCameraRotate::SelectedCarEvent);
    OutfitManager::OutfitItemSelectedEvent.Subscribe(this, &StorePreviewCameraRotate::OutfitItemSelected);
}

void StorePreviewCameraRotate::OnDisable() {
    // A rotation cut off by disabling would otherwise leave its flag set and keep OnUpdate from
    // moving the pivot.
    isInPredefiniteRotation = isTouching = false;
    // The subscriptions from OnStart are not dropped here, so this flag makes OutfitItemSelected
    // pass over choices until OnEnable.
    ignorePredefiniteRotation = true;
}

void StorePreviewCameraRotate::OnPointerDown(const PointerEvent& event) {
    // `currentSpeed` is kept, so a turn under way passes smoothly into the drag.
    inputDirection = currentSpeedY = 0;
    // A press outside the rectangle does not count as a touch.
    isTouching = UiRect::Of(Host())->ContainsScreen(event.position);
}

void StorePreviewCameraRotate::OnPointerUp(const PointerEvent&) {
    inputDirection = 0;
    isTouching = false;
}

float StorePreviewCameraRotate::OwnSpeed() const {
    // Zero is a goal like any other: Turn slows down to it and does not stop at once.
    if (!AllowRotateInput) return 0;
    return rotationInverted ? -rotationSpeed : rotationSpeed;
}

void StorePreviewCameraRotate::OnUpdate() {
    if (isInPredefiniteRotation) return;
    Turn();
    if (allowDownUp) Tilt();
}

void StorePreviewCameraRotate::Turn() {
    if (isTouching) {
        const float input = InputWrapper::GetAxis(AxisHorizontalName) * inputSensitivity;
        // Smoothed twice, first the input and then the speed. From rest, an input of 10 with both
        // shares at 0.5 gives a direction of 5 and a speed of 2.5.
        inputDirection += (input - inputDirection) * Approach(inputDirectionSpeed);
        currentSpeed += (inputDirection - currentSpeed) * Approach(inputDownTransitionSpeed);
    } else {
        currentSpeed += (OwnSpeed() - currentSpeed) * Approach(inputUpTransitionRevert);
    }
    // Turning about the world's up axis keeps the horizon level while the pivot is tilted.
    cameraRotatePivot->Turn(Vector3::Up, currentSpeed * Clock::SmoothFrameTime(), Space::World);
}

void StorePreviewCameraRotate::Tilt() {
    // Tilting answers with a quarter of the sideways sensitivity, and inversion flips its sign.
    const float sensitivity = inputSensitivity * (rotationInverted ? -0.25f : 0.25f);
    const float input = isTouching ? InputWrapper::GetAxis(AxisVerticalName) * sensitivity : 0;
    currentSpeedY += (input - currentSpeedY) * Approach(inputDownTransitionSpeed);
    const Vector3 angles = cameraRotatePivot->LocalAngles();
    // Angles above 180 become negative before the clamp: 350 turns into -10, which fits limits
    // such as -20 to 30, where 350 would be cut to 30.
    const float tilt = angles.x > 180 ? angles.x - 360 : angles.x;
    const float now = Clamp(tilt + currentSpeedY * Clock::SmoothFrameTime(), downUpLimits.x, downUpLimits.y);
    cameraRotatePivot->SetLocalAngles({now, angles.y, 0});
}

void StorePreviewCameraRotate::OutfitItemSelected(const OutfitItemParameters& outfitItem, bool) {
    if (ignorePredefiniteRotation || OutfitLoader::IsUpdatingOutfits) return;
    const auto found = std::ranges::find(cameraPredefiniteRotations, outfitItem.groupType,
                                         &CameraPredefiniteRotation::outfitGroupEnum);
    if (found == cameraPredefiniteRotations.end()) return;
    const int group = int(outfitItem.groupType);
    // A second item of the same group leaves the view alone, even if the player has turned it
    // since. Groups without an entry returned above and do not change the remembered one.
    if (std::exchange(lastPredefiniteOutfitGroupEnumValue, group) == group) return;
    StopRoutine(PredefiniteRoutine);
    StartRoutine(DoCameraPredefiniteRotation(found->cameraRotation), PredefiniteRoutine);
}

/// A touch on the way jumps to the end.
Routine StorePreviewCameraRotate::DoCameraPredefiniteRotation(Vector3 target) {
    constexpr float close = 0.05f;
    // With all speeds at zero OnUpdate goes on from rest once the routine is done.
    currentSpeed = currentSpeedY = inputDirection = 0;
    isInPredefiniteRotation = true;
    // The angles are carried along in this variable and not read back from the pivot on each pass.
    Vector3 angles = cameraRotatePivot->LocalAngles();
    while (!isTouching) {
        const float x = AngleDifference(angles.x, target.x), y = AngleDifference(angles.y, target.y);
        // Covering a share of the rest comes ever closer without quite arriving, so the loop ends
        // within 0.05 on both axes.
        if (std::fabs(x) <= close && std::fabs(y) <= close) break;
        const float share = Approach(inputDownTransitionSpeed);
        angles = {angles.x + x * share, angles.y + y * share, 0};
        cameraRotatePivot->SetLocalAngles(angles);
        co_await NextFrame();
    }
    // Sets the exact goal, both after the last small step and when a touch has ended the loop
    // early.
    cameraRotatePivot->SetLocalAngles({target.x, target.y, 0});
    isInPredefiniteRotation = false;
}

DESCRIBE(StorePreviewCameraRotate::CameraPredefiniteRotation) {
    FIELDS(outfitGroupEnum, cameraRotation);
}
DESCRIBE(StorePreviewCameraRotate, Component) {
    FIELDS(cameraRotatePivot, rotationInverted, rotationSpeed, inputSensitivity, inputDirectionSpeed,
           inputDownTransitionSpeed, inputUpTransitionRevert, allowDownUp, downUpLimits, cameraPredefiniteRotations);
}
