/*
 * Gathers touches per frame and turns the car per physics step. FindCar keeps the component
 * disabled until a car exists; then OnUpdate notes taps and holds after the jump, and
 * OnPhysicsStep spends them through TurnCar and clears them.
 */
#include "game/vehicles/car_2d/CarTouchTypes.h"

#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/ui/AnimLists.h"
#include "game/vehicles/car_2d/CarController.h"

using namespace engine;

float CarTouchTypes::OnceAngularVelValue() {
    const CarTouchTypes* types = Instance();
    return types ? types->onceAngularVelValue : 0;
}

float CarTouchTypes::LoopAngularVelValue() {
    const CarTouchTypes* types = Instance();
    return types ? types->loopAngularVelValue : 0;
}

void CarTouchTypes::OnCreate() {
    instance = this;
    ShowModes();
    SetEnabled(false);
    const LevelSelectController* levels = LevelSelectController::Instance();
    if (levels && levels->IsLevelLoaded) FindCar();
    LevelSelectController::LevelLoadedEvent.Subscribe(this, &CarTouchTypes::LevelLoaded);
    LevelSelectController::InitializedEvent.Subscribe(this, &CarTouchTypes::FindCar);
}

void CarTouchTypes::LevelLoaded(const std::string&, bool, const std::vector<SceneObject*>&) {
    FindCar();
}

void CarTouchTypes::FindCar() {
    if (car) return;
    car = CarController::Instance();
    SetEnabled(car);
}

void CarTouchTypes::ShowModes() const {
    SetAllActive(bothDirectionsObjects, IsBothDirections);
    SetAllActive(touchOnceObjects, IsTouchOnce);
    SetAllActive(touchLoopObjects, !IsTouchOnce);
}

// The state passed in isn't used: each call flips the mode.
void CarTouchTypes::SwitchTouchBoth(bool) {
    IsBothDirections = !IsBothDirections;
    ShowModes();
}

void CarTouchTypes::SwitchTouchOnceLoop() {
    IsTouchOnce = !IsTouchOnce;
    ShowModes();
}

void CarTouchTypes::OnUpdate() {
    if (!car || !car->afterJump) return;
    const PrimaryPointer touch = Input::Pointer();
    if (touch.up) waitForTouchUp = false;
    if (touch.down) isInputDown = true;  // a tap lasts until a physics step has seen it
    isInputHeld = touch.held;
}

void CarTouchTypes::OnPhysicsStep() {
    if (car && car->afterJumpDelay) TurnCar();
    // Cleared even during the boost, so a tap made then isn't saved up. A second step in the same
    // frame adds no spin.
    isInputDown = isInputHeld = false;
}

void CarTouchTypes::TurnCar() const {
    const bool isLeft = Input::Pointer().position.x < float(int(Device::facts.screenSize.x) / 2);
    // In one direction the left half of the screen takes taps and the right half holding. In both
    // directions IsTouchOnce decides between them and the half gives the direction.
    const bool isTap = IsBothDirections ? bool(IsTouchOnce) : isLeft;
    const bool isPressed = isTap ? isInputDown : (isInputHeld || isInputDown) && !waitForTouchUp;
    if (!isPressed || car->airTimeReset || car->AnyWheelsTouchingSomething()) return;
    const float gain = isTap ? onceAngularVelValue : loopAngularVelValue;
    // Positive spin is counter-clockwise: in both directions, a tap gain of 5 takes a spin of 30
    // to 35 on the left half and to 25 on the right.
    car->carRigid->SetSpin(car->carRigid->Spin() + (IsBothDirections && !isLeft ? -gain : gain));
}

DESCRIBE(CarTouchTypes, Component) {
    FIELDS(onceAngularVelValue, loopAngularVelValue, bothDirectionsObjects, touchOnceObjects, touchLoopObjects);
    OPERATIONS(SwitchTouchBoth, SwitchTouchOnceLoop);
}
