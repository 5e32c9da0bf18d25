#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/SceneEvent.h"

/// Shows its objects while its key was the last one pressed.
class KeyInputEnabler : public engine::Component {
public:
    engine::SceneEvent<> OnDownEvent, OnHeldEvent, OnUpEvent;  ///< for every key, not only the own one
    int keyCode = 0;
    std::vector<engine::Ref<engine::SceneObject>> objects;
    float addHeightOnIput = 0;                        ///< metres
    engine::Ref<engine::SceneObject> parentToHeight;  ///< raised by that much each time the objects are shown

    void SetKeyCode(int key) { keyCode = key; }
    /// Of the own object and the listed ones.
    void SetObjectsState(bool state);

    void OnCreate() override;

private:
    void KeyDown(int key);
    void KeyHeld(int key);
    void KeyUp(int key);
};
