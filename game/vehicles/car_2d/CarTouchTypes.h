#pragma once
#include "game/core/flow/SceneSingleton.h"
#include "game/level/Refs.h"

class CarController;

/// Further ways to turn the flying 2D car: by taps or by holding, and in both directions by the half of the screen.
/// What was chosen holds until the app is closed.
class CarTouchTypes : public Utils::SceneSingleton<CarTouchTypes> {
public:
    static inline engine::Static<bool> IsBothDirections{false}, IsTouchOnce{true};

    // Degrees per second
    float onceAngularVelValue = 5;     ///< gained by a tap
    float loopAngularVelValue = 0.5f;  ///< gained in each physics step while held
    Refs<engine::SceneObject> bothDirectionsObjects, touchOnceObjects, touchLoopObjects;  ///< show what is chosen

    /// 0 without an instance.
    static float OnceAngularVelValue();
    static float LoopAngularVelValue();

    void SwitchTouchBoth(bool state);
    void SwitchTouchOnceLoop();

    void OnCreate() override;
    void OnUpdate() override;
    void OnPhysicsStep() override;

private:
    void ShowModes() const;
    void FindCar();
    void LevelLoaded(const std::string&, bool, const std::vector<engine::SceneObject*>&);
    void TurnCar() const;

    engine::Ref<CarController> car;
    bool waitForTouchUp = true;                     ///< the touch that drove the car doesn't turn it
    bool isInputDown = false, isInputHeld = false;  ///< for the next physics step
};
