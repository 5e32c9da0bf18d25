#pragma once
#include <vector>

#include "engine/scene/Component.h"

// Buttons, keys and fingers that answer each other.

/// Lets a key press the button of its object.
class ButtonKey : public engine::Component {
public:
    bool useOnlyInEditor = true;  ///< while authoring; never in the game
    int key = 0;                  ///< code as in engine/input/Keys.h; 0 = none

    void DoButtonAction();

    void OnCreate() override;
    void OnUpdate() override;
};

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

/// A pedal that goes down while any finger or key does.
class UIPadal : public engine::Component {
public:
    engine::Ref<engine::SceneObject> padalOn, padalOff;

    void OnUpdate() override;
};
